import { expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { WebLogin } from '../channel/WebLogin';
import { sdkconst } from '../framework/sdkconst';
import { mahjongReq } from '../mahjong/model/msg/MahjongReq';
import { MessageType } from '../network/codec/Message';
import { EventId, WssState } from '../network/def/EventDef';
import { networkNewMgr } from '../network/NetworkNewManager';
import { ScriptedHost } from '../network/testing/ScriptedSocket';
import { MatchInfo } from './data/MatchInfo';
import { EnumItem } from './def/ItemDef';
import { ShopType } from './def/ShopDef';

it.each([
  ['his login waits for its answer', () => (sdkconst.sdkMgr.channel.getLogin() as WebLogin).signIn('rong', 'geheim'), 'LoginReq'],
  [
    'he is signed in anew because the server has forgotten him',
    () => {
      vi.spyOn(networkNewMgr, 'wssState').mockReturnValue(true);
      sdkconst.msgCenter.notify('reLoginMsg');
    },
  ],
  ['his store still makes out what he signs in with', () => sdkconst.msgCenter.notify(EventId.NET_STATE_CHANGE, { param: WssState.OPEN })],
])('refuses what a player does while %s, and nothing else', (_case, begin, ...login) => {
  const client = startClient();
  const { accountSystem, gameSystem, userMatch } = sdkconst;
  userMatch.matchinfo = new MatchInfo();
  const act = () => {
    accountSystem.PurchaseReq(ShopType.Coin, 1, false);
    gameSystem.reqSendEmote(1, 2);
    mahjongReq.sendMahjongRequest(0, 5, 1);
    mahjongReq.sendMahjongTrust(0, false);
    accountSystem.BackpackReq();
    mahjongReq.sendMahjongAnimationReq(0, 6);
    client.frames();
    return client.sent.splice(0).map(({ name }) => name);
  };
  begin();
  const names = [...login, 'BackpackReq', 'TableMsgReq'].map(name => `cproto.${name}`);
  expect([act(), client.toasts.length]).toEqual([names, 4]);
  client.respond(1, 'cproto.LoginAck', { player_info: { uid: '7' } });
  const all = ['PurchaseReq', 'EmoteSendReq', 'TableMsgReq', 'TableMsgReq', 'BackpackReq', 'TableMsgReq'].map(name => `cproto.${name}`);
  expect([act(), client.toasts.length]).toEqual([all, 4]);
});

it('asks once for what a player wants again before the answer has come, be it a response or a push', () => {
  const host = new ScriptedHost();
  const client = startClient();
  vi.mocked(networkNewMgr.sendAsyncMessage).mockRestore();
  vi.mocked(networkNewMgr.connect).mockRestore();
  networkNewMgr.connect();
  host.socket.welcome();
  sdkconst.networkMgr.isLoginMissing = false;
  const exchanged = (...counts: number[]) => {
    for (const count of counts) sdkconst.accountSystem.ExchangeReq(EnumItem.DRAGONBALL, EnumItem.COIN, count);
    client.frames();
    return host.socket.messages.map(({ body }) => (body.req as { count: number }).count);
  };
  expect([exchanged(100, 100), client.toasts]).toEqual([[100], ['正在处理，请稍候']]);
  host.socket.receiveMessage({}, { type: MessageType.Response, id: host.socket.messages.at(-1)!.id });
  expect(exchanged(100, 100)).toEqual([100, 100]);
  host.socket.receiveAnswer('cproto.ExchangeAck');
  // one thing, another, and the first again
  expect(exchanged(100, 200, 100)).toEqual([100, 100, 100, 200, 100]);
});
