import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import type { Sample } from '../../../framework/ui/Sample';
import { ApiMsgEnum } from '../../../network/def/ApiMsgEnum';
import { DecoCategory } from '../../../services/def/DecoDef';

const sets = (category: DecoCategory) => ({
  prepare() {
    const items = [2, 1, 0, 0].map((state, i) => ({ id: i + 1, category, state, sort: i, is_default: i === 0, expire_at: 0 }));
    sdkconst.accountSystem.DecoInfoReq = () =>
      sdkconst.timer.frameOnce(2, items, () =>
        sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.DecoInfoAck), { '@type': '', items }),
      );
  },
});

export default {
  ...sets(DecoCategory.MJ_TABLE),
  states: { backs: { ...sets(DecoCategory.MJ_TILE_BACK), play: view => void view.findChild('back')!.emit('click') } },
} satisfies Sample;
