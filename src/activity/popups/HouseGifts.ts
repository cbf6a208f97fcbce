import { HALL_PAGES } from '../../framework/helpers/isInHall';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { QuietMoment } from '../../framework/ui/QuietMoment';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { toRewards } from '../rewards';

type Gift = Answers['cproto.GiftArriveAck'] & { player: string };

const WINDOW = 'CommonAwardTips.prefab';

/** What the player got without asking is shown to him in the hall, one after another. */
export class HouseGifts {
  private readonly waiting: Gift[] = [];
  private readonly moment = new QuietMoment(HALL_PAGES);

  constructor(private readonly mayShow: () => boolean) {
    sdkconst.msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.GiftArriveAck), this, (gift: Answers['cproto.GiftArriveAck']) => {
      this.waiting.push({ ...gift, player: sdkconst.userinfo.userId });
      this.showNext();
    });
  }

  /** Presents wait until the player looks at nothing else. For what he has paid for he is waiting himself, at the shop. */
  showNext(): void {
    this.moment.stop();
    const own = this.waiting.filter(({ player }) => player === sdkconst.userinfo.userId);
    const gift = own.find(({ order_id }) => order_id) ?? own[0];
    if (gift?.order_id) this.show(gift);
    else if (gift) this.moment.wait(() => this.show(gift));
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
