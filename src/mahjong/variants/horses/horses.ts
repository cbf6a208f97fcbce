import { BloodFlowAckDao } from '../../model/msg/BloodFlowAckDao';
import { COMMON_MESSAGES } from '../../model/msg/commonMessages';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { type TableMessages, tell } from '../../model/msg/TableMessages';
import { MahjongPlayerInfo } from '../../model/state/MahjongPlayerInfo';
import { HorsesData } from './HorsesData';

export type HorseMessages = TableMessages<HorsesData>;

const MESSAGES: HorseMessages = {
  ...COMMON_MESSAGES,
  /** A peng that may bring another horse. */
  'pbtdh.TDHPonAck': {
    apply: (dao, data, answer) => dao.handlePengData(data, answer),
    tell: ({ seat, from, tile, jiama }) =>
      tell(MahjongEventDef.MJE_ACTION_PENG, { seat, discardSeat: from, tileId: tile, ting: false, jiama }),
  },
};

/** What the games with horses have in common. */
export const HORSES = {
  table: HorsesData,
  player: MahjongPlayerInfo,
  messages: MESSAGES,
  ackDao: new BloodFlowAckDao<HorsesData>(),
};
