import { MahjongDef, tileId } from '../../src/mahjong/model/def/MahjongDef';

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
