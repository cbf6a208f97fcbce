import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ChannelID } from '../framework/ChannelID';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { UIStateType } from '../framework/ui/UIEnum';
import { HoldMsg } from '../services/def/HoldMsg';
import type { MatchInfo } from '../services/data/MatchInfo';
import { PacketType } from './codec/Packet';
import { MessageType } from './codec/Message';
import { EventId } from './def/EventDef';
import { ErrorSystem } from './ErrorSystem';
import { NetworkManager } from './NetworkManager';
import { networkNewMgr } from './NetworkNewManager';
import { ScriptedHost } from './testing/ScriptedSocket';
import { passTime, Surroundings } from './testing/services';

let host: ScriptedHost;
let around: Surroundings;
let manager: NetworkManager;

const FAIL = 'connectFailView.prefab';
const WAIT = 'connectWaitView.prefab';
const loginAnswered = (name = 'cproto.LoginAck') => sdkconst.msgCenter.notify(convertMsg2ViewMsg(name) as string);

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  for (const channel of ['log', 'warn', 'error'] as const) vi.spyOn(console, channel).mockImplementation(() => {});
  vi.spyOn(Math, 'random').mockReturnValue(0);
  host = new ScriptedHost();
  around = new Surroundings();
  networkNewMgr.close();
  manager = new NetworkManager();
  Object.assign(sdkconst, { errorSystem: new ErrorSystem(), networkMgr: manager });
  manager.init();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('a lost connection', () => {
  /** Loses the connection, fails every attempt at once and tells when each began. */
  function loseAndFail(ms: number): number[] {
    const known = host.sockets.length;
    host.socket.drop();
    const begun: number[] = [];
    for (let at = 0; at <= ms; at += 50) {
      while (host.sockets.length > known + begun.length) {
        begun.push(at);
        host.socket.fail();
      }
      passTime(50);
    }
    return begun;
  }

  beforeEach(() => {
    manager.connect();
    host.socket.welcome();
  });

  it('is tried five times, then the player is asked', () => {
    expect(loseAndFail(8000)).toEqual([0, 1500, 3000, 4500, 6000]);
    expect(around.opened).toEqual([WAIT, WAIT, WAIT, FAIL]);
    expect([...around.openViews.keys()]).toEqual([FAIL]);

    const { tips, okBtnCallback } = around.dataOf<{ tips: string; okBtnCallback(): void }>(FAIL);
    expect(tips).toBe('请检查手机网络');
    around.openViews.delete(FAIL);
    okBtnCallback();
    expect(host.sockets).toHaveLength(7);
  });

  it('is back also when the server is slow to answer the handshake', () => {
    host.socket.drop();
    host.socket.open();
    passTime(8000);
    host.socket.receivePacket(PacketType.Handshake, {});
    expect([host.sockets.length, around.login.login.mock.calls.length]).toEqual([2, 2]);
  });

  it('is tried on behind the window by some sooner than by others', () => {
    vi.mocked(Math.random).mockReturnValue(0.8);
    const begun = loseAndFail(60_000).slice(4);
    expect(begun.slice(1, 4).map((at, i) => at - begun[i])).toEqual([2200, 3300, 4950]);
  });

  it('is tried on behind the window, ever more slowly, and the window closes by itself', () => {
    const begun = loseAndFail(300_000).slice(4);
    const pauses = begun.slice(1).map((at, i) => at - begun[i]);
    expect(pauses.slice(0, 3)).toEqual([3000, 4500, 6750]);
    expect(pauses).toEqual(pauses.toSorted((a, b) => a - b));
    expect(pauses.at(-1)).toBe(30_000);
    expect(around.opened.filter(name => name === FAIL)).toHaveLength(1);
    passTime(30_000);
    host.socket.welcome();
    expect([...around.openViews.keys()]).toEqual([]);
    // the next loss is a new one
    const known = host.sockets.length;
    host.socket.drop();
    expect(host.sockets).toHaveLength(known + 1);
  });

  it.each(['online', 'show'] as const)('is tried at once behind the window when the device tells "%s"', event => {
    loseAndFail(60_000);
    const known = host.sockets.length;
    host.emit(event);
    host.socket.welcome();
    expect([host.sockets.length, [...around.openViews.keys()]]).toEqual([known + 1, []]);
  });

  it('gives every attempt three seconds; the button drops a socket that still hangs', () => {
    host.socket.drop();
    passTime(5 * 3000 + 4 * 1500);
    expect(host.sockets).toHaveLength(2);
    const { okBtnCallback } = around.dataOf<{ okBtnCallback(): void }>(FAIL);
    around.openViews.delete(FAIL);
    okBtnCallback();
    expect(host.sockets).toHaveLength(3);
    expect(host.sockets[1].state).toBe('closed');
  });

  it('closes the window of the wait once it is back', () => {
    loseAndFail(2000);
    expect([...around.openViews.keys()]).toEqual([WAIT]);
    passTime(1500);
    host.socket.welcome();
    expect([...around.openViews.keys()]).toEqual([]);
  });

  it('is looked for when the app comes back to the foreground', () => {
    host.emit('hide');
    host.emit('show');
    expect(host.socket.messages.at(-1)?.route).toBe('proxy.player.heartbeat');
  });

  it('waits for the app to come back to the foreground', () => {
    host.emit('hide');
    host.socket.drop();
    passTime(10_000);
    expect(host.sockets).toHaveLength(1);
    host.emit('show');
    expect(host.sockets).toHaveLength(2);
  });

  it.each<[string, () => void]>([
    [
      'drops it before the handshake',
      () => {
        host.socket.open();
        host.socket.drop();
      },
    ],
    [
      'drops it at the login',
      () => {
        host.socket.welcome();
        host.socket.drop();
      },
    ],
    [
      'drops it after the login',
      () => {
        host.socket.welcome();
        loginAnswered();
        host.socket.drop();
      },
    ],
    [
      'opens it and never shakes hands',
      () => {
        host.socket.open();
        passTime(10_000);
      },
    ],
  ])('is given up as well when the server %s every time', (_, fail) => {
    host.socket.drop();
    for (let attempt = 1; attempt <= 5; attempt++) {
      expect(host.sockets).toHaveLength(1 + attempt);
      fail();
      passTime(1500);
    }
    expect([host.sockets.length, [...around.openViews.keys()]]).toEqual([6, [FAIL]]);
  });

  it('was a good one when it held for half a minute, also before anybody signed in', () => {
    for (let i = 1; i <= 7; i++) {
      host.socket.drop();
      expect(host.sockets).toHaveLength(1 + i);
      host.socket.answersHeartbeats = true;
      host.socket.welcome();
      passTime(30_000);
    }
  });

  it('stays lost after a kick until the player signs in again; the prompt may have to wait for the app to come back', () => {
    const giveUpOpening = vi.spyOn(sdkconst.uiManager, 'closeWaitListView');
    host.socket.receivePacket(PacketType.Kick, '');
    host.emit('show');
    passTime(10_000);
    expect(host.sockets).toHaveLength(1);
    expect(giveUpOpening).not.toHaveBeenCalled();
    around.dataOf<{ reloginBtnCallback(): void }>('tipWindow.prefab').reloginBtnCallback();
    expect(host.sockets).toHaveLength(2);
  });

  it('is mended in silence when another mini-game took the session', () => {
    sdkconst.errorSystem.isNavigate = true;
    host.emit('hide');
    host.socket.receivePacket(PacketType.Kick, '');
    passTime(1000);
    expect(host.sockets).toHaveLength(1);
    host.emit('show');
    passTime(100);
    expect(host.sockets).toHaveLength(2);
    expect(around.opened).toEqual([]);
    passTime(5000);
    expect(sdkconst.errorSystem.isNavigate).toBe(false);
  });
});

