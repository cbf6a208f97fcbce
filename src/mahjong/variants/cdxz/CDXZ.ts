import { GameType } from '../../../services/def/GameDef';
import { BLOOD_FLOW } from '../../model/games/bloodFlow';
import type { MahjongGame } from '../../model/MahjongSystem';
import { BloodBattleData } from './BloodBattleData';
import { BATTLE_LOOK } from './look';

/** Blood-battle: who has won leaves play, the others go on. */
export const CDXZ: MahjongGame<BloodBattleData> = {
  ...BLOOD_FLOW,
  type: GameType.MJXZ,
  scene: 'mahjongcdxzScene.prefab',
  table: BloodBattleData,
  look: BATTLE_LOOK,
};
