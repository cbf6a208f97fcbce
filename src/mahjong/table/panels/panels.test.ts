import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { director, instantiate, Label, type Node, type Prefab, Sprite } from '../../../engine';
import { tap } from '../../../engine/testing';
import { sdkconst } from '../../../framework/sdkconst';
import type { TipsData } from '../../../framework/ui/UIEnum';
import { GameMsgEvents } from '../../model/def/GameMsgEvents';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongClientReqDef as Request, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { SwapType } from '../../model/def/TableNumbers';
import { redDragonTable, tile, tiles } from '../../model/testing/redDragonTable';
import { HZXL_TABLE } from '../../variants/hzxl/table/mahjonghzxlScene.prefab';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { MatchTypeString } from '../../../services/def/GameDef';
import menu from './MahjongButtonTools.prefab';
import exchangeAnim from './exchangeAnim.prefab';
import tableClock from './tableClock.prefab';

const [RUN, RUN_WITH_TING, GANG, PENG, WIN, DISCARD, PASS] = [2, 2048, 8, 4, 32, 64, 1];

let game: ReturnType<typeof redDragonTable>;
let root: Node;

function open<P>(prefab: Prefab<P>): P {
  root = instantiate(prefab);
  director.canvas.addChild(root);
  return root.components.find(component => 'reset' in component) as P;
}
const pass = (ms: number) => {
  vi.advanceTimersByTime(ms);
  sdkconst.timer.tick();
  director.tick(ms / 1000);
};
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  game = redDragonTable();
});
afterEach(() => {
  root.destroy();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('the action panel', () => {
  const shown = () =>
    root
      .findChild('btns')!
      .children.filter(button => button.active)
      .map(({ name }) => Number(name));
  const press = (button: number) => tap(root.findChild('btns')!.getChildByName(`${button}`)!);

  it('shows what is offered and what a win is worth, and nothing once it is answered', () => {
    const panel = open(HZXL_TABLE.widgets.actionPanel);
    game.deal('1111w 234t 567t 99b 8b 3b');
    game.say('pbmj.MJRequestAck', { seat: 0, request_type: DISCARD | GANG | WIN, requestid: 5, hu_multi: 16 });
    panel.showCurServerActionButton();
    expect(shown()).toEqual([2, 3]);
    const tip = root.findChild('img_hu_tip')!;
    expect([tip.active, tip.getComponentInChildren(Label)!.string]).toEqual([true, '16倍']);
    panel.resetPanel();
    expect(shown()).toEqual([]);
    // the server hasn't said
    game.say('pbmj.MJRequestAck', { seat: 0, request_type: DISCARD | WIN, requestid: 6 });
    panel.showCurServerActionButton();
    expect(tip.active).toBe(false);
    const drawn = tile('1w');
    const winFor = (multi: number) => ({ call_tiles: { [drawn]: { multi, hu_types: [] } } });
    game.say('pbmj.MJCallDataAck', { seat: 0, call_data: { [drawn]: winFor(8), [tile('8b')]: winFor(32) } });
    panel.showCurServerActionButton();
    expect(tip.getComponentInChildren(Label)!.string).toBe('8倍');
  });

  it.each([
    ['no more than the highest multiple that counts', 600, '封顶'],
    ['what the hand waits for, where the server doesn’t say', 0, '8倍'],
  ])('tells of a win on a discard %s', (_case, hu_multi, told) => {
    const panel = open(HZXL_TABLE.widgets.actionPanel);
    game.deal('9b 123w 456w 777w 11b 56t');
    const call_tiles = { [tile('4t')]: { multi: 8, hu_types: [] } };
    game.say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('9b')]: { call_tiles } } });
    game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
    game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('4t') });
    game.say('pbmj.MJRequestAck', { seat: 0, request_type: WIN, requestid: 6, hu_multi });
    panel.showCurServerActionButton();
    expect(root.findChild('label_tip')!.getComponent(Label)!.string).toBe(told);
  });

  it('lets the player choose among several kongs, or go back', () => {
    const panel = open(HZXL_TABLE.widgets.actionPanel);
    const asked = game.client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
    game.deal('1111w 2222t 567t 99b 8b');
    game.offer(DISCARD | GANG);
    panel.showCurServerActionButton();
    pass(300);
    press(2);
    expect(shown()).toEqual([6]);
    // the second tap of two chooses nothing
    pass(300);
    press(6);
    expect(shown()).toEqual([6]);
    pass(700);
    press(6);
    expect(shown()).toEqual([2]);
    pass(700);
    press(2);
    pass(300);
    tap(root.findChild('meldSelectView')!.children[0]);
    expect(asked).toEqual([expect.objectContaining({ gangId: expect.any(Number) })]);
  });

  it.each([
    ['opens the choice among several runs at once', RUN, [5], 2],
    ['shows the buttons first where there is a triplet, too', RUN | PENG, [5, 0, 1], 0],
  ])('%s', (_case, offered, buttons, melds) => {
    const panel = open(HZXL_TABLE.widgets.actionPanel);
    const asked = game.client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
    game.deal('9b 123455w 77t 234b 6w 8b');
    game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
    game.say('pbmj.MJDiscardAck', { seat: 3, tile: tile('5w') });
    game.offer(offered | PASS);
    panel.showCurServerActionButton();
    pass(300);
    expect([shown(), root.findChild('meldSelectView')!.children.length]).toEqual([buttons, melds]);
    press(5);
    expect(asked).toEqual([expect.objectContaining({ requestId: Request.MJE_REQ_PASS_ACTION })]);
  });

  it.each([
    ['that declares his hand', [8], Request.MJE_REQ_CHITING],
    ['that declares nothing after all', [8, 6, 0], Request.MJE_REQ_CHI],
  ])('takes a run %s', (_case, buttons, requestId) => {
    const panel = open(HZXL_TABLE.widgets.actionPanel);
    const asked = game.client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
    game.deal('9b 123455w 77t 234b 6w 8b');
    game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
    game.say('pbmj.MJDiscardAck', { seat: 3, tile: tile('5w') });
    game.offer(RUN | RUN_WITH_TING | PASS);
    panel.showCurServerActionButton();
    for (const button of buttons) {
      pass(700);
      press(button);
    }
    pass(700);
    tap(root.findChild('meldSelectView')!.children[0]);
    expect(asked).toEqual([{ requestId, chiId: tile('4w') }]);
  });

  it('tells a new player once a day what a triplet costs him', () => {
    sdkconst.userinfo.userId = 'new';
    const panel = open(HZXL_TABLE.widgets.actionPanel);
    game.deal('11w 234t 567t 99b 8b 3b 5b 6w');
    game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('6w') });
    game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
    game.offer(PENG | PASS);
    const told = [0, 0, 86_400_000].map(later => {
      pass(later);
      panel.showCurServerActionButton();
      const tips = root.findChild('tips')!;
      return tips.active && tips.getComponentInChildren(Label)!.string;
    });
    expect(told).toEqual(['碰牌后将无门清', false, '碰牌后将无门清']);
  });

  it('takes a tap right after new buttons for one that came too late for the old ones', () => {
    const panel = open(HZXL_TABLE.widgets.actionPanel);
    const asked = game.client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
    game.deal('11w 234t 567t 99b 8b 3b 5b 6w');
    game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('6w') });
    game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
    game.offer(PENG | PASS);
    panel.showCurServerActionButton();
    pass(100);
    press(1);
    expect(asked).toEqual([]);
    pass(300);
    press(1);
    expect(asked[0]).toMatchObject({ tileId: tile('1w') });
  });
});

