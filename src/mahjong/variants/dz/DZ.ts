import { GameType } from '../../../services/def/GameDef';
import { BLOOD_FLOW } from '../../model/games/bloodFlow';
import type { MahjongGame } from '../../model/MahjongSystem';
import { DZ_LOOK } from './look';

/** Dazhong: runs, a hand that may be declared ready, and tiles that multiply the win. */
export const DZ: MahjongGame = { ...BLOOD_FLOW, type: GameType.MJDZ, scene: 'mahjongDZScene.prefab', look: DZ_LOOK };
