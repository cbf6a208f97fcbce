import { expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { Button } from '../engine';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { LoadingCover } from '../framework/ui/LoadingCover';
import { mount } from '../framework/ui/testing/mount';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { networkNewMgr, NetworkState } from '../network/NetworkNewManager';
import { GameType } from '../services/def/GameDef';
import { TourneyManager } from '../services/match/TourneyManager';
import restView from './coin/restView.prefab';
import fdTotalResult from './fdroom/fdTotalResult.prefab';
import { sampleMatch } from './testing/sampleTable';
import tournamentResult from './tournament/tournamentResult.prefab';
import tournamentResultNew from './tournament/tournamentResultNew.prefab';
import wheelResultView from './wheel/wheelResultView.prefab';

const room = { tableId: 1, gameType: GameType.MJXL, hands: 4, ownerId: '1', endedAt: 0, players: [] };

const CONTESTS = { name: 'matchview.prefab', data: { zone: 'bsc' } };

// behind these windows nothing is left to play
it.each([
  ['a wheel match', () => mount(wheelResultView), 'btn_exit', [], [CONTESTS]],
  ['the diploma of a tournament', () => mount(tournamentResultNew, { result: { rank: 1 } }), 'btn_exit', [], [CONTESTS]],
  ['the diploma in its older layout', () => mount(tournamentResult, { rank: 1 }), 'btn_back', [], [null]],
  ['a friends’ room', () => mount(fdTotalResult, { result: room, isLive: true }), 'btnBack', ['cproto.ExitMatchReq'], [null]],
])('leads out of %s', (_case, open, button, sent, left) => {
  const client = startClient();
  const leave = (sampleMatch().exitToHallFromGame = vi.fn());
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

it.each([
  ['a coin match', () => mount(restView, { matchid: 201, serverid: 's1' }), 'btn_continue', 'cproto.ContinueReq'],
  ['a wheel match', () => mount(wheelResultView), 'btn_continue', 'cproto.SignupReq'],
  ['a friends’ room', () => mount(fdTotalResult, { result: room, isLive: true }), 'btnContinue', 'cproto.JoinRoomReq'],
])('tells a player without a connection that he can’t go on from %s yet, and lets him try again', async (_case, open, name, request) => {
  const client = startClient();
  const leave = (sampleMatch().exitToHallFromGame = vi.fn());
  vi.spyOn(TourneyManager.getInstance(), 'GetTourneys').mockReturnValue([{ id: 201, serverid: 's1' } as never]);
  const { node, close } = open();
  const button = node.findChild(name)!;
  const tap = async () => {
    client.run(1);
    button.emit('click');
    await Promise.resolve();
    client.frames();
  };
  vi.mocked(networkNewMgr.getState).mockReturnValue(NetworkState.Connecting);
  await tap();
  expect([client.sent, client.toasts]).toEqual([[], ['网络已断开，正在重新连接…']]);
  expect([button.getComponent(Button)!.interactable, sdkconst.uiManager.getUIDataByName('loadingView.prefab')]).toEqual([true, null]);
  vi.mocked(networkNewMgr.getState).mockReturnValue(NetworkState.Connected);
  await tap();
  expect([client.sent.map(sent => sent.name), leave.mock.calls]).toEqual([[request], []]);
  close();
});

it.each([
  ['a coin match', () => mount(restView, { matchid: 201, serverid: 's1' })],
  ['a wheel match', () => mount(wheelResultView)],
])('uncovers the way on from %s once the player is signed in again, but not while the hall is on its way', async (_case, open) => {
  const client = startClient();
  sampleMatch();
  const { node, close } = open();
  const isCovered = () => sdkconst.uiManager.getUIDataByName('loadingView.prefab') !== null;
  const signInAgain = () => sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.LoginAck) as string);
  const tap = async () => {
    client.run(1);
    node.findChild('btn_continue')!.emit('click');
    await Promise.resolve();
    client.frames();
  };
  await tap();
  const hall = {};
  LoadingCover.hold(hall);
  signInAgain();
  expect([client.sent.length, isCovered()]).toEqual([1, true]);
  LoadingCover.release(hall);
  await tap();
  expect(isCovered()).toBe(true);
  signInAgain();
  expect(isCovered()).toBe(false);
  close();
});
