import { HIDDEN_TILE } from '../tiles/Tile';
import { GameDataEx } from './GameDataEx';
import type { MahjongPlayerInfo } from './MahjongPlayerInfo';

const COPIES = 4;

const newTiles = () => ({
  /** Seat whose discard is on offer, -1 when none is. */
  discardSeat: -1,
  lastDiscard: 0,
  /** The tile that the user could win on next. */
  lastPossibleTile: HIDDEN_TILE,
  /** Copies of each tile that everybody has seen. */
  seen: new Map<number, number>(),
});

/** What can be known about the tiles outside the user's hand. */
export class SeenTilesData<P extends MahjongPlayerInfo = MahjongPlayerInfo> extends GameDataEx<P> {
  private tiles = newTiles();

  override initData(): void {
    super.initData();
    this.tiles = newTiles();
  }

  // --- the discard on offer

  setCurDiscardSeat(seat: number): void {
    this.tiles.discardSeat = seat;
  }

  getCurDiscardSeat(): number {
    return this.tiles.discardSeat;
  }

  getCurDiscardTileId(): number | undefined {
    return this.getPlayerInfo(this.tiles.discardSeat)?.getCurDiscardTileId();
  }

  /** The last tile that was discarded, taken or not. */
  get curDiscardId(): number {
    return this.tiles.lastDiscard;
  }

  set curDiscardId(id: number) {
    this.tiles.lastDiscard = id;
  }

  setLastPossibleTile(id: number): void {
    this.tiles.lastPossibleTile = id;
  }

  getLastPossibleTile(): number {
    return this.tiles.lastPossibleTile;
  }

  // --- tiles seen and unseen

  addToVisualTilePool(id: number, count = 1): void {
    this.tiles.seen.set(id, Math.min(this.getOutTileNum(id) + count, this.getCopies(id)));
  }

  removeFromVisualTilePool(id: number): void {
    const left = this.getOutTileNum(id) - 1;
    if (left > 0) this.tiles.seen.set(id, left);
    else this.tiles.seen.delete(id);
  }

  getOutTileNum(id: number): number {
    return this.tiles.seen.get(id) ?? 0;
  }

  /** 0 while nothing has been discarded or melded. */
  getAllOutTileNum(): number {
    return [...this.tiles.seen.values()].reduce((sum, count) => sum + count, 0);
  }

  /** Copies that the user has neither seen nor holds. */
  getRemainTileNum(id: number): number {
    const held = this.getSelfPlayerInfo()?.getCurTilesIdCount()[id] ?? 0;
    return Math.max(0, this.getCopies(id) - this.getOutTileNum(id) - held);
  }

  /** How often a tile exists. */
  getCopies(_id: number): number {
    return COPIES;
  }

  getHunTileId(): number {
    return HIDDEN_TILE;
  }
}
