import { isInHall } from '../../framework/helpers/isInHall';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { QuietMoment } from '../../framework/ui/QuietMoment';
import { UIStateType } from '../../framework/ui/UIEnum';
import { host } from '../../host';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId } from '../../network/def/EventDef';
import type { ActivityPopups } from '../../services/activity/popups';
import { ActivityCfg, type ActivityCfgEntry } from '../ActivityCfg';
import { ActivityMgr } from '../ActivityMgr';
import { ActivityId } from '../def/ActivityDef';
import { RedPacketStatus } from '../def/panels';
import { HouseGifts } from './HouseGifts';
import { LoginNotices } from './LoginNotices';
import { openPopup, type OpenPopup } from './openPopup';
import { checkCard, findCard, type ShareQuery, type ShowOptions } from './redPacketCard';
import { waitFor } from '../../framework/event/waitFor';

const GUIDE = 'welfare_red_pocket_guide.prefab';
const GUIDE_RETRY_MS = 800;
/** How long a table may take to open, in ms; a start that came to nothing keeps the popups back no longer. */
const TABLE_TIMEOUT = 20_000;

/** Shows in the hall, one after another: notices, the red packet of the card that the player came by, and due activities. */
export class ActivityPopupMgr implements ActivityPopups {
  private static instance: ActivityPopupMgr | null = null;
  private readonly notices = new LoginNotices(() => this.mayShow());
  private readonly gifts = new HouseGifts(() => this.isPlayerFree());
  private queue: ActivityCfgEntry[] = [];
  private current: OpenPopup | null = null;
  /** A card is being asked about, or the list of activities is awaited. */
  private isChecking = false;
  /** The app came back with a card meanwhile. */
  private laterCard: ShareQuery | null = null;
  /** Sender of the packet that can be opened. */
  private sender = '';
  /** Sender of the card whose packet the player has had: it isn't mentioned in every hall again. */
  private settled = '';
  /** For the next popup of the queue. */
  private readonly moment = new QuietMoment();
  /** ms; the player is on his way to a table until then */
  private tableExpectedUntil = 0;

  /** `isDiyMatch` tells that the player came for an organisation's match and wants to see nothing else. */
  private constructor(private readonly isDiyMatch: () => boolean) {
    host.on('show', options => this.onShow(options));
    sdkconst.msgCenter.on(EventId.START_CLIENT_ACK, this, this.onMatchStart);
    sdkconst.msgCenter.on(UIStateType.Open, this, () => {
      if (this.isAtTable()) this.tableExpectedUntil = 0;
    });
    sdkconst.msgCenter.on(UIStateType.Close, this, () => this.gifts.showNext());
  }

  static create(isDiyMatch: () => boolean): ActivityPopupMgr {
    return (this.instance = new ActivityPopupMgr(isDiyMatch));
  }

  static getInstance(): ActivityPopupMgr {
    return (this.instance ??= new ActivityPopupMgr(() => false));
  }

  checkAndShowPopups(): void {
    this.gifts.showNext();
    if (this.isChecking || this.notices.isBusy) return console.log('正在处理登录通知或分享红包优先弹窗，忽略重复调用');
    this.notices.show(() => this.check(findCard(), () => this.startQueue()));
  }

  cancelPendingLoginNotice(): void {
    this.notices.cancel();
  }

  /** A window of the queue is closing. */
  onPopupClosed(activityId: ActivityId): void {
    if (this.current && this.queue[0]?.id === activityId) this.current.finish();
  }

  shouldShowPopup({ id }: ActivityCfgEntry): boolean {
    const activities = ActivityMgr.getInstance();
    return activities.getRule(id)?.shouldShowPopup?.(activities.getActivityData(id)?.status, activities.getActBrief(id)) ?? false;
  }

