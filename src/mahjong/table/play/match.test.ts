import { expect, it, vi } from 'vitest';
import { assets, director, instantiate } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { EventId } from '../../../network/def/EventDef';
import { MahjongSoundProxy } from '../../effects/MahjongSoundProxy';
import { GameMsgEvents } from '../../model/def/GameMsgEvents';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import { tell } from '../../model/msg/TableMessages';
import scenePrefab from '../../variants/hzxl/table/mahjonghzxlScene.prefab';
import { MahjongCommonScene } from '../MahjongCommonScene';
import { dealBeforeEach, game, isOpen, playView, root, say } from '../testing/dealtHand';
import { MahjongTileNode } from '../tiles/MahjongTileNode';

dealBeforeEach();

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

it('offers the way out when the server says nothing, or no more, before the tiles are dealt', () => {
  const next = instantiate(scenePrefab);
  director.canvas.addChild(next);
  const menu = next.findChild('gameInfo')!;
  const isThere = [menu.active];
  game.client.wait(10_000);
  isThere.push(menu.active);
  game.client.tell('cproto.GameBeginAck');
  game.client.wait(1000);
  isThere.push(menu.active);
  game.client.wait(10_000);
  expect([...isThere, menu.active]).toEqual([false, true, false, true]);
  next.destroy();
});

it.each(['cproto.ContinueAck', 'cproto.SignupAck'])('offers it beside no result, but when no table follows one: %s', answer => {
  const menu = root.findChild('gameInfo')!;
  const result = vi.spyOn(sdkconst.uiManager, 'hasInView').mockReturnValue(true);
  playView.reset();
  tell(MahjongEventDef.GAME_LAND_RESULT_OPEN);
  game.client.wait(10_000);
  const isThere = [menu.active];
  result.mockReturnValue(false);
  game.client.tell(answer);
  game.client.wait(10_000);
  expect([...isThere, menu.active]).toEqual([false, true]);
});

it.each([
  ['keeps the table for the next scene that shows one', true],
  ['ends the table when the hall follows, and whatever still held its messages', false],
])('%s', (_name, isTable) => {
  const { client, game: system } = game;
  client.showScene(isTable);
  tell(GameMsgEvents.GAME_LOCK_MSG, MahjongDef.HoldMsg.HOLD_BIT_WIN);
  root.destroy();
  expect([system.gameData !== null, sdkconst.msgQueue['paused']]).toEqual([isTable, isTable]);
});

it('plays to its own music', () => expect(MahjongSoundProxy.Instance.getBgPath()).toBe(MahjongSoundDef.BG_NORAML));

it('fetches ahead what a win shows', () => {
  game.client.wait(3000);
  expect(sdkconst.lazyLoadManager.hasInWaitList('game_fan_effect_preload')).toBe(true);
});

it('is not to be disturbed until its hand is over, unless its tiles are missing', () => {
  const scene = root.getComponent(MahjongCommonScene)!;
  const isBusy = [scene.isBusy];
  vi.spyOn(assets, 'lacks').mockReturnValueOnce(true);
  isBusy.push(scene.isBusy, scene.isBusy);
  game.table.setResultStage(true);
  expect([...isBusy, scene.isBusy]).toEqual([true, false, true, false]);
});

it.each([
  ['waits for the players of a new table', 'island', 'cproto.EnterGameAck', { cur_game_count: 0 }, {}, true],
  ['waits for nobody at one whose hands have begun', 'island', 'cproto.EnterGameAck', { cur_game_count: 1 }, {}, false],
  ['waits for his friends in their room’s own window', 'fdtable', 'cproto.EnterGameAck', { cur_game_count: 0 }, {}, false],
  ['waits for the next table when he goes on', 'island', 'cproto.ContinueAck', {}, {}, true],
  ['waits for none where the server says that it is over', 'island', 'cproto.ContinueAck', {}, { param: 1 }, false],
])('a player %s', (_case, matchTypeString, message, fields, beside, isForming) => {
  sdkconst.userMatch.startMatchinfo!.matchTypeString = matchTypeString;
  game.client.tell(message, { ...fields }, beside);
  expect(isOpen('zuZhuo')).toBe(isForming);
});

it('takes the sign that a table is being put together along when the table closes', () => {
  game.client.tell('cproto.ContinueAck');
  root.destroy();
  expect(isOpen('zuZhuo')).toBe(false);
});

it('leaves no table-forming view for another scene to a player who has gone on at this one', () => {
  const match = sdkconst.userMatch.startMatchinfo!;
  match._showZuZhuoFirst = true;
  root.getComponent(MahjongCommonScene)!._updateUIData();
  expect(match._showZuZhuoFirst).toBe(false);
});

it.each([
  ['asks how it stands in a tournament whose next table he waits for', 'schedule', 1],
  ['shows the result of a coin match that rests', 'island', 0],
])('led back here without a table, a player %s', (_name, matchTypeString, asked) => {
  Object.assign(sdkconst.userMatch.startMatchinfo!, { matchTypeString, tableid: 0 });
  const requests = () => game.client.sent.filter(({ name }) => name === 'cproto.EnterGameReq').length;
  const before = requests();
  root.getComponent(MahjongCommonScene)!._updateUIData();
  expect(requests() - before).toBe(asked);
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

it('goes on with a coin room’s hand while a tournament that began without the player goes on, too', () => {
  const { client } = game;
  const opened = client.opened.length;
  const reset = vi.spyOn(playView, 'reset');
  client.tell('cproto.StageResultAck', { stage_info: { result: 1, rounds: [{ format: 'swiss' }] } });
  client.tell('cproto.StageOverAck', { rank: 5 });
  client.wait(3100);
  expect([reset.mock.calls.length, client.opened.slice(opened).map(({ name }) => name)]).toEqual([0, ['toastView.prefab']]);
  expect(client.toasts).toEqual(['您报名的比赛已经结束，您是第5名']);
});

it('shows after a hand that it has raised the player’s honour', () => {
  const { client } = game;
  const bring = (exp: number) => client.say('cproto.ItemsAck', { items: { 1005: exp } });
  bring(5001);
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  say('pbmj.MJResultAck', { player_results: [] });
  client.run(5);
  bring(6001);
  expect(client.opened.at(-1)).toMatchObject({ name: 'honorUpgradeView.prefab', data: { rank: 'gold', fromRank: 'silver' } });
});

it('clears the last hand away when the player is sent to another table', () => {
  const tiles = () => root.getComponentsInChildren(MahjongTileNode).filter(({ node }) => node.activeInHierarchy).length;
  const stamps = () => root.getChildByName('bankrupt')!.children.filter(stamp => stamp.active).length;
  const shown = () => [tiles(), stamps()];
  say('pbbase.BankruptAck', { seat: 1, score: 1000 });
  const before = shown();
  sdkconst.msgCenter.notify(EventId.START_CLIENT_ACK);
  expect([before, shown()]).toEqual([
    [53, 1],
    [0, 0],
  ]);
});
