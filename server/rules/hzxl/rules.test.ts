import { expect, test } from 'vitest';
import type { HandState } from '../../table/HandState';
import { Seat } from '../../table/Seat';
import { tile, tiles } from '../../testing/tiles';
import { hzxlRules } from './rules';

test.each([
  ['leaves its wait alone', '555w 123t 456t 789t 9w', true],
  ['takes only its own tile from the waits', '555w 123t 456t 789t z', true],
  ['takes another wait, too', '55567w 123t 456t 99t', false],
  ['takes all waits', '55546w 123t 456t 99t', false],
])('a winner is offered only kongs that keep his waits; one that %s: %s', (_case, hand, allowed) => {
  const seat = new Seat(0, { uid: '', nickname: '', avatar: '', coins: 0, bot: true }, 0);
  seat.drawn = tile('5w');
  seat.standing.push(...tiles(hand), seat.drawn);
  seat.missingSuit = 2;
  seat.wins = 1;
  expect(hzxlRules.kongs({ wall: [1] } as HandState, seat)).toEqual(allowed ? [seat.drawn] : []);
});
