import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { assets, director, instantiate, Label, Node, Sprite } from '../../engine';
import { advance, tap, touch } from '../../engine/testing';
import { installSpriteLoading } from '../../framework/asset/spriteLoading';
import { sdkconst } from '../../framework/sdkconst';
import { time } from '../../framework/timer/ZorvTime';
import { mount } from '../../framework/ui/testing/mount';
import { StorageUtil } from '../../framework/utils/StorageUtil';
import { EventId } from '../../network/def/EventDef';
import landResult from '../../results/coin/landResult.prefab';
import { MatchInfo } from '../../services/data/MatchInfo';
import { DecoCategory } from '../../services/def/DecoDef';
import type { RoomResult } from '../../services/fdroom/RoomResult';
import { MahjongLocalEffectIds as Id } from '../effects/def/MahjongLocalEffectIds';
import { EffectManager } from '../effects/EffectManager';
import { MahjongSoundProxy } from '../effects/MahjongSoundProxy';
import { currentTable } from '../model/currentTable';
import { MahjongEffectDef } from '../model/def/MahjongEffectDef';
import { GameMsgEvents } from '../model/def/GameMsgEvents';
import { MahjongDef } from '../model/def/MahjongDef';
import { MahjongClientReqDef as Request, MahjongEventDef as Event } from '../model/def/MahjongEventDef';
import { MahjongSoundDef } from '../model/def/MahjongSoundDef';
import { MahjongStorageKey } from '../model/def/MahjongStorageKey';
import { KonType, SwapType } from '../model/def/TableNumbers';
import { mahjongReq } from '../model/msg/MahjongReq';
import { tell } from '../model/msg/TableMessages';
import { CharacterEmotionDef } from '../model/def/CharacterEmotionDef';
import { redDragonTable, tile, tiles } from '../model/testing/redDragonTable';
import scenePrefab from '../variants/hzxl/table/mahjonghzxlScene.prefab';
import { FaceMgr } from './FaceMgr';
import { MahjongCommonScene } from './MahjongCommonScene';
import { MahjongLayoutDef } from './MahjongLayoutDef';
import type { MahjongPlayView } from './MahjongPlayView';
import { ActionButton } from './panels/actionButtons';
import type { ActionPanel } from './panels/ActionPanel';
import exchangeview from './panels/exchangeview.prefab';
import fixmissingview from './panels/fixmissingview.prefab';
import { SmallTile } from './panels/SmallTile';
import type { CharacterInfo } from './seats/CharacterInfo';
import { EmotionEffectView } from './seats/emotions/EmotionEffectView';
import { seatPlace } from './seats/seatPlaces';
import type { MahjongTileNode } from './tiles/MahjongTileNode';

const { REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_PENG: PENG } = MahjongDef;

let game: ReturnType<typeof redDragonTable>;
let root: Node;
let playView: MahjongPlayView;

/** The own tiles for whose views this holds. */
const ownTiles = (holds: (view: MahjongTileNode) => boolean | undefined) =>
  playView.mahjongBoard_.own.tileViewList_.filter(holds).map(view => view.getTileId());
const marked = (mark: string) => ownTiles(({ node }) => node.findChild(mark)?.active);

/** The server speaks, and everything that moves comes to rest. */
function say(name: string, fields: object): void {
  game.say(name, fields);
  for (let i = 0; i < 20; i++) game.client.wait(100);
}

beforeEach(() => {
  installSpriteLoading();
  game = redDragonTable();
  const match = Object.assign(new MatchInfo(), {
    matchId: 1,
    tableid: 5,
    gameTypeString: 'mjhzxl',
    matchTypeString: 'island',
    isPlaying: true,
  });
  sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = match;
  root = instantiate(scenePrefab);
  director.canvas.addChild(root);
  ({ playView } = root.getComponent(MahjongCommonScene)!);
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  game.client.wait(1000);
  game.client.wait(1000);
});
afterEach(() => {
  director.renderer = null;
  root.destroy();
});

it('asks for its table once it is complete, also when a slow device is sent there again before', () => {
  const late: (() => void)[] = [];
  const whenFree = vi.spyOn(director, 'whenFree').mockImplementation(task => void late.push(task));
  const ask = vi.spyOn(sdkconst.gameSystem, 'reqEnterMatch').mockClear();
  const next = instantiate(scenePrefab);
  director.canvas.addChild(next);
  next.getComponent(MahjongCommonScene)!._updateUIData();
  expect(ask).not.toHaveBeenCalled();
  for (const task of late) task();
  whenFree.mockRestore();
  expect(ask).toHaveBeenCalledOnce();
  next.destroy();
});

it.each([
  ['a moment later for who goes on there', { _showZuZhuoFirst: true }, [0, 1]],
  ['not at all while his match rests', { _skipEnterReq: true }, [0, 0]],
])('a new scene asks for its table %s', (_case, start, asked) => {
  Object.assign(sdkconst.userMatch.startMatchinfo!, start);
  const ask = vi.spyOn(sdkconst.gameSystem, 'reqEnterMatch').mockClear();
  const next = instantiate(scenePrefab);
  director.canvas.addChild(next);
  const atOnce = ask.mock.calls.length;
  game.client.wait(600);
  expect([atOnce, ask.mock.calls.length]).toEqual(asked);
  next.destroy();
});

it.each([
  ['a coin match', 'island', true],
  ['friends, who have their room’s window', 'fdtable', false],
])('says that the table waits for the players of %s (%s): %s', (_case, matchTypeString, isShown) => {
  Object.assign(sdkconst.userMatch.startMatchinfo!, { matchTypeString, curGameCount: 0 });
  game.client.tell('cproto.EnterGameAck');
  expect(sdkconst.uiManager.getUIDataByName('zuZhuo.prefab') !== null).toBe(isShown);
});

it('plays to music', () => {
  expect(MahjongSoundProxy.Instance.getBgPath()).toBe(MahjongSoundDef.BG_NORAML);
});

it.each([
  ['leaves the table to the next scene of one', true],
  ['ends the table when the hall follows, and whatever still held its messages', false],
])('%s', (_name, isTable) => {
  const { client, game: system } = game;
  client.showScene(isTable);
  tell(GameMsgEvents.GAME_LOCK_MSG, MahjongDef.HoldMsg.HOLD_BIT_WIN);
  root.destroy();
  expect([system.gameData !== null, sdkconst.msgQueue['paused']]).toEqual([isTable, isTable]);
});

it('has music of its own', () => expect(MahjongSoundProxy.Instance.getBgPath()).toBe(MahjongSoundDef.BG_NORAML));

it('is not to be disturbed until its hand is over, unless its tiles are missing', () => {
  const scene = root.getComponent(MahjongCommonScene)!;
  const isBusy = [scene.isBusy];
  vi.spyOn(assets, 'lacks').mockReturnValueOnce(true);
  isBusy.push(scene.isBusy, scene.isBusy);
  game.table.setResultStage(true);
  expect([...isBusy, scene.isBusy]).toEqual([true, false, true, false]);
});

it.each([
  [0, true],
  [1, false],
])('says that players are waited for after %i hands: %s', (cur_game_count, isTold) => {
  game.client.tell('cproto.EnterGameAck', { cur_game_count });
  expect(sdkconst.uiManager.getUIDataByName('zuZhuo.prefab') !== null).toBe(isTold);
});

it('leaves no table-forming view for another scene to a player who has gone on at this one', () => {
  const match = sdkconst.userMatch.startMatchinfo!;
  match._showZuZhuoFirst = true;
  root.getComponent(MahjongCommonScene)!._updateUIData();
  expect(match._showZuZhuoFirst).toBe(false);
});

it.each([
  ['asks how it stands in a tournament whose next table he waits for', 'schedule', false, 1],
  ['shows the result of a coin match that rests', 'island', true, 0],
])('led back here without a table, a player %s', (_name, matchTypeString, _skipEnterReq, asked) => {
  Object.assign(sdkconst.userMatch.startMatchinfo!, { matchTypeString, tableid: 0, _skipEnterReq });
  const ask = vi.spyOn(sdkconst.gameSystem, 'reqEnterMatch').mockClear();
  root.getComponent(MahjongCommonScene)!._updateUIData();
  expect(ask).toHaveBeenCalledTimes(asked);
});

it.each([
  ['wheel', 'cproto.GameOverAck', 'wheelResultView.prefab'],
  ['island', 'cproto.RestAck', 'landResult.prefab'],
  // whose stage tells how it goes on
  ['schedule', 'cproto.GameOverAck', undefined],
  ['schedule', 'cproto.RestAck', undefined],
])('ends a match (%s) after %s with %s', (matchTypeString, message, result) => {
  const { client } = game;
  client.showScene(true);
  sdkconst.userMatch.startMatchinfo!.matchTypeString = matchTypeString;
  client.tell(message);
  client.run(2);
  expect(client.opened.at(-1)?.name).toBe(result);
  client.showScene(false);
});

