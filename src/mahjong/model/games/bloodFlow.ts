import { BloodFlowAckDao } from '../msg/BloodFlowAckDao';
import { EXCHANGE_MESSAGES } from '../msg/commonMessages';
import { BloodFlowData } from '../state/BloodFlowData';
import { MahjongPlayerInfo } from '../state/MahjongPlayerInfo';

/** What the games have in common that begin with a tile exchange and a missing suit, and in which a winner plays on. */
export const BLOOD_FLOW = {
  table: BloodFlowData,
  player: MahjongPlayerInfo,
  messages: EXCHANGE_MESSAGES,
  ackDao: new BloodFlowAckDao<BloodFlowData>(),
  windows: ['exchangeview.prefab', 'fixmissingview.prefab'],
};
