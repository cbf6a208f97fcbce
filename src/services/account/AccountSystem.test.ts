import { beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { sdkconst } from '../../framework/sdkconst';
import { host } from '../../host';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import type { MsgEnvelope } from '../../network/def/MsgEnvelope';
import { loginRules } from './loginAnswers';

describe('account system', () => {
  let client: ReturnType<typeof startClient>;
  const setOpenIdAndUUid = vi.fn();

  beforeEach(() => {
    host.storage.clear();
    setOpenIdAndUUid.mockClear();
    restart();
  });

  /** The app starts anew on the same device. */
  function restart(): void {
    client = startClient();
    sdkconst.accountSystem.reports = { setOpenIdAndUUid };
  }

  const player = (fields = {}) => ({ player_info: { uid: '57', nickname: '小明', items: { 1000: 250, 2003: 4 }, ...fields } });

  it('fills the player before the views hear of the login', () => {
    const coinsOnShow: number[] = [];
    sdkconst.msgCenter.on('view:cproto.LoginAck', {}, () => coinsOnShow.push(sdkconst.userinfo.coin));
    client.say('cproto.LoginAck', { ...player({ equipped: { 1: 5 } }), entries: { 1: 'mjhzxl' }, token: 't1', main_game_type: 'mjxl' });
    expect(sdkconst.userinfo).toMatchObject({
      userId: '57',
      nickName: '小明',
      equipped: { 1: 5 },
      entries: { 1: 'mjhzxl' },
      mainGameType: 'mjxl',
    });
    expect(coinsOnShow).toEqual([250]);
    client.say('cproto.LoginAck', player());
    expect(sdkconst.accountSystem.getLoginToken()).toBe('t1');
  });

  it('takes every answer that fills the player for a login', () => {
    expect(loginRules.map(({ name }) => name).toSorted()).toEqual(LOGIN_ANSWERS.toSorted());
  });

  it('names a nameless player, but not one who registers', () => {
    client.say('cproto.RegisterAck', player({ nickname: '' }));
    expect(sdkconst.userinfo.nickName).toBe('');
    client.say('cproto.LoginAck', player({ nickname: '' }));
    expect(sdkconst.userinfo.nickName).toBe('新手57');
  });

  it.each([
    [' https://a.b/c.png ', 'https://a.b/c.png', 0],
    ['12', '', 12],
    ['0', '', 0],
    ['-3', '', 0],
    ['abc', '', 0],
  ])('reads avatar "%s"', (avatar, avatarUrl, figureId) => {
    client.say('cproto.PlayerInfoAck', { uid: '57', avatar });
    expect(sdkconst.userinfo).toMatchObject({ avatarUrl, figureId });
  });

  it('brings a store identity back with its token alone', () => {
    client.say('cproto.WxAppLoginAck', { ...player(), token: 't1', openid: 'open', unionid: 'union', is_register_user: true });
    expect(setOpenIdAndUUid).toHaveBeenCalledWith('open', 'union', true);

    restart();
    sdkconst.accountSystem.TokenLoginReq(sdkconst.accountSystem.getLoginToken());
    client.say('cproto.LoginAck', player());
    expect(sdkconst.userinfo).toMatchObject({ openId: 'open', unionId: 'union' });
    expect(setOpenIdAndUUid).toHaveBeenLastCalledWith('open', 'union', false);

    // another account on the same device is somebody else
    sdkconst.accountSystem.LoginReq('guest', 'secret');
    client.say('cproto.LoginAck', player({ uid: '58' }));
    expect(sdkconst.userinfo).toMatchObject({ openId: '', unionId: '' });
    restart();
    sdkconst.accountSystem.TokenLoginReq('t1');
    client.say('cproto.LoginAck', player({ uid: '58' }));
    expect(sdkconst.userinfo.openId).toBe('');
  });

  it('keeps the id of a Vivo player for the next start, and not for one who comes with Apple', () => {
    const startAgain = () => {
      restart();
      sdkconst.accountSystem.TokenLoginReq('t1');
      client.say('cproto.LoginAck', player());
      return sdkconst.userinfo.openId;
    };
    sdkconst.userinfo.openId = 'open';
    client.say('cproto.VivoLoginAck', { ...player(), token: 't1' });
    expect([startAgain(), setOpenIdAndUUid.mock.calls]).toEqual(['open', []]);
    client.say('cproto.AppleLoginAck', player());
    expect(startAgain()).toBe('');
  });

  it('leaves the stored login alone when the mini-game signs in', () => {
    host.storage.set('app_login_token', 't1');
    client.say('cproto.WxLoginAck', { ...player(), session_key: 's', openid: 'open' });
    expect(sdkconst.userinfo).toMatchObject({ sessionKey: 's', openId: 'open' });
    expect(host.storage.keys()).toEqual(['app_login_token']);
  });

  it('shows spent coins as spent and hands the views the backpack as one list', () => {
    client.say('cproto.ItemsAck', { items: { 1000: 250, 1001: 8, 1002: 2, 1003: 3, 1004: 4, 1005: 5, 1006: 6 } });
    const heard = client.hear('view:cproto.BackpackAck');
    client.say('cproto.BackpackAck', {
      items: [
        { item_id: 1000, amount: 0 },
        { item_id: 2003, amount: 2 },
      ],
    });
    expect(sdkconst.userinfo).toMatchObject({ coin: 0, sycee: 8, dragonball: 2, blessing: 3, vip: 4, exp: 5, vipMark: 6 });
    expect(heard[0]).toMatchObject([{ item_id: 1000 }, { item_id: 2003 }]);
  });

  it.each([
    ['the login itself', 0, 1000, true],
    ['nothing that it names', null, 500, true],
    ['an earlier request', -1, 500, false],
    ['an earlier request, without its name', null, 1000, false],
  ])('knows whether an error is about %s', async (_, offset, code, isRefusal) => {
    sdkconst.accountSystem.BackpackReq();
    sdkconst.accountSystem.LoginReq('ming', 'geheim');
    const id = offset === null ? 0 : client.sent.length + offset;
    const isTaken = () => sdkconst.accountSystem.isLoginRefusal({ id, data: { ack: { code } } } as unknown as MsgEnvelope);
    // it may be the very one that led to the login
    if (offset === null) expect(isTaken()).toBe(false);
    await Promise.resolve();
    expect(isTaken()).toBe(isRefusal);
  });

  it('sends no login without a token, and writes no password to the log', () => {
    const log = vi.spyOn(console, 'log');
    sdkconst.accountSystem.TokenLoginReq('');
    vi.spyOn(sdkconst.sdkMgr.channel, 'getLanchOption').mockReturnValue({ query: { invite_code: '100001' }, scene: 0 });
    sdkconst.accountSystem.RegisterReq('ming', 'geheim');
    expect(client.sent).toMatchObject([
      { route: 'account.player.message', name: 'cproto.RegisterReq', fields: { password: 'geheim', invite_code: '100001' } },
    ]);
    expect(Number(client.sent[0].fields.avatar)).toBeGreaterThan(0);
    const lines = JSON.stringify(log.mock.calls);
    expect(lines).toContain('RegisterReq');
    expect(lines).not.toContain('geheim');
  });
});
