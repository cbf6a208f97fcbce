import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient, TestGame } from '../../../test/support/client';
import { sdkconst } from '../../framework/sdkconst';
import { GameType } from '../def/GameDef';
import { MsgProcessForStackFinish } from './MsgQueue';

const LOCK = 4;
const OTHER = 8;

describe('game-message queue', () => {
  let client: ReturnType<typeof startClient>;
  let applied: unknown[];
  let played: unknown[];

  beforeEach(() => {
    client = startClient();
    applied = [];
    played = [];
    const game = new TestGame();
    sdkconst.gameSystemMgr.addGameSystemMap(GameType.MJXL, game);
    sdkconst.gameSystemMgr.setCurGameSystem(GameType.MJXL);
    game.enterGame({ matchId: 1, gameType: GameType.MJXL, tourneyId: -1, productId: 7 });
    game.msgController = { init() {}, unRegisterMsgHandle() {}, removeEvent() {}, Stop() {} };
    game.handleMsg = (_name, answer) => void played.push(answer.seat);
    sdkconst.msgQueue.addMsgHandle('pbmj.MJDrawAck', function (this: unknown, table: unknown, answer: { seat: number }) {
      expect([this, table]).toEqual([game.msgController, game.gameData]);
      if (answer.seat === 99) throw new Error('a broken handler');
      applied.push(answer.seat);
    });
  });

  afterEach(() => void vi.restoreAllMocks());

  const draw = (seat: number) => client.sayAtTable('pbmj.MJDrawAck', { seat });

  it('hands out one message a frame', () => {
    draw(0);
    draw(1);
    expect(applied).toEqual([]);
    client.frames();
    expect([applied, played]).toEqual([[0], [0]]);
    client.frames(2);
    expect(played).toEqual([0, 1]);
  });

  it('hands out nothing while it is stopped, and one message a frame however often it is started', () => {
    draw(0);
    draw(1);
    sdkconst.msgQueue.stopSchedule();
    sdkconst.msgQueue.resumeMsg();
    client.frames(3);
    expect(applied).toEqual([]);
    sdkconst.msgQueue.startSchedule();
    sdkconst.msgQueue.startSchedule();
    client.frames();
    expect(applied).toEqual([0]);
  });

  it('goes on after a message nobody handles, and after a handler that fails', () => {
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    client.sayAtTable('pbmj.MJPonAck');
    draw(99);
    draw(2);
    client.frames(3);
    expect(applied).toEqual([2]);
    expect(error).toHaveBeenCalledOnce();
  });

  it.each([
    ['a bit held twice is let go of once', [LOCK, LOCK], [LOCK], true],
    ['every holder has to let go', [LOCK, OTHER], [LOCK], false],
    ['both have let go', [LOCK, OTHER], [OTHER, LOCK], true],
    ['a hold without a bit ends with any release', [0], [LOCK], true],
    ['a release without a bit ends every hold', [LOCK, OTHER], [0], true],
  ])('holds: %s', (_name, holds, releases, runs) => {
    for (const bit of holds) sdkconst.msgQueue.pauseMsg(bit);
    draw(0);
    client.frames();
    expect(applied).toEqual([]);
    for (const bit of releases) sdkconst.msgQueue.resumeMsg(bit);
    client.frames();
    expect(applied).toEqual(runs ? [0] : []);
  });

  it('takes a complete history in one frame, without playing it back', () => {
    const begun = client.hear('view:cproto.HisBeginAck');
    const ended = client.hear('view:cproto.HisEndAck');
    client.say('cproto.HisBeginAck');
    draw(0);
    draw(99);
    vi.spyOn(console, 'error').mockImplementation(() => {});
    draw(1);
    client.frames(3);
    expect(begun).toHaveLength(0);
    client.say('cproto.HisEndAck');
    draw(2);
    client.frames();
    expect([applied, played, begun.length, ended.length]).toEqual([[0, 1], [], 1, 1]);
    client.frames();
    expect([applied, played]).toEqual([[0, 1, 2], [2]]);
  });

  it('lets the player back to his table when the line broke in the middle of a history', () => {
    const sentToMatch = client.hear('startclientex_ack_msg');
    client.say('cproto.HisBeginAck');
    draw(0);
    client.frames(2);
    client.say('cproto.StartClientAck', { match_id: 1, table_id: 9, game_type: 'mjxl', match_type: 'island' });
    client.frames(2);
    expect([applied, sentToMatch.length]).toEqual([[], 1]);
  });

  it('plays no history back of which the app has only a part when it comes to the front', () => {
    draw(0);
    client.say('cproto.HisBeginAck');
    draw(1);
    sdkconst.msgQueue.msgProcessForStack();
    expect(applied).toEqual([0]);
    draw(2);
    client.say('cproto.HisEndAck');
    client.frames();
    expect([applied, played]).toEqual([[0, 1, 2], []]);
  });

  it('applies all that piled up at once, whoever holds it, and each message only once', () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const finished = client.hear(MsgProcessForStackFinish);
    sdkconst.msgQueue.pauseMsg(LOCK);
    for (const seat of [0, 99, 1]) draw(seat);
    sdkconst.msgQueue.msgProcessForStack();
    expect([applied, played, finished.length]).toEqual([[0, 1], [], 1]);
    sdkconst.msgQueue.msgProcessForStack();
    draw(2);
    client.frames();
    expect([applied, finished.length]).toEqual([[0, 1, 2], 1]);
  });

  it('waits for what the views still have to show once all that piled up is applied', () => {
    sdkconst.msgCenter.on(MsgProcessForStackFinish, {}, () => sdkconst.msgQueue.pauseMsg(LOCK));
    draw(0);
    sdkconst.msgQueue.msgProcessForStack();
    draw(1);
    client.frames();
    expect(applied).toEqual([0]);
  });

  it('forgets a table that is left, but not the order to go to the next one', () => {
    const sentToMatch = client.hear('startclientex_ack_msg');
    sdkconst.msgQueue.pauseMsg(LOCK);
    draw(0);
    client.say('cproto.StartClientAck', { match_id: 2, table_id: 9, game_type: 'mjxl', match_type: 'island' });
    draw(1);
    sdkconst.msgQueue.reset();
    client.frames(3);
    expect([applied, sentToMatch.length]).toEqual([[], 1]);
  });
});
