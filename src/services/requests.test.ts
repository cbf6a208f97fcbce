import { expect, it } from 'vitest';
import { startClient } from '../../test/support/client';
import { WebLogin } from '../channel/WebLogin';
import { sdkconst } from '../framework/sdkconst';
import { mahjongReq } from '../mahjong/model/msg/MahjongReq';
import { MatchInfo } from './data/MatchInfo';
import { ShopType } from './def/ShopDef';

it('refuses what a player does while he is still being signed in, and nothing else', () => {
  const client = startClient();
  const { accountSystem, gameSystem, sdkMgr, userMatch } = sdkconst;
  userMatch.matchinfo = new MatchInfo();
  const act = () => {
    accountSystem.PurchaseReq(ShopType.Coin, 1, false);
    gameSystem.reqSendEmote(1, 2);
    mahjongReq.sendMahjongRequest(0, 5, 1);
    accountSystem.BackpackReq();
    mahjongReq.sendMahjongAnimationReq(0, 6);
    client.frames();
    return client.sent.splice(0).map(({ name }) => name);
  };
  (sdkMgr.channel.getLogin() as WebLogin).signIn('rong', 'geheim');
  expect([act(), client.toasts.length]).toEqual([['cproto.LoginReq', 'cproto.BackpackReq', 'cproto.TableMsgReq'], 3]);
  client.respond(1, 'cproto.LoginAck', { player_info: { uid: '7' } });
  const all = ['cproto.PurchaseReq', 'cproto.EmoteSendReq', 'cproto.TableMsgReq', 'cproto.BackpackReq', 'cproto.TableMsgReq'];
  expect([act(), client.toasts.length]).toEqual([all, 3]);
});
