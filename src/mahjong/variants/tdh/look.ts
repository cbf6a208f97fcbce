import { flyingName } from '../../effects/def/EffectConfig';
import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { type FanRow, FanTable } from '../../model/games/FanTable';
import { gameLook } from '../../model/games/GameLook';
import { ADD_HORSE } from '../horses/effects';
import { PushDownFan as Fan } from './fanIds';

// prettier-ignore
const FANS: readonly FanRow[] = [
  [Fan.PLAIN, '平胡', 1, 'ph', Id.EF_FAN_PingHu],
  [Fan.NO_WILD, '无混', 10, 'wh'],
  [Fan.ANY_TILE, '混吊', 25, 'hd', Id.EF_FAN_HunDiao],
  [Fan.ONE_SUIT, '清一色', 30, 'qys', Id.EF_FAN_QingYiSe],
  [Fan.PAIRS, '七对', 35, 'qd', Id.EF_FAN_QiDui],
  [Fan.TRIPLETS, '碰碰胡', 40, 'pph', Id.EF_FAN_PengPengHu],
  [Fan.AFTER_KONG, '杠上开花', 85, 'gskh', Id.EF_MODE_GangKai],
  [Fan.ROBBED_KONG, '抢杠胡', 90, 'qgh', Id.EF_MODE_QiangGang],
  [Fan.FOUR_KONGS, '四大金刚', 100, 'sdjg'],
];

export const TDH_LOOK = gameLook({
  fans: new FanTable(FANS, [], Fan.ROBBED_KONG),
  rootFans: [],
  effects: {
    looks: {
      [Fan.NO_WILD]: flyingName('ty_wuhun.png'),
      [ADD_HORSE]: { spine: { url: 'dizhuqueren.json', anime: 'start' } },
    },
    sounds: {
      [ADD_HORSE]: ['add_horse.mp3'],
    },
  },
  // the wall is counted from its first tile on
  longestWall: Infinity,
});
