import { afterEach, expect, it, vi } from 'vitest';
import { director, instantiate, Sprite } from '../../../engine';
import { tap, touch } from '../../../engine/testing';
import { sdkconst } from '../../../framework/sdkconst';
import { Spine } from '../../../framework/spine/Spine';
import { StorageUtil } from '../../../framework/utils/StorageUtil';
import { EffectManager } from '../../effects/EffectManager';
import { MahjongSoundProxy } from '../../effects/MahjongSoundProxy';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import { MahjongStorageKey } from '../../model/def/MahjongStorageKey';
import { KonType } from '../../model/def/TableNumbers';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { openTable, tile } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import { ActionPanel } from '../../table/panels/ActionPanel';
import { openScene } from '../testing/openScene';
import { HarbinWay } from './fanIds';
import { HAEB } from './HAEB';
import { harbinActionPanel } from './HarbinActionPanel';

const [DISCARD, KONG, TING, PASS_BUTTON, DISCARD_BUTTON] = [64, 8, 16, 5, 7];

afterEach(() => vi.restoreAllMocks());

/** The user has been dealt these tiles, and the table shows them. */
function sitDown(own: string) {
  sdkconst.tableVoices = MahjongSoundProxy.Instance;
  const opened = openScene('mjhaeb');
  opened.deal(own);
  for (let i = 0; i < 2; i++) opened.client.wait(1000);
  return { ...opened, playView: opened.root.getComponent(MahjongCommonScene)!.playView };
}

it.each([
  ['8b 123w 456w 777w 111b 5b', ['edge', 'triplet'], '吃、碰或杠一次，凑齐万、条、筒'],
  ['8b 234w 456w 77t 235b 46t 8w', ['suits'], '吃、碰或杠一次，留一张一或九，凑三张一样的牌'],
])('ticks what %s has of all that it needs to be declared, and tells how to get the rest', (own, ticked, missing) => {
  const { client, offer, root } = sitDown(own);
  offer(DISCARD);
  const signs = root.findChild('conditions')!.getComponentsInChildren(Sprite);
  expect(signs.flatMap(({ file, node }) => (file === 'check_on.png' ? [node.name] : []))).toEqual(ticked);
  root.findChild('conditions')!.emit('click');
  expect(client.toasts).toEqual([`报听后才能胡牌，还要${missing}`]);
});

it('throws a lifted tile that is tapped close below what the hand still lacks', () => {
  const { client, offer, root, playView } = sitDown('8b 123w 456w 777w 111b 5b');
  director.view.resize(844, 390, 3, { left: 47, right: 47, top: 0, bottom: 21 });
  offer(DISCARD);
  client.run(1);
  const thrown = client.hear(Event.GAME_REQUEST_DISCARD);
  const face = playView.mahjongBoard_.own.tileViewList_.at(-1)!.node.getChildByName('tileTexture')!;
  tap(face);
  client.run(1);
  expect(client.toasts).toEqual([]);
  tap({ x: face.convertToWorldSpaceAR().x, y: root.findChild('conditions')!.getBoundingBoxToWorld().y - 5 });
  expect(thrown).toHaveLength(1);
});

it.each([
  ['pbmj.MJDiscardAck', true],
  ['pbmj.MJTingAck', false],
])('reminds a player whose hand waits after %s that it has to be declared: %s', (answer, isReminded) => {
  const { say, root } = sitDown('9b 123w 456w 777w 11b 56t');
  const call_tiles = { [tile('4t')]: { multi: 1, hu_types: [] } };
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('9b')]: { call_tiles } } });
  say(answer, { seat: 0, tile: tile('9b') });
  expect(root.findChild('undeclared')!.active).toBe(isReminded);
});

it('opens a door with any meld, and knows the bao until the next hand', () => {
  const { table, deal, say } = openTable(HAEB);
  deal('7777t 123w 456b 55b 8w 2t');
  say('pbmj.MJKonAck', { seat: 0, from: 0, tile: tile('7t'), kon_type: 1 });
  say('pbhaeb.HaebBaoAck', { tile: tile('5b') });
  expect([table.isSeatOpenDoor(0), table.isSeatOpenDoor(1), table.getTingConditions().door]).toEqual([true, false, true]);
  const marked = table.getSelfPlayerInfo()!.getHand().getTiles().filter(each => table.getCornerMark(each)); // prettier-ignore
  expect(marked.map(({ id }) => id)).toEqual([tile('5b'), tile('5b'), tile('5b')]);
  table.initData();
  expect(table.baoTileID).toBe(-1);
});

it('covers the bao until the player is told', () => {
  const { client, say, root, playView } = sitDown('8b 11w 234t 567t 99b 3b 5b 6w');
  const isHeld = () => sdkconst.msgQueue['paused'];
  const held: boolean[] = [];
  vi.spyOn(Spine.prototype, 'playAnimation').mockImplementation((_file, _animation, _loops, onEnd) => {
    held.push(isHeld());
    onEnd?.();
  });
  const shown = () => ['ImgBaoPai', 'Tile'].map(name => root.findChild('HaebBaoPai')!.getChildByName(name)!.activeInHierarchy);
  const before = shown();
  say('pbhaeb.HaebBaoAck', { tile: tile('5b') });
  client.wait(100);
  expect([before, shown()]).toEqual([
    [true, false],
    [false, true],
  ]);
  const marked = playView.mahjongBoard_.own.tileViewList_.filter(({ node }) => node.findChild('cornerMark')?.active);
  expect(marked.map(view => view.getTileId())).toEqual([tile('5b')]);
  expect([...held, isHeld()]).toEqual([true, false]);
  playView.refreshView();
  expect(shown()).toEqual([false, true]);
});

