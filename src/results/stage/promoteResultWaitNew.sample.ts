import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { sampleMatch, sampleStage } from '../testing/sampleTable';

const rounds = (...counts: number[]) => counts.map(count => ({ format: 'swiss', count, games: 1 }));

export default {
  prepare: () => {
    sampleStage();
    const self = { rank: 5, uid: sdkconst.userinfo.userId, nickname: '', score: 12_400, result: 1 };
    const answer = { '@type': '', players: [], self };
    sdkconst.timer.once(300, self, () => sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.RankListAck), answer));
  },
  states: {
    empty: { prepare: () => void sampleMatch() },
    pending: { prepare: () => sampleStage({ result: 2, rank: 12_345, remain_tables: 1024, rounds: rounds(512, 64, 16), round: 0 }) },
    shift: { prepare: () => sampleStage({ round: 4, rounds: rounds(4096, 1024, 256, 64, 32, 16, 4) }) },
    out: {
      prepare: () => sampleStage({ result: 3, rank: 40, round: 6, remain_tables: 0, rounds: rounds(4096, 1024, 256, 64, 32, 16, 4) }),
    },
    knockout: { prepare: () => sampleStage({ result: 6, rounds: [{ format: 'knockout', count: 4, games: 3 }], round: 0 }) },
  },
} satisfies Sample;
