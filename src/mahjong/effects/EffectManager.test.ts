import { beforeEach, describe, expect, it, vi } from 'vitest';
import { director, instantiate, Node } from '../../engine';
import { advance, resetScene } from '../../engine/testing';
import { AssetManager } from '../../framework/asset/AssetManager';
import { installSpriteLoading } from '../../framework/asset/spriteLoading';
import { MsgCenter } from '../../framework/event/MsgCenter';
import { sdkconst } from '../../framework/sdkconst';
import { Spine } from '../../framework/spine/Spine';
import { SpineAttachmentUtil } from '../../framework/spine/SpineAttachmentUtil';
import { Timer } from '../../framework/timer/Timer';
import { MahjongDef } from '../model/def/MahjongDef';
import { MahjongEffectDef as Table } from '../model/def/MahjongEffectDef';
import { MahjongSoundDef as Sound } from '../model/def/MahjongSoundDef';
import { HZXLEffectManager } from '../variants/hzxl/effects/HZXLEffectManager';
import type { MahjongHZXLData } from '../variants/hzxl/model/MahjongHZXLData';
import { HZXL_TABLE } from '../variants/hzxl/table/mahjonghzxlScene.prefab';
import { HZXL_LOOK } from '../variants/hzxl/look';
import { games } from '../variants/testing/games';
import type { EffectConfig } from './def/EffectConfig';
import { SOUND_CFG } from './def/effectSounds';
import { MahjongLocalEffectCfg } from './def/MahjongLocalEffectCfg';
import { MahjongLocalEffectIds as Id } from './def/MahjongLocalEffectIds';
import { EffectManager } from './EffectManager';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;
const playEffect = vi.fn<(file: string) => void>();
let effects: HZXLEffectManager;
const shown = () => effects.node.children.length;

/** Lets files arrive and time pass, the timers' and the scene's. */
async function pass(seconds: number) {
  await vi.waitFor(() => expect(AssetManager.instance.getAsset('gangpenghuzimo.json')).not.toBeNull());
  for (let left = seconds; left > 0; left -= 0.1) {
    vi.setSystemTime(Date.now() + 100);
    sdkconst.timer.tick();
    advance(0.1);
    await new Promise(setImmediate);
  }
}

beforeEach(async () => {
  resetScene();
  installSpriteLoading();
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  playEffect.mockClear();
  Object.assign(sdkconst, {
    assetManager: AssetManager.instance,
    msgCenter: new MsgCenter(),
    timer: new Timer(),
    audioMgr: { playEffect },
    gameSystemMgr: { curGameSystem: { gameData: { look: HZXL_LOOK, getCanOptPlayerCnt: () => 4, getPlayerInfoBySide: () => undefined } } },
  });
  const files = ['gangpenghuzimo.json', 'tongyongpaixing.json', 'qingyise.json', 'weiting_new.png', 'lv1_erzi.png', 'ty_qidui.png'];
  await Promise.all(files.map(file => new Promise<void>(done => AssetManager.instance.load(file, null, null, () => done()))));
  const node = instantiate(HZXL_TABLE.widgets.effectManager);
  director.canvas.addChild(node);
  effects = node.getComponent(HZXLEffectManager)!;
});

