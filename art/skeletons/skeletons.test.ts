import {
  AnimationState,
  AnimationStateData,
  AtlasAttachmentLoader,
  Physics,
  Skeleton,
  SkeletonJson,
  TextureAtlas,
  type SkeletonData,
} from '@esotericsoftware/spine-core';
import { describe, expect, test } from 'vitest';
import { MahjongLocalEffectCfg } from '../../src/mahjong/effects/def/MahjongLocalEffectCfg';
import { games } from '../../src/mahjong/variants/testing/games';
import { catalog } from './catalog';
import { make } from './load';

/** What the program asks for by name: the animations of each file, then slots, skins and events. Effects tell it by their tables. */
const asked: Record<string, { animations: string; slots?: string; skins?: string; events?: string }> = {
  hall_host: { animations: 'idle' },
  login_loading: { animations: 'animation' },
  finger: { animations: 'animation' },
  tongyongpaixing_legacy: { animations: 'animation', slots: 'text animation' },
  eff_light_bg: { animations: 'blue' },
  eff_tingpai: { animations: 'animation' },
  mj_wt_bh: { animations: 'buhua' },
  majiangzai1: { animations: 'fennu weiqu gaoxing' },
  shaoxiang_baifo01: { animations: 'animation' },
  mjzzzhuangche: { animations: 'mjzz_zhuangche' },
  haopaibuhuan: { animations: 'haopaibuhuan' },
  skeleton: { animations: 'animation' },
  zhuanpai: { animations: 'shun ni' },
  huanpai: { animations: 'animation' },
  discard_marker: { animations: 'animation' },
  score_effect: { animations: 'huang lan huangHu_start huangHu_loop lanHu_start lanHu_loop', slots: 'huang huang_add lan' },
  numAnimation: { animations: 'yellow blue' },
  mj_piaofen_gaoji_yanhua: { animations: 'gaoji_yanhua' },
  mj_piaofen_gaoji_guangxian_56: { animations: 'gaoji_guangxin' },
  mj_piaofen_gaoji_guangxian_234: { animations: 'gaoji_guangxin' },
  mj_bisaikaishi: { animations: 'animation' },
  eff_duijukaishiz: { animations: 'animation' },
  eff_jinji_bg: { animations: '1 2 3' },
  eff_jinji_loop: { animations: 'jinji_xianjie jinji_loop daiding_taotai' },
  coin_taizi: { animations: 'animation' },
  coin_fullscreen: { animations: 'animation' },
  jinji_01: { animations: 'animation' },
  jinji_02: { animations: 'animation', events: 'coin_taizi jinji_xianjie' },
  anim_jinji: { animations: 'up_jump up_down up_idle1 taotai taotai2 daiding', slots: 'wait2' },
  tournament_host: {
    animations: 'jiesuan jiesuan_idle jiangpai jiangpai_idle jiangzhuang jiangzhuang_idle',
    slots: 'number number_jz five ribbon rw_12_01',
  },
  result_host: { animations: 'win win_idle loss loss_idle broke broke_idle' },
  result_lights: { animations: 'win podium loss' },
  ef_ma_number0_18: { animations: 'animation', skins: Array.from({ length: 20 }, (_, i) => i + 1).join(' ') },
  horse_title: { animations: 'maima zhongpai' },
  horse_hit: {
    animations: 'baozha_pai01 baozha_pai02 baozha_pai03 baozha_pai04 baozha_pai05 baozha_pai06 baozha_pai07 baozha_pai08',
    slots: 'tipai_hongzhong',
  },
  horse_miss: { animations: 'anpai', slots: 'tipai_hongzhong' },
  horse_fireworks: { animations: '2ji_yanhua 3ji_yanhua' },
  horse_streamers: { animations: '2ji_caidai 3ji_caidai' },
  haeb_bao: { animations: 'animation', events: 'showbao' },
  haeb_lock: { animations: 'loop end' },
  emotion_boxing: { animations: 'a00 a01 a02 b00 b01 b02 c00 c01 c02 d00 d01 d02 qjst_a1 qjst_baozha' },
  emotion_lash: { animations: 'daji_2_3 baozha_13_23 chuxian_13_23_43' },
  eff_jiesuan_01: { animations: 'start loop' },
  eff_jiesuan_02: { animations: 'start loop' },
  honor_upgrade: {
    animations: 'star_up rank_up max_rank_up idle max_idle',
    slots: 'badge_old label_old stars_prev_rank',
    skins:
      ['bronze', 'silver', 'gold', 'platinum', 'diamond', 'king']
        .flatMap(rank => [1, 2, 3, 4, 5].map(star => `${rank}_s${star}`))
        .join(' ') + ' mahjong_saint',
  },
};

const looks = [MahjongLocalEffectCfg, ...Object.values(games).map(({ game }) => game.look.effects.looks ?? {})];
for (const { url, anime, slot = '', slots = [] } of looks.flatMap(table => Object.values(table)).flatMap(look => look?.spine ?? [])) {
  const file = (asked[url.replace('.json', '')] ??= { animations: '' });
  file.animations += ` ${anime}`;
  file.slots = [file.slots, slot, ...slots].join(' ');
}

const words = (text = '') => text.split(' ').filter(Boolean);

async function load(name: string): Promise<SkeletonData> {
  const { json, atlas } = (await make(catalog.find(entry => entry.name === name)!)).data();
  return new SkeletonJson(new AtlasAttachmentLoader(new TextureAtlas(atlas))).readSkeletonData(json);
}

describe('skeletons', () => {
  test('every file that the program names is made, once', () => {
    const names = catalog.map(entry => entry.name);
    expect(new Set(names).size).toBe(names.length);
    expect(Object.keys(asked).filter(name => !names.includes(name))).toEqual([]);
  });

  test.each(catalog.map(entry => entry.name))('%s loads and plays in the runtime', async name => {
    const data = await load(name);
    const { animations, slots, skins, events } = asked[name] ?? { animations: '' };
    expect(data.animations.map(animation => animation.name)).toEqual(expect.arrayContaining(words(animations)));
    expect(data.slots.map(slot => slot.name)).toEqual(expect.arrayContaining(words(slots)));
    expect(data.skins.map(skin => skin.name)).toEqual(expect.arrayContaining(words(skins)));
    expect(data.events.map(event => event.name)).toEqual(expect.arrayContaining(words(events)));

    const skeleton = new Skeleton(data);
    const state = new AnimationState(new AnimationStateData(data));
    for (const animation of data.animations) {
      expect(animation.duration, animation.name).toBeGreaterThan(0.2);
      state.setAnimation(0, animation.name, false);
      for (let time = 0; time < animation.duration; time += animation.duration / 7) {
        state.update(animation.duration / 7);
        state.apply(skeleton);
        skeleton.update(animation.duration / 7);
        skeleton.updateWorldTransform(Physics.update);
        for (const bone of skeleton.bones)
          expect(Number.isFinite(bone.appliedPose.worldX + bone.appliedPose.worldY + bone.appliedPose.a)).toBe(true);
      }
    }
  });
});