it.each([
  ['no longer shows a vote on its end that is over', false],
  ['shows a vote on its end that still runs', true],
])('friends’ table %s to a player whose line was lost', (_name, isRunning) => {
  const { client } = game;
  const vote = { starttime: 0, endtime: 120, seat: 0, agreed: { 0: true } };
  sdkconst.userMatch.startMatchinfo!.matchTypeString = 'fdtable';
  client.tell('cproto.GameDissolveAck', vote);
  client.tell('cproto.EnterGameAck');
  if (isRunning) client.tell('cproto.GameDissolveAck', vote);
  expect(sdkconst.uiManager.getUIDataByName('fdchoosedismissview.prefab') !== null).toBe(isRunning);
});

it('names the maker and every player of a friends’ room at its end, also where the server leaves them out', () => {
  const { client } = game;
  Object.assign(sdkconst.userMatch.startMatchinfo!, { matchTypeString: 'fdtable', creator: '3' });
  client.tell('cproto.TablePlayerAck', { uid: '2', seat: 1, nickname: '' });
  client.tell('cproto.FDResultAck', { game_count: 1, scores: { 2: 8, 3: -8 } });
  const { result } = client.opened.findLast(({ name }) => name === 'fdTotalResult.prefab')!.data as { result: RoomResult };
  expect([result.ownerId, result.players[0].nickName]).toEqual(['3', '玩家2']);
});

it('no longer marks a friend as away who came back while the player’s own line was lost', () => {
  sdkconst.userMatch.startMatchinfo!.matchTypeString = 'fdtable';
  say('pbbase.TrustAck', { seat: 2, trust: true });
  const mark = () => root.findChild('away')!.active;
  const marks = [mark()];
  for (const name of ['EnterGameAck', 'HisBeginAck', 'HisEndAck']) game.client.tell(`cproto.${name}`);
  expect([...marks, mark()]).toEqual([true, false]);
});

it('marks a friend as away only until he is back', () => {
  sdkconst.userMatch.startMatchinfo!.matchTypeString = 'fdtable';
  const marks = [true, false].map(trust => {
    say('pbbase.TrustAck', { seat: 2, trust });
    return root.findChild('away')!.active;
  });
  expect(marks).toEqual([true, false]);
});

it('marks nobody as away for a friend who sat there before him', () => {
  sdkconst.userMatch.startMatchinfo!.matchTypeString = 'fdtable';
  say('pbbase.TrustAck', { seat: 2, trust: true });
  game.client.tell('cproto.TablePlayerAck', { uid: '900002', seat: 2 });
  game.client.tell('cproto.GameBeginAck');
  game.client.wait(1000);
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  expect(root.findChild('away')!.active).toBe(false);
});

it('begins the first hand of a coin match, and shows its players, when the opening words stand', () => {
  const isSeated = () => playView.widgets.characterInfo!.node.findChild('seats')!.children[0]!.active;
  game.client.tell('cproto.GameBeginAck');
  say('pbmj.MJGameStartAck', { scores: [1000, 1000, 1000, 1000] });
  expect([game.table.hasGameBegin(), isSeated()]).toEqual([false, false]);
  const words = game.client.opened.findLast(({ name }) => name === 'matchBegin.prefab')!;
  (words.data as { callback(): void }).callback();
  game.client.wait(100);
  expect([game.table.hasGameBegin(), isSeated()]).toEqual([true, true]);
});

it('tells how a tournament is played once the words that open it have gone', () => {
  const { client } = game;
  sdkconst.userMatch.matchinfo!.matchTypeString = 'schedule';
  sdkconst.userMatch.stageResult = { stage_info: { round: 0, rounds: [{ format: 'swiss' }] } } as typeof sdkconst.userMatch.stageResult;
  client.tell('cproto.GameBeginAck');
  sdkconst.msgCenter.notify(EventId.START_CLIENT_ACK);
  client.wait(3000);
  expect(client.toasts).toEqual([]);
  sdkconst.uiManager.hideByName('matchBeginView.prefab');
  client.wait(1000);
  expect(client.toasts).toEqual(['第1轮，共1轮，瑞士移位']);
  // the second hand of the round has no such words
  client.tell('cproto.GameBeginAck');
  expect(sdkconst.uiManager.getUIDataByName('matchBeginView.prefab')).toBeNull();
});

it.each([
  ['goes on', 'swiss', 1, 'promoteResultWaitNew.prefab'],
  ['is out', 'swiss', 3, 'promoteResultWaitNew.prefab'],
  ['has lost all his points', 'knockout', 3, 'promoteResultWaitNew.prefab'],
  ['plays on in the same round', 'swiss', 6, 'toastView.prefab'],
  ['waits until all hands count together', 'fix_score', 2, 'toastView.prefab'],
])('tells a player of a tournament that he %s (%s, %i)', (_case, format, result, shown) => {
  sdkconst.userMatch.matchinfo!.matchTypeString = 'schedule';
  game.client.tell('cproto.StageResultAck', { stage_info: { result, rounds: [{ format }] } });
  expect(game.client.opened.at(-1)?.name).toBe(shown);
});

it('shows after a hand that it has raised the player’s honour, also when the experience comes late', () => {
  const { client } = game;
  const bring = (exp: number) => client.say('cproto.ItemsAck', { items: { 1005: exp } });
  bring(5001);
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  say('pbmj.MJResultAck', { player_results: [] });
  client.run(5);
  bring(6001);
  expect(client.opened.at(-1)).toMatchObject({ name: 'honorUpgradeView.prefab', data: { rank: 'gold', fromRank: 'silver' } });
});

it('tells a player of a tournament what his hand has changed while the next table is put together', () => {
  const { client } = game;
  sdkconst.userMatch.matchinfo!.matchTypeString = 'schedule';
  say('pbmj.MJResultAck', { player_results: [{ seat: 0, win_score: -300 }] });
  client.tell('cproto.StageResultAck', { stage_info: { result: 6, rank: 3, rounds: [{ format: 'knockout' }] } });
  client.run(4);
  expect(client.toasts).toEqual(['组桌中, 请稍等......', '上一局输了300分，目前第3名']);
});

it('gives a player his diploma once he has read the ranking', () => {
  const { client } = game;
  sdkconst.userMatch.matchinfo!.matchTypeString = 'schedule';
  const isReading = vi.spyOn(sdkconst.uiManager, 'hasInView').mockReturnValue(true);
  const diploma = () => client.opened.find(({ name }) => name === 'tournamentResultNew.prefab')?.data;
  client.tell('cproto.StageOverAck', { rank: 5 });
  client.run(4);
  expect(diploma()).toBeUndefined();
  isReading.mockReturnValue(false);
  client.run(0.6);
  expect(diploma()).toMatchObject({ result: { rank: 5 } });
});

it('goes on with a coin room’s hand while a tournament that began without the player goes on, too', () => {
  const { client } = game;
  const opened = client.opened.length;
  const reset = vi.spyOn(playView, 'reset');
  client.tell('cproto.StageResultAck', { stage_info: { result: 1, rounds: [{ format: 'swiss' }] } });
  client.tell('cproto.StageOverAck', { rank: 5 });
  client.wait(3100);
  expect([reset.mock.calls.length, client.opened.slice(opened).map(({ name }) => name)]).toEqual([0, ['toastView.prefab']]);
});

it.each([
  ['8b 11w 234t 567t 99b 3b 5b 6w', MahjongDef.REQUEST_TYPE_PENG, '11w'],
  // there is a run to choose, too
  ['8b 1123w 234t 567t 99b 3b', MahjongDef.REQUEST_TYPE_PENG | MahjongDef.REQUEST_TYPE_CHI, ''],
])('lights of %s the tiles that the only meld on offer would take, until it is answered', (own, offered, taken) => {
  game.deal(own);
  const lit = () => marked('mask');
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  game.offer(offered | MahjongDef.REQUEST_TYPE_GIVEUP);
  expect(lit()).toEqual(tiles(taken));
  say('pbmj.MJDrawAck', { seat: 2, tile: -1 });
  expect(lit()).toEqual([]);
});

it('keeps the drawn tile apart, and clears the view on the hand when the player is asked something', () => {
  game.client.run(2);
  const [drawn, first, second] = playView.mahjongBoard_.own.tileViewList_.map(({ node }) => node.x);
  expect(drawn - first).toBeGreaterThan(first - second);
  const closeCards = vi.spyOn(playView.widgets.characterInfo!, 'clean');
  game.offer(DISCARD);
  expect(closeCards).toHaveBeenCalled();
});

