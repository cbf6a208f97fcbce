import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { WinMode } from '../../model/def/TableNumbers';
import { type FanRow, FanTable } from '../../model/games/FanTable';
import { gameLook } from '../../model/games/GameLook';
import { ADD_HORSE } from '../horses/effects';
import { DazhongFan as Fan } from './fanIds';

const FANS: readonly FanRow[] = [
  [Fan.PLAIN, '平胡', 10, 'ph', Id.EF_FAN_PingHu],
  [Fan.TRIPLETS, '碰碰胡', 20, 'pph', Id.EF_FAN_PengPengHu],
  [Fan.ONE_SUIT, '清一色', 30, 'qys', Id.EF_FAN_QingYiSe],
  [Fan.PAIRS, '七对', 40, 'qd', Id.EF_FAN_QiDui],
];

export const DZ_LOOK = gameLook({
  fans: new FanTable(FANS, [[WinMode.ROBBED_KONG, '抢杠胡', 1, 'qgh', Id.EF_MODE_QiangGang]]),
  modesAtWinner: [WinMode.ROBBED_KONG],
  effects: { looks: { [ADD_HORSE]: { spine: { url: 'quemen_zuihouyizhang01.json', anime: 'animation' } } } },
  longestWall: Infinity,
  hasScoreFlow: false,
});
