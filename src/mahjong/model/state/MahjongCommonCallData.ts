import { MahjongDef, tileRank } from '../def/MahjongDef';
import { type CallTable, MyCallData } from './MyCallData';

const { TING_SIGN_TYPE_NORMAL, TING_SIGN_TYPE_SUGGEST } = MahjongDef.TING_SIGN;
const COPIES = 4;
/** Ranks from the one most gladly given away. */
const LEAST_USEFUL_FIRST = [0, 8, 1, 7, 2, 6, 3, 5, 4];

/** Advises the discard that promises the most, counting what is left of every winning tile and its fan. */
export class MahjongCommonCallData extends MyCallData {
  override checkRecommendCallTile(table: CallTable): void {
    const player = table.getSelfPlayerInfo();
    const candidates = this.getCanCallTiles();
    if (!player || candidates.length === 0) return;
    if (candidates.length === 1) return this.recommendOnly(candidates[0], player.getFixMissingColor());

    const held = player.getCurTilesIdCount();
    const ranked = candidates.map(id => ({ id, merits: this.meritsOf(id, held[id] ?? 0, table) }));
    ranked.sort((a, b) => compareMerits(a.merits, b.merits));
    const best = ranked[0].id;
    for (const id of candidates) this.signs.set(id, id === best ? TING_SIGN_TYPE_SUGGEST : TING_SIGN_TYPE_NORMAL);
    this.recommend(best);
  }

  /** What speaks for a discard, the weightiest first; more is better. */
  private meritsOf(id: number, held: number, table: CallTable): number[] {
    const wins = this.getCallMap()
      .get(id)!
      .map(({ huId, fan }) => ({ left: table.getRemainTileNum(huId), fan }));
    const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
    return [
      sum(wins.map(({ left, fan }) => left * fan)),
      wins.filter(({ left }) => left > 0).length,
      sum(wins.map(({ left }) => left)),
      COPIES - table.getRemainTileNum(id) - held,
      -held,
      -LEAST_USEFUL_FIRST.indexOf(tileRank(id)),
    ];
  }
}

function compareMerits(a: readonly number[], b: readonly number[]): number {
  const difference = a.findIndex((merit, i) => merit !== b[i]);
  return difference < 0 ? 0 : b[difference] - a[difference];
}