it('leaves the tiles that lie already as they are, when another seat draws and throws and when the match is over', () => {
  const { handViews_ } = playView.mahjongBoard_;
  const opposite = handViews_[MahjongDef.Side.SIDE_OPPOSITE];
  const standing = [...opposite.tileViewList_];
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDrawAck', { seat: 2, tile: -1 });
  const places = () => opposite.tileViewList_.map(view => standing.indexOf(view));
  expect(places()).toEqual([-1, ...standing.keys()]);
  say('pbmj.MJDiscardAck', { seat: 2, tile: tile('1w') });
  expect(places()).toEqual([...standing.keys()]);
  say('pbmj.MJResultAck', { player_results: [] });
  const tilesShown = () => handViews_.flatMap(hand => [...hand.tileViewList_, ...hand.discardProxy_.getTileViews()]);
  const before = tilesShown();
  sdkconst.userMatch.matchinfo!.isPlaying = false;
  playView.showEnd();
  expect(tilesShown().map(view => before.indexOf(view))).toEqual([...before.keys()]);
});

it('lets everybody see at his own seat what he wins or loses, and hear it', () => {
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect');
  game.say('pbmj.MJScoreChangeAck', { score_reason: 1, scores: [30, -5, -10, -15], pao_seat: -1, hu_data: [] });
  const labels = playView.widgets.scoreAction!.node.findChild('labels')!.children;
  const shown = labels.map(label => label.getComponentsInChildren(Label).map(({ string }) => string).join('')); // prettier-ignore
  expect(shown).toEqual(['-15', '-10', '-5', '+30']);
  expect(heard).toHaveBeenCalledWith(MahjongSoundDef.EFFECT_SCORECHANGE);
});

it('throws each emotion from its sender to who gets it', async () => {
  const fly = vi.spyOn(EmotionEffectView.prototype, 'playEmotion').mockImplementation(() => {});
  const { MAGIC_EMOTION_ID_KISS, MAGIC_EMOTION_ID_SLING, MAGIC_EMOTION_ID_CHEER, PAYMENT_EMOTION_ID_BOXING } = CharacterEmotionDef;
  const thrown = [MAGIC_EMOTION_ID_KISS, MAGIC_EMOTION_ID_SLING, MAGIC_EMOTION_ID_CHEER, PAYMENT_EMOTION_ID_BOXING];
  const files: string[] = [];
  for (const emote_id of thrown) {
    game.client.tell('cproto.EmoteAck', { from_seat: 1, to_seat: 3, emote_id });
    await vi.waitFor(() => expect(fly).toHaveBeenCalledTimes(files.length + 1));
    files.push((fly.mock.contexts.at(-1) as EmotionEffectView).file);
  }
  const { startPos, endPos } = fly.mock.lastCall![0];
  expect([startPos.x > 0, endPos.x < 0]).toEqual([true, true]);
  expect(files).toEqual(['emotion_kiss.json', 'emotion_sling.json', 'emotion_cheer.json', 'emotion_boxing.json']);
});

it('plays at his own seat what a player feels, and lets it be heard', () => {
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect');
  const { x, y } = seatPlace(MahjongDef.Side.SIDE_RIGHT);
  for (const emote_id of CharacterEmotionDef.EMOTION_IDS_CHAT0)
    game.client.tell('cproto.EmoteAck', { from_seat: 1, to_seat: -1, emote_id });
  const shown = playView.widgets.effectManager!.node.children;
  expect(shown.map(emotion => Math.hypot(emotion.x - x, emotion.y - y) < 60)).toEqual([true, true, true, true]);
  expect(heard).toHaveBeenCalledTimes(4);
});

it('shows the tile counter while a finger stays on the cloth', () => {
  const cloth = root.findChild('grayMask')!;
  const isShown = () => sdkconst.uiManager.getUIDataByName('jipaiqiView.prefab') !== null;
  cloth.emit('touch-start');
  game.client.wait(600);
  const shown = [isShown()];
  cloth.emit('touch-end');
  expect([...shown, isShown()]).toEqual([true, false]);
});

it.each([
  ['the cloth', false],
  ['the result that lies over it', true],
])('shows after a hand what everybody has won or lost while a finger stays on %s', (_name, isOpen) => {
  say('pbmj.MJResultAck', { player_results: [30, -5, -10, -15].map((win_score, seat) => ({ seat, win_score })) });
  game.client.tell('cproto.GameOverAck');
  const result = isOpen ? mount(landResult).node : new Node();
  vi.spyOn(sdkconst.uiManager, 'getNodeByName').mockReturnValue(result);
  game.client.run(2);
  const labels = playView.widgets.scoreAction!.node.findChild('labels')!.children;
  const totals = () => labels.map(label => label.getComponentsInChildren(Label).map(({ string }) => string).join('')).join(' '); // prettier-ignore
  const shown = () => [totals().trim(), result.opacity];
  touch('start', root.findChild('grayMask')!);
  game.client.run(0.3);
  const seen = [shown()];
  game.client.run(0.1);
  seen.push(shown());
  touch('end', root.findChild('grayMask')!);
  expect([...seen, shown()]).toEqual([['', 255], ['-15 -10 -5 +30', 0], ['', 255]]); // prettier-ignore
  result.destroy();
});

it('lets a player without coins leave in the middle of the hand, and frees his seat', () => {
  const { client } = game;
  say('pbbase.BankruptAck', { seat: 0, score: 1000 });
  tell(Event.SHOW_EXIT_BTN);
  client.run(1);
  const [sent, opened] = [client.sent.length, client.opened.length];
  tap(root.findChild('btn_exit')!);
  const done = [...client.sent.slice(sent), ...client.opened.slice(opened)].map(({ name }) => name);
  expect(done).toEqual(['cproto.ExitMatchReq', 'loadingView.prefab', 'hallScene.prefab']);
});

it.each([
  ['offers a bankrupt player another table, also when the hand is shown anew', 'island', true],
  ['offers no other table to a player who has no points left in a tournament', 'schedule', false],
])('%s', (_name, matchTypeString, isOne) => {
  sdkconst.userMatch.matchinfo!.matchTypeString = matchTypeString;
  const isOffered = () => sdkconst.uiManager.getUIDataByName('halfLandResult.prefab') !== null;
  game.say('pbbase.BankruptAck', { seat: 0, score: 1000 });
  // he is to see first what took his last coins
  expect(isOffered()).toBe(false);
  game.client.wait(2000);
  expect(isOffered()).toBe(isOne);
  playView.refreshView();
  expect(isOffered()).toBe(isOne);
});

it('offers no seat back to a player whose coins went while the server played for him', () => {
  const isPlayedFor = () => sdkconst.uiManager.getUIDataByName('trustView.prefab') !== null;
  say('pbbase.TrustAck', { seat: 0, trust: true });
  playView.refreshView();
  expect(isPlayedFor()).toBe(true);
  say('pbbase.BankruptAck', { seat: 0, score: 1000 });
  playView.refreshView();
  expect(isPlayedFor()).toBe(false);
});

it.each([[['GameReadyAck']], [['GameBeginAck', 'GameOverAck']]])(
  'leaves the menu to a friend who has looked at another app between two hands, and missed %s',
  missed => {
    const { client } = game;
    sdkconst.userMatch.matchinfo!.matchTypeString = 'fdtable';
    client.tell('cproto.GameOverAck');
    for (const name of missed) client.say(`cproto.${name}`);
    game.game._onSwitchFront();
    expect(root.findChild('btn_menu')!.activeInHierarchy).toBe(true);
  },
);

it('tells the player when he is back in the hand, and not of others', () => {
  for (const [seat, status] of [[1, 0], [2, 0], [0, 1], [0, 0]]) tell(Event.RELIVE_RESULT, { seat, status }); // prettier-ignore
  expect(game.client.toasts).toEqual(['复活成功']);
});

it('stamps a player without coins until kong money comes back to him', () => {
  const isStamped = () => root.getChildByName('bankrupt')!.getChildByName('1')!.active;
  const seat = game.table.getSeatBySide(1);
  say('pbbase.BankruptAck', { seat, score: '0' });
  expect(isStamped()).toBe(true);
  const scores = [0, 0, 0, 0].with(seat, 800).with((seat + 1) % 4, -800);
  say('pbmj.MJScoreChangeAck', { score_reason: 4, scores, tile: -1, pao_seat: -1, hu_data: [] });
  expect(isStamped()).toBe(false);
});

const TAP = ['start', 'end'];
const { ValueOpen: TWO_TAPS, ValueClose: ONE_TAP } = MahjongStorageKey;

const fingerOn = (tile: number) => playView.mahjongBoard_.own.tileViewList_[tile].node.convertToWorldSpaceAR({ x: 0, y: 0 });
const tapTile = (id: number) => tap(fingerOn(playView.mahjongBoard_.own.tileViewList_.findIndex(view => view.getTileId() === id)));

it('lets nobody touch the hand that the server plays, also when it is shown anew', () => {
  const lifted = () => {
    tap(fingerOn(1));
    return playView.mahjongBoard_.own.getSelectedTileId() !== undefined;
  };
  const trust = (isOn: boolean) => say('pbbase.TrustAck', { seat: 0, trust: isOn });
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  // another player's is none of the user's business
  say('pbbase.TrustAck', { seat: 2, trust: true });
  expect(lifted()).toBe(true);
  trust(true);
  expect(lifted()).toBe(false);
  playView.refreshView();
  expect(lifted()).toBe(false);
  trust(false);
  expect(lifted()).toBe(true);
});

