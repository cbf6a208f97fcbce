import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { type FanRow, FanTable } from '../../model/games/FanTable';
import { gameLook } from '../../model/games/GameLook';
import { HarbinWay as Way } from './fanIds';

/** The ways of winning, the dearest ranks highest. */
const WAYS: readonly FanRow[] = [
  [Way.PLAIN, '平胡', 10, '', Id.EF_FAN_PingHu],
  [Way.MIDDLE, '卡当', 5, '', Id.EF_FAN_KaDang],
  [Way.SELF_DRAWN, '自摸', 20, '', Id.EF_MODE_ZiMo],
  [Way.BAO, '摸宝', 30, '', Id.EF_MODE_MoBao],
  [Way.GREAT_WIND, '刮大风', 50, '', Id.EF_MODE_GuaDaFeng],
  [Way.BAO_IN_BAO, '宝中宝', 60, '', Id.EF_MODE_BaoZhongBao],
  [Way.TAKEN_BAO, '搂宝', 40, '', Id.EF_MODE_LouBao],
];

export const HAEB_LOOK = gameLook({ fans: new FanTable(WAYS) });