  /** Opens an activity's window and goes on with the queue when it is gone. */
  showPopup(entry: ActivityCfgEntry): void {
    const extra = entry.prefabName === GUIDE ? { send_id: this.sender } : {};
    let isOver = false;
    const popup = openPopup(entry.prefabName, { activityConfig: entry, ...extra }, end => {
      isOver = true;
      this.current = null;
      if (end !== 'unseen') this.queue.shift();
      if (end === 'closed' && entry.leadsOn) this.queue = [];
      this.showNext();
    });
    if (isOver) return;
    this.current = popup;
    ActivityMgr.getInstance().getRule(entry.id)?.onPopupShown?.();
  }

  /** The app is back in front, perhaps by the card of a red packet. Without one, a packet that waits to be shown goes on waiting. */
  onShow(options?: ShowOptions): void {
    const card = findCard(options);
    if (!card?.send_id) return;
    this.settled = '';
    if (this.isChecking) this.laterCard = card;
    else this.check(card, () => this.showGuideAlone());
  }

  /** Whether something may come up by itself now. */
  mayShow(): boolean {
    return this.isPlayerFree() && !this.isDiyMatch();
  }

  /** The player is in the hall, and not about to leave it. */
  isPlayerFree(): boolean {
    return isInHall() && !this.isTableExpected();
  }

  private check(card: ShareQuery | undefined, next: () => void): void {
    this.isChecking = true;
    const sender = String(card?.send_id ?? '');
    checkCard(sender === this.settled ? undefined : card, status => {
      this.isChecking = false;
      this.sender = status === RedPacketStatus.CAN_OPEN ? sender : '';
      if (status >= RedPacketStatus.OPENED) this.settled = sender;
      const later = this.laterCard;
      this.laterCard = null;
      next();
      if (later && !this.sender) this.check(later, () => this.showGuideAlone());
    });
  }

  private startQueue(): void {
    if (ActivityMgr.getInstance().hasList) return this.fillQueue();
    this.isChecking = true;
    const list = convertMsg2ViewMsg(ApiMsgEnum.ActsListAck);
    waitFor(list, () => true, () => {
      this.isChecking = false;
      this.fillQueue();
    }); // prettier-ignore
  }

  private fillQueue(): void {
    const due: ActivityCfgEntry[] = [];
    const packet = ActivityCfg.getActivityCfgById(ActivityId.SHARE_RED_PACKET);
    if (this.sender && packet) due.push({ ...packet, prefabName: GUIDE });
    for (const entry of ActivityCfg.getAllEnabledActivities()) {
      if ((this.sender && entry === packet) || !this.shouldShowPopup(entry)) continue;
      due.push(entry);
    }
    // the window that is open stays first until it has closed
    this.queue = this.current ? [this.queue[0]!, ...due] : due;
    if (!this.current) this.showNext();
  }

  private showNext(): void {
    this.moment.wait(() => {
      if (!this.mayShow()) this.queue = [];
      const [next] = this.queue;
      if (next) this.showPopup(next);
    });
  }

  private showGuideAlone(): void {
    if (!this.sender) return;
    if (!this.isPlayerFree()) return void sdkconst.timer.once(GUIDE_RETRY_MS, this, this.showGuideAlone);
    if (!sdkconst.uiManager.getUIDataByName(GUIDE)) openPopup(GUIDE, { send_id: this.sender }, () => {});
  }

  /** Nothing is to stand between the player and his table. */
  private onMatchStart(): void {
    // over a new line he is called to the table that he already sees
    if (!this.isAtTable()) this.tableExpectedUntil = Date.now() + TABLE_TIMEOUT;
    this.notices.close();
    sdkconst.bankruptGift?.resetRound();
    const open = this.current;
    this.queue.length = open ? 1 : 0;
    if (open) sdkconst.uiManager.hideByName(open.name);
  }

  private isAtTable(): boolean {
    return sdkconst.sceneManager.getCurSceneData()?.isGameScene ?? false;
  }

  private isTableExpected(): boolean {
    return sdkconst.userMatch.startMatchinfo !== null && Date.now() < this.tableExpectedUntil;
  }
}
