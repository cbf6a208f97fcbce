import { GameType } from '../../../services/def/GameDef';
import type { MahjongGame } from '../../model/MahjongSystem';
import { HORSES } from '../horses/horses';
import type { HorsesData } from '../horses/HorsesData';
import { DZData } from './DZData';
import { DZ_LOOK } from './look';
import { DZ_MESSAGES } from './messages';

/** Dazhong: runs, a hand that may be declared ready, and tiles that multiply the win. */
export const DZ: MahjongGame<HorsesData> = {
  ...HORSES,
  table: DZData,
  type: GameType.MJDZ,
  scene: 'mahjongDZScene.prefab',
  look: DZ_LOOK,
  messages: DZ_MESSAGES,
};
