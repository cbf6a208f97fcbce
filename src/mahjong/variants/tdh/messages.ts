import { tell } from '../../model/msg/TableMessages';
import { HorseEvent } from '../horses/events';
import { type HorseMessages, HORSES } from '../horses/horses';
import { horseHits } from '../horses/horseTiles';

export const TDH_MESSAGES: HorseMessages = {
  ...HORSES.messages,
  'pbtdh.TDHBumaAck': {
    apply: (_, data, { seat }) => data.setHorseAside(seat),
    tell: ({ seat }) => tell(HorseEvent.SET_ASIDE, { seat }),
  },
  'pbtdh.TDHMacntAck': {
    apply(_, data, { seat, cur_ma_cnt }) {
      data.horseCounts[seat] = cur_ma_cnt;
    },
    tell: ({ seat }) => tell(HorseEvent.COUNT, { seat }),
  },
  'pbtdh.TDHPaomaAck': {
    apply(_, data, { tiles }) {
      data.turned = { tiles, hits: horseHits(tiles) };
    },
    tell: (_, data) => tell(HorseEvent.TURNED, data.turned!),
  },
};
