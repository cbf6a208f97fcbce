import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { type FanRow, FanTable } from '../../model/games/FanTable';
import { gameLook } from '../../model/games/GameLook';

const ROBBED_KONG = 7;

// prettier-ignore
const FANS: readonly FanRow[] = [
  [0, '平胡', 1, 'ph', Id.EF_FAN_PingHu],
  [1, '无混', 10, 'wh'],
  [2, '混吊', 25, 'hd', Id.EF_FAN_HunDiao],
  [3, '清一色', 30, 'qys', Id.EF_FAN_QingYiSe],
  [4, '七对', 35, 'qd', Id.EF_FAN_QiDui],
  [5, '碰碰胡', 40, 'pph', Id.EF_FAN_PengPengHu],
  [6, '杠上开花', 85, 'gskh', Id.EF_MODE_GangKai],
  [ROBBED_KONG, '抢杠胡', 90, 'qgh', Id.EF_MODE_QiangGang],
  [8, '四大金刚', 100, 'sdjg'],
];

export const TDH_LOOK = gameLook({ fans: new FanTable(FANS, [], ROBBED_KONG) });