it('closes the sign that the server plays at the tap, without waiting for the answer', () => {
  const sign = () => sdkconst.uiManager.getUIDataByName('trustView.prefab');
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect').mockClear();
  say('pbbase.TrustAck', { seat: 0, trust: true });
  expect(heard.mock.calls).toEqual([[MahjongSoundDef.GAME_TRUST]]);
  (sign()!.inputParam.data as { callback(): void }).callback();
  expect(sign()).toBeNull();
});

const secondsShown = () =>
  ['countdown', 'lastSeconds'].map(name => playView.widgets.tableClock!.node.findChild(name)!.getComponent(Label)!.string).join('');

it('goes on with the seconds that are left when the table is shown anew', () => {
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  expect(secondsShown()).toBe('14');
  for (let i = 0; i < 6; i++) game.client.wait(1000);
  playView.refreshView();
  expect(secondsShown()).toBe('8');
});

it.each([
  ['tells the dealer that he begins', '8b 11w 234t 567t 99b 3b 5b 6w', true, '14'],
  ['gives him longer for a good start, which tells it as well', '8b 111w 222t 567t 99b 3b 5b', false, '16'],
])('%s', (_case, own, isTold, seconds) => {
  game.deal(own);
  game.client.run(2);
  game.offer(DISCARD);
  const isShown = game.client.opened.some(({ name }) => name === 'dealerview.prefab');
  expect([isShown, secondsShown()]).toEqual([isTold, seconds]);
});

it('shows whose turn it is to a player who was away while the missing suits were told', () => {
  say('pbmj.MJGameStartAck', { banker: 1, tile_count: 114, scores: [1000, 1000, 1000, 1000], property: '15,10,0,3,0,512' });
  say('pbmj.MJOpenDoorAck', { seat: 0, tiles: tiles('11w 234t 567t 99b 3b 5b 6w') });
  game.say('pbmj.MJDingQueResultAck', { colors: [2, 0, 1, 2] });
  game.client.sayAtTable('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  game.client.sayAtTable('pbmj.MJDrawAck', { seat: 0, tile: tile('8b') });
  director.show();
  game.client.wait(2000);
  const { node } = playView.widgets.tableClock!;
  expect([0, 1, 2, 3].filter(side => node.findChild(`light${side}`)!.active)).toEqual([MahjongDef.Side.SIDE_BOTTOM]);
  // the dealer sits in the east
  expect(node.findChild(`wind${MahjongDef.Side.SIDE_RIGHT}`)!.getComponent(Sprite)!.file).toBe('wind_0.png');
});

it('counts no second while friends vote on closing their room', () => {
  const wait = (seconds: number) => {
    for (let i = 0; i < seconds; i++) game.client.wait(1000);
    director.tick(0);
    return secondsShown();
  };
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  expect(wait(4)).toBe('10');
  currentTable()!.setDissolveInfo({ '@type': '', starttime: 0, endtime: 0, seat: 1, agreed: { 1: true } });
  expect(wait(30)).toBe('10');
  playView.refreshView();
  expect(secondsShown()).toBe('10');
  currentTable()!.clearDissolve();
  playView.refreshView();
  expect(wait(3)).toBe('7');
});

it.each([
  ['a turn', 'pbmj.MJRequestAck', { request_type: DISCARD }, 12, '2'],
  ['a turn whose time is over', 'pbmj.MJRequestAck', { request_type: DISCARD }, 16, '1'],
  ['a claim', 'pbmj.MJRequestAck', { request_type: PENG }, 7, '2'],
  ['the exchange', 'pbmj.MJSwapTilesAck', {}, 12, '2'],
  ['the missing suit', 'pbmj.MJDingQueAck', {}, 12, '2'],
])('counts %s from when the server asked, however late that is heard', (_case, name, fields, ago, shown) => {
  game.say(name, { seat: 0, requestid: 5, start_time: time.getCurrentServerTime() - 1000 * ago, ...fields });
  expect(secondsShown()).toBe(shown);
  playView.refreshView();
  expect(secondsShown()).toBe(shown);
});

it.each([
  ['is over', () => game.client.wait(1500)],
  ['is cut short because the table is shown anew', () => playView.refreshView()],
])('asks the user nothing while he peeks at his draw, until that %s', (_case, end) => {
  const asked = vi.spyOn(playView.widgets.actionPanel!, 'showCurServerActionButton');
  const { msgQueue } = sdkconst;
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  currentTable()!.setMinpaiType(1);
  game.say('pbmj.MJDrawAck', { seat: 0, tile: tile('1w') });
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  const announced = game.client.hear(Event.MJE_SERVER_REQUEST_ACTION);
  game.client.wait(100);
  expect([asked.mock.calls.length, msgQueue['paused']]).toEqual([0, true]);
  end();
  game.client.wait(100);
  expect([asked.mock.calls.length > 0, announced.length]).toEqual([true, 1]);
  expect([currentTable()!.getMinpaiType(), msgQueue['paused']]).toEqual([0, false]);
});

it.each([
  ['a run', Request.MJE_REQ_CHI, { chiId: 17 }, MahjongDef.REQUEST_TYPE_CHI, 17],
  ['a run with ting', Request.MJE_REQ_CHITING, { chiId: 17 }, MahjongDef.REQUEST_TYPE_CHITING, 17],
  ['a triplet', Request.MJE_REQ_PENG, {}, MahjongDef.REQUEST_TYPE_PENG, tile('1w')],
  ['a triplet with ting', Request.MJE_REQ_PENGTNG, {}, MahjongDef.REQUEST_TYPE_PENGTING, tile('1w')],
  ['a kong', Request.MJE_REQ_GANG, { gangId: 17 }, MahjongDef.REQUEST_TYPE_GANG, 17],
  ['a win', Request.MJE_REQ_HU, {}, MahjongDef.REQUEST_TYPE_WIN, undefined],
  ['nothing', Request.MJE_REQ_PASS_ACTION, {}, MahjongDef.REQUEST_TYPE_GIVEUP, undefined],
])('claims %s', (_case, requestId, payload, type, claimed) => {
  const send = vi.spyOn(mahjongReq, 'sendMahjongRequest');
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 3, tile: tile('1w') });
  game.offer(type | MahjongDef.REQUEST_TYPE_GIVEUP, 9);
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId, ...payload });
  expect(send.mock.lastCall).toEqual([0, 9, type, claimed]);
});

it('takes the thrown tile out of the own hand at the tap, however much a frame has to draw', () => {
  const { own } = playView.mahjongBoard_;
  game.offer(DISCARD);
  director.renderer = { render() {}, prepare() {}, drawCalls: 0, textures: 0 };
  tell(Event.GAME_REQUEST_DISCARD, { tileId: tile('8b') });
  expect(own.tileViewList_.map(view => view.getTileId())).not.toContain(tile('8b'));
});

it.each([
  ['asks again', () => say('pbmj.MJRequestAck', { seat: 0, request_type: DISCARD, requestid: 6 })],
  ['ends the hand', () => say('pbmj.MJResultAck', { player_results: [] })],
  ['refuses it', () => say('pbmj.MJDiscardAck', { seat: 0, tile: -1 })],
])('gives a thrown tile back to the hand when the server %s instead of taking it', (_case, answer) => {
  const { own } = playView.mahjongBoard_;
  game.offer(DISCARD);
  tell(Event.GAME_REQUEST_DISCARD, { tileId: tile('8b') });
  answer();
  expect([own.tileViewList_.length, own.discardProxy_.getTileViews().length]).toEqual([14, 0]);
});

it('marks the discards that declared a hand ready, also one that the user had thrown before the server agreed', () => {
  const marks = (side: number) =>
    playView.mahjongBoard_.handViews_[side].discardProxy_.getTileViews().map(({ node }) => node.findChild('callMark')?.active ?? false);
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('2w') });
  game.offer(DISCARD);
  tell(Event.GAME_REQUEST_DISCARD, { tileId: tile('8b') });
  say('pbmj.MJTingAck', { seat: 0, tile: tile('8b') });
  // until that has been shown
  game.client.wait(4000);
  say('pbmj.MJTingAck', { seat: 1, tile: tile('1w') });
  expect([marks(MahjongDef.Side.SIDE_BOTTOM), marks(MahjongDef.Side.SIDE_RIGHT)]).toEqual([[true], [false, true]]);
  const seats = playView.widgets.characterInfo!.characterInfoMap_;
  expect([0, 1, 2, 3].filter(side => seats[side]!.badges.getChildByName('ready')?.active)).toEqual([2, 3]);
});