it('lets all three pay for a win', () => {
  const { table, deal } = openTable(HAEB);
  deal('123w 456w 777w 111b 5b 9b');
  // the user deals, and nobody has opened his door
  expect(table.getPaidMulti(1)).toBe(4 + 4 + 4 + 4);
});

it('throws nothing but the drawn tile of a declared hand, also when it passes its kong', () => {
  const { client, table, deal, say, offer } = openTable(HAEB);
  const root = instantiate(harbinActionPanel);
  director.canvas.addChild(root);
  const thrown = client.hear(Event.GAME_REQUEST_DISCARD);
  const asked = client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
  deal('9w 123w 456w 777t 45b 11b');
  say('pbmj.MJTingAck', { seat: 0, tile: tile('9w') });
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('7t') });
  offer(DISCARD | KONG);
  expect([table.isShowPassButton(), table.mayDiscard(tile('7t')), table.mayDiscard(tile('4b'))]).toEqual([true, true, false]);
  root.getComponent(ActionPanel)!.clickBtn(PASS_BUTTON);
  expect([thrown, asked]).toEqual([[{ tileId: tile('7t') }], []]);
  root.destroy();
});

it('declares the hand with the discard that a single-tapping player has held to see what he would wait for', () => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, MahjongStorageKey.ValueClose);
  const { client, say, offer, root, playView } = sitDown('9b 123w 456w 777w 11b 56t');
  const wait = { [tile('4t')]: { multi: 1, hu_types: [] } };
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('9b')]: { call_tiles: wait } } });
  offer(DISCARD | TING);
  const send = vi.spyOn(mahjongReq, 'sendMahjongRequest').mockClear();
  const place = playView.mahjongBoard_.own.tileViewList_[0].node.convertToWorldSpaceAR({ x: 0, y: 0 });
  touch('start', place);
  client.wait(600);
  touch('end', place);
  root.findChild('actionPanel')!.getComponent(ActionPanel)!.clickBtn(DISCARD_BUTTON);
  expect(send.mock.calls.map(([, , ...sent]) => sent)).toEqual([[TING, tile('9b')]]);
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, MahjongStorageKey.ValueOpen);
});

it('calls a self-drawn win once, and speaks of it in the dialect alone', () => {
  const { client, say } = sitDown('9b 123w 456w 777w 11b 56t');
  MahjongSoundProxy.Instance.setSex(MahjongSoundDef.SEX_MALE);
  const speak = vi.spyOn(sdkconst.audioMgr, 'playVoice').mockClear();
  const show = vi.spyOn(EffectManager.prototype, 'playSpineAnimation');
  say('pbmj.MJHuAck', { pao_seat: -1, tile: tile('1w'), hu_data: [{ seat: 2, hu_types: [HarbinWay.SELF_DRAWN], multi: 1 }] });
  client.run(4);
  expect(show).toHaveBeenCalledOnce();
  // one of two takes, and the effect's own line
  expect(speak.mock.calls.map(([file]) => file.replace('three', ''))).toEqual(['haeb_ma_zimo.mp3', 'haeb_ma_zimo.mp3']);
});

it.each([
  ['pbmj.MJChowAck', { left_tile: tile('7b') }, 'haeb_ma_chiting.mp3', 'buhua'],
  ['pbmj.MJPonAck', {}, 'haeb_ma_pengting.mp3', 'qiangganghu'],
])('calls a claim that declares the hand as one: %s', (answer, fields, voice, look) => {
  const { client, say } = sitDown('8b 11w 234t 567t 99b 3b 5b 6w');
  MahjongSoundProxy.Instance.setSex(MahjongSoundDef.SEX_MALE);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  client.run(1);
  const speak = vi.spyOn(sdkconst.audioMgr, 'playVoice').mockClear();
  const play = vi.spyOn(Spine.prototype, 'playAnimation');
  say(answer, { seat: 1, from: 0, tile: tile('8b'), ting: true, ...fields });
  client.run(0.5);
  expect(speak.mock.calls.map(([file]) => file)).toEqual([voice]);
  expect(play).toHaveBeenCalledWith('haeb_chitingpengting.json', look, false, expect.anything(), null, expect.anything());
});

it('opens the lock of a seat with its first meld only, and takes all away when the hand is over', () => {
  const { client, say, root } = sitDown('8b 11w 234t 567t 99b 3b 5b 6w');
  const play = vi.spyOn(Spine.prototype, 'playAnimation');
  const opened = () => play.mock.calls.filter(([file, animation]) => file === 'haeb_lock.json' && animation === 'end').length;
  const count = [
    ['pbmj.MJChowAck', { seat: 3, left_tile: tile('7b') }] as const,
    ['pbmj.MJPonAck', { seat: 1 }] as const,
    ['pbmj.MJKonAck', { seat: 0, kon_type: KonType.ZHI }] as const,
    ['pbmj.MJPonAck', { seat: 1 }] as const,
  ].map(([answer, meld]) => {
    say('pbmj.MJDiscardAck', { seat: 2, tile: tile('8b') });
    client.run(1);
    say(answer, { from: 2, tile: tile('8b'), ...meld });
    client.run(4);
    return opened();
  });
  expect(count).toEqual([1, 2, 3, 3]);
  say('pbmj.MJResultAck', {});
  expect(root.getComponentsInChildren(Spine).some(({ node }) => node.name === 'lockSpine' && node.active)).toBe(false);
});
