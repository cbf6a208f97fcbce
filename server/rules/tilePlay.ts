import { tileSuit } from '../../src/mahjong/model/def/MahjongDef';
import { NO_TILE, type Seat } from '../table/Seat';
import type { Holding } from './completion';
import type { GameRules } from './GameRules';
import type { Meld } from './values';
import { countOf, runsWith } from './tiles';

/** What a seat may throw and take: the missing suit goes first, wild tiles stay out of melds, a locked hand keeps its waits. */
export function tilePlay(
  wild: number,
  waitsOf: (hand: Holding) => number[],
): Pick<GameRules, 'discards' | 'kongs' | 'mayPeng' | 'mayKong' | 'isUnclaimable'> {
  const isMeldable = (seat: Seat, tile: number) => tile !== wild && tileSuit(tile) !== seat.missingSuit;

  function keepsWaits(seat: Seat, tile: number): boolean {
    const { missingSuit } = seat;
    const before = [...seat.standing];
    if (seat.drawn !== NO_TILE) before.splice(before.indexOf(seat.drawn), 1);
    const rest = seat.standing.filter(other => other !== tile);
    const melds: Meld[] = [...seat.melds.filter(meld => meld.tile !== tile), { type: 'kong', tile, concealed: true, from: seat.index }];
    // the kong's own tile can't come any more, whether the hand waited for it or not
    const waits = (hand: Holding) => waitsOf(hand).filter(wait => wait !== tile);
    const wanted = waits({ standing: before, melds: seat.melds, missingSuit });
    const kept = waits({ standing: rest, melds, missingSuit });
    return kept.length > 0 && kept.length === wanted.length && kept.every(wait => wanted.includes(wait));
  }

  return {
    discards(seat) {
      if (seat.isLocked && seat.drawn !== NO_TILE) return [seat.drawn];
      const kinds = [...new Set(seat.standing)];
      const missing = kinds.filter(tile => tileSuit(tile) === seat.missingSuit);
      return missing.length > 0 ? missing : kinds;
    },

    kongs(hand, seat) {
      if (hand.drawsLeft === 0) return [];
      return [...new Set(seat.standing)].filter(tile => {
        const peng = seat.melds.find(meld => meld.type === 'peng' && meld.tile === tile);
        if (!isMeldable(seat, tile) || (!peng && countOf(seat.standing, tile) < 4)) return false;
        return !seat.isLocked || (tile === seat.drawn && keepsWaits(seat, tile));
      });
    },

    mayPeng: (seat, tile) => isMeldable(seat, tile) && !seat.isLocked && countOf(seat.standing, tile) >= 2,

    mayKong(hand, seat, tile) {
      if (hand.drawsLeft === 0 || !isMeldable(seat, tile) || countOf(seat.standing, tile) < 3) return false;
      return !seat.isLocked || keepsWaits(seat, tile);
    },

    isUnclaimable: tile => tile === wild,
  };
}

/** Runs that the seat could make with the tile, in games that have them. */
export const runsFor = (seat: Seat, tile: number): number[] => (seat.isLocked ? [] : runsWith(seat.standing, tile));
