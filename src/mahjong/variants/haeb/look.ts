import type { EffectConfig } from '../../effects/def/EffectConfig';
import { grandFan } from '../../effects/def/EffectConfig';
import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEffectDef } from '../../model/def/MahjongEffectDef';
import { type FanRow, FanTable } from '../../model/games/FanTable';
import { gameLook } from '../../model/games/GameLook';
import { HarbinWay as Way } from './fanIds';

/** What a win shows after it has been called. The dearest ranks highest; a plain win shows nothing more. */
const WAYS: readonly FanRow[] = [
  [Way.BAO_IN_BAO, '宝中宝', 60, 'baozhongbao', Id.EF_MODE_BaoZhongBao],
  [Way.GREAT_WIND, '刮大风', 50, 'guadafeng', Id.EF_MODE_GuaDaFeng],
  [Way.TAKEN_BAO, '搂宝', 40, 'loubao', Id.EF_MODE_LouBao],
  [Way.BAO, '摸宝', 30, 'mobao', Id.EF_MODE_MoBao],
  [Way.MIDDLE, '卡当', 25, 'kadang', Id.EF_FAN_KaDang],
  [Way.SELF_DRAWN, '自摸', 20, 'zimo'],
  [Way.PLAIN, '平胡', 10, 'pinghu'],
];

const call = (anime: string): EffectConfig => ({ spine: { url: 'haeb_chitingpengting.json', anime } });

/** Heard with the dearer ways where Putonghua is spoken. */
const FANFARE = ['hu_effect_rob.mp3'];

const fans = new FanTable(WAYS, [[MahjongDef.WIN_MODE_QIANGGANG, '抢杠胡', 1]]);
const badges = 'haeb_txt_';

export const HAEB_LOOK = gameLook({
  fans,
  badges,
  hasScoreFlow: false,
  modesAtWinner: [MahjongEffectDef.EFFECT_HU],
  effects: {
    names: { prefix: badges, slots: fans.slots },
    looks: {
      [Way.PLAIN]: {},
      [Way.SELF_DRAWN]: {},
      [Id.EF_OP_ChiTing]: call('buhua'),
      [Id.EF_OP_PengTing]: call('qiangganghu'),
      [Id.EF_MODE_LouBao]: grandFan('loubao.json', 'animation', { speed: 1.25 }),
      [Id.EF_MODE_BaoZhongBao]: grandFan('baozhongbao.json', 'animation'),
    },
    sounds: {
      [Id.EF_OP_ChiTing]: ['haeb_chiting.mp3'],
      [Id.EF_OP_PengTing]: ['haeb_pengting.mp3'],
      [Id.EF_MODE_MoBao]: FANFARE,
      [Id.EF_MODE_LouBao]: FANFARE,
      [Id.EF_MODE_GuaDaFeng]: FANFARE,
      [Id.EF_MODE_BaoZhongBao]: FANFARE,
    },
    spoken: {
      [Id.EF_OP_ChiTing]: 'chiting',
      [Id.EF_OP_PengTing]: 'pengting',
      [Id.EF_MODE_ZiMo]: 'zimo',
      [Id.EF_FAN_PingHu]: 'pinghu',
      [Id.EF_FAN_KaDang]: 'kadang',
      [Id.EF_MODE_MoBao]: 'mobao',
      [Id.EF_MODE_LouBao]: 'loubao',
      [Id.EF_MODE_GuaDaFeng]: 'guadafeng',
      [Id.EF_MODE_BaoZhongBao]: 'baozhongbao',
    },
  },
});
