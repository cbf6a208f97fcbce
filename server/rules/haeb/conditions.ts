import { tileRank, tileSuit } from '../../../src/mahjong/model/def/MahjongDef';
import { type Holding, type Layout, layoutsOf, waitsOf, withTile } from '../completion';
import type { WinForm } from '../distance';
import { runOf } from '../tiles';

/** Four sets and a pair; seven pairs would leave the door closed. */
export const HAEB_FORM: WinForm = { wild: -1, sevenPairs: false };

const SUITS = 3;

/** Any meld opens the door, a concealed kong too. */
export const isDoorOpen = ({ melds }: Holding): boolean => melds.length > 0;

/** What a hand must wait for to be ready: tiles that complete it with an open door, three suits, a 1 or 9 and a triplet. */
export const readyWaits = (hand: Holding): number[] =>
  isDoorOpen(hand) ? waitsOf(hand, HAEB_FORM).filter(tile => winningLayouts(withTile(hand, tile)).length > 0) : [];

/** The ways to lay out a complete hand that make it a win. */
export function winningLayouts(complete: Holding): Layout[] {
  const melded = complete.melds.flatMap(({ type, tile }) => (type === 'chi' ? runOf(tile) : [tile]));
  const tiles = [...complete.standing, ...melded];
  if (new Set(tiles.map(tileSuit)).size < SUITS) return [];
  if (!tiles.some(tile => tileRank(tile) === 0 || tileRank(tile) === 8)) return [];
  const hasTriplet = complete.melds.some(meld => meld.type !== 'chi');
  return layoutsOf(complete).filter(layout => hasTriplet || layout.triplets.length > 0);
}
