import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';

const types = [30, 78, 298].map((price, i) => ({
  type: i + 1,
  price,
  purchase_bonus: { 1000: [15_000, 45_000, 150_000][i]! },
  daily_reward: { 1000: [500, 600, 800][i]! },
}));

export default {
  prepare() {
    const info = { '@type': '', type: 0, expire_time: 0, types };
    sdkconst.accountSystem.MemberInfoReq = () => sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.MemberInfoAck), info);
  },
} satisfies Sample;
