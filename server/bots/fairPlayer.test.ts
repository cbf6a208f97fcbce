import { expect, test } from 'vitest';
import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import { runsWith } from '../rules/tiles';
import { NO_SUIT, NO_TILE, Seat } from '../table/Seat';
import { tile, tiles } from '../testing/tiles';
import { fairPlayer } from './fairPlayer';

const { REQUEST_TYPE_CHI: RUN, REQUEST_TYPE_GIVEUP: PASS } = MahjongDef;
const view = { shownOf: () => 0, wallCount: 50 };

test.each([
  ['takes the run it needs', '46b 123t 46t 789t 99w 1w', '5b', NO_TILE, RUN, '4b'],
  ['chooses the run that breaks no other', '34678b 46t 789t 99w 1w', '5b', NO_TILE, RUN, '3b'],
  ['breaks no run for another', '456b 123t 46t 789t 99w', '5b', NO_TILE, PASS, ''],
  ['needs no run that a wild tile fills', '46b 123t 456t 789t 1w 9t', '5b', tile('9t'), PASS, ''],
])('a player of a game with runs %s: %s + %s', (_case, hand, discard, wild, type, lowest) => {
  const seat = new Seat(0, { uid: '', nickname: '', avatar: '', coins: 0, bot: true }, 0);
  seat.standing.push(...tiles(hand));
  seat.missingSuit = NO_SUIT;
  const player = fairPlayer({ wild, wildCopies: 4, sevenPairs: false });
  const claimed = tile(discard);
  const claim = player.claim(view, seat, { tile: claimed, peng: false, kong: false, runs: runsWith(seat.standing, claimed) });
  expect(claim).toEqual({ type, tile: lowest ? tile(lowest) : NO_TILE });
});
