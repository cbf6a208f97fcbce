import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { checkTimeInGame } from '../../framework/helpers/timeInGame';
import { dump } from '../../../test/hands/dump';
import { sdkconst } from '../../framework/sdkconst';
import { EventId } from '../../network/def/EventDef';
import { GameState } from '../../services/data/GameData';
import { GameType } from '../../services/def/GameDef';
import { ePlayerReliveState } from '../variants/hzxl/model/MahjongHZXLPlayerInfo';
import { AIDiscardMgr } from './AIDiscardMgr';
import { GameMsgEvents } from './def/GameMsgEvents';
import { MahjongDef } from './def/MahjongDef';
import { MahjongClientReqDef, MahjongEventDef } from './def/MahjongEventDef';
import { MahjongUIEvent } from './def/MahjongUIEvent';
import { mahjongReq } from './msg/MahjongReq';
import { redDragonTable, tile } from './testing/redDragonTable';

const { Initial, REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_GANG: GANG, REQUEST_TYPE_PENG: PENG } = MahjongDef;

let t: ReturnType<typeof redDragonTable>;
beforeEach(() => {
  t = redDragonTable();
});

it.each([
  [4, 2, [1, 0, 3, 2]],
  [3, 1, [0, 3, 2, -1]],
  [2, 0, [3, 1, -1, -1]],
])('seats %i players so that seat %i sits at the bottom', (players, self, sides) => {
  t.table.setPlayerCnt(players);
  t.table.selfSeat = self;
  expect([0, 1, 2, 3].map(seat => t.table.getSideBySeat(seat))).toEqual(sides);
});

it('plays on with a seat that nobody has taken', () => {
  t.table.clearPlayer();
  for (const seat of [0, 1, 2]) t.table.setPlayerInfo({ uid: seat + 1, seat });
  t.deal('123456789w 55t 7t zz');
  expect(t.player(3)).toMatchObject({ nickName: '已离开' });
  t.say('pbmj.MJScoreChangeAck', { scores: [300, -100, -100, -100], pao_seat: -1, hu_data: [{ seat: 0 }] });
  expect(t.player(3).getFlows()).toHaveLength(1);
  expect(t.table.getLeftTileCount()).toBe(114 - 53);
});

it('begins a hand with nothing left of the last', () => {
  const begin = () => {
    t.client.tell('cproto.GameBeginAck');
    return dump(t.table);
  };
  t.deal('9b 123456789w 55t 7t z');
  const fresh = begin();
  t.deal('9b 123456789w 55t 7t z');
  t.say('pbmj.MJSwapTilesResultAck', { swap_type: 1, swap_tiles: [{ from: 0, to: 1, tiles: [tile('1w')] }] });
  t.say('pbmj.MJDingQueResultAck', { colors: [2, 0, 1, 1] });
  t.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('5t') });
  t.say('pbmj.MJPonAck', { seat: 1, from: 0, tile: tile('5t') });
  t.say('pbmj.MJHuAck', { pao_seat: -1, tile: tile('8w'), hu_data: [{ seat: 1, hu_types: [1] }] });
  t.say('pbmj.MJScoreChangeAck', { scores: [-1000, 3000, -1000, -1000], pao_seat: -1, hu_data: [{ seat: 1, hu_types: [1] }] });
  t.say('pbbase.BankruptAck', { seat: 2, score: '1000' });
  t.player(2).reliveState = ePlayerReliveState.ePRS_Recharge;
  t.say('pbhzxl.HZXLOutZhongAck', { seat: 3, count: 1, multi: 2 });
  t.say('pbbase.TrustAck', { seat: 0, trust: true });
  t.say('pbmj.MJResultAck', { player_results: [0, 1, 2, 3].map(seat => ({ seat, cur_score: '1000', tiles: [] })) });
  expect(t.table.isResultStage()).toBe(true);
  expect(begin()).toBe(fresh);
});

