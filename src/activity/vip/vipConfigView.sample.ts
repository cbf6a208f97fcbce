import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { VIP_LEVEL_POINTS } from '../../services/def/VipDef';

const vip_levels = [0, ...VIP_LEVEL_POINTS].map((points, level) => ({
  level,
  vals: { 1000: 2000 * level, 3001: 1 },
  condition: { 1004: points },
}));

export default {
  prepare() {
    const answer = { '@type': '', config: JSON.stringify({ vip_levels }) };
    sdkconst.accountSystem.VipConfigReq = () => sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.VipConfigAck), answer);
  },
} satisfies Sample;
