import { beforeEach, expect, it, vi } from 'vitest';
import { director, instantiate, Label, type Node, Sprite } from '../../../engine';
import { advance, resetScene, tap, touch } from '../../../engine/testing';
import { installSpriteLoading } from '../../../framework/asset/spriteLoading';
import { AIDiscardMgr } from '../../model/AIDiscardMgr';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongClientReqDef as Request, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import { parseCallData } from '../../model/state/MyCallData';
import { sdkconst } from '../../../framework/sdkconst';
import { mount } from '../../../framework/ui/testing/mount';
import { redDragonTable, tile, tiles } from '../../model/testing/redDragonTable';
import { SmallTile } from '../../table/panels/SmallTile';
import characterInfo from '../../table/seats/characterInfo.prefab';
import { CharacterManager } from '../../table/seats/CharacterManager';
import { TingInfoLayer } from './TingInfoLayer';
import { TIP_WINDOW } from './TingView';
import tingInfoLayer from './tingInfoLayer.prefab';
import tingTipView, { type TingTip } from './tingTipView.prefab';
import { formatFan, formatGain, getTotalTimes } from './waits';

let game: ReturnType<typeof redDragonTable>;
let layer: TingInfoLayer;

/** What the user could win on after a discard, with the fan of each. */
function waitFor(discard: string, wins: Record<string, number>) {
  const call_tiles = Object.fromEntries(Object.entries(wins).map(([name, multi]) => [tile(name), { multi, hu_types: [23] }]));
  game.table.getMyCallData().setCallTilesAndHuResult(parseCallData({ [tile(discard)]: { call_tiles } }));
}

const look = (discard: string) =>
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_CHECK_TING, tingTileId: tile(discard) });
const panel = () => layer.parts.tingView.node;
const texts = (root: Node): string[] =>
  root.getComponentsInChildren(Label).flatMap(label => (label.node.activeInHierarchy ? label.string : []));

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  resetScene();
  installSpriteLoading();
  game = redDragonTable();
  game.table.scoreBase = 2000;
  game.deal('7t123w456w33345tzz');
  const node = instantiate(tingInfoLayer);
  director.canvas.addChild(node);
  layer = node.getComponent(TingInfoLayer)!;
});

it('shows what a discard would wait for, how many are left and what they are worth', () => {
  waitFor('7t', { '3t': 600, '6t': 0, z: 8 });
  look('7t');
  advance();
  // one 3t is left, four 6t and four red dragons
  expect(texts(panel())).toEqual(
    expect.arrayContaining(['听 9 张', '预计收益 1,096,000', '总共548倍（不含红中516倍）', '512 倍\n(封顶)', '1 倍', '8 倍']),
  );
  const badges = panel()
    .getComponentsInChildren(Sprite)
    .flatMap(({ file }) => file.match(/remain_count_(\d)/)?.[1] ?? []);
  expect(badges).toEqual(['1', '4', '4']);
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_CANCEL });
  expect(panel().active).toBe(false);
});

it('shows many tiles right of the buttons that stay', async () => {
  waitFor('7t', Object.fromEntries([...'123456789'].map(rank => [`${rank}w`, 2])));
  game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('7t') });
  for (const { node } of [layer.parts.tingBtn, layer.parts.btn_auto_hu]) {
    node.active = true;
    await vi.waitFor(() => expect(node.width).toBeGreaterThan(0));
    look('7t');
    layer.refreshTingInfo();
    const { x, width } = node.getBoundingBoxToWorld();
    for (const shown of [panel(), layer.parts.tingViewSmall.node]) expect(shown.getBoundingBoxToWorld().x).toBeGreaterThan(x + width);
  }
});

it("has its button clear of the own coins where a notch pushes those from the screen's edge", () => {
  director.view.resize(852, 343, 3, { left: 59, right: 59, top: 0, bottom: 21 });
  const seats = instantiate(characterInfo);
  director.canvas.addChild(seats);
  layer.showTingBtn(true);
  advance();
  const { plate } = seats.getComponent(CharacterManager)!.characterInfoMap_[MahjongDef.Side.SIDE_BOTTOM].parts;
  const { x, width } = plate.node.getBoundingBoxToWorld();
  expect(layer.parts.tingBtn.node.getBoundingBoxToWorld().x).toBeGreaterThan(x + width);
});

it('adds nothing up where the first win ends the hand', () => {
  waitFor('7t', { '3t': 4, '6t': 16 });
  vi.spyOn(game.table, 'winnersPlayOn', 'get').mockReturnValue(false);
  look('7t');
  advance();
  expect(texts(panel()).filter(text => text.length > 1)).toEqual(['听 5 张', '点击牌面查看牌型', '16 倍', '4 倍']);
});

it('shows one picture for a hand that wins on anything, and asks for a tap only where there are tiles', () => {
  const numbers = [...'123456789'].flatMap(rank => [...'wt'].map(suit => rank + suit));
  const shown = [numbers, ['3t']].map(wins => {
    waitFor('7t', Object.fromEntries(wins.map(win => [win, 2])));
    look('7t');
    layer.refreshTingInfo();
    advance();
    const pictures = [layer.parts.tingView, layer.parts.tingViewSmall].map(({ parts }) => parts.tingQuanHu.node.active);
    return [...pictures, texts(panel()).includes('点击牌面查看牌型')];
  });
  expect(shown).toEqual([[true, true, false], [false, false, true]]); // prettier-ignore
});

