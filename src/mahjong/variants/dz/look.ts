import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { type FanRow, FanTable } from '../../model/games/FanTable';
import { gameLook } from '../../model/games/GameLook';

const FANS: readonly FanRow[] = [
  [0, '平胡', 10, 'ph', Id.EF_FAN_PingHu],
  [1, '碰碰胡', 20, 'pph', Id.EF_FAN_PengPengHu],
  [2, '清一色', 30, 'qys', Id.EF_FAN_QingYiSe],
  [3, '七对', 40, 'qd', Id.EF_FAN_QiDui],
];

export const DZ_LOOK = gameLook({ fans: new FanTable(FANS) });
