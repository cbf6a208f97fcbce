import { BloodFlowAckDao } from '../../model/msg/BloodFlowAckDao';
import { EXCHANGE_MESSAGES } from '../../model/msg/commonMessages';
import type { TableMessages } from '../../model/msg/TableMessages';
import { MahjongPlayerInfo } from '../../model/state/MahjongPlayerInfo';
import { HorsesData } from './HorsesData';

export type HorseMessages = TableMessages<HorsesData, BloodFlowAckDao<HorsesData>>;

/** What the games with horses have in common. */
export const HORSES = {
  table: HorsesData,
  player: MahjongPlayerInfo,
  messages: EXCHANGE_MESSAGES as HorseMessages,
  ackDao: new BloodFlowAckDao<HorsesData>(),
};