it('names the fans of a win above the panel until that closes, and takes no tap away from what lies below', () => {
  waitFor('7t', { '3t': 4, '6t': 16 });
  look('7t');
  advance();
  const opened = vi.spyOn(sdkconst.uiManager, 'showInRootAsync').mockImplementation(() => {});
  const [cell] = panel().getChildByName('tileGroupView')!.children;
  tap(cell.convertToWorldSpaceAR({ x: 0, y: -40 }));
  const { pos } = (opened.mock.lastCall![0] as { data: TingTip }).data;
  expect(panel().convertToNodeSpaceAR(pos).y).toBeCloseTo(panel().height);
  const tip = mount(tingTipView, { fanType: [23], pos });
  expect(tip.parts.fans.string).toBe('清一色');
  const hide = vi.spyOn(tip.view, 'hide');
  const below = vi.fn();
  panel().on('touch-start', below);
  tap(panel().convertToWorldSpaceAR({ x: 0, y: 20 }));
  expect([below, hide].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  const close = vi.spyOn(sdkconst.uiManager, 'hideByName').mockClear();
  layer.removeTingView();
  expect(close).toHaveBeenCalledWith(TIP_WINDOW);
});

it('counts a wait without copies as nothing, and shows its tile dark', () => {
  const win = { huId: tile('3t'), fan: 4, hutypes: [] };
  game.table.addToVisualTilePool(tile('3t'), 1);
  expect([getTotalTimes([win]), formatGain([win]), formatFan(win)]).toEqual([0, '0', '4 倍']);
  waitFor('7t', { '3t': 4, '6t': 4 });
  look('7t');
  const isDark = panel().getComponentsInChildren(SmallTile).map(({ node }) => node.children[0].color.toHex() !== '#ffffff'); // prettier-ignore
  expect(isDark).toEqual([true, false]);
});

it('leaves the touches to the tiles while the user chooses his discard, and closes at a touch beside it later', () => {
  waitFor('7t', { '6t': 4 });
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  look('7t');
  expect([panel().active, layer.parts.touchNode.active]).toEqual([true, false]);
  game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('7t') });
  expect(layer.parts.tingBtn.node.active).toBe(true);
  game.table.resetRequest();
  look('7t');
  expect([panel().active, layer.parts.touchNode.active]).toEqual([true, true]);
  tap({ x: 300, y: 300 });
  expect(panel().active).toBe(false);
  // the second of two taps doesn't close it again
  for (const seconds of [1, 0.4]) {
    game.client.run(seconds);
    tap(layer.parts.tingBtn.node);
    expect(panel().active).toBe(true);
  }
  touch('start', layer.parts.tingBtn.node);
  touch('end', { x: 300, y: 300 });
  expect(panel().active).toBe(false);
});

it('makes way for the own turn, except that a winner goes on looking until he is offered a kong', () => {
  const { REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_GANG: KONG } = MahjongDef;
  waitFor('7t', { '6t': 4 });
  game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('7t') });
  const isOpenAfter = (offer: number) => {
    look('7t');
    game.offer(offer);
    return panel().active;
  };
  const plain = isOpenAfter(DISCARD);
  game.say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('6t'), hu_data: [{ seat: 0, hu_types: [20] }] });
  expect([plain, isOpenAfter(DISCARD), isOpenAfter(DISCARD | KONG)]).toEqual([false, true, false]);
});

it('has no button beside the one that declares, also once the player has put his tile down again', () => {
  waitFor('7t', { '6t': 4 });
  const { node } = layer.parts.tingBtn;
  const shown = [0, MahjongDef.REQUEST_TYPE_TING].map(declaring => {
    game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE | declaring);
    look('7t');
    tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_CANCEL_CHECK_TING });
    return node.active;
  });
  expect(shown).toEqual([true, false]);
});

it('hides everything at a reset and wins no more by itself, and hides the button from a player without coins', () => {
  waitFor('7t', { '6t': 4 });
  look('7t');
  layer.refreshTingInfo();
  layer.showTingBtn(true);
  AIDiscardMgr.Instance.isAIDiscarding = true;
  layer.reset();
  const { tingView, tingViewSmall, tingBtn, touchNode } = layer.parts;
  expect([tingView.node, tingViewSmall.node, tingBtn.node, touchNode].map(node => node.active)).toEqual([false, false, false, false]);
  expect(AIDiscardMgr.Instance.isAIDiscarding).toBe(false);
  vi.spyOn(game.player(0), 'isBankruptStage').mockReturnValue(true);
  layer.showTingBtn(true);
  expect(tingBtn.node.active).toBe(false);
});

it('keeps the tiles of a declared hand in sight', () => {
  waitFor('7t', { '3t': 4, '6t': 4 });
  game.table.getMyCallData().setMyCallTileId(tile('7t'));
  game.say('pbmj.MJTingAck', { seat: 0, tile: tiles('7t')[0] });
  expect(texts(layer.parts.tingViewSmall.node)).toEqual(['余1', '余4']);
  game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('6t') });
  tell(Event.REFRESH_TINGVIEW);
  expect(texts(layer.parts.tingViewSmall.node)).toEqual(['余1', '余3']);
});
