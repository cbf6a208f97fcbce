import { KonType } from '../def/TableNumbers';
import { MahjongDef } from '../def/MahjongDef';
import type { Tile } from './Tile';

export type MeldKind = 'chi' | 'peng' | 'gang';

/** A run, a triplet or a kong: made, or on offer. */
export class Meld {
  ownerSide: number = MahjongDef.Side.SIDE_UNKNOW;
  /** Side that the claimed tile came from; the owner's own without one. */
  fromSide: number = MahjongDef.Side.SIDE_UNKNOW;
  private onPeng = false;
  /** `fromSide` of the triplet that the kong grew from. */
  private tripletFrom: number | null = null;

  constructor(
    private kind: MeldKind,
    private readonly tiles: Tile[],
    private kon: KonType | 0 = 0,
  ) {}

  getTiles(): readonly Tile[] {
    return this.tiles;
  }

  getSize(): number {
    return this.tiles.length;
  }

  getTileByIndex(index: number): Tile {
    return this.tiles[index];
  }

  isPeng(): boolean {
    return this.kind === 'peng';
  }

  isGang(): boolean {
    return this.kind === 'gang';
  }

  isAnGang(): boolean {
    return this.kon === KonType.AN;
  }

  /** Which kind of kong; 0 for other melds. */
  getMeldType(): KonType | 0 {
    return this.kon;
  }

  getSpecialTileId(): number {
    return this.tiles[0].id;
  }

  isContainTileId(id: number): boolean {
    return this.tiles.some(tile => tile.isSameID(id));
  }

  setOwnerSide(side: number): void {
    this.ownerSide = side;
  }

  setFromSide(side: number): void {
    this.fromSide = side;
  }

  /** The kong grew from a triplet of its owner. */
  setIsPengHouGang(onPeng: boolean): void {
    this.onPeng = onPeng;
  }

  isPengHouGang(): boolean {
    return this.onPeng;
  }

  /** The kong takes the place of this triplet. */
  growFrom({ fromSide }: Meld): void {
    this.tripletFrom = fromSide;
  }

  /** Somebody robbed the kong's fourth tile: the triplet it grew from is back. */
  loseFourthTile(): void {
    this.fromSide = this.tripletFrom ?? this.fromSide;
    this.kind = 'peng';
    this.kon = 0;
    this.onPeng = false;
    this.tiles.length = 3;
  }
}
