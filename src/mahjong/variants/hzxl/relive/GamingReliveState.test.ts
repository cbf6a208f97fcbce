import { beforeEach, expect, it, vi } from 'vitest';
import { director, instantiate, Label } from '../../../../engine';
import { advance, resetScene } from '../../../../engine/testing';
import { installSpriteLoading } from '../../../../framework/asset/spriteLoading';
import { sdkconst } from '../../../../framework/sdkconst';
import { mount } from '../../../../framework/ui/testing/mount';
import { time } from '../../../../framework/timer/ZorvTime';
import { MahjongEventDef as Event } from '../../../model/def/MahjongEventDef';
import { tell } from '../../../model/msg/TableMessages';
import { redDragonTable } from '../../../model/testing/redDragonTable';
import { ePlayerReliveState } from '../model/MahjongHZXLPlayerInfo';
import { HZXL_TABLE } from '../table/mahjonghzxlScene.prefab';
import { GamingReliveState, RELIVE_WINDOW } from './GamingReliveState';
import gamingReliveView from './gamingReliveView.prefab';

let game: ReturnType<typeof redDragonTable>;
let seats: GamingReliveState;
const showInRootAsync = vi.fn<(input: { name: string }) => void>();
const hideByName = vi.fn<(name: string) => void>();

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  resetScene();
  installSpriteLoading();
  game = redDragonTable();
  showInRootAsync.mockClear();
  Object.assign(sdkconst.uiManager, { showInRootAsync, hideByName });
  const node = instantiate(HZXL_TABLE.extras[0]);
  director.canvas.addChild(node);
  seats = node.getComponent(GamingReliveState)!;
});

it('counts down beside a player who may come back, once a replay is over', () => {
  const opposite = game.player(2);
  opposite.reliveState = ePlayerReliveState.ePRS_Recharge;
  opposite.reliveTime = Math.floor(time.getCurrentServerTime() / 1000) + 9;
  game.table.isInHistory = true;
  tell(Event.START_RELIVE_PANEL);
  expect(seats.parts.node_relive1.node.active).toBe(false);
  game.table.isInHistory = false;
  seats.refresh();
  advance();
  const { node_relive0, node_relive1, ic_img1, lb_info1 } = seats.parts;
  const shown = [node_relive0.node.active, node_relive1.node.active, ic_img1.file, lb_info1.getComponent(Label)!.string];
  expect(shown).toEqual([false, true, 'gameing_relive_sc_txt_zfz.png', '9s']);
  opposite.reliveState = ePlayerReliveState.ePRS_None;
  tell(Event.RELIVE_RESULT, { seat: 2, status: 0 });
  expect(node_relive1.node.active).toBe(false);
});

it('offers the user to come back while he has revives left', () => {
  game.player(0).reliveState = ePlayerReliveState.ePRS_Add;
  tell(Event.START_RELIVE_PANEL);
  expect(showInRootAsync).not.toHaveBeenCalled();
  game.table.leftRelifeCount = 1;
  game.table.relifePlans = [{ CV: 1e9 }];
  tell(Event.START_RELIVE_PANEL);
  expect(showInRootAsync.mock.calls[0][0].name).toBe(RELIVE_WINDOW);
  hideByName.mockClear();
  game.player(0).reliveState = ePlayerReliveState.ePRS_None;
  tell(Event.RELIVE_RESULT, { seat: 0, status: 0 });
  expect(hideByName).toHaveBeenCalledWith(RELIVE_WINDOW);
  hideByName.mockClear();
  game.say('pbmj.MJResultAck');
  expect(hideByName).toHaveBeenCalledWith(RELIVE_WINDOW);
});

it('tells him what it takes and how often he may, and leads him to the shop, or out', () => {
  Object.assign(game.table, { leftRelifeCount: 2, relifePlans: [{ CV: 60_000 }] });
  const leave = vi.spyOn(sdkconst.gameSystem, 'reqExitMatch');
  const window = mount(gamingReliveView);
  window.run(1);
  expect([window.parts.price.string, window.parts.left.string]).toEqual(['备足60,000金币，回来继续这一局', '还可以复活 2 次']);
  window.click('chargeBtn');
  expect(showInRootAsync.mock.lastCall![0].name).toBe('MallView.prefab');
  window.click('leaveBtn');
  expect(leave).toHaveBeenCalledOnce();
  const toHall = vi.spyOn(game.game, 'exitToHallFromGame').mockReturnValue();
  game.client.tell('cproto.ExitMatchAck');
  expect(toHall).toHaveBeenCalledOnce();
});
