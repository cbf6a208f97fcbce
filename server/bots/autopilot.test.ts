import { expect, test } from 'vitest';
import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import { rulesFor } from '../rules/games';
import { HandState } from '../table/HandState';
import { Seat } from '../table/Seat';
import { tile, tiles } from '../testing/tiles';
import { autopilot } from './autopilot';

const { REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_TING: TING } = MahjongDef;
/** One tile from waiting for 3 and 6 bamboos. */
const NEARLY = '123456w 789t 45t 9w 1t';

test.each<[string, string, string, Partial<Seat>, number, string]>([
  ['what he has drawn', 'mjhzxl', `${NEARLY} 8w`, {}, DISCARD, '8w'],
  ['the tile that leaves him waiting', 'mjhzxl', `${NEARLY} 1t`, {}, DISCARD, '9w'],
  ['no red dragon', 'mjhzxl', '123789w 124578t 5b z', {}, DISCARD, '5b'],
  ['no red dragon for dearer wins without it, after a win he let pass', 'mjhzxl', '11345w 45555789t z', {}, DISCARD, '3w'],
  ['the tile that leaves him waiting, and declares nothing as long as he may be back', 'mjdz', `${NEARLY} 1t`, {}, DISCARD, '9w'],
  ['a tile that declares, once he has been handed over', 'mjdz', `${NEARLY} 1t`, { trusted: true }, TING, '9w'],
  ['what he has drawn, once he has gone for good', 'mjdz', `${NEARLY} 1t`, { trusted: true, left: true }, DISCARD, '1t'],
])('for somebody who is silent the server throws %s', (_case, game, held, away, type, thrown) => {
  const rules = rulesFor(game);
  const seat = Object.assign(new Seat(0, { uid: '', nickname: '', avatar: '', coins: 0, bot: false }, 0), away);
  seat.standing.push(...tiles(held));
  seat.drawn = seat.standing.at(-1)!;
  const callData = rules.callData(new HandState([seat], seat, 100, rules.maxMulti), seat);
  const options = {
    discards: rules.discards(seat),
    kongs: [],
    callData,
    mayDeclare: rules.ting === 'may' && Object.keys(callData).length > 0,
  };
  const action = autopilot(rules).turn({ shownOf: () => 0, wallCount: 50 }, seat, options);
  expect(action).toEqual({ type, tile: tile(thrown) });
});
