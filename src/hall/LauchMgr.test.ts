import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { ActivityPopupMgr } from '../activity/popups/ActivityPopupMgr';
import { ChannelID } from '../framework/ChannelID';
import { GameConfig } from '../framework/GameConfig';
import { sdkconst } from '../framework/sdkconst';
import { UIStateType } from '../framework/ui/UIEnum';
import { StorageUtil } from '../framework/utils/StorageUtil';
import { host } from '../host';
import { EventId, WssState } from '../network/def/EventDef';
import { networkNewMgr, NetworkState } from '../network/NetworkNewManager';
import { GameType } from '../services/def/GameDef';
import { giveUpTable } from '../services/match/giveUpTable';
import { LauchMgr } from './LauchMgr';

let client: ReturnType<typeof startClient>;
beforeEach(() => {
  client = startClient();
  sdkconst.userinfo.userId = '100001';
  client.showScene(false);
  ActivityPopupMgr.create(() => false);
  vi.spyOn(sdkconst.assetManager, 'has').mockReturnValue(true);
});
afterEach(() => {
  GameConfig.channel_ = null;
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const led = () => [client.sent.map(({ name, fields }) => [name, fields.tableid]), client.opened.map(({ data }) => data)];
const options = (query: Record<string, string>) => ({ query, scene: 0 });

it('follows the link that the game was started with once, and each one that brings it back, but not away from a table', () => {
  const launch = new LauchMgr();
  vi.spyOn(sdkconst.sdkMgr.channel, 'getLanchOption').mockReturnValue(options({ tableid: '123456', scene: 'mjxl_77_9' }));
  launch.setLaunchOptions();
  launch.setLaunchOptions();
  client.frames();
  const target = [[['cproto.FDTableMatchReq', 123456]], [{ isDiyMatch: true, signup_id: 77 }]];
  expect([led(), sdkconst.game.GameType]).toEqual([target, GameType.MJXL]);
  client.showScene(true);
  launch.onShow(options({ tableid: '5' }));
  client.showScene(false);
  launch.onShow(options({ scene: 'mjxl_77' }));
  expect(led()).toEqual(target);
  launch.onShow(options({ tableid: '5' }));
  expect(client.sent.at(-1)?.fields.tableid).toBe(5);
});

it('leads a player on who has to sign in first, and ignores links to nowhere', () => {
  const launch = new LauchMgr();
  launch.init();
  const links: Record<string, string>[] = [
    { tableid: '12x' },
    { tableid: '-3' },
    { scene: 'chess_7_9' },
    { scene: 'mjxl_0_9' },
    { scene: 'mjxl__' },
  ];
  for (const query of links) {
    launch.onShow(options(query));
    launch.setLaunchOptions();
    client.frames();
  }
  expect(led()).toEqual([[], []]);
  const state = vi.spyOn(networkNewMgr, 'getState').mockReturnValue(NetworkState.Connecting);
  launch.onShow(options({ tableid: '77' }));
  expect(led()).toEqual([[], []]);
  state.mockReturnValue(NetworkState.Connected);
  for (let login = 0; login < 2; login++) client.tell('cproto.LoginAck', { player_info: { uid: '100001' } });
  expect(led()).toEqual([[['cproto.FDTableMatchReq', 77]], []]);
});

it.each<[string, answer: [name: string, fields?: Record<string, unknown>] | null, asked: number[]]>([
  ['asks again over a new line for the room of a link when the old one has brought no answer', null, [77, 77]],
  ['asks again for a room that was found when the line breaks before he has a seat', ['cproto.FDTableMatchAck', { tableid: 77 }], [77, 77]],
  ['does not ask again for a room that he has been called to', ['cproto.StartClientAck', { match_id: 401, table_id: 77 }], [77]],
  ['does not ask again for a room that was refused', ['cproto.ErrorAck'], [77]],
])('%s', (_name, answer, asked) => {
  const launch = new LauchMgr();
  launch.init();
  launch.setLaunchOptions();
  client.frames();
  launch.onShow(options({ tableid: '77' }));
  if (answer) client.tell(...answer);
  giveUpTable('');
  for (let line = 0; line < 2; line++) {
    for (const param of [WssState.CLOSE, WssState.OPEN]) {
      sdkconst.msgCenter.notify(EventId.NET_STATE_CHANGE, { param });
      // what else he wants meanwhile is refused
      client.say('cproto.ErrorAck');
    }
    client.tell('cproto.LoginAck', { player_info: { uid: '100001' } });
    client.tell('cproto.StartClientAck', { match_id: 401, table_id: 77 });
    giveUpTable('');
  }
  expect(client.sent.filter(({ name }) => name === 'cproto.FDTableMatchReq').map(({ fields }) => fields.tableid)).toEqual(asked);
});

it.each([
  ['follows a link from the next hall when an unfinished hand calls first', 1001, [77]],
  ['does not lead back to a room that the player was called to and has left', 77, []],
])('%s', (_name, table_id, followed) => {
  const launch = new LauchMgr();
  launch.init();
  const openHall = () => {
    launch.setLaunchOptions();
    client.frames();
    return client.sent.filter(({ name }) => name === 'cproto.FDTableMatchReq').map(({ fields }) => fields.tableid);
  };
  launch.onShow(options({ tableid: '77' }));
  client.say('cproto.StartClientAck', { match_type: 'island', game_type: 'mjxl', match_id: 401, table_id });
  expect(openHall()).toEqual([]);
  // the table takes its time, and he taps once more
  launch.onShow(options({ tableid: '77' }));
  client.showScene(true);
  sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'table.prefab' });
  client.showScene(false);
  expect(openHall()).toEqual(followed);
});

