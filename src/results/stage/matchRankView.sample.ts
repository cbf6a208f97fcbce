import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { sampleStage } from '../testing/sampleTable';

const names = ['雨巷', '阿榕', 'Wolfgang Amadeus Theophilus', '名字特别特别长的一位牌友', '三万先生'];

export default {
  prepare: () => {
    sampleStage();
    const players = Array.from({ length: 16 }, (_, i) => ({
      rank: i + 1,
      uid: i === 1 ? sdkconst.userinfo.userId : String(900 + i),
      nickname: names[i % names.length]!,
      score: 128_000_000 >> i,
      result: i % 5,
    }));
    const answer = { '@type': '', players, self: players[1]! };
    sdkconst.gameSystem.RankListReq = () => sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.RankListAck), answer);
  },
} satisfies Sample;
