import { SwapType } from '../../src/mahjong/model/def/TableNumbers';
import { tileSuit } from '../../src/mahjong/model/def/MahjongDef';
import type { OpeningStep } from '../rules/GameRules';
import { countOf, removeTile } from '../rules/tiles';
import type { Hand } from './Hand';
import { NO_TILE, type Seat } from './Seat';

const NUMBER_SUITS = 3;

/** Steps from a seat to the one that gets its tiles, by the number of seats. */
const GIVES_TO: Readonly<Record<number, (seats: number) => number>> = {
  [SwapType.ANTICLOCKWISE]: () => 1,
  [SwapType.CLOCKWISE]: seats => seats - 1,
  [SwapType.OPPOSITE]: seats => seats / 2,
};

export const OPENING_STEPS: Record<OpeningStep, (hand: Hand, next: () => void) => void> = {
  exchange,
  missingSuit,
  noMissingSuit: tellMissingSuits,
};

/** Every seat gives away some tiles of one suit. */
function exchange(hand: Hand, next: () => void): void {
  const { seats } = hand.state;
  const count = hand.tools.rules.exchanged;
  hand.tools.questions.ask<number[]>({
    request: 'pbmj.MJSwapTilesReq',
    seats,
    seconds: hand.tools.rules.discardSeconds,
    about: 'turn',
    ask: (seat, requestid, start_time) => hand.tools.announcer.tell(seat, 'pbmj.MJSwapTilesAck', { requestid, start_time }),
    read: (seat, { tiles }) => (mayExchange(seat, tiles, count) ? tiles : undefined),
    decide: seat => hand.tools.brainOf(seat).exchange(seat, count),
    answered(seat, given) {
      for (const tile of given) removeTile(seat.standing, tile);
      if (given.includes(seat.drawn)) seat.drawn = NO_TILE;
      hand.tools.announcer.tellAll(seats, 'pbmj.MJSwapFinishAck', viewer => ({ seat: seat.index, tiles: viewer === seat ? given : [] }));
    },
    done(given) {
      const swap_type = hand.tools.swapType ?? swapTypeByChance(seats.length, hand.tools.random());
      const steps = GIVES_TO[swap_type]!(seats.length);
      const moves = [...given].map(([from, tiles]) => ({ from, to: seats[(from.index + steps) % seats.length]!, tiles }));
      for (const { to, tiles } of moves) to.standing.push(...tiles);
      hand.tools.announcer.tellAll(seats, 'pbmj.MJSwapTilesResultAck', viewer => ({
        swap_type,
        swap_tiles: moves
          .filter(({ from, to }) => viewer === from || viewer === to)
          .map(({ from, to, tiles }) => ({ from: from.index, to: to.index, tiles })),
      }));
      hand.whenShown(next);
    },
  });
}

/** Three seats have nobody opposite. */
function swapTypeByChance(seats: number, chance: number): SwapType {
  const types = [SwapType.ANTICLOCKWISE, ...(seats === 4 ? [SwapType.OPPOSITE] : []), SwapType.CLOCKWISE];
  return types[Math.floor(chance * types.length)]!;
}

function mayExchange(seat: Seat, tiles: unknown, count: number): tiles is number[] {
  if (!Array.isArray(tiles) || tiles.length !== count || !tiles.every(tile => typeof tile === 'number')) return false;
  const suit = tileSuit(tiles[0]!);
  if (suit >= NUMBER_SUITS) return false;
  return tiles.every(tile => tileSuit(tile) === suit && countOf(seat.standing, tile) >= countOf(tiles, tile));
}

/** Every seat names the suit it does without. */
function missingSuit(hand: Hand, next: () => void): void {
  const { seats } = hand.state;
  hand.tools.questions.ask<number>({
    request: 'pbmj.MJDingQueReq',
    seats,
    seconds: hand.tools.rules.discardSeconds,
    about: 'turn',
    ask: (seat, requestid, start_time) => hand.tools.announcer.tell(seat, 'pbmj.MJDingQueAck', { requestid, start_time }),
    read: (seat, { color }) => (color === 0 || color === 1 || color === 2 ? color : undefined),
    decide: seat => hand.tools.brainOf(seat).missingSuit(seat),
    answered(seat, color) {
      seat.missingSuit = color;
      hand.tools.announcer.tellAll(seats, 'pbmj.MJDingQueFinishAck', viewer => ({ seat: seat.index, color: viewer === seat ? color : -1 }));
    },
    done: () => tellMissingSuits(hand, next),
  });
}

function tellMissingSuits(hand: Hand, next: () => void): void {
  const { seats } = hand.state;
  hand.tools.announcer.tellAll(seats, 'pbmj.MJDingQueResultAck', { colors: seats.map(seat => seat.missingSuit) });
  hand.whenShown(next);
}
