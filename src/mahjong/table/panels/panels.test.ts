import { describe, expect, it, vi } from 'vitest';
import { director, Label, RichText, Sprite } from '../../../engine';
import { tap } from '../../../engine/testing';
import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import { Spine } from '../../../framework/spine/Spine';
import { BaseView } from '../../../framework/ui/BaseView';
import { mount } from '../../../framework/ui/testing/mount';
import type { TipsData } from '../../../framework/ui/UIEnum';
import { EventId } from '../../../network/def/EventDef';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { MatchTypeString } from '../../../services/def/GameDef';
import { FriendRoomSystem } from '../../../services/fdroom/FriendRoomSystem';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import { RED_DRAGONS } from '../../model/def/wildTiles';
import { tile } from '../../model/testing/redDragonTable';
import { HZXL_TABLE } from '../../variants/hzxl/table/mahjonghzxlScene.prefab';
import { game, open, pass, root, sitDownBeforeEach } from '../testing/openPanel';
import jipaiqiView from './jipaiqiView.prefab';
import menu from './MahjongButtonTools.prefab';
import tableBackground from './tableBackground.prefab';
import tableClock from './tableClock.prefab';
import trustView from './trustView.prefab';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;

sitDownBeforeEach();

it.each([
  ['his tournament, also while he waits for his first table after a reload', { matchTypeString: MatchTypeString.schedule, tableid: 0 }, []],
  ['a hand that is being played', { matchTypeString: MatchTypeString.island, tableid: 5, isPlaying: true }, ['cproto.ExitMatchReq']],
])('asks before a player leaves %s', (_case, fields, told) => {
  const match = Object.assign(new MatchInfo(), fields);
  Object.assign(sdkconst.userMatch, { matchinfo: null, startMatchinfo: match });
  const leave = vi.spyOn(game.game, 'exitToHallFromGame').mockImplementation(() => {});
  open(menu);
  root.findChild('btn_exit')!.emit('click');
  const { name, data } = game.client.opened.at(-1)!;
  expect([name, leave.mock.calls.length]).toEqual(['tipWindow.prefab', 0]);
  (data as TipsData).okBtnCallback!();
  expect(leave).toHaveBeenCalledOnce();
  expect(game.client.sent.map(sent => sent.name)).toEqual(told);
});