it('rings the tile that the user has thrown while others may still claim it', () => {
  const rung = () =>
    playView.mahjongBoard_.handViews_
      .flatMap(hand => hand.discardProxy_.getTileViews())
      .filter(({ node }) => node.getChildByName('discardArrow')?.active)
      .map(view => view.getTileId());
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('2w') });
  expect(rung()).toEqual([tile('2w')]);
  game.offer(DISCARD);
  tell(Event.GAME_REQUEST_DISCARD, { tileId: tile('8b') });
  game.client.wait(300);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  expect(rung()).toEqual([tile('8b')]);
});

it('declares the hand ready with the discard after a claim with ting, and with no other', () => {
  const send = vi.spyOn(mahjongReq, 'sendMahjongRequest');
  const thrownAs = (id: string) => {
    game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
    tell(Event.GAME_REQUEST_DISCARD, { tileId: tile(id) });
    say('pbmj.MJDiscardAck', { seat: 0, tile: tile(id) });
    return send.mock.lastCall?.[2];
  };
  expect(thrownAs('8b')).toBe(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  say('pbmj.MJDiscardAck', { seat: 3, tile: tile('1w') });
  say('pbmj.MJPonAck', { seat: 0, from: 3, tile: tile('1w'), ting: true });
  expect(thrownAs('3b')).toBe(MahjongDef.REQUEST_TYPE_TING);
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('8w') });
  expect(thrownAs('8w')).toBe(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
});

it('declares the hand ready only with a tile that leaves it ready, and not once the player has thought better of it', () => {
  const { table } = game;
  const wait = { [tile('6w')]: { multi: 1, hu_types: [] } };
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: { call_tiles: wait } } });
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE | MahjongDef.REQUEST_TYPE_TING);
  const mayThrow = () => [tile('8b'), tile('3b')].map(id => table.mayDiscard(id));
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_CHECK_TING, isTing: true });
  expect([table.getDiscardType(), mayThrow()]).toEqual([MahjongDef.REQUEST_TYPE_TING, [true, false]]);
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_CANCEL });
  expect([table.getDiscardType(), mayThrow()]).toEqual([MahjongDef.REQUEST_TYPE_DISCARD_TILE, [true, true]]);
});

const { BTN_CANCEL, BTN_DISCARD } = ActionButton;
const buttons = () => Object.keys((playView.widgets.actionPanel as ActionPanel).stateBtns_).map(Number);

it.each([
  ['a fitting tile', '8b', ['8b']],
  ['another tile', '3b', ['8b']],
  ['nothing', '', ['8b']],
])('lets the player declare only with tiles that fit, after lifting %s', (_case, lifted, bright) => {
  const wait = { [tile('6w')]: { multi: 1, hu_types: [] } };
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: { call_tiles: wait } } });
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE | MahjongDef.REQUEST_TYPE_TING);
  const { own } = playView.mahjongBoard_;
  const view = own.tileViewList_.find(each => each.getTileId() === tile(lifted || 'z'));
  if (view) own.onTileDown(view);
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_CHECK_TING, isTing: true });
  const touchable = ownTiles(each => each.isTouchEnable());
  expect([touchable, own.getSelectedTileId()]).toEqual([bright.map(tile), tile('8b')]);
  expect(buttons()).toEqual([BTN_CANCEL, BTN_DISCARD]);
  own.downHandTiles();
  const send = vi.spyOn(mahjongReq, 'sendMahjongRequest').mockClear();
  tell(Event.GAME_REQUEST_DISCARD, undefined);
  expect(send.mock.lastCall?.slice(2)).toEqual([MahjongDef.REQUEST_TYPE_TING, tile('8b')]);
});

it('leads the player who is asked for nothing but to declare straight to the tiles that do', () => {
  const wait = { [tile('6w')]: { multi: 1, hu_types: [] } };
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: { call_tiles: wait } } });
  const send = vi.spyOn(mahjongReq, 'sendMahjongRequest').mockClear();
  game.offer(MahjongDef.REQUEST_TYPE_TING);
  const touchable = ownTiles(each => each.isTouchEnable());
  expect(buttons()).toEqual([BTN_DISCARD]);
  tell(Event.GAME_REQUEST_DISCARD, undefined);
  expect([touchable, send.mock.lastCall?.slice(2)]).toEqual([[tile('8b')], [MahjongDef.REQUEST_TYPE_TING, tile('8b')]]);
});

it('throws a tile as any other when the player has stopped looking for one to declare with', () => {
  const wait = { [tile('6w')]: { multi: 1, hu_types: [] } };
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: { call_tiles: wait } } });
  for (const requestId of [Request.MJE_REQ_CANCEL_CHECK_TING, Request.MJE_REQ_CANCEL]) {
    game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE | MahjongDef.REQUEST_TYPE_TING);
    tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_CHECK_TING, isTing: true });
    tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId });
    expect(game.table.getDiscardType()).toBe(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  }
});

it.each([
  ['one tap only lifts a tile', TWO_TAPS, TAP, ''],
  ['a second tap throws it', TWO_TAPS, [...TAP, ...TAP], '8b'],
  ['a drag out of the hand throws it', TWO_TAPS, ['start', 'out', 'end'], '8b'],
  ['a drag that passes over the next tile throws the one it began on', TWO_TAPS, ['start', 'aslant', 'out', 'end'], '8b'],
  ['a drag back into the hand keeps it', TWO_TAPS, ['start', 'out', 'back', 'end'], ''],
  ['one tap throws it for who has chosen so', ONE_TAP, TAP, '8b'],
])('own hand: %s', (_case, taps, finger, thrown) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, taps);
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  advance(2);
  const place = fingerOn(0);
  let at = place;
  for (const phase of finger) {
    if (phase === 'out') touch('move', (at = { x: place.x, y: place.y + 300 }));
    else if (phase === 'aslant') touch('move', (at = { x: place.x - 70, y: place.y + 90 }));
    else if (phase === 'back') touch('move', (at = place));
    else touch(phase as 'start' | 'end', at);
  }
  expect(game.river(0)).toEqual(tiles(thrown));
});

it.each([
  ['whose discard leaves him ready', 0, false],
  ['of another kind', 3, false],
  ['before the server asks', 0, true],
])('keeps a tile %s that a single-tapping player holds to see what he would wait for, and throws by the button', (_case, held, isAhead) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, ONE_TAP);
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: { call_tiles: { [tile('6w')]: { multi: 1, hu_types: [] } } } } });
  const ask = () => game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  if (!isAhead) ask();
  advance(2);
  touch('start', fingerOn(held));
  if (isAhead) ask();
  game.client.wait(600);
  touch('end', fingerOn(held));
  // the other tiles wait until he has chosen
  for (const phase of ['start', 'end'] as const) touch(phase, fingerOn(3));
  const isShown = playView.node.findChild('tingView')!.active;
  expect([isShown, game.river(0)]).toEqual([true, []]);
  tell(Event.GAME_REQUEST_DISCARD, undefined);
  expect(game.river(0)).toEqual(tiles('8b'));
});

it('shows what the hand would wait for while a tile is lifted, until the finger touches beside the hand', () => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, TWO_TAPS);
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: { call_tiles: { [tile('6w')]: { multi: 1, hu_types: [] } } } } });
  game.offer(DISCARD);
  advance(2);
  const shown = [fingerOn(0), { x: 0, y: 0 }].map(place => {
    tap(place);
    return [playView.node.findChild('tingView')!.active, ownTiles(view => view.isUpper())];
  });
  expect(shown).toEqual([
    [true, [tile('8b')]],
    [false, []],
  ]);
});

it('lights the open tiles of a kind only while the player has lifted one', () => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, TWO_TAPS);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('5b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('8b') });
  const { handViews_ } = playView.mahjongBoard_;
  const [open] = handViews_[game.table.getSideBySeat(1)].discardProxy_.getTileViews();
  const isLit = () => open.node.getChildByName('mask')?.active ?? false;
  const lift = () => {
    advance(2);
    tapTile(tile('8b'));
  };
  const goBack = () => {
    for (const requestId of [Request.MJE_REQ_CHECK_TING, Request.MJE_REQ_CANCEL]) tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId });
  };
  const draw = () => {
    say('pbmj.MJDrawAck', { seat: 0, tile: tile('1t') });
    game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  };
  const lit = [lift, draw, lift, goBack].map(step => {
    step();
    return isLit();
  });
  expect(lit).toEqual([true, false, true, false]);
});

