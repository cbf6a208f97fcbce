import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { type FanRow, FanTable } from '../../model/games/FanTable';
import { gameLook } from '../../model/games/GameLook';

/** The ways of winning, the dearest ranks highest. */
const WAYS: readonly FanRow[] = [
  [201, '平胡', 10, '', Id.EF_FAN_PingHu],
  [202, '卡当', 5, '', Id.EF_FAN_KaDang],
  [203, '自摸', 20, '', Id.EF_MODE_ZiMo],
  [204, '摸宝', 30, '', Id.EF_MODE_MoBao],
  [205, '刮大风', 50, '', Id.EF_MODE_GuaDaFeng],
  [206, '宝中宝', 60, '', Id.EF_MODE_BaoZhongBao],
  [207, '搂宝', 40, '', Id.EF_MODE_LouBao],
];

export const HAEB_LOOK = gameLook({ fans: new FanTable(WAYS) });
