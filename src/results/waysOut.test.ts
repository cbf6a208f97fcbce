import { expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { mount } from '../framework/ui/testing/mount';
import { GameType } from '../services/def/GameDef';
import fdTotalResult from './fdroom/fdTotalResult.prefab';
import { sampleMatch } from './testing/sampleTable';
import tournamentResultNew from './tournament/tournamentResultNew.prefab';
import wheelResultView from './wheel/wheelResultView.prefab';

const room = { tableId: 1, gameType: GameType.MJXL, hands: 4, ownerId: '1', endedAt: 0, players: [] };

// behind these windows nothing is left to play
it.each([
  ['a wheel match', () => mount(wheelResultView), 'btn_exit', [], 1],
  ['a wheel match to another try', () => mount(wheelResultView), 'btn_continue', ['cproto.SignupReq'], 0],
  ['the diploma of a tournament', () => mount(tournamentResultNew, { result: { rank: 1 } }), 'btn_exit', [], 1],
  ['a friends’ room', () => mount(fdTotalResult, { result: room, isLive: true }), 'btnBack', ['cproto.ExitMatchReq'], 1],
])('leads on from %s', (_case, open, button, sent, leaves) => {
  const client = startClient();
  const leave = vi.fn();
  sampleMatch().exitToHallFromGame = leave;
  client.showScene(true);
  const { node, run, close } = open();
  run(1);
  node.findChild(button)!.emit('click');
  expect([client.sent.map(({ name }) => name), leave.mock.calls.length]).toEqual([sent, leaves]);
  close();
});