it.each([
  ['a tap', 'a win', ONE_TAP, TAP, MahjongDef.REQUEST_TYPE_WIN, 2500],
  ['two taps', 'a win', TWO_TAPS, [...TAP, ...TAP], MahjongDef.REQUEST_TYPE_WIN, 2500],
  ['a drag', 'a win', TWO_TAPS, ['start', 'move', 'end'], MahjongDef.REQUEST_TYPE_WIN, 2500],
  ['a tap', 'to declare', ONE_TAP, TAP, MahjongDef.REQUEST_TYPE_TING, 250],
])('throws nothing by %s that began before the player could see that he is offered %s', (_case, _offer, setting, finger, type, pause) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, setting);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  const { client } = game;
  const pass = (ms: number) => {
    for (let left = ms; left > 0; left -= 10) {
      client.wait(10);
      advance(0.01);
    }
  };
  client.sayAtTable('pbmj.MJDrawAck', { seat: 0, tile: tile('9b') });
  client.sayAtTable('pbmj.MJRequestAck', { seat: 0, request_type: DISCARD | type, requestid: 6 });
  // he has seen the tile, and his finger lets in what the server offers
  pass(280);
  const play = () => {
    const { x, y } = fingerOn(0);
    for (const phase of finger as ('start' | 'move' | 'end')[]) {
      touch(phase, { x, y: y + (finger.includes('move') && phase !== 'start' ? 300 : 0) });
      pass(50);
    }
  };
  play();
  expect([game.table.getActionRequestId(), game.river(0)]).toEqual([6, tiles('8b')]);
  pass(pause);
  play();
  expect(game.river(0)).toEqual(tiles('8b 9b'));
});

const claim = () => game.client.sayAtTable('pbmj.MJPonAck', { seat: 0, from: 3, tile: tile('1w') });

it.each([
  ['drawn', ONE_TAP, () => game.client.sayAtTable('pbmj.MJDrawAck', { seat: 0, tile: tile('9w') })],
  ['claimed', ONE_TAP, claim],
  ['claimed', TWO_TAPS, claim],
  [
    'taken his seat back',
    ONE_TAP,
    () => {
      say('pbmj.MJDrawAck', { seat: 0, tile: tile('9w') });
      say('pbbase.TrustAck', { seat: 0, trust: true });
      game.client.sayAtTable('pbbase.TrustAck', { seat: 0, trust: false });
    },
  ],
])('throws nothing for a finger that was on its way before the player could see that he has %s', (_case, setting, happen) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, setting);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 3, tile: tile('1w') });
  const { client } = game;
  const pass = (ms: number) => {
    client.wait(ms);
    advance(ms / 1000);
  };
  const play = () => {
    const at = fingerOn(4);
    for (const phase of setting === ONE_TAP ? TAP : [...TAP, ...TAP]) {
      touch(phase as 'start' | 'end', at);
      pass(110);
    }
  };
  pass(1000);
  happen();
  client.sayAtTable('pbmj.MJRequestAck', { seat: 0, request_type: DISCARD, requestid: 6 });
  pass(50);
  play();
  expect(game.river(0)).toEqual(tiles('8b'));
  pass(300);
  play();
  expect(game.river(0)).toHaveLength(2);
});

it.each([
  ['two quick taps', TWO_TAPS, [...TAP, ...TAP], DISCARD],
  ['two quick taps, with a kong that he has let pass before,', TWO_TAPS, [...TAP, ...TAP], DISCARD | MahjongDef.REQUEST_TYPE_GANG],
  ['a quick drag', ONE_TAP, ['start', 'move', 'end'], DISCARD],
])('throws a tile by %s that follow the draw at once: it lies where it lay before', (_case, setting, finger, request_type) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, setting);
  game.deal('8b 1111w 234t 567t 99b 3b');
  const { client } = game;
  const ask = (requestid: number) => client.sayAtTable('pbmj.MJRequestAck', { seat: 0, request_type, requestid });
  const pass = (ms: number) => {
    client.wait(ms);
    advance(ms / 1000);
  };
  for (let i = 0; i < 3; i++) pass(1000);
  ask(5);
  pass(1000);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  pass(1000);
  client.sayAtTable('pbmj.MJDrawAck', { seat: 0, tile: tile('9w') });
  ask(6);
  const { x, y } = fingerOn(4);
  for (const phase of finger as ('start' | 'move' | 'end')[]) {
    pass(50);
    touch(phase, { x, y: y + (finger.includes('move') && phase !== 'start' ? 300 : 0) });
  }
  expect(game.river(0)).toHaveLength(2);
});

it('throws a tile that was tapped ahead of the request as soon as that comes, unless there is a win to decide on', () => {
  const send = vi.spyOn(mahjongReq, 'sendMahjongRequest').mockClear();
  const tapAhead = () => {
    const { own } = playView.mahjongBoard_;
    for (const step of ['onTileDown', 'onTileUp', 'onTileDown', 'onTileUp'] as const) own[step](own.tileViewList_[0]);
  };
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, TWO_TAPS);
  tapAhead();
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE | MahjongDef.REQUEST_TYPE_WIN, 6);
  expect(send).not.toHaveBeenCalled();
  game.table.resetRequest();
  tapAhead();
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE, 7);
  expect(send.mock.calls).toEqual([[0, 7, MahjongDef.REQUEST_TYPE_DISCARD_TILE, tile('8b')]]);
});

it('gives away what was lifted, and more of that suit, when the time for the exchange is over', () => {
  const send = vi.spyOn(mahjongReq, 'sendMahjongExchangeSelect').mockClear();
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  game.table.getExchangeTileIds().push(tile('5t'));
  for (let i = 0; i < 20; i++) game.client.wait(1000);
  advance(1);
  expect(send.mock.calls).toEqual([[4, [tile('5t'), expect.any(Number), expect.any(Number)]]]);
  expect(send.mock.lastCall![1].every(id => id > 256 && id < 512)).toBe(true);
});

it.each([
  ['is taken back by another tap', '2t 3t 2t', '3t'],
  ['takes the place of another when there are enough', '2t 3t 4t 5t', '5t 3t 2t'],
  ['of another suit begins anew', '2t 3t 8b', '8b'],
  ['of a suit with too few tiles stays where it is', '2t 1w', '2t'],
])('a tile that the player lifts for the exchange %s', (_case, tapped, chosen) => {
  game.deal('8b 11w 234t 567t 99b 3b 5b z');
  game.client.run(2);
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  for (const id of tiles(tapped)) tapTile(id);
  expect([ownTiles(view => view.isUpper()), game.table.getExchangeTileIds()]).toEqual([tiles(chosen), tiles(chosen)]);
});

it('asks for the exchange and for the missing suit until the player has chosen, also when the table is shown anew', () => {
  const open = () => ['exchangeview', 'fixmissingview'].filter(name => sdkconst.uiManager.getUIDataByName(`${name}.prefab`) !== null);
  const asked = (
    [
      ['pbmj.MJSwapTilesAck', { requestid: 4 }],
      ['pbmj.MJSwapFinishAck', { seat: 1 }],
      ['pbmj.MJSwapFinishAck', { seat: 0, tiles: tiles('234t') }],
      ['pbmj.MJSwapTilesResultAck', {}],
      ['pbmj.MJDingQueAck', { requestid: 5 }],
      ['pbmj.MJDingQueFinishAck', { seat: 1 }],
      ['pbmj.MJDingQueFinishAck', { seat: 0 }],
      ['pbmj.MJDingQueResultAck', { colors: [0, 1, 1, 1] }],
    ] as const
  ).map(([name, fields]) => {
    game.say(name, fields);
    const atOnce = open();
    playView.refreshView();
    return `${atOnce} ${open()}`;
  });
  const [exchange, suit] = ['exchangeview exchangeview', 'fixmissingview fixmissingview'];
  expect(asked).toEqual([exchange, exchange, ' ', ' ', suit, suit, 'fixmissingview ', ' ']);
});

it('gives nothing away of a suit that has too few tiles', () => {
  game.deal('8b 1w 234t 567t 99b 3567b');
  game.client.run(2);
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  tapTile(tile('1w'));
  expect([marked('mask'), game.table.getExchangeTileIds()]).toEqual([tiles('1w'), []]);
});

it('marks what came with the exchange, and keeps in sight which of the given tiles are still hidden', () => {
  const swap_tiles = [
    { from: 0, to: 3, tiles: tiles('234t') },
    { from: 1, to: 0, tiles: tiles('789w') },
  ];
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  game.say('pbmj.MJSwapFinishAck', { seat: 0, tiles: tiles('234t') });
  expect(ownTiles(() => true)).toHaveLength(11);
  game.say('pbmj.MJSwapTilesResultAck', { swap_type: SwapType.CLOCKWISE, swap_tiles });
  game.client.run(1.2);
  const arrived = [0, 1, 2].map(slot => root.findChild(`slot${slot}`)!.getComponent(SmallTile)!.tileId);
  expect(arrived).toEqual(game.table.getExchangeNewTileIds());
  game.client.run(2);
  expect(new Set(playView.mahjongBoard_.own.tileViewList_.map(({ node }) => node.y)).size).toBe(1);
  const hidden = () => root.findChild('exchangeTileViews')!.children.map(each => each.children[0].color.toHex() === '#ffffff');
  expect([marked('exchangePoint').sort((a, b) => a - b), hidden()]).toEqual([tiles('789w'), [true, true, true]]);
  game.say('pbmj.MJDiscardAck', { seat: 3, tile: tile('3t') });
  expect(hidden()).toEqual([true, false, true]);
});

