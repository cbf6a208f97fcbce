import { tell } from '../../model/msg/TableMessages';
import { HorseEvent } from '../horses/events';
import { type HorseMessages, HORSES } from '../horses/horses';

export const DZ_MESSAGES: HorseMessages = {
  ...HORSES.messages,
  'pb.MjdzZhongFanAck': {
    apply(_, data, { tiles, hit_tiles }) {
      data.turned = { tiles, hits: hit_tiles };
    },
    tell: (_, data) => tell(HorseEvent.TURNED, data.turned!),
  },
  'pb.MjdzZhongCntAck': {
    apply(_, data, { seat, cur_zhong_cnt }) {
      data.horseCounts[seat] = cur_zhong_cnt;
    },
    tell: ({ seat }) => tell(HorseEvent.COUNT, { seat }),
  },
};