it('leads a player who loads the page of his link anew there only if he has not been there', () => {
  const channel = vi.spyOn(sdkconst.sdkMgr.channel, 'getLanchOption');
  const load = (tableid: string) => {
    channel.mockReturnValue({ ...options({ tableid }), isReturn: true });
    const launch = new LauchMgr();
    launch.init();
    launch.setLaunchOptions();
    client.frames();
  };
  const beAt = (table_id: number) => {
    client.tell('cproto.StartClientAck', { match_type: 'fdtable', game_type: 'mjxl', match_id: 401, table_id });
    giveUpTable('');
  };
  load('77');
  beAt(77);
  beAt(80);
  load('77');
  load('78');
  beAt(78);
  // the window of the first link is still open
  load('77');
  expect(client.sent.filter(({ name }) => name === 'cproto.FDTableMatchReq').map(({ fields }) => fields.tableid)).toEqual([77, 78]);
});

it('follows a link after a table that could not be opened', () => {
  const launch = new LauchMgr();
  launch.init();
  launch.setLaunchOptions();
  client.say('cproto.StartClientAck', { match_type: 'island', game_type: 'mjxl', match_id: 401, table_id: 1001 });
  client.frames();
  giveUpTable('');
  launch.onShow(options({ tableid: '77' }));
  expect(client.sent.at(-1)).toMatchObject({ name: 'cproto.FDTableMatchReq', fields: { tableid: 77 } });
});

it.each([
  ['stored before the scene', '7', { scene: 'mjxl_1_9' }, 7, true],
  ['of the scene', '0', { scene: 'mjxl_1_9', diy_org_id: '5' }, 9, true],
  ['none for a short scene', '0', { scene: 'mjxl_1', diy_org_id: '5' }, 0, true],
  ['of a shared card', '0', { diy_org_id: '5' }, 5, false],
  ['none', '0', {}, 0, false],
])('knows the organisation: %s', (_name, stored, query, id, isDiy) => {
  GameConfig.channel_ = ChannelID.WeChat;
  StorageUtil.setLocalData('DiyOrgId', stored);
  vi.spyOn(host, 'enterOptions').mockReturnValue(options(query));
  const launch = new LauchMgr();
  expect([launch.getDiyOrgId(), launch.isDiyMatch()]).toEqual([id, isDiy]);
});