it('asks before a player leaves his tournament, also while he waits for his first table after a reload', () => {
  const waiting = Object.assign(new MatchInfo(), { matchTypeString: MatchTypeString.schedule, tableid: 0 });
  Object.assign(sdkconst.userMatch, { matchinfo: null, startMatchinfo: waiting });
  const leave = vi.spyOn(game.game, 'exitToHallFromGame').mockImplementation(() => {});
  open(menu);
  root.findChild('btn_exit')!.emit('click');
  const { name, data } = game.client.opened.at(-1)!;
  expect([name, leave.mock.calls.length]).toEqual(['tipWindow.prefab', 0]);
  (data as TipsData).okBtnCallback!();
  expect(leave).toHaveBeenCalledOnce();
});

describe('the clock', () => {
  it('counts by the time of day and tells its end once', () => {
    const clock = open(tableClock);
    const ended: number[] = [];
    clock.setOnCountDownListener({ onCountDownTimeOut: side => ended.push(side) });
    const seconds = () => ['countdown', 'lastSeconds'].map(name => root.findChild(name)!.getComponent(Label)!.string).join('');
    clock.setCurrentSide(3);
    clock.setClockStartCount(0);
    clock.startCount();
    expect(seconds()).toBe('8');
    pass(5500); // in the background no frame comes
    expect(seconds()).toBe('3');
    pass(4000);
    pass(4000);
    expect([seconds(), ended]).toEqual(['0', [3]]);
  });
});

