import { MahjongDef, tileRank, tileSuit } from '../def/MahjongDef';

/** Id of a tile whose face this client doesn't know. */
export const HIDDEN_TILE = -1;

/** One tile on the table. `TileGenerator` makes them. */
export class Tile {
  id = HIDDEN_TILE;
  private wild = false;
  private claimed = false;
  private exchanged = false;
  private declaresTing = false;

  /** [suit, rank from 0]. */
  static convertToSuit(id: number): [suit: number, rank: number] {
    return [tileSuit(id), tileRank(id)];
  }

  Init(id: number, wild = false, claimed = false): void {
    this.id = id;
    this.wild = wild;
    this.claimed = claimed;
  }

  getID(): number {
    return this.id;
  }

  getSuit(): number {
    return this.id === HIDDEN_TILE ? MahjongDef.TILE_COLOR_UNKONWN : tileSuit(this.id);
  }

  getRank(): number {
    return tileRank(this.id);
  }

  isSameID(id: number): boolean {
    return this.id === id;
  }

  setHun(wild: boolean): void {
    this.wild = wild;
  }

  isLai(): boolean {
    return this.wild;
  }

  /** The tile of a run that came from another seat's river. */
  isChi(): boolean {
    return this.claimed;
  }

  /** Received in the tile exchange. */
  setExchangeBack(exchanged: boolean): void {
    this.exchanged = exchanged;
  }

  isExchangeBack(): boolean {
    return this.exchanged;
  }

  /** Its discard declared the owner ready. */
  setDiscardCall(declaresTing: boolean): void {
    this.declaresTing = declaresTing;
  }

  isDiscardCall(): boolean {
    return this.declaresTing;
  }
}