describe('an end is told once', () => {
  it.each([
    ['a call', Table.EFFECT_PENG, 1],
    ['a name in a slot', Id.EF_FAN_QiDui, 1.5],
    ['a sliding name', Table.EFFECT_WEITING, 1.3],
  ])('after %s', async (_, effect, seconds) => {
    const done = vi.fn();
    effects.playEffectBySide(effect, SIDE_LEFT, done);
    await pass(0.3);
    expect([shown(), done.mock.calls.length]).toEqual([1, 0]);
    await pass(seconds);
    effects.reset();
    expect([shown(), done.mock.calls.length]).toEqual([0, 1]);
  });

  it('when it is wiped or its table is closed; what is asked for then ends at once', () => {
    const next = vi.fn();
    const done = vi.fn(() => effects.playEffectBySide(Table.EFFECT_PENG, SIDE_LEFT, next));
    effects.playEffectBySide(Id.EF_FAN_QingYiSe, SIDE_BOTTOM, done);
    effects.resetEffectManager();
    effects.playEffectBySide(Table.EFFECT_PENG, SIDE_LEFT, done);
    effects.node.active = false;
    expect([shown(), done.mock.calls.length, next.mock.calls.length]).toEqual([0, 2, 2]);
    effects.node.destroy();
    expect(EffectManager.getActive()).toBeNull();
  });

  it('of one that a game draws itself, by the game or by the layer', () => {
    const done = vi.fn();
    const end = effects.playOwn(new Node('four kongs'), done)!;
    effects.playOwn(new Node('horses'), done);
    end();
    expect([shown(), done.mock.calls.length]).toEqual([1, 1]);
    effects.reset();
    end();
    expect([shown(), done.mock.calls.length]).toEqual([0, 2]);
  });

  it('after a while for one that never ends', async () => {
    const done = vi.fn();
    effects.playSpineAnimation({ url: 'gangpenghuzimo.json', anime: 'peng', speed: 0.01 }, SIDE_LEFT, done);
    await pass(3.4);
    expect(done).not.toHaveBeenCalled();
    await pass(0.3);
    expect([shown(), done.mock.calls.length]).toEqual([1, 1]);
  });

  it.each([
    ['for who dealt in', Table.EFFECT_PAO],
    ['for an effect without a look', Id.EF_MODE_JieHu],
    ['for one that nobody knows', 777],
  ])('at once %s', (_, effect) => {
    const done = vi.fn();
    effects.playEffectBySide(effect, SIDE_LEFT, done);
    expect([shown(), done.mock.calls.length]).toEqual([0, 1]);
  });
});

it.each([
  [Table.EFFECT_CHI, 'gangpenghuzimo.json chi', undefined],
  [Table.EFFECT_PENG, 'gangpenghuzimo.json peng', undefined],
  [Table.EFFECT_TING, 'dapaiNew.json YH_ting', undefined],
  [Table.EFFECT_GANG, 'guafeng.json animation', undefined],
  [Table.EFFECT_ANGANG, 'xiayuWeima.json XY', undefined],
  [Table.EFFECT_LIU_JU, 'liuju.png', undefined],
  [Table.EFFECT_WEITING, 'weiting_new.png', undefined],
  [Id.EF_OP_Gang, 'gangpenghuzimo.json gang', 'g_gang_01.mp3'],
  [Table.EFFECT_ZIMO, 'gangpenghuzimo.json zimo', 'g_zimo_01.mp3'],
  [Id.EF_FAN_LongQiDui, 'haohuaqidui_hz.json haohuaqidui', 'qidui.mp3'],
  [Id.EF_FAN_SiAnKe, 'sianke.json sianke', undefined],
  [9, 'tongyongpaixing_legacy.json animation hz_fanxing_dh.png', undefined],
])('at the red-dragon table %i looks like %s and sounds like %s', (effect, look, sound) => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  effects.playEffectBySide(effect, SIDE_LEFT);
  const { spine, staticImage } = effects.resolveEffectConfig(effect)!;
  expect([
    [spine?.url, spine?.anime, spine?.textImg, staticImage?.imgPath].filter(Boolean).join(' '),
    playEffect.mock.calls[0]?.[0],
  ]).toEqual([look, sound]);
});

it('writes the name of a hand into its effect', async () => {
  const write = vi.spyOn(SpineAttachmentUtil, 'setRegionBySpriteFrame');
  effects.playEffectBySide(Id.EF_FAN_QiDui, SIDE_LEFT);
  await pass(0.3);
  expect(write.mock.calls.map(([, picture, slot]) => [picture?.name, slot])).toEqual([['ty_qidui.png', '@chengse_001']]);
});

