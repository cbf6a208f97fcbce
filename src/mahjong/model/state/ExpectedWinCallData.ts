import { MahjongDef } from '../def/MahjongDef';
import { type CallTable, MyCallData } from './MyCallData';

const { TING_SIGN_TYPE_NORMAL, TING_SIGN_TYPE_SUGGEST, TING_SIGN_TYPE_MAX_NUM, TING_SIGN_TYPE_MAX_FAN } = MahjongDef.TING_SIGN;

interface Candidate {
  id: number;
  /** Winning tiles not yet seen. */
  left: number;
  /** The same, each times its fan. */
  worth: number;
}

/** Marks the discards with the most winning tiles left and with the highest expected win, and advises the latter. */
export class ExpectedWinCallData extends MyCallData {
  /** `anyKinds`: from so many kinds on a hand counts as winning on anything. */
  constructor(private readonly anyKinds?: number) {
    super();
  }

  override getQuanHuKindThreshold(): number {
    return this.anyKinds ?? super.getQuanHuKindThreshold();
  }

  override checkRecommendCallTile(table: CallTable): void {
    const player = table.getSelfPlayerInfo();
    const all = this.getCanCallTiles();
    if (!player || all.length === 0) return;
    if (all.length === 1) return this.recommendOnly(all[0], player.getFixMissingColor());

    const held = player.getCurTilesIdCount();
    const candidates = all.filter(id => id !== MahjongDef.HONGZHONGHUN_TILE_ID).map(id => this.weigh(id, table));
    const mostLeft = best(candidates, 'left');
    const mostWorth = best(candidates, 'worth');
    this.mark(candidates, mostLeft, mostWorth, held);
    const advised = advise(mostWorth, table.getOthersWinTiles(), held);
    this.signs.set(advised.id, TING_SIGN_TYPE_SUGGEST);
    this.recommend(advised.id);
  }

  private weigh(id: number, table: CallTable): Candidate {
    const cap = this.getFanCapNum() || Infinity;
    const candidate = { id, left: 0, worth: 0 };
    for (const { huId, fan } of this.getCallMap().get(id)!) {
      const left = table.getRemainTileNum(huId);
      candidate.left += left;
      candidate.worth += left * Math.min(fan, cap);
    }
    return candidate;
  }

  private mark(candidates: Candidate[], mostLeft: Candidate[], mostWorth: Candidate[], held: Record<number, number>): void {
    const leftDiffers = mostLeft.length < candidates.length;
    const worthDiffers = mostWorth.length < candidates.length;
    const onBoth = mostLeft.filter(candidate => mostWorth.includes(candidate));
    const hasBest = onBoth.length > 0 && leftDiffers && worthDiffers;
    const signOf = (candidate: Candidate) => {
      if (hasBest)
        return onBoth.length === 1 && onBoth[0] === candidate && held[candidate.id] !== 4 ? TING_SIGN_TYPE_SUGGEST : TING_SIGN_TYPE_NORMAL;
      if (leftDiffers && mostLeft.includes(candidate)) return TING_SIGN_TYPE_MAX_NUM;
      return worthDiffers && mostWorth.includes(candidate) ? TING_SIGN_TYPE_MAX_FAN : TING_SIGN_TYPE_NORMAL;
    };
    for (const candidate of candidates) this.signs.set(candidate.id, signOf(candidate));
  }
}

function best(candidates: readonly Candidate[], merit: 'left' | 'worth'): Candidate[] {
  const most = Math.max(...candidates.map(candidate => candidate[merit]));
  return candidates.filter(candidate => candidate[merit] === most);
}

/** Among equals a tile nobody else has won on, then one the user holds the fewest of, triplets and quads last, then the lowest. */
function advise(equals: readonly Candidate[], othersWinTiles: ReadonlySet<number>, held: Record<number, number>): Candidate {
  const safe = equals.filter(({ id }) => !othersWinTiles.has(id));
  const pool = safe.length > 0 ? safe : equals;
  const copies = ({ id }: Candidate) => Math.max(2, held[id] ?? 0);
  return [...pool].sort((a, b) => copies(a) - copies(b) || a.id - b.id)[0];
}
