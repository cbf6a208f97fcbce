import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { toRewards } from '../rewards';

type Gift = Answers['cproto.GiftArriveAck'];

const WINDOW = 'CommonAwardTips.prefab';

/** What the player got without asking is shown to him in the hall, one after another. */
export class HouseGifts {
  private readonly waiting: Gift[] = [];

  constructor(private readonly mayShow: () => boolean) {
    sdkconst.msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.GiftArriveAck), this, (gift: Gift) => {
      this.waiting.push(gift);
      this.showNext();
    });
  }

  /** The window may be open for something that he has just collected. Closed by another one, it comes again until he has dismissed it. */
  showNext(): void {
    const { uiManager } = sdkconst;
    if (!this.mayShow() || uiManager.getUIDataByName(WINDOW)) return;
    const [gift] = this.waiting;
    if (!gift) return;
    const cb = () => void this.waiting.splice(this.waiting.indexOf(gift), 1);
    const data = { rewards: toRewards(gift.items), tips: gift.reason, cb };
    uiManager.showInRootAsync({ name: WINDOW, data, notUseLoading: true });
  }
}