it('hurries once nobody has anything left to decide', () => {
  const speeds = [1, 0].map(players => {
    vi.spyOn(sdkconst.gameSystemMgr.curGameSystem!.gameData as MahjongHZXLData, 'getCanOptPlayerCnt').mockReturnValue(players);
    effects.playEffectBySide(Table.EFFECT_PENG, SIDE_LEFT);
    return effects.node.children.at(-1)!.getComponent(Spine)!.timeScale;
  });
  expect(speeds).toEqual([1, 1.2]);
});

it.each([
  ['a call', Table.EFFECT_PENG],
  ['a sliding name', Table.EFFECT_WEITING],
])('shows %s beside the player whom it is about', (_, effect) => {
  const shownAt = [SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM].map(side => {
    effects.resetEffectManager();
    effects.playEffectBySide(effect, side);
    const [{ x, y }] = effects.node.children;
    if (Math.abs(x) > Math.abs(y)) return x < 0 ? 'left' : 'right';
    return y < 0 ? 'below' : 'above';
  });
  expect(shownAt).toEqual(['left', 'above', 'right', 'below']);
});

it('lights a one-suit hand from below', () => {
  effects.playQysEffect();
  expect(effects.node.children.map(({ x, y }) => [x, y < -300])).toEqual([[0, true]]);
});

it.each(['mjxl', 'mjsc'] as const)('%s: it rains at a concealed kong and blows at any other', name => {
  Object.assign(sdkconst.gameSystemMgr.curGameSystem!.gameData!, { look: games[name].game.look });
  const looks = [Table.EFFECT_ANGANG, Table.EFFECT_GANG].map(effect => effects.resolveEffectConfig(effect)?.spine?.url);
  expect(looks).toEqual(['xiayuWeima.json', 'guafeng.json']);
});

it('shows of several winners the player, else the best of the large fans, else all', () => {
  const of = (...items: [effectId: number, priority: number, isSelf?: boolean][]) =>
    effects
      .selectMultiWinFanPlayItems(items.map(([effectId, priority, isSelf = false]) => ({ effectId, priority, isSelf, side: SIDE_LEFT })))
      .map(({ effectId }) => effectId);
  expect(of([Id.EF_FAN_QingYiSe, 78], [Id.EF_FAN_QiDui, 77, true])).toEqual([Id.EF_FAN_QiDui]);
  expect(of([Id.EF_FAN_QiDui, 99], [Id.EF_FAN_QingYiSe, 78], [Id.EF_FAN_SiAnKe, 78])).toEqual([Id.EF_FAN_QingYiSe]);
  expect(of([Id.EF_FAN_QiDui, 77], [Id.EF_FAN_MenQing, 63])).toEqual([Id.EF_FAN_QiDui, Id.EF_FAN_MenQing]);
  const done = vi.fn();
  effects.playMultiWinFanEffects([{ effectId: Table.EFFECT_PAO, side: SIDE_LEFT, isSelf: false }], done);
  effects.playMultiWinFanEffects([], done);
  expect(done).toHaveBeenCalledTimes(2);
});

/** Only Harbin's dialect has lines of its own. */
const VOICES = Object.values(Sound.VOICE_PREFIX).map(prefix => prefix[Sound.DIALECT_HAEB]);

it.each(Object.entries(games))('%s names only files that there are', (_name, { game: { look } }) => {
  const looks = [MahjongLocalEffectCfg, look.effects.looks ?? {}].flatMap(table => Object.values(table) as EffectConfig[]);
  const { prefix, slots } = look.effects.names!;
  const files = [
    ...looks.flatMap(({ spine, staticImage }) => [spine?.url, spine?.textImg, staticImage?.imgPath]),
    ...Object.values(SOUND_CFG).flat(),
    ...Object.values(look.effects.sounds ?? {}).flat(),
    ...Object.values(look.effects.spoken ?? {}).flatMap(line => VOICES.map(voice => `${voice}${line}.mp3`)),
    ...Object.values(slots).map(slot => `${prefix}${slot}.png`),
    ...Object.values(look.fans.slots).map(slot => `${look.badges}${slot}.png`),
    look.winSound,
  ].filter(file => file !== undefined);
  expect(files.filter(file => !AssetManager.instance.has(file))).toEqual([]);
});