it('tells the server that the user has seen what came before its mark, unless a hand is played back', () => {
  const answer = vi.spyOn(mahjongReq, 'sendMahjongAnimationReq');
  t.say('pbbase.AnimationAck', { requestid: 7 });
  t.table.isInHistory = true;
  t.say('pbbase.AnimationAck', { requestid: 8 });
  expect(answer.mock.calls).toEqual([[0, 7]]);
});

it('knows how many can still win for the first time', () => {
  t.deal('9b 123456789w 55t 7t z');
  t.say('pbmj.MJHuAck', { pao_seat: -1, tile: tile('8w'), hu_data: [{ seat: 1, hu_types: [1] }] });
  t.say('pbbase.BankruptAck', { seat: 2, score: '1000' });
  expect(t.table.getCanOptPlayerCnt()).toBe(2);
});

it('leaves a player his coins when the server tells of him again in the middle of a hand', () => {
  t.deal('123456789w 55t 7t zz');
  t.client.tell('cproto.TablePlayerAck', { uid: '3', seat: 2, nickname: 'Ann' });
  expect([t.player(2).nickName, t.player(2).getScore()]).toEqual(['Ann', 1000]);
});

it('brings the player to the hall although the connection drops on the way', () => {
  const halls = () => t.client.opened.filter(({ name }) => name === 'hallScene.prefab');
  t.game.exitToHallFromGame();
  halls()[0]!.finishCb!(new Error('closed while it was loading'));
  t.client.wait(1000);
  expect(halls()).toHaveLength(2);
});

it.each([
  ['a coin match to the matches of its game', false, ['matchview.prefab'], GameType.MJHZXL],
  ['a friends’ room to the hall alone', true, [], GameType.MJDZ],
])('leads from %s', (_case, isFdTable, next, shownGame) => {
  sdkconst.game.GameType = GameType.MJDZ;
  const left = t.client.hear(MahjongUIEvent.EVENT_FROM_GAME);
  t.game.exitToHallFromGame(isFdTable);
  expect(left).toHaveLength(1);
  const hall = t.client.opened.find(({ name }) => name === 'hallScene.prefab')!;
  (hall.data as { openPrefabFunc(): void } | undefined)?.openPrefabFunc();
  expect(t.client.opened.map(({ name }) => name)).toEqual([hall.name, ...next]);
  expect(sdkconst.game.GameType).toBe(shownGame);
});

it('knows a player who was at a table just now and has not left it', () => {
  const enter = () => t.game.enterGame({ matchId: 2, gameType: t.game.game.type, tourneyId: 1, productId: 8 });
  enter();
  const atOnce = checkTimeInGame();
  t.client.wait(300_000);
  const later = checkTimeInGame();
  enter();
  t.game.exitToHallFromGame();
  expect([atOnce, later, checkTimeInGame()]).toEqual([true, false, false]);
});

it('leaves a player at the login scene although he still answers that he wants to leave the table', () => {
  sdkconst.sceneManager.setCurScene('loginScene.prefab', false);
  t.game.exitToHallFromGame();
  t.client.showScene(true);
  expect(t.client.opened).toEqual([]);
});

it('lets a winner throw nothing but what he draws, and pass a win, but not one with a kong', () => {
  t.deal('9b 123w 456w 777w 11b 56t');
  t.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
  const { REQUEST_TYPE_WIN: WIN, REQUEST_TYPE_GIVEUP: PASS } = MahjongDef;
  const mayPass = (offered: number) => {
    t.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('7w') });
    t.offer(offered | PASS);
    return t.table.isShowPassButton();
  };
  const mayThrow = () => {
    t.say('pbmj.MJDrawAck', { seat: 0, tile: tile('8b') });
    t.offer(DISCARD);
    return ['8b', '1w'].map(name => t.table.mayDiscard(tile(name)));
  };
  const before = [mayPass(WIN | GANG), ...mayThrow()];
  t.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  t.say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('4t'), hu_data: [{ seat: 0, hu_types: [20] }] });
  expect([before, mayPass(WIN), mayPass(WIN | GANG), mayThrow()]).toEqual([[true, true, true], true, false, [true, false]]);
});

