import { HALL_PAGES } from '../../framework/helpers/isInHall';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { QuietMoment } from '../../framework/ui/QuietMoment';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { toRewards } from '../rewards';

type Gift = Answers['cproto.GiftArriveAck'];

const WINDOW = 'CommonAwardTips.prefab';

/** What the player got without asking is shown to him in the hall, one after another. */
export class HouseGifts {
  private readonly waiting: Gift[] = [];
  private readonly moment = new QuietMoment(HALL_PAGES);

  constructor(private readonly mayShow: () => boolean) {
    sdkconst.msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.GiftArriveAck), this, (gift: Gift) => {
      this.waiting.push(gift);
      this.showNext();
    });
  }

  /** Presents wait until the player looks at nothing else. For what he has paid for he is waiting himself, at the shop. */
  showNext(): void {
    const paid = this.waiting.find(({ order_id }) => order_id);
    if (paid) this.show(paid);
    else if (this.waiting.length > 0) this.moment.wait(() => this.show(this.waiting[0]!));
  }

  /** The window may be open for something that he has just collected. Closed by another one, it comes again until he has dismissed it. */
  private show(gift: Gift): void {
    const { uiManager } = sdkconst;
    if (!this.mayShow() || uiManager.getUIDataByName(WINDOW)) return;
    const cb = () => void this.waiting.splice(this.waiting.indexOf(gift), 1);
    const data = { rewards: toRewards(gift.items), tips: gift.reason, cb };
    uiManager.showInRootAsync({ name: WINDOW, data, notUseLoading: true });
  }
}
