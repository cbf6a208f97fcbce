import { openWindow, untilOpen } from '../framework/helpers/openWindow';
import { showToast } from '../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import type { MsgCenter } from '../framework/event/MsgCenter';
import type { Answers } from '../network/def/answers';
import { UIStateType } from '../framework/ui/UIEnum';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import type { TypedRequest } from '../network/ReqEnvelope';
import { itemList, itemsText } from '../services/def/ItemDef';
import { VipDef } from '../services/def/VipDef';
import { ActivityMgr } from './ActivityMgr';
import { ACTIVITY_REWARD_CLAIMED, ActivityId } from './def/ActivityDef';
import type { ItemMap } from './def/panels';
import { toRewards, wonOf } from './rewards';
import { pointsOf, readLevels } from './vip/vipLevels';
import type { ActBrief } from './rules/ActivityRule';

/** What an activity itself answers, with its own "@type". */
type ActivityInnerAnswer = Record<string, unknown>;
/** What an activity is asked; `typedRequest` builds it. */
export type ActivityOperationPayload = TypedRequest;

export interface ActivityPanelEventData<T = ActivityInnerAnswer> {
  activity_id: number;
  panelPayload: T;
}

declare module '../framework/event/payloads' {
  interface EventPayloads {
    [ACTIVITY_REWARD_CLAIMED]: ActivityRewardClaimedData;
  }
}

export interface ActivityRewardClaimedData<T = ActivityInnerAnswer> {
  activityId: number;
  ackData: T;
  /** Raised by the payment, not by an answer of the activity. */
  fromPayReconcile?: boolean;
}

const isMap = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null && !Array.isArray(value);

/** A server may write null for what is empty. These answers have no schema, but their windows cope with a field that isn't there. */
function withoutNulls<T>(value: T): T {
  if (Array.isArray(value)) return value.map(entry => withoutNulls(entry ?? {})) as T;
  if (!isMap(value)) return value;
  const fields = Object.entries(value).filter(([, field]) => field !== null);
  return Object.fromEntries(fields.map(([name, field]) => [name, withoutNulls(field)])) as T;
}

/** Carries what the activities' windows ask, and tells them the answers as events. */
export class ActivityDataService {
  private static instance: ActivityDataService | null = null;
  private bus: MsgCenter | null = null;
  private player = '';
  /** Activities whose panels the player has looked at. */
  private readonly seen = new Set<ActivityId>();
  /** What new players have earned at the table: it is told in the hall, since the end of a hand has enough to say. */
  private untold: ItemMap = {};

  static getInstance(): ActivityDataService {
    return (this.instance ??= new ActivityDataService());
  }

  /** The event that tells an activity's panel, with `ActivityPanelEventData`. */
  static getActPanelAckEventForActivity(activityId: ActivityId): string {
    return `${convertMsg2ViewMsg(ApiMsgEnum.ActPanelAck)}:${activityId}`;
  }

