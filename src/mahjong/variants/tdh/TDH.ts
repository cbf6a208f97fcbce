import { GameType } from '../../../services/def/GameDef';
import type { MahjongGame } from '../../model/MahjongSystem';
import { HORSES } from '../horses/horses';
import type { HorsesData } from '../horses/HorsesData';
import { TDH_LOOK } from './look';
import { TDH_MESSAGES } from './messages';

/** Push-down-win: the first win ends the hand, and horses multiply it. */
export const TDH: MahjongGame<HorsesData> = {
  ...HORSES,
  type: GameType.MJTDH,
  scene: 'mahjongtdhScene.prefab',
  look: TDH_LOOK,
  messages: TDH_MESSAGES,
};