it.each([
  ['a coin table', MatchTypeString.island, 1],
  ['a friends’ room, which lets him go itself,', MatchTypeString.fdtable, 0],
])('gives the seat back at %s that never got going, so that no hand begins there without the player', (_case, matchTypeString, leaves) => {
  const [before, match] = [1, 2].map(matchId => Object.assign(new MatchInfo(), { matchId, matchTypeString }));
  Object.assign(sdkconst.userMatch, { matchinfo: before, startMatchinfo: match });
  game.table.matchId = 2;
  const leave = vi.spyOn(game.game, 'exitToHallFromGame').mockImplementation(() => {});
  open(menu);
  root.findChild('btn_exit')!.emit('click');
  expect(leave).toHaveBeenCalledTimes(leaves);
  expect(game.client.sent).toMatchObject([{ name: 'cproto.ExitMatchReq', scope: { matchid: 2 } }]);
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

it('the menu closes when something in it is chosen, and at a touch beside it', () => {
  const hide = vi.spyOn(BaseView.prototype, 'hide');
  open(menu);
  for (const name of ['btn_help', 'beside']) root.findChild(name)!.emit('click');
  expect(hide).toHaveBeenCalledTimes(2);
});

it('the menu stays open at the second of two taps on its button, and closes at the third', () => {
  const hide = vi.spyOn(BaseView.prototype, 'hide');
  const corner = { x: 600, y: 320 };
  tap(corner);
  open(menu);
  const closed = [450, 450].map(ms => {
    pass(ms);
    tap(corner);
    return hide.mock.calls.length;
  });
  expect(closed).toEqual([0, 1]);
});

it.each([
  ['island', false, '离开'],
  ['fdtable', true, '解散'],
])('the menu tells of the room and of a vote on its end only among friends (%s)', (matchTypeString, hasRoom, way) => {
  vi.spyOn(FriendRoomSystem.Instance, 'needsVote', 'get').mockReturnValue(true);
  sdkconst.userMatch.startMatchinfo = Object.assign(new MatchInfo(), { matchId: 1, matchTypeString });
  const { parts } = mount(menu);
  expect([parts.btn_wanfa.node.active, parts.btn_exit.node.getChildByName('des')!.getComponent(Label)!.string]).toEqual([hasRoom, way]);
});

it("opens the menu beside a phone's notch, and the way back from trust above its bar for going home", () => {
  director.view.resize(844, 390, 3, { left: 47, right: 47, top: 0, bottom: 21 });
  const safe = director.view.safeArea();
  const list = mount(menu).node.findChild('layout')!.getBoundingBoxToWorld();
  expect(list.x + list.width).toBeLessThan(safe.x + safe.width);
  expect(mount(trustView).node.findChild('bar')!.getBoundingBoxToWorld().y).toBeGreaterThan(safe.y);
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
    game.client.tell('cproto.RankListAck', { self: { rank: 4 } });
    expect(label.getComponent(Label)!.string).toBe('排名：4/32（A）');
  });

  it('shows the way out to who is through with a coin match, and the menu again with the next hand or in a tournament', () => {
    const info = open(HZXL_TABLE.widgets.gameInfo);
    match({ matchTypeString: 'island' });
    const shown = () => ['btn_menu', 'btn_exit'].filter(name => root.findChild(name)!.active);
    info.showExitBtn();
    const through = shown();
    sdkconst.msgCenter.notify(convertMsg2ViewMsg(EventId.BEGIN_HAND_ACK) as string);
    expect([through, shown()]).toEqual([['btn_exit'], ['btn_menu']]);
    info.showExitBtn();
    game.table.isHeadWin = true;
    sdkconst.userMatch.startMatchinfo = Object.assign(new MatchInfo(), { matchTypeString: 'schedule' });
    info.setVisible(false);
    info.setVisible(true);
    expect(shown()).toEqual(['btn_menu']);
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

  it('counts the wall in red when few tiles are left', () => {
    const cloth = open(tableBackground);
    const isRed = [30, 5].map(left => {
      vi.spyOn(game.table, 'getLeftTileCount').mockReturnValue(left);
      cloth.refreshRemainTileCount();
      const { r, g } = root.findChild('remainNumber')!.color;
      return r > g;
    });
    expect(isRed).toEqual([false, true]);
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
    const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect').mockClear();
    const warned = [SIDE_LEFT, SIDE_BOTTOM].map(side => {
      clock.setCurrentSide(side);
      clock.setClockStartCount(3);
      clock.startCount();
      return root.findChild('redWarning')!.active;
    });
    expect([warned, heard.mock.calls]).toEqual([[false, true], [[MahjongSoundDef.GAME_CLOCK]]]);
    clock.stop();
    pass(4000);
    expect([seconds(), timeOut.mock.calls]).toEqual(['', []]);
  });
});

it('counts for the player what he hasn’t seen of each tile, the red dragon too', () => {
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  game.say('pbmj.MJHuAck', { pao_seat: -1, tile: tile('8b'), hu_data: [{ seat: 0, hu_types: [20] }] });
  for (const seat of [1, 2]) game.say('pbmj.MJDiscardAck', { seat, tile: tile('1w') });
  game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('7w') });
  game.say('pbmj.MJPonAck', { seat: 2, from: 1, tile: tile('7w') });
  const { node } = mount(jipaiqiView);
  const cells = ['1w', '9b', '7w', '8b', '4w', 'z'].map(name => node.findChild(`${tile(name)}`)!);
  const counted = cells.map(cell => cell.getChildByName('num')!.getComponent(Label)!.string);
  expect(counted).toEqual(['0', '2', '1', '3', '4', `${RED_DRAGONS}`]);
  expect(cells.map(({ opacity }) => opacity < 255)).toEqual([true, false, false, false, false, false]);
});