it('lets who has won by his own draw wait for the same tiles as before', () => {
  const wins = (multi: number, ...names: string[]) => ({
    call_tiles: Object.fromEntries(names.map(name => [tile(name), { multi, hu_types: [] }])),
  });
  const before = wins(1, '4t', '7t');
  t.deal('9b 123w 456w 777w 11b 56t');
  t.say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('9b')]: before } });
  t.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
  t.say('pbmj.MJDrawAck', { seat: 0, tile: tile('4t'), call_data: { [tile('4t')]: before, [tile('6t')]: wins(8, '5t') } });
  t.say('pbmj.MJHuAck', { pao_seat: -1, tile: tile('4t'), hu_data: [{ seat: 0, hu_types: [20] }] });
  const waits = t.table.getMyCallData().getMyHuTiles()!;
  expect(waits.map(({ huId }) => huId)).toEqual([tile('4t'), tile('7t')]);
});

describe('of two scenes that are loading', () => {
  const HALL = 'hallScene.prefab';
  const table = () => t.game.game.scene;
  const isComing = () => [HALL, table()].map(name => sdkconst.uiManager.getUIDataByName(name) !== null);
  beforeEach(() => {
    const { uiManager } = sdkconst;
    vi.spyOn(uiManager, 'getWaitAsyncUnitByName').mockImplementation(name => uiManager.getUIDataByName(name));
  });

  it('the table stays away that the player had to leave', () => {
    sdkconst.uiManager.showInRootAsync({ name: table() });
    // windows of the hall, which stay open, wait for it
    const told = t.client.hear(EventId.TABLE_GIVEN_UP);
    t.game.exitToHallFromGame();
    expect([isComing(), t.game.gameData, told.length]).toEqual([[true, false], null, 1]);
  });

  it('the hall stays away when the player is called to another table', () => {
    t.game.exitToHallFromGame();
    t.game.enterGame({ matchId: 2, gameType: t.game.game.type, tourneyId: 1, productId: 8 });
    expect([isComing()[0], t.game.gameData?.productId]).toEqual([false, 8]);
  });

  it.each([
    ['stays away when the table he was led away from is named late', () => sdkconst.networkMgr['startClientWait'].leave(), false],
    ['comes when he leaves his table, which is named once more', () => t.game.exitToHallFromGame(), true],
  ])('the hall %s', async (_case, leave, isHallComing) => {
    vi.spyOn(sdkconst.assetManager, 'loadBundle').mockImplementation((_name, done) => done(null, {} as never));
    const { matchId, productId } = t.table;
    t.table.gameState = GameState.InGame;
    t.client.showScene(true);
    leave();
    t.client.tell('cproto.StartClientAck', { match_type: 'island', game_type: 'mjhzxl', match_id: matchId, table_id: productId });
    await new Promise(setImmediate);
    expect(isComing()[0]).toBe(isHallComing);
  });
});

describe('a view that holds the queue', () => {
  const { HOLD_BIT_WIN: WIN, HOLD_BIT_PAOMA: HORSES } = MahjongDef.HoldMsg;
  const lock = (bit: number) => sdkconst.msgCenter.notify(GameMsgEvents.GAME_LOCK_MSG, bit);
  /** Whether the queue still hands out messages. */
  const runs = (seat: number) => {
    t.say('pbbase.TrustAck', { seat: 0, trust: true });
    t.client.wait(0);
    return t.player(seat).getTrustType() !== MahjongDef.OfflineType.UNTRUST;
  };

  it.each([
    ['once', WIN, [0], 5000],
    ['again and again', WIN, [0, 3000], 8000],
    ['for the horses', HORSES, [0], 10_000],
  ])('%s lets go of it in the end', (_case, bit, times, released) => {
    let now = 0;
    const until = (time: number) => {
      for (; now < time; now += 500) t.client.wait(500);
    };
    for (const time of times) {
      until(time);
      lock(bit);
    }
    until(released - 1000);
    expect(runs(0)).toBe(false);
    until(released + 1000);
    expect(runs(0)).toBe(true);
  });
});

