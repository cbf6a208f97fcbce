import { GameType } from '../../../services/def/GameDef';
import { BLOOD_FLOW } from '../../model/games/bloodFlow';
import type { MahjongGame } from '../../model/MahjongSystem';
import { SICHUAN_LOOK } from '../sichuan/look';

/** Blood-flow: who has won plays on with the same hand. */
export const CDXL: MahjongGame = { ...BLOOD_FLOW, type: GameType.MJXL, scene: 'mahjongcdxlScene.prefab', look: SICHUAN_LOOK };
