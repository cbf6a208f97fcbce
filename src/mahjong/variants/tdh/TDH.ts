import { GameType } from '../../../services/def/GameDef';
import { BLOOD_FLOW } from '../../model/games/bloodFlow';
import type { MahjongGame } from '../../model/MahjongSystem';
import { TDH_LOOK } from './look';

/** Push-down-win: the first win ends the hand, and horses multiply it. */
export const TDH: MahjongGame = { ...BLOOD_FLOW, type: GameType.MJTDH, scene: 'mahjongtdhScene.prefab', look: TDH_LOOK };
