import { GameType } from '../../../services/def/GameDef';
import { BLOOD_FLOW } from '../../model/games/bloodFlow';
import type { MahjongGame } from '../../model/MahjongSystem';
import { SICHUAN_LOOK } from '../sichuan/look';

/** Blood-battle: who has won leaves play, the others go on. */
export const CDXZ: MahjongGame = { ...BLOOD_FLOW, type: GameType.MJXZ, scene: 'mahjongcdxzScene.prefab', look: SICHUAN_LOOK };