it('shows after a lost connection who has put his tiles aside for the exchange', () => {
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  game.say('pbmj.MJSwapFinishAck', { seat: 1 });
  playView.refreshView();
  expect([0, 1, 2, 3].filter(side => root.findChild(`stack${side}`)!.active)).toEqual([game.table.getSideBySeat(1)]);
});

it('tells the server what the player gives away and which suit he does without, once each', () => {
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect');
  const swap = vi.spyOn(mahjongReq, 'sendMahjongExchangeSelect').mockClear();
  const giveUp = vi.spyOn(mahjongReq, 'sendMahjongFixmissing').mockClear();
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  game.table.getExchangeTileIds().push(...tiles('234t'));
  const exchange = mount(exchangeview);
  exchange.run(1);
  exchange.click('okBtn');
  expect(heard).toHaveBeenCalledWith(MahjongSoundDef.HUANPAIYX);
  game.say('pbmj.MJDingQueAck', { requestid: 5 });
  const suits = mount(fixmissingview);
  suits.run(1);
  const advised = ['suit0', 'suit1', 'suit2'].filter(suit => suits.node.findChild(suit)!.getChildByName('glow')!.active);
  suits.click('suit2');
  suits.run(1);
  const bright = ['suit0', 'suit1', 'suit2'].filter(suit => suits.node.findChild(suit)!.opacity === 255);
  suits.click('suit0');
  expect([swap.mock.calls, advised, bright, giveUp.mock.calls]).toEqual([[[4, tiles('234t')]], ['suit0'], ['suit2'], [[5, 2]]]);
});

it.each([
  ['throws the first of it for who throws by one tap', ONE_TAP, '6w'],
  ['tells so who taps another one', TWO_TAPS, ''],
])('marks tiles of the missing suit, lets nothing else go while there are any, and %s', (_case, setting, thrown) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, setting);
  say('pbmj.MJDingQueResultAck', { colors: [0, 1, 1, 1] });
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('z') });
  game.offer(DISCARD);
  advance(2);
  expect([marked('cornerMark'), ownTiles(view => view.isTouchEnable())]).toEqual([tiles('611w'), tiles('611w')]);
  tapTile(tile('5b'));
  expect([game.client.toasts.at(-1), game.river(0)]).toEqual(['请先打定缺牌', tiles('8b' + thrown)]);
});

it('throws nothing for a winner who is offered a kong and another win', () => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, TWO_TAPS);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1t'), hu_data: [{ seat: 0, hu_types: [20], multi: 1 }] });
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('1t') });
  game.offer(DISCARD | MahjongDef.REQUEST_TYPE_GANG | MahjongDef.REQUEST_TYPE_WIN);
  game.client.run(3);
  for (let i = 0; i < 2; i++) tapTile(tile('1t'));
  expect([game.client.toasts.at(-1), game.river(0)]).toEqual(['只能选择胡牌或杠牌哦', tiles('8b')]);
});

const markOn = (side: number, name: string) => {
  const meld = playView.mahjongBoard_.handViews_[side].meldViewProxy_.getMeldItems().at(-1)!;
  return meld.getTileViews().flatMap(({ node }) => node.findChild(name) ?? [])[0];
};

it.each(['claimed', 'won'])('points from a %s tile to the player who threw it, however the tile lies', taken => {
  const ways: Readonly<Record<string, readonly [x: number, y: number]>> = { left: [-1, 0], up: [0, 1], right: [1, 0], down: [0, -1] };
  const towardSide = ['left', 'up', 'right', 'down'];
  for (const seat of [1, 2, 3])
    for (const from of [0, 1, 2, 3].filter(other => other !== seat)) {
      say('pbmj.MJDiscardAck', { seat: from, tile: tile(`${seat}w`) });
      if (taken === 'claimed') say('pbmj.MJPonAck', { seat, from, tile: tile(`${seat}w`) });
      else say('pbmj.MJHuAck', { pao_seat: from, tile: tile(`${seat}w`), hu_data: [{ seat, hu_types: [], multi: 1 }] });
      const side = game.table.getSideBySeat(seat);
      const won = playView.mahjongBoard_.handViews_[side].huProxy_.getHuTileViews().at(-1);
      const arrow = won?.node.findChild('tileArrow') ?? markOn(side, 'tileArrow');
      const [x, y] = ways[arrow.getComponent(Sprite)!.file.match(/hu_(\w+)\.png/)![1]];
      const [foot, tip] = [
        { x: 0, y: 0 },
        { x, y },
      ].map(point => arrow.convertToWorldSpaceAR(point));
      const [right, up] = ways[towardSide[game.table.getSideBySeat(from)]];
      const shown = { x: tip.x - foot.x, y: tip.y - foot.y };
      expect((shown.x * right + shown.y * up) / Math.hypot(shown.x, shown.y)).toBeGreaterThan(0.8);
    }
});

it('tells a player who throws by two taps once that one can do', () => {
  const { DoubleClick, ChangeDoubleClickTips } = MahjongStorageKey;
  StorageUtil.setLocalData(DoubleClick, TWO_TAPS);
  StorageUtil.setLocalData(ChangeDoubleClickTips, '');
  for (const drawn of ['8b', '9w']) {
    game.offer(DISCARD);
    game.client.run(2);
    for (let i = 0; i < 2; i++) tapTile(tile(drawn));
    say('pbmj.MJDiscardAck', { seat: 0, tile: tile(drawn) });
    say('pbmj.MJDrawAck', { seat: 0, tile: tile('9w') });
  }
  expect([game.river(0), game.client.toasts]).toEqual([tiles('8b 9w'), [expect.stringContaining('想点一下就出牌')]]);
});

it('throws nothing for a winner who may win again or make a kong', () => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, TWO_TAPS);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('6w'), hu_data: [{ seat: 0, hu_types: [20] }] });
  game.client.run(5);
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('9w') });
  game.offer(DISCARD | MahjongDef.REQUEST_TYPE_GANG | MahjongDef.REQUEST_TYPE_WIN);
  for (let i = 0; i < 2; i++) {
    game.client.run(3);
    tapTile(tile('9w'));
  }
  expect([game.client.toasts.at(-1), game.river(0)]).toEqual(['只能选择胡牌或杠牌哦', tiles('8b')]);
});

it.each([
  ['just drawn', KonType.BU, 'face_1_arrow_bu.png'],
  ['kept from an earlier turn, for which nobody pays', KonType.AFTER_BU, 'face_1_arrow_Afterbu.png'],
])('marks a kong whose last tile was %s', (_case, kon_type, mark) => {
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  say('pbmj.MJPonAck', { seat: 0, from: 1, tile: tile('1w') });
  say('pbmj.MJKonAck', { seat: 0, from: 0, tile: tile('1w'), kon_type });
  const shown = () => markOn(MahjongDef.Side.SIDE_BOTTOM, 'buArrow').getComponent(Sprite)!.file;
  expect(shown()).toBe(mark);
  tell(Event.REFRESH_MAHJONG_TILE);
  expect(shown()).toBe(mark);
});

it('shows of a concealed kong only its last tile, and the sign of a tile that its winner drew himself', () => {
  game.deal('8b 1111w 234t 567t 99b 3b');
  say('pbmj.MJKonAck', { seat: 0, from: 0, tile: tile('1w'), kon_type: KonType.AN });
  const [kong] = playView.mahjongBoard_.own.meldViewProxy_.getMeldItems();
  expect(kong.getTileViews().map(({ node }) => node.getChildByName('tileTexture')!.active)).toEqual([false, false, false, true]);
  game.client.wait(4000);
  say('pbmj.MJHuAck', { pao_seat: -1, tile: tile('8b'), hu_data: [{ seat: 0, hu_types: [20], multi: 1 }] });
  const [won] = playView.mahjongBoard_.own.huProxy_.getHuTileViews();
  expect(won.node.findChild('tileArrow')!.getComponent(Sprite)!.file).toBe('face_1_hu_zimo.png');
});

it('changes cloth and tiles under the running hand when the player puts on others', () => {
  const files = () => {
    const body = playView.mahjongBoard_.own.tileViewList_[0].node.getChildByName('tileBase')!;
    return [root.findChild('play_bg_table')!, body].map(node => node.getComponent(Sprite)!.file);
  };
  FaceMgr.Instance.applyEquipped({ [DecoCategory.MJ_TABLE]: 3, [DecoCategory.MJ_TILE_BACK]: 2 });
  tell(Event.REFRESH_MAHJONG_TILE);
  const worn = files();
  FaceMgr.Instance.applyEquipped({});
  expect(worn).toEqual(['face_5_play_bg_table.jpg', 'face_4_bottom_stand.png']);
});

