import { MahjongDef, tileRank } from '../../def/MahjongDef';
import { type CallMap, parseCallData, type WireCallData } from '../MyCallData';

/** What the server says of runs with ting: by the rank of a run's lowest tile, the discards that then leave a ready hand. */
export type WireTings = Readonly<Record<string, { call_tiles?: WireCallData }>>;

/** How the user declares his hand ready: with a discard of his own choice, or with the one that follows a claim. Whoever has declared is `isCalled`. */
export class Calling {
  private isDeclaring = false;
  private tings: ReadonlyMap<number, CallMap> = new Map();

  /** Whether the user's next discard declares his hand ready. */
  isDeclaringTing(): boolean {
    return this.isDeclaring;
  }

  setDeclaringTing(isDeclaring: boolean): void {
    this.isDeclaring = isDeclaring;
  }

  /** What the next discard is sent as. */
  getDiscardType(): number {
    return this.isDeclaring ? MahjongDef.REQUEST_TYPE_TING : MahjongDef.REQUEST_TYPE_DISCARD_TILE;
  }

  setTings(tings: WireTings): void {
    this.tings = new Map(Object.entries(tings).map(([rank, { call_tiles }]) => [Number(rank), parseCallData(call_tiles)]));
  }

  /** The discards that leave a ready hand after the run that begins with this tile; nothing where none does. */
  getTingsOfRun(lowest: number): CallMap | undefined {
    return this.tings.get(tileRank(lowest));
  }
}
