import { GameType } from '../../../services/def/GameDef';
import { BLOOD_FLOW } from '../../model/games/bloodFlow';
import type { MahjongGame } from '../../model/MahjongSystem';
import { HZXL_LOOK } from './look';
import { HZXL_MESSAGES, MahjongHZXLAckDao } from './model/MahjongHZXLAckDao';
import { MahjongHZXLData } from './model/MahjongHZXLData';
import { MahjongHZXLPlayerInfo } from './model/MahjongHZXLPlayerInfo';

/** The red-dragon game: six wild tiles, and everybody plays on after a win. */
export const HZXL: MahjongGame<MahjongHZXLData, MahjongHZXLAckDao> = {
  ...BLOOD_FLOW,
  type: GameType.MJHZXL,
  scene: 'mahjonghzxlScene.prefab',
  look: HZXL_LOOK,
  table: MahjongHZXLData,
  player: MahjongHZXLPlayerInfo,
  messages: HZXL_MESSAGES,
  ackDao: new MahjongHZXLAckDao(),
};
