import { MahjongDef } from '../def/MahjongDef';
import { KonType } from '../def/TableNumbers';
import type { Meld } from './Meld';
import type { Tile } from './Tile';
import { RUN_STEP, TileGenerator } from './TileGenerator';

/**
 * Everything that lies in front of one player: standing tiles, melds and river. The standing tiles are counted from the player's
 * right. A drawn tile stays first until the turn is over; the others are in order.
 */
export class Hand {
  protected tiles: Tile[] = [];
  private drawn: Tile | null = null;
  private melds: Meld[] = [];
  private river: Tile[] = [];
  private wildIds: readonly number[] = [];
  private viewStatus: number = MahjongDef.HandViewType.HAND_VIEW_STANDED;
  private real = false;

  clear(): void {
    this.tiles = [];
    this.drawn = null;
    this.melds = [];
    this.river = [];
    this.viewStatus = MahjongDef.HandViewType.HAND_VIEW_STANDED;
    this.real = false;
  }

  // --- standing tiles

  getTiles(): readonly Tile[] {
    return this.tiles;
  }

  getSize(): number {
    return this.tiles.length;
  }

  getTileByIndex(index: number): Tile | undefined {
    return this.tiles[index];
  }

  getTileById(id: number): Tile | undefined {
    return this.tiles.find(tile => tile.isSameID(id));
  }

  /** -1 when the hand has none. */
  getTileIndexByTileId(id: number): number {
    return this.tiles.findIndex(tile => tile.isSameID(id));
  }

  getCurTilesIdCount(): Record<number, number> {
    const counts: Record<number, number> = {};
    for (const { id } of this.tiles) counts[id] = (counts[id] ?? 0) + 1;
    return counts;
  }

  hasCertainColor(suit: number): boolean {
    return this.tiles.some(tile => tile.getSuit() === suit);
  }

  setHandTiles(tiles: readonly Tile[]): void {
    this.tiles = tiles.map(tile => this.marked(tile));
    this.drawn = null;
    this.arrange();
  }

  addTile(tile: Tile): void {
    this.tiles.push(this.marked(tile));
    this.arrange();
  }

  /** Takes away one copy; the drawn one last. */
  deleteTileById(id: number): Tile | undefined {
    const index = this.tiles.findLastIndex(tile => tile.isSameID(id));
    return index < 0 ? undefined : this.deleteTileByIndex(index);
  }

  deleteTileByIndex(index: number): Tile | undefined {
    const [tile] = this.tiles.splice(index, 1);
    if (tile === this.drawn) this.drawn = null;
    return tile;
  }

  getDrawTile(): Tile | null {
    return this.drawn;
  }

  /** Null: nothing stands apart any more. The tile itself must be added, too. */
  setDrawTile(tile: Tile | null): void {
    this.drawn = tile;
    this.arrange();
  }

  /** Which tiles are wild at this table. */
  setHunTileId(ids: number | readonly number[]): void {
    this.wildIds = typeof ids === 'number' ? [ids] : ids;
  }

  // --- melds

  getMeldList(): readonly Meld[] {
    return this.melds;
  }

  /** A kong that grows from a triplet takes its place. */
  addMeld(meld: Meld): void {
    const triplet = meld.isGang() ? this.melds.findIndex(own => own.isPeng() && own.isContainTileId(meld.getSpecialTileId())) : -1;
    if (triplet < 0) return void this.melds.push(meld);
    meld.growFrom(this.melds[triplet]);
    this.melds[triplet] = meld;
  }

  hasPengMeld(id: number): boolean {
    return this.melds.some(meld => meld.isPeng() && meld.isContainTileId(id));
  }

  /** Runs that the hand could make with another seat's tile, lowest first. */
  getChiMelds(id: number): Meld[] {
    return [id - 2 * RUN_STEP, id - RUN_STEP, id]
      .map(left => TileGenerator.newChiMeld(left, id))
      .filter(meld =>
        meld.getTiles().every(tile => tile.getSuit() === meld.getTileByIndex(1).getSuit() && (tile.isChi() || this.holds(tile.id))),
      );
  }

  getPengMelds(id: number): Meld[] {
    return (this.getCurTilesIdCount()[id] ?? 0) >= 2 ? [TileGenerator.newPengMeld(id)] : [];
  }

  /** Takes a robbed tile out of its kong again. */
  loseGangTile(id: number): void {
    const kong = this.melds.findLast(meld => meld.isGang() && meld.getMeldType() !== KonType.AN && meld.isContainTileId(id));
    kong?.loseFourthTile();
  }

  // --- river

  /** Oldest first. */
  getDiscardTileList(): readonly Tile[] {
    return this.river;
  }

  getCurDiscardTileId(): number | undefined {
    return this.river.at(-1)?.id;
  }

  pushDiscardTile(tile: Tile): void {
    this.river.push(this.marked(tile));
  }

  popOneDiscardTile(): Tile | undefined {
    return this.river.pop();
  }

  // --- how others see it

  /** The faces are known. */
  isHandReal(): boolean {
    return this.real;
  }

  setHandReal(real: boolean): void {
    this.real = real;
  }

  /** A `MahjongDef.HandViewType`. */
  getHandViewStatus(): number {
    return this.viewStatus;
  }

  setHandViewStatus(status: number): void {
    this.viewStatus = status;
  }

  /** Puts the tiles in order; each game's hand has its own. */
  protected sortTiles(_tiles: Tile[]): void {}

  protected arrange(): void {
    const { drawn } = this;
    const others = this.tiles.filter(tile => tile !== drawn);
    this.sortTiles(others);
    this.tiles = drawn && others.length < this.tiles.length ? [drawn, ...others] : others;
  }

  private marked(tile: Tile): Tile {
    tile.setHun(this.wildIds.includes(tile.id));
    return tile;
  }

  private holds(id: number): boolean {
    return this.tiles.some(tile => tile.isSameID(id));
  }
}