it('points out a good start, and lets a tile down that a quick player had lifted before', () => {
  const { client } = game;
  game.deal('8b 111w 222t 567t 99b 3b 5b');
  client.run(5);
  const { own } = playView.mahjongBoard_;
  const heights = () => own.tileViewList_.map(({ node }) => node.y);
  const lying = heights();
  tapTile(tile('1w'));
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  client.run(0.1);
  expect(marked('mask')).toEqual(tiles('222t 111w'));
  tap(fingerOn(0));
  client.run(2);
  expect(heights().flatMap((y, index) => (y === lying[index] ? [] : index))).toEqual([0]);
});

it.each([
  ['at once', () => {}],
  ['anew', () => playView.refreshView()],
])('shown %s, marks wild tiles, discards that leave the hand ready, and the suits that the players have given up', (_case, show) => {
  game.deal('8b 19w 234t 567t 89b 35b z');
  const swap_tiles = [{ from: 0, to: 1, tiles: tiles('19w') }, { from: 3, to: 0, tiles: tiles('11t') }]; // prettier-ignore
  say('pbmj.MJSwapTilesResultAck', { swap_type: 1, swap_tiles });
  say('pbmj.MJDingQueResultAck', { colors: [0, 1, 2, 0] });
  const waits = (multi: number) => ({ call_tiles: { [tile('4b')]: { multi, hu_types: [] } } });
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: waits(1), [tile('9b')]: waits(4) } });
  game.offer(DISCARD);
  show();
  game.client.run(1);
  const signs = ['common', 'recommend'].map(sign =>
    ownTiles(({ node }) => {
      const mark = node.findChild('tingSign');
      return mark?.active && mark.getComponent(Sprite)!.file.includes(sign);
    }),
  );
  expect([marked('lai'), marked('exchangePoint'), ...signs]).toEqual([tiles('z'), tiles('11t'), tiles('8b'), tiles('9b')]);
  const suits = playView.node.findChild('layermissing')!.children.map((icon, side) => {
    const seat = (playView.widgets.characterInfo!.characterInfoMap_ as Record<number, CharacterInfo>)[side];
    const [at, home] = [icon, seat.badges].map(node => node.convertToWorldSpaceAR());
    return icon.active && Math.hypot(at.x - home.x, at.y - home.y) < 1 && icon.getComponent(Sprite)!.file;
  });
  expect(suits).toEqual(['que_0.png', 'que_2.png', 'que_1.png', 'que_0.png']);
});

it('shows for a while what a hand has brought each player', () => {
  const shown = () => playView.widgets.resultView!.node.getComponentsInChildren(Label).flatMap(({ string }) => string || []);
  const player_results = [500, -300, -200, 0].map((win_score, seat) => ({ seat, win_score, cur_score: 1000 + win_score, tiles: [] }));
  const playEffect = vi.spyOn(playView.widgets.effectManager!, 'playEffectBySide');
  game.player(0).setFanType(23);
  game.say('pbmj.MJResultAck', { player_results });
  // nobody has won
  expect(playEffect.mock.calls).toEqual([[MahjongEffectDef.EFFECT_LIU_JU, MahjongDef.Side.SIDE_UNKNOW]]);
  game.client.wait(2100);
  const seats = Object.values(playView.widgets.characterInfo!.characterInfoMap_) as CharacterInfo[];
  expect([shown(), seats.map(seat => seat.score_)]).toEqual([
    ['+0', '-200', '-300', '+500'],
    [1000, 800, 700, 1500],
  ]);
  const fans = playView.widgets.resultView!.node.findChild('winTypes')!.children.map(fan => fan.active && fan.getComponent(Sprite)!.file);
  expect(fans).toEqual([false, false, false, 'hz_txt_qys.png']);
  game.client.wait(1600);
  expect(shown()).toEqual([]);
});

it('shows who comes back to a hand that is over the rivers only while his finger is on the cloth', () => {
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJResultAck', {});
  playView.refreshView();
  const isShown = () => playView.mahjongBoard_.own.discardProxy_.getTileViews()[0].node.activeInHierarchy;
  const shown = [isShown()];
  for (const phase of ['start', 'end'] as const) {
    touch(phase, root.findChild('grayMask')!);
    shown.push(isShown());
  }
  expect(shown).toEqual([false, true, false]);
});

it('counts the hands in a row that have brought the player something', () => {
  const streaks = ['500', '500', '-300'].map(win_score => {
    game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
    game.client.run(2);
    say('pbmj.MJResultAck', { player_results: [{ seat: 0, win_score }] });
    game.client.wait(200);
    const { active } = root.findChild('streak')!;
    game.client.run(2);
    return active && root.findChild('lblstreak')!.getComponent(Label)!.string;
  });
  expect(streaks).toEqual([false, '2连胜', false]);
});

it('calls out a red dragon that is thrown away', () => {
  const call = vi.spyOn(EffectManager.prototype, 'playEffectBySide').mockReset();
  say('pbhzxl.HZXLOutZhongAck', { seat: 1, count: 1, multi: 2 });
  expect(call.mock.calls.map(([effect, side]) => [effect, side])).toEqual([[Id.EF_OP_Gang, MahjongDef.Side.SIDE_RIGHT]]);
});

it('names each thrown tile once, the user’s own as he throws it', () => {
  const named = vi.spyOn(MahjongSoundProxy.Instance, 'playTileVoice');
  game.offer(DISCARD);
  tell(Event.GAME_REQUEST_DISCARD, { tileId: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  expect(named.mock.calls.flat()).toEqual(tiles('8b 1w'));
});

it('shows another player’s discard once more in large, to who wants that', () => {
  const { BigDiscard, ValueOpen, ValueClose } = MahjongStorageKey;
  const big = root.findChild('bigDiscard')!;
  const shown = [ValueClose, ValueOpen].map((setting, i) => {
    StorageUtil.setLocalData(BigDiscard, setting);
    game.say('pbmj.MJDiscardAck', { seat: i + 1, tile: tile('1w') });
    game.client.wait(500);
    return big.active && big.getComponent(SmallTile)!.tileId;
  });
  expect(shown).toEqual([false, tile('1w')]);
});

it('reminds a winner who is offered a win and a kong to take one of them, and keeps his tile', () => {
  say('pbmj.MJHuAck', { pao_seat: -1, tile: tile('8b'), hu_data: [{ seat: 0, hu_types: [20], multi: 1 }] });
  game.client.run(5);
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('9b') });
  game.offer(DISCARD | MahjongDef.REQUEST_TYPE_WIN | MahjongDef.REQUEST_TYPE_GANG);
  game.client.run(4);
  for (let taps = 0; taps < 2; taps++) tapTile(tile('9b'));
  expect([game.client.toasts.at(-1), game.river(0)]).toEqual(['只能选择胡牌或杠牌哦', []]);
});

it('covers the hand of another player who has won', () => {
  const states = () => [
    ...new Set(playView.mahjongBoard_.getHandView(MahjongDef.Side.SIDE_OPPOSITE)!.tileViewList_.map(view => view.getState())),
  ];
  const before = states();
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1t'), hu_data: [{ seat: 2, hu_types: [20], multi: 1 }] });
  expect([before, states()]).toEqual([[MahjongLayoutDef.TILE_STATE_STAND], [MahjongLayoutDef.TILE_STATE_COVERED]]);
});

it('opens a winner’s hand by a tap once he has won three times', () => {
  const { tileViewList_ } = playView.mahjongBoard_.getHandView(MahjongDef.Side.SIDE_OPPOSITE)!;
  const tapHand = () => {
    tap(tileViewList_[6].node.convertToWorldSpaceAR({ x: 0, y: 0 }));
    return tileViewList_.some(view => view.getTileId() > 0);
  };
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  const opened = ['', '', '123456789w 11t 2t z'].map(shown => {
    say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1t'), hu_data: [{ seat: 2, hu_types: [20], multi: 1, gen: 0, tiles: tiles(shown) }] });
    return tapHand();
  });
  expect(opened).toEqual([false, false, true]);
  expect(tileViewList_.flatMap(view => (view.node.findChild('lai')?.active ? view.getTileId() : []))).toEqual(tiles('z'));
});

it('takes a claim right after a finger has left the hand, where it could throw nothing', () => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, ONE_TAP);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  const { client } = game;
  const pass = (ms: number) => {
    client.wait(ms);
    advance(ms / 1000);
  };
  pass(1000);
  touch('start', fingerOn(4));
  say('pbmj.MJDiscardAck', { seat: 3, tile: tile('1w') });
  client.sayAtTable('pbmj.MJRequestAck', {
    seat: 0,
    request_type: MahjongDef.REQUEST_TYPE_WIN | MahjongDef.REQUEST_TYPE_GIVEUP,
    requestid: 6,
  });
  for (let shown = 0; shown < 2500; shown += 100) pass(100);
  touch('end', fingerOn(4));
  pass(70);
  const button = playView.widgets.actionPanel!.node.findChild('btns')!.getChildByName('3')!;
  tap(button.convertToWorldSpaceAR({ x: 0, y: 0 }));
  expect(game.table.getActionRequestId()).not.toBe(6);
});