describe('coming back to a table', () => {
  beforeEach(() => {
    around.scene = { name: 'mahjonghzxlScene.prefab', isGameScene: true };
    manager.connect();
    host.socket.welcome();
  });

  it('leaves for the hall when no start answer follows the login', () => {
    host.socket.answersHeartbeats = true;
    passTime(7000);
    loginAnswered();
    passTime(4900);
    expect(around.exitToHallFromGame).not.toHaveBeenCalled();
    passTime(100);
    expect(around.exitToHallFromGame).toHaveBeenCalledOnce();
    around.exitToHallFromGame.mock.calls[0][1]();
    expect(around.dataOf('toastView.prefab')).toMatchObject({ tips: '牌局已结束，已返回大厅' });
  });

  it('leaves a table, too, that has opened before the login was answered', () => {
    loginAnswered();
    host.socket.receiveAnswer('cproto.StartClientAck', { table_id: 3 });
    host.socket.drop();
    around.scene.isGameScene = false;
    passTime(1500);
    host.socket.welcome();
    around.scene.isGameScene = true;
    sdkconst.msgCenter.notify(EventId.START_CLIENT_ACK);
    loginAnswered();
    passTime(5000);
    expect(around.exitToHallFromGame).toHaveBeenCalledOnce();
  });

  /** The server names the table over the newest line and then no longer knows the player. */
  const forget = (...answers: string[]) => {
    host.socket.answersHeartbeats = true;
    loginAnswered();
    for (const answer of ['cproto.StartClientAck', ...answers]) host.socket.receiveAnswer(answer, { table_id: 3 });
    sdkconst.msgCenter.notify('reLoginMsg');
  };

  it.each([
    ['stays where the server has forgotten him, because a new line names the table again', true, true, 0],
    ['does so where the table has only been opening', false, true, 0],
    ['leaves where the server has forgotten his table as well', true, false, 1],
  ])('%s', (_case, isOpen, isNamed, left) => {
    around.scene.isGameScene = isOpen;
    forget('cproto.EnterGameAck');
    around.scene.isGameScene = true;
    host.socket.welcome();
    loginAnswered();
    if (isNamed) host.socket.receiveAnswer('cproto.StartClientAck', { table_id: 3 });
    passTime(5000);
    expect([host.sockets.length, around.exitToHallFromGame.mock.calls.length]).toEqual([2, left]);
  });

  it('goes over new lines at once, and blames no net, where the server forgets him again and again', () => {
    for (let line = 1; line <= 6; line++) {
      forget('cproto.EnterGameAck');
      expect(host.sockets).toHaveLength(line + 1);
      host.socket.welcome();
      passTime(10_000);
    }
    expect(around.opened).toEqual([]);
  });

  it.each([
    ['gives up a table that never lets him in, although every line names it, and signs in without it', [], [4, 5, 1, 3]],
    ['stays at a table that lets him in each time', ['cproto.EnterGameAck'], [5, 5, 0, undefined]],
  ])('%s', (_case, answers, outcome) => {
    sdkconst.userMatch.startMatchinfo = { tableid: 3 } as MatchInfo;
    for (let line = 1; line <= 4; line++) {
      forget(...answers);
      passTime(2500);
      if (host.sockets.length > line) host.socket.welcome();
    }
    loginAnswered();
    expect(around.reqEnterMatch).not.toHaveBeenCalled();
    const calls = [around.login.login, around.exitToHallFromGame].map(({ mock }) => mock.calls.length);
    expect([host.sockets.length, ...calls, manager.lostTable]).toEqual(outcome);
    host.socket.drop();
    passTime(1500);
    host.socket.welcome();
    expect(manager.lostTable).toBeUndefined();
  });

  it.each([
    ['asks a table again that may have refused to let him in until the login was answered', false, 1],
    ['asks no table before it has heard which one', true, 0],
  ])('%s', (_case, isQueued, times) => {
    around.holds.has.mockReturnValue(isQueued);
    host.socket.receiveAnswer('cproto.StartClientAck', { table_id: 3 });
    loginAnswered();
    expect(around.reqEnterMatch).toHaveBeenCalledTimes(times);
  });

  it('stays while the line is down again: only the next login can tell that the table is gone', () => {
    loginAnswered();
    host.socket.drop();
    passTime(5000);
    expect(around.exitToHallFromGame).not.toHaveBeenCalled();
  });

  it('stays on the login scene when the player could not be signed in', () => {
    loginAnswered();
    around.scene = { name: 'UI_LoginScene', isGameScene: false };
    passTime(5000);
    expect(around.exitToHallFromGame).not.toHaveBeenCalled();
  });

  it('stays when the answer came, even if it still waits in the queue, and at a replay', () => {
    loginAnswered();
    host.socket.receiveAnswer('cproto.StartClientAck', { table_id: 3 });
    passTime(5000);
    expect(around.exitToHallFromGame).not.toHaveBeenCalled();

    around.table.isReplay = true;
    host.socket.drop();
    passTime(1500);
    host.socket.welcome();
    loginAnswered();
    passTime(5000);
    expect(around.exitToHallFromGame).not.toHaveBeenCalled();
  });
});

