import type { Answers } from '../../../network/def/answers';
import { MahjongDef, tileSuit } from '../def/MahjongDef';

/** For every discard that leaves the user ready, the tiles he would then win on: the form of the wire. */
export type WireCallData = Answers['pbmj.MJDrawAck']['call_data'];

/** One tile that would win. */
export interface CallHuResult {
  huId: number;
  fan: number;
  hutypes: readonly number[];
}

/** By discard, lowest tile id first. */
export type CallMap = ReadonlyMap<number, readonly CallHuResult[]>;

/** What a call data's advice looks at: the table with the user's hand. */
export interface CallTable {
  /** Copies of a tile that the user hasn't seen. */
  getRemainTileNum(id: number): number;
  getSelfPlayerInfo(): { getCurTilesIdCount(): Record<number, number>; getFixMissingColor(): number } | undefined;
  /** Tiles that other seats have won on. */
  getOthersWinTiles(): ReadonlySet<number>;
}

const NONE = -1;
const { TING_SIGN_TYPE_NONE, TING_SIGN_TYPE_NORMAL } = MahjongDef.TING_SIGN;
/** Kinds of tiles in the three number suits. */
const SUITED_KINDS = 27;

export function parseCallData(wire: WireCallData | null | undefined): CallMap {
  const map = new Map<number, CallHuResult[]>();
  for (const [discard, { call_tiles }] of byNumber(wire)) {
    const wins = byNumber(call_tiles)
      .map(([huId, { multi, hu_types }]) => ({ huId, fan: Number(multi), hutypes: hu_types }))
      .filter(({ fan }) => !Number.isNaN(fan));
    if (wins.length > 0) map.set(discard, wins);
  }
  return map;
}

/** Entries whose key is a number, in ascending order. */
function byNumber<T>(record: Record<string, T> | null | undefined): [number, T][] {
  const entries = Object.entries(record ?? {}).map(([key, value]): [number, T] => [key.trim() === '' ? NaN : Number(key), value]);
  return entries.filter(([id]) => !Number.isNaN(id)).sort(([a], [b]) => a - b);
}

/** The user's way to a ready hand: which discards lead there, which one is advised, which one he chose. */
export class MyCallData {
  private wins: CallMap = new Map();
  protected signs = new Map<number, number>();
  private recommended = NONE;
  private chosen = NONE;
  private fanCap = 0;

  init(): void {
    this.setCallTilesAndHuResult(new Map());
    this.recommend(NONE);
  }

  /** New candidates. What was advised and chosen stays for the caller to settle. */
  setCallTilesAndHuResult(wins: CallMap): void {
    this.wins = wins;
    this.signs = new Map([...wins.keys()].map(id => [id, TING_SIGN_TYPE_NONE]));
  }

  /** Candidates that came outside the user's turn: his choice stands while it is still one of them. */
  updateCallHuResult(wins: CallMap): void {
    const { chosen } = this;
    this.setCallTilesAndHuResult(wins);
    this.recommend(wins.has(chosen) ? chosen : (this.getCanCallTiles()[0] ?? NONE));
  }

  /** Advises the discard with the most kinds of winning tiles. Games have better advice. */
  checkRecommendCallTile(_table: CallTable): void {
    const kinds = (id: number) => this.getAmountHuKindByTingId(id);
    this.recommend(this.getCanCallTiles().reduce((best, id) => (kinds(id) > kinds(best) ? id : best), NONE));
  }

  /** A discard or a kong settled the choice; a tile that was no candidate ends the waiting. */
  updateCallInfo(id: number): void {
    if (this.isCanCallTile(id)) this.setMyCallTileId(id);
    else this.init();
  }

  getCanCallTiles(): number[] {
    return [...this.wins.keys()];
  }

  isCanCallTile(id: number): boolean {
    return this.wins.has(id);
  }

  getCallMap(): CallMap {
    return this.wins;
  }

  /** A `TING_SIGN` for each candidate in the hand. */
  getCallSignTypes(): ReadonlyMap<number, number> {
    return this.signs;
  }

  /** -1 without one. */
  getRecommendCallTildId(): number {
    return this.recommended;
  }

  getMyCallTileId(): number {
    return this.chosen;
  }

  setMyCallTileId(id: number): void {
    this.chosen = id;
  }

  /** The dearest first. Nothing for a tile that is no candidate. */
  getHuTilesByTingId(id: number): CallHuResult[] | undefined {
    const wins = this.wins.get(id);
    return wins && [...wins].sort((a, b) => b.fan - a.fan || a.huId - b.huId);
  }

  /** What the user waits for after his chosen discard. */
  getMyHuTiles(): CallHuResult[] | undefined {
    return this.getHuTilesByTingId(this.chosen);
  }

  getAmountHuKindByTingId(id: number): number {
    return this.wins.get(id)?.length ?? 0;
  }

  /** From this many kinds on, a hand counts as winning on anything. */
  getQuanHuKindThreshold(): number {
    return SUITED_KINDS;
  }

  getIsQuanHu(): boolean {
    return this.IsQuanHuTileID(this.chosen);
  }

  IsQuanHuTileID(id: number): boolean {
    return this.getAmountHuKindByTingId(id) >= this.getQuanHuKindThreshold();
  }

  /** Highest fan that counts, 0 for none. */
  setFanCapNum(cap: number): void {
    this.fanCap = cap;
  }

  getFanCapNum(): number {
    return this.fanCap;
  }

  /** Whichever candidate the user discards, nothing he could win on is left. */
  checkSingleDeadHu(table: CallTable): boolean {
    return [...this.wins.values()].flat().every(({ huId }) => table.getRemainTileNum(huId) === 0);
  }

  /** The hand wins as it is: throwing the first candidate away would ask for it back. */
  checkCanHu(): boolean {
    const [first] = this.wins;
    return first !== undefined && first[1].some(({ huId }) => huId === first[0]);
  }

  /** The only way to be ready is advised without much ado; a tile of the missing suit has its own mark already. */
  protected recommendOnly(id: number, missingSuit: number): void {
    this.signs.set(id, tileSuit(id) === missingSuit ? TING_SIGN_TYPE_NONE : TING_SIGN_TYPE_NORMAL);
    this.recommend(id);
  }

  protected recommend(id: number): void {
    this.recommended = id;
    this.chosen = id;
  }
}
