import { expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { mount } from '../framework/ui/testing/mount';
import { GameType } from '../services/def/GameDef';
import fdTotalResult from './fdroom/fdTotalResult.prefab';
import { sampleMatch } from './testing/sampleTable';
import tournamentResultNew from './tournament/tournamentResultNew.prefab';
import wheelResultView from './wheel/wheelResultView.prefab';

const room = { tableId: 1, gameType: GameType.MJXL, hands: 4, ownerId: '1', endedAt: 0, players: [] };

const CONTESTS = { name: 'matchview.prefab', data: { zone: 'bsc' } };

// behind these windows nothing is left to play
it.each([
  ['a wheel match', () => mount(wheelResultView), 'btn_exit', [], [CONTESTS]],
  ['a wheel match to another try', () => mount(wheelResultView), 'btn_continue', ['cproto.SignupReq'], []],
  ['the diploma of a tournament', () => mount(tournamentResultNew, { result: { rank: 1 } }), 'btn_exit', [], [CONTESTS]],
  ['a friends’ room', () => mount(fdTotalResult, { result: room, isLive: true }), 'btnBack', ['cproto.ExitMatchReq'], [null]],
  ['a friends’ room to another one', () => mount(fdTotalResult, { result: room, isLive: true }), 'btnContinue', ['cproto.JoinRoomReq'], []],
])('leads on from %s', (_case, open, button, sent, left) => {
  const client = startClient();
  client.say('cproto.TouneyListAck', { tounreys: [{ id: 290, game_type: 'mjhzxl', match_type: 'island', serverid: 's1' }] });
  const leave = vi.fn();
  sampleMatch().exitToHallFromGame = leave;
  client.showScene(true);
  const { node, run, close } = open();
  run(1);
  client.sent.length = 0;
  node.findChild(button)!.emit('click');
  const shownInHall = leave.mock.calls.map(([, next]) => {
    next?.();
    return next && client.opened.at(-1);
  });
  expect([client.sent.map(({ name }) => name), shownInHall]).toMatchObject([sent, left]);
  close();
});
