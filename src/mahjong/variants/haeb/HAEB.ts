import { GameType } from '../../../services/def/GameDef';
import type { MahjongGame } from '../../model/MahjongSystem';
import { BloodFlowAckDao } from '../../model/msg/BloodFlowAckDao';
import { COMMON_MESSAGES } from '../../model/msg/commonMessages';
import { tell } from '../../model/msg/TableMessages';
import { MahjongPlayerInfo } from '../../model/state/MahjongPlayerInfo';
import { HarbinEvent } from './events';
import { HarbinData } from './HarbinData';
import { HAEB_LOOK } from './look';

/** Harbin: only a hand that was declared ready wins, and whoever has declared knows the bao. */
export const HAEB: MahjongGame<HarbinData> = {
  type: GameType.MJHAEB,
  scene: 'mahjonghaebScene.prefab',
  look: HAEB_LOOK,
  table: HarbinData,
  player: MahjongPlayerInfo,
  ackDao: new BloodFlowAckDao<HarbinData>(),
  messages: {
    ...COMMON_MESSAGES,
    'pbhaeb.HaebBaoAck': {
      apply(_, data, { tile }) {
        data.baoTileID = tile;
      },
      tell: ({ tile }) => tell(HarbinEvent.KAN_BAO, { tileId: tile }),
    },
  },
};
