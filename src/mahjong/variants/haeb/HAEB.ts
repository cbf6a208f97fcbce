import { GameType } from '../../../services/def/GameDef';
import { BLOOD_FLOW } from '../../model/games/bloodFlow';
import type { MahjongGame } from '../../model/MahjongSystem';
import { HAEB_LOOK } from './look';

/** Harbin: only a hand that was declared ready wins. */
export const HAEB: MahjongGame = { ...BLOOD_FLOW, type: GameType.MJHAEB, scene: 'mahjonghaebScene.prefab', look: HAEB_LOOK };
