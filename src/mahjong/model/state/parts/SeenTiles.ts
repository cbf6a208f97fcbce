import { HIDDEN_TILE } from '../../tiles/Tile';

/** What everybody can see of the tiles: the discard on offer, and the copies that lie open. */
export class SeenTiles {
  private discardSeat = -1;
  private lastDiscard = 0;
  private lastPossibleTile = HIDDEN_TILE;
  /** Open copies of each tile. */
  private readonly open = new Map<number, number>();

  /** Seat whose discard is on offer, -1 when none is. */
  setCurDiscardSeat(seat: number): void {
    this.discardSeat = seat;
  }

  getCurDiscardSeat(): number {
    return this.discardSeat;
  }

  /** The last tile that was discarded, taken or not. */
  get curDiscardId(): number {
    return this.lastDiscard;
  }

  set curDiscardId(id: number) {
    this.lastDiscard = id;
  }

  /** The tile that the user could win on next. */
  setLastPossibleTile(id: number): void {
    this.lastPossibleTile = id;
  }

  getLastPossibleTile(): number {
    return this.lastPossibleTile;
  }

  setOutTileNum(id: number, count: number): void {
    if (count > 0) this.open.set(id, count);
    else this.open.delete(id);
  }

  getOutTileNum(id: number): number {
    return this.open.get(id) ?? 0;
  }

  /** 0 while nothing has been discarded or melded. */
  getAllOutTileNum(): number {
    return [...this.open.values()].reduce((sum, count) => sum + count, 0);
  }
}
