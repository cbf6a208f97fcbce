import { ActivityDataService } from '../activity/ActivityDataService';
import { ActivityId, ActivityStatus } from '../activity/def/ActivityDef';
import { instantiate, type Node, node, type Prefab } from '../engine';
import { showToast } from '../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { BaseWindow } from '../framework/ui/BaseView';
import { view } from '../framework/ui/view';
import { PAGE, pageScreen, showPage } from '../hall/pageScreen';
import { purse } from '../hall/Purse';
import type { Answers } from '../network/def/answers';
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

const tree = () => pageScreen('商城', captions, [purse(90)], [coinPage(), syceePage(), exchangePage(), node('guest', { size: PAGE })]);

/** The shop. It never pays itself: the server says what costs money, and the payment goes on from there. */
class MallView extends BaseWindow<typeof tree, MallViewOpenData | undefined> {
  /** The list of activities hasn't come since the mall was opened. */
  private isFresh = true;

  override addEvent(): void {
    super.addEvent();
    this.hear(this.parts.tabs, 'choose', this.open);
    this.hear(this.parts.coin, 'lacks-sycee', () => this.open('sycee'));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.PurchaseAck), ({ goods }) => showToast(purchaseToast(goods)));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ActsListAck), this.onActivities);
  }

  override show(): void {
    for (const [tab] of GIFTS) this.parts.tabs.setShown(tab, false);
    this.parts.tabs.setShown('supervip', isThere('supervip'));
    this.openShop();
    this.isFresh = true;
    ActivityDataService.getInstance().fetchActivityList();
  }

  private openShop(): void {
    this.open(this._data?.shopType === ShopType.Sycee ? 'sycee' : 'coin');
  }

  /** A gift on sale is shown first. Later a list only moves a player whose gift is gone. */
  private onActivities({ acts }: Answers['cproto.ActsListAck']): void {
    const { tabs } = this.parts;
    const statuses = new Map(acts.map(({ activity_id, status }) => [activity_id, status]));
    const running = GIFTS.filter(([tab, id]) => isRunning(statuses.get(id)) && isThere(tab)).map(([tab]) => tab);
    for (const [tab] of GIFTS) tabs.setShown(tab, running.includes(tab));
    const hasLostPage = !tabs.tab(tabs.chosen!).active;
    if (running.length > 0 && (this.isFresh || hasLostPage)) this.open(running[0]);
    else if (hasLostPage) this.openShop();
    this.isFresh = false;
  }

  private open(tab: Tab): void {
    const { tabs, pages, guest } = this.parts;
    tabs.chosen = tab;
    const file = GUESTS[tab];
    guest.destroyAllChildren();
    showPage(pages, file ? 'guest' : tab);
    if (file) this.invite(tab, file);
  }

  private invite(tab: Tab, file: string): void {
    sdkconst.assetManager.load<Prefab>(file, null, null, (error, prefab) => {
      if (error) return console.error('[MallView] 加载活动 prefab 失败', file, error);
      const { tabs, guest } = this.parts;
      if (prefab && tabs.chosen === tab && guest.children.length === 0) guest.addChild(asPage(instantiate(prefab)));
    });
  }
}

/** Whether this build holds the tab's page. */
const isThere = (tab: Tab) => !GUESTS[tab] || sdkconst.assetManager.has(GUESTS[tab]);

const isRunning = (status = ActivityStatus.NOT_ACTIVATED) =>
  status !== ActivityStatus.NOT_ACTIVATED && status !== ActivityStatus.FULLY_CLAIMED;

/** A window without what makes it one: its cover and its way out. */
function asPage(window: Node): Node {
  for (const name of ['mask', 'closeBtn']) {
    const part = window.findChild(name);
    if (part) part.active = false;
  }
  const sheet = window.getChildByName('sheet') ?? window.getChildByName('layout');
  if (sheet) window.scale = Math.min(1, PAGE[0] / sheet.width, PAGE[1] / sheet.height);
  return window;
}

export default view('MallView', MallView, tree);