describe('the exchange', () => {
  it.each([
    ['everybody, clockwise', SwapType.CLOCKWISE, [0, 1, 2, 3]],
    ['everybody, across', SwapType.OPPOSITE, [0, 1, 2, 3]],
    ['a neighbour keeps his hand', SwapType.ANTICLOCKWISE, [0, 2, 3]],
    ['only two, side by side', SwapType.CLOCKWISE, [0, 1]],
    ['nobody', SwapType.CLOCKWISE, []],
    ['a way that nobody knows', 9, [0, 1, 2, 3]],
  ])('ends once and lets the messages go on: %s', (_case, exchangetype, seats) => {
    const anim = open(exchangeAnim);
    const ends = game.client.hear(Event.MJE_VIEW_EXCHANGE_ANIM_END);
    const released = game.client.hear(GameMsgEvents.GAME_UNLOCK_MSG);
    for (const seat of seats) game.player(seat).setExchangeSelectOver(3);
    sdkconst.msgCenter.notify(Event.MJE_EXCHANGE_RESULT, { exchangetype });
    for (let i = 0; i < 20; i++) pass(100);
    anim.hideAllTiles();
    expect([ends.length, released.length]).toEqual([1, 1]);
  });

  it.each([
    ['clockwise', SwapType.CLOCKWISE, [0, 1, 2, 3], [-1, 0]],
    ['anticlockwise', SwapType.ANTICLOCKWISE, [0, 1, 2, 3], [1, 0]],
    ['past a neighbour who keeps his hand', SwapType.ANTICLOCKWISE, [0, 2, 3], [0, 1]],
    ['across', SwapType.OPPOSITE, [0, 1, 2, 3], [0, 1]],
  ])("carries the user's tiles to who gets them: %s", (_case, exchangetype, seats, place) => {
    open(exchangeAnim);
    for (const seat of seats) {
      game.player(seat).setExchangeSelectOver(3);
      sdkconst.msgCenter.notify(Event.MJE_EXCHANGE_SELECTE_OVER, { seat });
    }
    sdkconst.msgCenter.notify(Event.MJE_EXCHANGE_RESULT, { exchangetype });
    for (let i = 0; i < 8; i++) pass(100);
    const { x, y } = root.findChild(`stack${MahjongDef.Side.SIDE_BOTTOM}`)!;
    expect([x, y].map(way => Math.sign(Math.round(way)) + 0)).toEqual(place);
  });

  it('stays in the corner: what was given away, and which of it has shown up since', () => {
    const info = open(HZXL_TABLE.widgets.gameInfo);
    game.deal('112w 234t 567t 99b 8b 3b 6w');
    const given = tiles('115w');
    game.table.setExchangeTileIds(given);
    game.table.setExchangeType(SwapType.CLOCKWISE);
    game.table.setGameStatusFlag(1 << 9, true);
    game.table.exchange.loseExchangeOutAliveTile(given[0]);
    info.showExchange();
    const strip = root.findChild('exchangeTileViews')!;
    const dims = strip.children.map(child => child.children[0].color.toHex() !== '#ffffff');
    const arrow = root.findChild('exchangeArrow')!.getComponent(Sprite)!.file;
    expect([strip.active, dims, arrow]).toEqual([true, [false, true, false], 'mahjong_scene_exchange_clockwise_clickable.png']);
  });

  it.each([
    ['clockwise', SwapType.CLOCKWISE, [], 'clockwise'],
    ['anticlockwise', SwapType.ANTICLOCKWISE, [], 'anticloclwise'],
    ['across, past a neighbour who keeps his hand', SwapType.CLOCKWISE, [3], 'oppose'],
  ])('has left an arrow in the corner: %s', (_case, direction, exempt, arrow) => {
    const info = open(HZXL_TABLE.widgets.gameInfo);
    for (const seat of exempt) game.player(seat).setHaoPaiBuHuan(true);
    game.table.setExchangeType(direction);
    game.table.setGameStatusFlag(1 << 9, true);
    info.showExchange();
    expect(root.findChild('exchangeArrow')!.getComponent(Sprite)!.file).toBe(`mahjong_scene_exchange_${arrow}_clickable.png`);
  });
});

describe('the score fly-out', () => {
  it('ends a running one when the next begins, so that nothing waits for it', () => {
    const scores = open(HZXL_TABLE.widgets.scoreAction);
    const ended: string[] = [];
    scores.addScoreLabel([-5, 0, 0, 5]);
    scores.startAction(() => ended.push('first'));
    scores.addScoreLabel([5, 0, 0, -5]);
    expect(ended).toEqual(['first']);
    scores.startAction(() => ended.push('second'));
    pass(700);
    expect(ended).toEqual(['first']);
    pass(200);
    expect(ended).toEqual(['first', 'second']);
  });
});
