import { FanTable } from '../../model/games/FanTable';
import { gameLook } from '../../model/games/GameLook';
import { RAIN_AND_WIND } from '../../model/games/kongMoney';
import { HZXL_FANS, HZXL_MODES, HZXLWinMode } from './def/HZXLFanDef';
import { MahjongHZXLSoundDef } from './def/MahjongHZXLSoundDef';
import { HZXL_EFFECTS } from './effects/MahjongHZXLEffectDef';

export const HZXL_LOOK = gameLook({
  fans: new FanTable(HZXL_FANS, HZXL_MODES),
  effects: HZXL_EFFECTS,
  badges: 'hz_txt_',
  kongMoney: RAIN_AND_WIND,
  winSound: MahjongHZXLSoundDef.HU,
  modesAtWinner: [HZXLWinMode.WIN_MODE_DIHU, HZXLWinMode.WIN_MODE_QIANGGANG],
  finalScoresShown: 1500,
  scoresShown: 800,
  // from the first draw on
  longestWall: 107,
});