describe('automatic win', () => {
  let asked: unknown[];
  beforeEach(() => {
    t.deal('9b 123456789w 55t 7t z');
    asked = [];
    for (const event of [MahjongEventDef.MJE_CLIENT_REQUEST_ACTION, MahjongEventDef.GAME_REQUEST_DISCARD]) {
      sdkconst.msgCenter.on(event, asked, (payload: unknown) => asked.push(payload));
    }
    AIDiscardMgr.Instance.isAIDiscarding = true;
  });
  afterEach(() => AIDiscardMgr.Instance.stopAutoDiscard());

  const thrown = { tileId: tile('9b'), foeceId: tile('9b') };

  it.each([
    ['throws the drawn tile back', DISCARD, 500, thrown],
    ['throws it back without making a kong', DISCARD | GANG, 0, thrown],
    ['claims nothing', PENG, 0, { requestId: MahjongClientReqDef.MJE_REQ_PASS_ACTION }],
    ['lets a run pass, too', MahjongDef.REQUEST_TYPE_CHI, 0, { requestId: MahjongClientReqDef.MJE_REQ_PASS_ACTION }],
    ['takes the win', MahjongDef.REQUEST_TYPE_WIN | DISCARD, 1500, { requestId: MahjongClientReqDef.MJE_REQ_HU }],
  ])('%s', (_case, offer, delay, wanted) => {
    t.offer(offer);
    if (delay > 0) t.client.wait(delay - 100);
    expect(asked).toEqual(delay > 0 ? [] : [wanted]);
    t.client.wait(delay);
    expect(asked).toEqual([wanted]);
  });

  it('answers what the user is being asked when he switches it on', () => {
    AIDiscardMgr.Instance.isAIDiscarding = false;
    t.offer(PENG);
    expect(asked).toEqual([]);
    AIDiscardMgr.Instance.isAIDiscarding = true;
    expect(asked).toEqual([{ requestId: MahjongClientReqDef.MJE_REQ_PASS_ACTION }]);
  });

  it('waits until the user has peeked at his draw', () => {
    t.table.setMinpaiType(1);
    t.offer(DISCARD);
    t.client.wait(1000);
    expect(asked).toEqual([]);
    sdkconst.msgCenter.notify(MahjongEventDef.GAME_MIYAN_ACTION_END);
    t.client.wait(600);
    expect(asked).toEqual([thrown]);
  });

  it('ends with the hand', () => {
    t.say('pbmj.MJResultAck');
    expect(AIDiscardMgr.Instance.isAIDiscarding).toBe(false);
  });

  it.each([
    ['is switched off', () => (AIDiscardMgr.Instance.isAIDiscarding = false)],
    ['sees another offer', () => t.offer(0, 6)],
    ['sees the end of the hand', () => t.say('pbmj.MJResultAck')],
  ])('does nothing once it %s', (_case, change) => {
    t.offer(DISCARD);
    change();
    t.client.wait(5000);
    expect(asked).toEqual([]);
  });
});

it.each([
  ['1111222w 333w 4t 5t 6t 7b', Initial.INITIAL_ANGANG | Initial.INITIAL_SHUANGKE, 3],
  ['111w 2345678w 12b 5t z', 0, 0],
  // of a suit that goes first
  ['111222w 1234567t 8b', 0, 0, 0],
  ['11223344w 11223t 7b', Initial.INITIAL_YI_SE_SI_DUI, 4],
  ['123456789w 1t 2t 3t 4t 5t', Initial.INITIAL_DZYS, 9],
])('knows what is special about the dealt hand %s', (own, flags, highlights, missing?: number) => {
  t.deal(own);
  t.player(0).setFixMissingColor(missing);
  for (const seat of [1, 2, 3]) t.player(seat).setFixMissingColor(own.startsWith('123456789w') ? 0 : 1);
  const [found, shown] = t.table.isInitialGoodTile();
  expect([found, shown.length]).toEqual([flags, highlights]);
});
