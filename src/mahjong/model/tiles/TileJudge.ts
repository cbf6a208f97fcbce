import { MahjongDef } from '../def/MahjongDef';
import type { Hand } from './Hand';

/** Forms of a ready hand that the table makes something of. */
export enum eTypeFanXing {
  eNone = 0,
  /** All of one suit. */
  eQingyise = 1,
}

export default class TileJudge {
  /** Whether the tile counts of the three number suits belong to a one-suit hand. Wild tiles don't count. */
  static _checkQingYiSe(counts: readonly number[]): boolean {
    return counts.filter(count => count > 0).length === 1;
  }

  static getCallType(hand: Hand): eTypeFanXing {
    const counts = [0, 0, 0];
    const tiles = [...hand.getTiles(), ...hand.getMeldList().flatMap(meld => meld.getTiles())];
    for (const tile of tiles) {
      if (!tile.isLai() && tile.getSuit() >= 0 && tile.getSuit() <= MahjongDef.TileSuit.TILE_SUIT_BING) counts[tile.getSuit()]++;
    }
    return TileJudge._checkQingYiSe(counts) ? eTypeFanXing.eQingyise : eTypeFanXing.eNone;
  }
}
