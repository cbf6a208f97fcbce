import { MahjongDef, tileRank } from '../../def/MahjongDef';
import { type CallMap, parseCallData, type WireCallData } from '../MyCallData';

/** What the server says of runs with ting: by the rank of a run's lowest tile, the discards that then leave a ready hand. */
export type WireTings = Readonly<Record<string, { call_tiles?: WireCallData }>>;

/** How the user declares his hand ready: with a discard of his own choice, or with the one that follows a claim. Whoever has declared is `isCalled`. */
export class Calling {
  private isChosen = false;
  private isBound = false;
  private tings: ReadonlyMap<number, CallMap> = new Map();

  /** Whether the user's next discard declares his hand ready. */
  isDeclaringTing(): boolean {
    return this.isChosen || this.isBound;
  }

  /** He has said so with a claim and can't go back. */
  mustDeclareTing(): boolean {
    return this.isBound;
  }

  setMustDeclareTing(isBound: boolean): void {
    this.isBound = isBound;
    this.isChosen = false;
  }

  /** He looks for a discard to declare with. */
  setDeclaringTing(isChosen: boolean): void {
    this.isChosen = isChosen;
  }

  /** What the next discard is sent as. */
  getDiscardType(): number {
    return this.isDeclaringTing() ? MahjongDef.REQUEST_TYPE_TING : MahjongDef.REQUEST_TYPE_DISCARD_TILE;
  }

  setTings(tings: WireTings): void {
    this.tings = new Map(Object.entries(tings).map(([rank, { call_tiles }]) => [Number(rank), parseCallData(call_tiles)]));
  }

  /** Whether the user could declare after the run that begins with this tile. A server that doesn't say so leaves it to him. */
  mayDeclareAfterRun(lowest: number): boolean {
    return this.tings.size === 0 || this.tings.has(tileRank(lowest));
  }

  /** The discards that leave a ready hand after the run that begins with this tile; nothing where none does. */
  getTingsOfRun(lowest: number): CallMap | undefined {
    return this.tings.get(tileRank(lowest));
  }
}