describe('signing in', () => {
  it('holds queue and heartbeat on the login scene until the next scene and the answer', () => {
    around.scene.name = 'loginScene.prefab';
    manager.connect();
    host.socket.welcome();
    expect(around.login.login).toHaveBeenCalledOnce();
    expect(around.holds.pauseMsg).toHaveBeenCalledWith(HoldMsg.START_CLIENT_ACK_MSG_INIT);
    passTime(6000);
    expect(host.socket.messages).toEqual([]);
    loginAnswered();
    passTime(6000);
    expect(host.socket.messages).toHaveLength(1);

    sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'toastView.prefab' });
    expect(around.holds.resumeMsg).not.toHaveBeenCalled();
    around.scene.name = 'hallScene.prefab';
    sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'hallScene.prefab' });
    expect(around.holds.resumeMsg).toHaveBeenCalledExactlyOnceWith(HoldMsg.START_CLIENT_ACK_MSG_INIT);
  });

  it('holds the queue also when the handshake was done before the login scene opened', () => {
    manager.connect();
    host.socket.welcome();
    expect(around.holds.pauseMsg).not.toHaveBeenCalled();
    around.scene.name = 'loginScene.prefab';
    sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'loginScene.prefab' });
    expect(around.holds.pauseMsg).toHaveBeenCalledWith(HoldMsg.START_CLIENT_ACK_MSG_INIT);
    around.scene.name = 'hallScene.prefab';
    sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'hallScene.prefab' });
    expect(around.holds.resumeMsg).toHaveBeenCalledOnce();
  });

  describe('with a stored token', () => {
    beforeEach(() => {
      around.channelID = ChannelID.Official;
      around.storedToken = 'secret';
      manager.connect();
      host.socket.welcome();
    });

    it('tries the token first, once a connection', () => {
      expect(around.account.TokenLoginReq).toHaveBeenCalledExactlyOnceWith('secret');
      expect(around.login.login).not.toHaveBeenCalled();
      loginAnswered();
      expect(around.login.onServerLoginSuccess).toHaveBeenCalledOnce();
      manager.login();
      expect(around.account.TokenLoginReq).toHaveBeenCalledOnce();
      expect(around.login.login).toHaveBeenCalledOnce();
      host.socket.drop();
      host.socket.welcome();
      expect(around.account.TokenLoginReq).toHaveBeenCalledTimes(2);
    });

    it('drops a refused token and goes on through the channel without a tip', () => {
      host.socket.receiveAnswer('cproto.ErrorAck', { code: 1008, message: 'token invalid' });
      expect(around.account.clearLoginToken).toHaveBeenCalledOnce();
      expect(around.login.login).toHaveBeenCalledOnce();
      expect(around.opened).toEqual([]);
      host.socket.receiveAnswer('cproto.ErrorAck', { code: 1008, message: 'again' });
      expect(around.opened).toEqual(['tipWindow.prefab']);
    });

    it('keeps the token when the server is silent or has another complaint', () => {
      host.socket.answersHeartbeats = true;
      passTime(8000);
      expect(around.login.login).toHaveBeenCalledOnce();
      host.socket.drop();
      host.socket.welcome();
      host.socket.receiveAnswer('cproto.ErrorAck', { code: 500, message: 'busy' });
      expect(around.login.login).toHaveBeenCalledTimes(2);
      expect(around.account.clearLoginToken).not.toHaveBeenCalled();
    });

    it('tries the token again in a second when the server asks for patience, and hears no refusal in other errors', () => {
      around.account.isLoginRefusal.mockReturnValueOnce(false);
      host.socket.receiveAnswer('cproto.ErrorAck', { code: 2003, message: '金币不足' });
      expect(around.login.login).not.toHaveBeenCalled();
      host.socket.receiveAnswer('cproto.ErrorAck', { code: 1006 });
      passTime(1000);
      expect([around.account.TokenLoginReq.mock.calls.length, around.login.login.mock.calls.length]).toEqual([2, 0]);
    });

    it('tries ever more seldom while the server goes on asking for patience', () => {
      host.socket.answersHeartbeats = true;
      const { calls } = around.account.TokenLoginReq.mock;
      const begun: number[] = [];
      for (let at = 0; at <= 300_000; at += 250) {
        if (calls.length > begun.length) {
          begun.push(at);
          host.socket.receiveAnswer('cproto.ErrorAck', { code: 1006 });
        }
        passTime(250);
      }
      const pauses = begun.slice(1).map((at, i) => at - begun[i]);
      expect([pauses.slice(0, 4), pauses.at(-1)]).toEqual([[1000, 1000, 1500, 2250], 30_000]);
    });

    it('signs in again when the server has forgotten the player, at most once a second', () => {
      around.login.shouldAutoLogin.mockReturnValue(false);
      for (let i = 0; i < 5; i++) {
        loginAnswered();
        host.socket.receiveAnswer('cproto.ErrorAck', { code: 1000 });
      }
      expect(around.account.TokenLoginReq).toHaveBeenCalledTimes(2);
      expect(around.login.onConnectionLost).toHaveBeenCalledOnce();
      passTime(1000);
      expect(around.account.TokenLoginReq).toHaveBeenCalledTimes(3);
    });

    it('gives up a login that it had planned once the player is signed in', () => {
      for (let i = 0; i < 2; i++) {
        loginAnswered();
        host.socket.receiveAnswer('cproto.ErrorAck', { code: 1000 });
      }
      host.socket.drop();
      host.socket.welcome();
      // that was about a login before the one that is answered now
      host.socket.receiveAnswer('cproto.ErrorAck', { code: 1006 });
      loginAnswered();
      host.socket.answersHeartbeats = true;
      const { length } = around.account.TokenLoginReq.mock.calls;
      passTime(60_000);
      expect(around.account.TokenLoginReq).toHaveBeenCalledTimes(length);
    });
  });
});

