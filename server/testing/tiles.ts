import { MahjongDef, tileId } from '../../src/mahjong/model/def/MahjongDef';
import type { Meld } from '../rules/values';

const SUIT_LETTERS = 'wtb';

/**
 * Tile ids from a short text: ranks, then the suit's letter (w characters, t bamboos, b dots); z is a red dragon.
 * "123w 99b zz" has seven tiles.
 */
export function tiles(text: string): number[] {
  const ids: number[] = [];
  for (const [, ranks, suit, dragons] of text.matchAll(/([1-9]+)([wtb])|(z+)/g)) {
    if (dragons) ids.push(...Array.from(dragons, () => MahjongDef.HONGZHONGHUN_TILE_ID));
    else ids.push(...Array.from(ranks!, rank => tileId(SUIT_LETTERS.indexOf(suit!), Number(rank) - 1)));
  }
  return ids;
}

export const tile = (text: string): number => tiles(text)[0]!;

/** Melds of a hand in a test, each named by its tile, a run by its lowest. */
export interface MeldText {
  runs?: string;
  pengs?: string;
  /** Made with a discard or on top of a peng. */
  kongs?: string;
  concealedKongs?: string;
}

export const melds = ({ runs = '', pengs = '', kongs = '', concealedKongs = '' }: MeldText): Meld[] => [
  ...tiles(runs).map(id => ({ type: 'chi' as const, tile: id, concealed: false, from: 1 })),
  ...tiles(pengs).map(id => ({ type: 'peng' as const, tile: id, concealed: false, from: 1 })),
  ...tiles(kongs).map(id => ({ type: 'kong' as const, tile: id, concealed: false, from: 1 })),
  ...tiles(concealedKongs).map(id => ({ type: 'kong' as const, tile: id, concealed: true, from: 0 })),
];
