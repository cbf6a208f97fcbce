import { ActivityDataService } from '../activity/ActivityDataService';
import { ActivityMgr } from '../activity/ActivityMgr';
import { ActivityId, ActivityStatus } from '../activity/def/ActivityDef';
import { showToast } from '../framework/helpers/toast';
import { convertMsg2ViewMsg } from '../framework/sdkconst';
import { BaseWindow } from '../framework/ui/BaseView';
import { view } from '../framework/ui/view';
import { guestPage } from '../framework/ui/widgets/guestPage';
import { pageScreen, showPage } from '../framework/ui/pageScreen';
import { purse } from '../framework/ui/widgets/purse';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { ShopType } from '../services/def/ShopDef';
import { exchangePage } from './exchangePage';
import { type MallViewOpenData, purchaseToast } from './goods';
import { coinPage, syceePage } from './goodsPages';

const captions = {
  bankrupt: '破产礼包',
  specialgift: '特惠礼包',
  coin: '金币',
  sycee: '元宝',
  exchange: '兑换',
  supervip: '超级会员',
};
type Tab = keyof typeof captions;

/** Windows of the activities that are pages here. */
const GUESTS: Partial<Record<Tab, string>> = {
  bankrupt: 'activity_bankrupt_gift.prefab',
  specialgift: 'activity_special_giftpack.prefab',
  supervip: 'activity_super_member.prefab',
};
/** Gifts in the order in which they are shown first. */
const GIFTS = [
  ['bankrupt', ActivityId.BANKRUPT_GIFT],
  ['specialgift', ActivityId.SPECIAL_GIFTPACK],
] as const;

const tree = () => pageScreen('商城', captions, [purse(90)], [coinPage(), syceePage(), exchangePage(), guestPage('guest')]);

/** The shop. It never pays itself: the server says what costs money, and the payment goes on from there. */
class MallView extends BaseWindow<typeof tree, MallViewOpenData | undefined> {
  /** The list of activities hasn't come since the mall was opened, and the player has chosen nothing. */
  private isFresh = true;

  override addEvent(): void {
    super.addEvent();
    this.onPart(this.parts.tabs, 'choose', this.choose);
    this.onPart(this.parts.coin, 'lacks-sycee', () => this.choose('sycee'));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.PurchaseAck), ({ goods }) => showToast(purchaseToast(goods)));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ActsListAck), this.onActivities);
  }

  override show(): void {
    for (const [tab] of GIFTS) this.parts.tabs.setShown(tab, false);
    this.openShop();
    this.isFresh = true;
    // over a slow line the new list comes when he has long been reading
    if (ActivityMgr.getInstance().hasList) this.showGifts();
    ActivityDataService.getInstance().fetchActivityList();
  }

  private openShop(): void {
    this.open(this._data?.shopType === ShopType.Sycee ? 'sycee' : 'coin');
  }

  private onActivities(): void {
    this.showGifts();
    this.isFresh = false;
  }

  /** A gift on sale is shown first. Later a list only moves a player whose gift is gone. */
  private showGifts(): void {
    const { tabs } = this.parts;
    const running = GIFTS.filter(([, id]) => isRunning(id)).map(([tab]) => tab);
    for (const [tab] of GIFTS) tabs.setShown(tab, running.includes(tab));
    const hasLostPage = !tabs.tab(tabs.chosen!).active;
    if (running.length > 0 && running[0] !== tabs.chosen && (this.isFresh || hasLostPage)) this.open(running[0]);
    else if (hasLostPage) this.openShop();
  }

  private choose(tab: Tab): void {
    this.isFresh = false;
    this.open(tab);
  }

  private open(tab: Tab): void {
    const { tabs, pages, guest } = this.parts;
    tabs.chosen = tab;
    const file = GUESTS[tab];
    showPage(pages, file ? 'guest' : tab);
    guest.invite(file ?? '');
  }
}

const isRunning = (gift: ActivityId) =>
  ![ActivityStatus.NOT_ACTIVATED, ActivityStatus.FULLY_CLAIMED].includes(ActivityMgr.getInstance().statusOf(gift));

export default view('MallView', MallView, tree);
