import { MahjongDef } from '../def/MahjongDef';
import { Hand } from './Hand';
import type { Tile } from './Tile';

const { TILE_SUIT_WAN, TILE_SUIT_TIAO, TILE_SUIT_BING, TILE_SUIT_HORSE } = MahjongDef.TileSuit;

/**
 * A hand in the order that players keep. From their right: horses, which are put aside, the suits from the last of the suit order to
 * the first, each from 9 down to 1, then tiles of no number suit.
 */
export class MahjongCommonHand extends Hand {
  static readonly DEFAULT_SUITS: readonly number[] = [TILE_SUIT_WAN, TILE_SUIT_TIAO, TILE_SUIT_BING];

  private suits: readonly number[] = MahjongCommonHand.DEFAULT_SUITS;
  private mirrored = false;

  override clear(): void {
    super.clear();
    this.suits = MahjongCommonHand.DEFAULT_SUITS;
    this.mirrored = false;
  }

  getSortedSuit(): readonly number[] {
    return this.suits;
  }

  setSortedSuit(suits: readonly number[]): void {
    this.suits = suits;
    this.arrange();
  }

  /** The suit with the most tiles comes first. */
  setSortSuitByCount(): void {
    const count = (suit: number) => this.tiles.filter(tile => tile.getSuit() === suit).length;
    this.setSortedSuit([...MahjongCommonHand.DEFAULT_SUITS].sort((a, b) => count(b) - count(a)));
  }

  /** Puts a suit last in the order, beside the drawn tile. */
  moveSuitToEnd(suit: number): void {
    if (this.suits.includes(suit)) this.setSortedSuit([...this.suits.filter(other => other !== suit), suit]);
  }

  /** Laid open across the table, a hand reads from the user's left to his right. */
  mirror(): void {
    this.mirrored = true;
    this.arrange();
  }

  protected override sortTiles(tiles: Tile[]): void {
    tiles.sort((a, b) => this.compare(a, b));
    if (this.mirrored) tiles.reverse();
  }

  /** Below 0 when `a` stands further to the right. */
  protected compare(a: Tile, b: Tile): number {
    if (a.getSuit() === b.getSuit()) return b.getRank() - a.getRank();
    return this.placeOf(b.getSuit()) - this.placeOf(a.getSuit()) || b.id - a.id;
  }

  private placeOf(suit: number): number {
    return suit === TILE_SUIT_HORSE ? this.suits.length : this.suits.indexOf(suit);
  }
}