describe('errors', () => {
  const refuse = (code: number, message = '', detail = '') =>
    sdkconst.msgCenter.notify('cproto.ErrorAck' as string, { data: { ack: { code, message, detail } } });
  const tips = () => around.dataOf<{ tips: string; okBtnCallback?(): void }>('tipWindow.prefab');

  it('asks the windows that own a code first', () => {
    const failing = vi.fn(() => {
      throw new Error('window');
    });
    const truthy = vi.fn(() => 1 as unknown as boolean);
    const owner = vi.fn(() => true);
    for (const handler of [failing, truthy, owner]) sdkconst.errorSystem.registerErrorHandler(2013, handler);
    refuse(2013, 'poor');
    expect(owner).toHaveBeenCalledWith(2013, 'poor', '', expect.anything());
    expect(tips()).toBeUndefined();
    sdkconst.errorSystem.unregisterErrorHandler(2013, owner);
    refuse(2013, 'poor');
    expect(truthy).toHaveBeenCalledTimes(2);
    expect(tips().tips).toBe('poor\n');
  });

  it('gives the refusal of a request to its sender, in whichever form it comes, and shows it nowhere', () => {
    manager.connect();
    host.socket.welcome();
    const told = vi.fn();
    const answer = (id: number, body: object, err = false) => host.socket.receiveMessage(body, { type: MessageType.Response, id, err });
    const error = { '@type': 'x/cproto.ErrorAck', code: 3001, message: '房间不存在', detail: 'd' };
    for (const id of [101, 102, 103, 104]) sdkconst.errorSystem.expectRefusal(id, told);
    answer(101, { ack: error });
    answer(102, { code: 3001, message: '房间不存在', detail: 'd' }, true);
    expect(told.mock.calls).toEqual(Array(2).fill([{ code: 3001, reason: '房间不存在', detail: 'd' }]));
    expect(tips()).toBeUndefined();
    answer(103, {});
    answer(103, { ack: error });
    expect([told.mock.calls.length, tips().tips]).toEqual([2, '房间不存在\nd']);
    answer(104, { ack: { ...error, code: 1000 } });
    expect([told.mock.calls.length, around.login.login.mock.calls.length]).toEqual([3, 2]);
  });

  it('tells a sender that nothing was sent, although a connection opens in the same moment', () => {
    const told = vi.fn();
    manager.connect();
    sdkconst.errorSystem.refuseUnsent(told);
    host.socket.welcome();
    passTime(50);
    expect([told.mock.calls.length, around.opened]).toEqual([1, []]);
  });

  it.each([
    [2003, EventId.INSUFFICIENT_BALANCE_MSG],
    [2019, EventId.PLAYER_BALANCE_HIGH_MSG],
  ])('tells of %i once the player has confirmed', (code, event) => {
    const heard = vi.fn();
    sdkconst.msgCenter.on(event, {}, heard);
    refuse(code, '金币', '不对');
    expect(tips().tips).toBe('金币\n不对');
    expect(heard).not.toHaveBeenCalled();
    tips().okBtnCallback?.();
    expect(heard).toHaveBeenCalledOnce();
  });

  it('tells an open match list at once that the player has too much', () => {
    const heard = vi.fn();
    sdkconst.msgCenter.on(EventId.PLAYER_BALANCE_HIGH_MSG, {}, heard);
    around.openViews.set('matchview.prefab', null);
    refuse(2019, 'login');
    expect(heard).toHaveBeenCalledOnce();
    expect(tips()).toBeUndefined();
  });

  it.each([
    ['session expired', ''],
    ['', '未登录'],
  ])('signs in again on "%s" "%s"', (message, detail) => {
    manager.connect();
    host.socket.welcome();
    refuse(7, message, detail);
    expect(tips().tips).toBe(`登录已失效，正在重新登录...\n${message}\n${detail}`);
    expect(around.login.login).toHaveBeenCalledTimes(2);
  });

  it('waits a second after signing in too often, and lets views hear of every error', () => {
    const heard = vi.fn();
    sdkconst.msgCenter.on(convertMsg2ViewMsg('cproto.ErrorAck'), {}, heard);
    manager.connect();
    host.socket.welcome();
    refuse(1006);
    passTime(500);
    refuse(1006);
    expect(around.login.login).toHaveBeenCalledOnce();
    passTime(500);
    expect(around.login.login).toHaveBeenCalledTimes(2);
    expect(heard).toHaveBeenCalledWith({ code: 1006, message: '', detail: '' });
  });

  it.each([
    ['signs somebody in again who has come back to the login scene', false, 2],
    ['signs nobody in twice whose hall is still opening', true, 1],
  ])('%s, when the server has asked for patience there', (_case, hasPlayer, times) => {
    around.scene.name = 'loginScene.prefab';
    around.login.hasPlayer = hasPlayer;
    manager.connect();
    host.socket.welcome();
    loginAnswered();
    refuse(1006);
    passTime(1000);
    expect(around.login.login).toHaveBeenCalledTimes(times);
  });
});