  init(): void {
    const { msgCenter, userinfo } = sdkconst;
    if (this.bus === msgCenter) return console.log('[ActivityDataService] is running already');
    this.bus = msgCenter;
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.ActsListAck), this, this.onActsListAck);
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.ActPanelAck), this, this.onActPanelAck);
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.ActRewardAck), this, this.onActRewardAck);
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.NewbieWelfareArriveAck), this, ({ items }: { items: unknown }) => this.tellArrival(items));
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.PurchasePkgAck), this, ({ items }: Answers['cproto.PurchasePkgAck']) => showGoods(items));
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.BuyMemberAck), this, ({ bonus }: Answers['cproto.BuyMemberAck']) =>
      showGoods(bonus, '购买会员成功'),
    );
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.VipConfigAck), this, ({ config }: Answers['cproto.VipConfigAck']) =>
      VipDef.agreeOn((readLevels(config) ?? []).slice(1).map(pointsOf)),
    );
    msgCenter.on(UIStateType.Open, this, ({ prefabName }) => prefabName === 'hallScene.prefab' && this.tellArrival({}));
    for (const login of [ApiMsgEnum.PlayerInfoAck, ApiMsgEnum.RegisterAck]) msgCenter.on(convertMsg2ViewMsg(login), this, this.onSignedIn);
    if (userinfo.userId) this.onSignedIn();
  }

  fetchActivityList(): void {
    sdkconst.activitySystem.ActsListReq();
  }

  fetchActivityDetail(activityId: ActivityId): void {
    this.seen.add(activityId);
    sdkconst.activitySystem.ActPanelReq(activityId);
  }

  /** A panel that needs to be told more than its activity. */
  requestActivityPanel(activityId: ActivityId, payload: ActivityOperationPayload): void {
    sdkconst.activitySystem.activityPanelReq(activityId, payload);
  }

  /** Every draw, claim, sign-in and purchase. */
  requestActivityReward(activityId: ActivityId, payload: ActivityOperationPayload): void {
    sdkconst.activitySystem.ActRewardReq(activityId, payload);
  }

  private onSignedIn(): void {
    const { userId } = sdkconst.userinfo;
    if (userId !== this.player) {
      ActivityMgr.getInstance().forgetPlayer();
      this.seen.clear();
    }
    this.player = userId;
    // the others who hear of the sign-in come first
    sdkconst.timer.frameOnce(1, this, this.catchUp);
  }

  /** Answers may have been lost with the connection: a window that is still open hears how things stand. */
  private catchUp(): void {
    this.fetchActivityList();
    for (const activityId of this.seen) this.fetchActivityDetail(activityId);
  }

  private onActsListAck({ acts }: { acts: ActBrief[] }): void {
    const activities = ActivityMgr.getInstance();
    activities.setActBriefs(acts);
    for (const { activity_id, status } of acts) {
      if (activities.getRule(activity_id)) activities.setActivityData(activity_id, { status });
    }
  }

  private onActPanelAck({ activity_id, ack }: Answers['cproto.ActPanelAck']): void {
    const data: ActivityPanelEventData = { activity_id, panelPayload: withoutNulls(ack ?? {}) };
    sdkconst.msgCenter.notify(ActivityDataService.getActPanelAckEventForActivity(activity_id), data);
  }

  private onActRewardAck({ activity_id: activityId, ack }: Answers['cproto.ActRewardAck']): void {
    const ackData = withoutNulls(ack ?? {});
    if (activityId === ActivityId.NEWBIE_BONUS) this.tellArrival(ackData.items);
    takeReward(ackData);

    const isKnown = activityId === ActivityId.NEWBIE_BONUS || ActivityMgr.getInstance().getRule(activityId) !== undefined;
    if (isKnown) sdkconst.msgCenter.notify(ACTIVITY_REWARD_CLAIMED, { activityId, ackData });
    else console.warn('活动规则未注册', activityId);
  }

  private tellArrival(items: unknown): void {
    if (!isMap(items)) return;
    for (const [id, count] of itemList(items)) this.untold[id] = (this.untold[id] ?? 0) + count;
    if (sdkconst.sceneManager.getCurSceneData()?.isGameScene) return;
    const arrived = itemsText(this.untold);
    this.untold = {};
    if (arrived) showToast(`新手福利${arrived}已到账`);
  }
}

/** What was paid for has come. The window that sold it may have been closed meanwhile, and a cashier may cover the game. */
function showGoods(items: ItemMap, tips?: string): void {
  const rewards = toRewards(items);
  if (rewards.length === 0) return showToast(tips);
  openWindow('CommonAwardTips.prefab', { rewards, tips }, { finishCb: untilOpen(null, showGoods, items, tips) });
}

/** Only `vals` holds totals. What was won is no balance: where the answer tells nothing else, the backpack does. */
function takeReward(answer: ActivityInnerAnswer): void {
  if (isMap(answer.vals)) sdkconst.userinfo.Update(answer.vals);
  else if (isMap(wonOf(answer))) sdkconst.accountSystem.BackpackReq();
}
