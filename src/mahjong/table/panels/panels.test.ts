import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { director, instantiate, Label, type Node, type Prefab, RichText, Sprite } from '../../../engine';
import { tap } from '../../../engine/testing';
import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import { Spine } from '../../../framework/spine/Spine';
import type { TipsData } from '../../../framework/ui/UIEnum';
import { mount } from '../../../framework/ui/testing/mount';
import { StorageUtil } from '../../../framework/utils/StorageUtil';
import { EventId } from '../../../network/def/EventDef';
import { GameMsgEvents } from '../../model/def/GameMsgEvents';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongClientReqDef as Request, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { MahjongStorageKey } from '../../model/def/MahjongStorageKey';
import { SwapType } from '../../model/def/TableNumbers';
import { RED_DRAGONS } from '../../model/def/wildTiles';
import { redDragonTable, tile, tiles } from '../../model/testing/redDragonTable';
import { HZXL_TABLE } from '../../variants/hzxl/table/mahjonghzxlScene.prefab';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { DecoCategory, DecoState } from '../../../services/def/DecoDef';
import { MatchTypeString } from '../../../services/def/GameDef';
import menu from './MahjongButtonTools.prefab';
import GameSettingView from '../settings/GameSettingView.prefab';
import exchangeAnim from './exchangeAnim.prefab';
import jipaiqiView from './jipaiqiView.prefab';
import { SmallTile } from './SmallTile';
import tableBackground from './tableBackground.prefab';
import tableClock from './tableClock.prefab';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;
const { ValueOpen: TWO_TAPS, ValueClose: ONE_TAP } = MahjongStorageKey;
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

  it('offers no kong that the hand doesn’t have, and no declaration beside a win', () => {
    const panel = open(HZXL_TABLE.widgets.actionPanel);
    game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
    game.offer(DISCARD | GANG | WIN | MahjongDef.REQUEST_TYPE_TING);
    panel.showCurServerActionButton();
    expect(shown()).toEqual([3]);
  });

  it('leads back to the offer from the discards that leave the hand ready', () => {
    const panel = open(HZXL_TABLE.widgets.actionPanel);
    const asked = game.client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
    game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
    panel.showDiscardOrCancel(true);
    pass(700);
    press(6);
    expect(asked).toEqual([{ requestId: Request.MJE_REQ_CANCEL }]);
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

it.each([
  ['his tournament, also while he waits for his first table after a reload', { matchTypeString: MatchTypeString.schedule, tableid: 0 }],
  ['a hand that is being played', { matchTypeString: MatchTypeString.island, tableid: 5, isPlaying: true }],
])('asks before a player leaves %s', (_case, fields) => {
  const match = Object.assign(new MatchInfo(), fields);
  Object.assign(sdkconst.userMatch, { matchinfo: null, startMatchinfo: match });
  const leave = vi.spyOn(game.game, 'exitToHallFromGame').mockImplementation(() => {});
  open(menu);
  root.findChild('btn_exit')!.emit('click');
  const { name, data } = game.client.opened.at(-1)!;
  expect([name, leave.mock.calls.length]).toEqual(['tipWindow.prefab', 0]);
  (data as TipsData).okBtnCallback!();
  expect(leave).toHaveBeenCalledOnce();
});

it.each([
  ['btn_setting', 'GameSettingView.prefab'],
  ['btn_help', 'helpPanel.prefab'],
  ['btn_wanfa', 'friendinfoview.prefab'],
])('the menu’s %s leads to %s', (button, window) => {
  open(menu);
  root.findChild(button)!.emit('click');
  expect(game.client.opened.at(-1)!.name).toBe(window);
});

describe('the clock', () => {
  const seconds = () => ['countdown', 'lastSeconds'].map(name => root.findChild(name)!.getComponent(Label)!.string).join('');

  it('counts by the time of day and tells its end once', () => {
    const clock = open(tableClock);
    const ended: number[] = [];
    clock.setOnCountDownListener({ onCountDownTimeOut: side => ended.push(side) });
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

  it('shows the winds in the order of play, warns only the player, and stands still when his turn is over', () => {
    const clock = open(tableClock);
    const timeOut = vi.fn();
    clock.setOnCountDownListener({ onCountDownTimeOut: timeOut });
    clock.setWindEast(SIDE_RIGHT);
    const winds = [SIDE_RIGHT, SIDE_OPPOSITE, SIDE_LEFT, SIDE_BOTTOM].map(
      side => root.findChild(`wind${side}`)!.getComponent(Sprite)!.file,
    );
    expect(winds).toEqual(['wind_0.png', 'wind_1.png', 'wind_2.png', 'wind_3.png']);
    const warned = [SIDE_LEFT, SIDE_BOTTOM].map(side => {
      clock.setCurrentSide(side);
      clock.setClockStartCount(3);
      clock.startCount();
      return root.findChild('redWarning')!.active;
    });
    expect(warned).toEqual([false, true]);
    clock.stop();
    pass(4000);
    expect([seconds(), timeOut.mock.calls]).toEqual(['', []]);
  });
});

it('counts for the player what he hasn’t seen of each tile, the red dragon too', () => {
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  ({ node: root } = mount(jipaiqiView));
  const counted = ['1w', '9b', '7w', 'z'].map(
    name =>
      root
        .findChild(`${tile(name)}`)!
        .getChildByName('num')!
        .getComponent(Label)!.string,
  );
  expect(counted).toEqual(['1', '2', '4', `${RED_DRAGONS}`]);
});

describe('the corner', () => {
  const match = (fields: Partial<MatchInfo>) => {
    sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = Object.assign(new MatchInfo(), fields);
  };

  it('opens the menu, and the list of who has paid whom', () => {
    open(HZXL_TABLE.widgets.gameInfo);
    const opened = ['btn_menu', 'btnFlow'].map(name => {
      root.findChild(name)!.emit('click');
      return game.client.opened.at(-1)!.name;
    });
    expect(opened).toEqual(['MahjongButtonTools.prefab', 'flowView.prefab']);
  });

  it('tells a player of a tournament his rank, and asks for it anew when points have moved', () => {
    const info = open(HZXL_TABLE.widgets.gameInfo);
    const stage_info = { rank: 5, player_count: 32, group: 'A', rounds: [] };
    sdkconst.userMatch.stageResult = { stage_info } as unknown as typeof sdkconst.userMatch.stageResult;
    const label = root.findChild('lbl_rank')!;
    const isShown = ['island', 'schedule'].map(matchTypeString => {
      match({ matchTypeString });
      info.setPlayerCount();
      return label.active;
    });
    expect([isShown, label.getComponent(Label)!.string]).toEqual([[false, true], '排名：5/32（A）']);
    game.say('pbmj.MJScoreChangeAck', { scores: [1, -1, 0, 0] });
    expect(game.client.sent.at(-1)!.name).toBe('cproto.RankListReq');
  });

  it('shows the way out to who is through with a coin match, and the menu again with the next hand', () => {
    const info = open(HZXL_TABLE.widgets.gameInfo);
    match({ matchTypeString: 'island' });
    const shown = () => ['btn_menu', 'btn_exit'].filter(name => root.findChild(name)!.active);
    info.showExitBtn();
    const through = shown();
    sdkconst.msgCenter.notify(convertMsg2ViewMsg(EventId.BEGIN_HAND_ACK) as string);
    expect([through, shown()]).toEqual([['btn_exit'], ['btn_menu']]);
  });
});

describe('the cloth', () => {
  const print = () => root.findChild('lb_game_desc')!.getComponent(RichText)!.string.replaceAll(/<.*?>/g, '');
  const match = { scoreBase: 2000, tax: ' 800 ', tableid: 604_812, gameCount: 8, curGameCount: 2 };

  it.each([
    ['island', '红中血流 基数 2,000 服务费 800'],
    ['fdtable', '基数 2,000 房号 604812 局数 2/8'],
    ['schedule', '红中血流 基数 2,000'],
  ])('says what is played for (%s)', (matchTypeString, words) => {
    sdkconst.userMatch.startMatchinfo = Object.assign(new MatchInfo(), { ...match, matchTypeString });
    open(tableBackground).onInit();
    expect(print()).toBe(words);
  });

  it('counts the hands of a friends’ room', () => {
    const room = Object.assign(new MatchInfo(), { ...match, matchTypeString: 'fdtable' });
    sdkconst.userMatch.startMatchinfo = room;
    open(tableBackground);
    room.curGameCount = 3;
    sdkconst.msgCenter.notify(convertMsg2ViewMsg(EventId.BEGIN_HAND_ACK) as string);
    expect(print()).toContain('局数 3/8');
  });

  it('turns golden when the player has won, be it after others on the same tile', () => {
    const play = vi.spyOn(Spine.prototype, 'playAnimation');
    open(tableBackground).onInit();
    const light = (...seats: number[]) => {
      game.say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1w'), hu_data: seats.map(seat => ({ seat, hu_types: [20] })) });
      return play.mock.lastCall?.[1];
    };
    expect([light(2), light(3, 0)]).toEqual(['normal', 'hu']);
  });
});

it.each([
  ['music', [true, false, false, TWO_TAPS]],
  ['effects', [false, true, false, TWO_TAPS]],
  ['quiet', [false, false, true, TWO_TAPS]],
  ['doubleTap', [false, false, false, ONE_TAP]],
] as const)('the switch "%s" at the table changes that setting alone', (name, settings) => {
  const { audioMgr } = sdkconst;
  const { node, parts } = mount(GameSettingView);
  root = node;
  const flip = () => {
    parts[name].isChecked = !parts[name].isChecked;
    parts[name].node.emit('toggle');
    const taps = StorageUtil.getLocalData(MahjongStorageKey.DoubleClick, TWO_TAPS);
    return [audioMgr.isMusicPause, audioMgr.isEffectPause, audioMgr.isDuanyuPause, taps];
  };
  expect([flip(), flip()]).toEqual([settings, [false, false, false, TWO_TAPS]]);
});

it('lets the player put on at the table only the cloths that he has', () => {
  const window = mount(GameSettingView);
  root = window.node;
  const items = [DecoState.LOCKED, DecoState.UNLOCKED].map((state, i) => ({ category: DecoCategory.MJ_TABLE, id: i + 2, state, sort: i }));
  game.client.say('cproto.DecoInfoAck', { items });
  const asked = ['2', '3'].map(id => {
    window.parts.sets.node.getChildByName(id)!.emit('click');
    return game.client.sent.filter(({ name }) => name === 'cproto.EquipDecoReq').map(({ fields }) => fields.deco_id);
  });
  expect(asked).toEqual([[], [3]]);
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

  it.each([
    [3, 'face_1_huanpai_1.png'],
    [4, 'face_1_huanpai_6.png'],
  ])('lays a stack of %i tiles before who has put them aside', (count, picture) => {
    open(exchangeAnim);
    game.table.setExchangeCount(count);
    sdkconst.msgCenter.notify(Event.MJE_EXCHANGE_SELECTE_OVER, { seat: 0 });
    const stack = root.findChild(`stack${SIDE_BOTTOM}`)!;
    expect([stack.active, stack.getComponent(Sprite)!.file]).toEqual([true, picture]);
  });

  it('turns the way the tiles go, and shows the player his new ones', () => {
    open(exchangeAnim);
    const turn = vi.spyOn(Spine.prototype, 'playAnimation');
    for (const seat of [0, 1, 2, 3]) game.player(seat).setExchangeSelectOver(3);
    game.table.setExchangeNewTileIds(tiles('55t 9b'));
    const turns = [SwapType.CLOCKWISE, SwapType.ANTICLOCKWISE].map(exchangetype => {
      sdkconst.msgCenter.notify(Event.MJE_EXCHANGE_RESULT, { exchangetype });
      return turn.mock.lastCall?.[1];
    });
    for (let i = 0; i < 11; i++) pass(100);
    const shown = root.getComponentsInChildren(SmallTile).filter(({ node }) => node.active);
    expect([turns, shown.map(({ tileId }) => tileId)]).toEqual([['shun', 'ni'], tiles('55t 9b')]);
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
    expect([strip.active, dims]).toEqual([true, [false, true, false]]);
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
