import { ACTIVITY_REWARD_CLAIMED, ActivityId, ActivityStatus } from '../activity/def/ActivityDef';
import { openWindow } from '../framework/helpers/openWindow';
import { ZorvUtil } from '../framework/helpers/ZorvUtil';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { settings } from '../framework/settings';
import { BaseWindow } from '../framework/ui/BaseView';
import type { Answers } from '../network/def/answers';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';

type ActivityList = Answers['cproto.ActsListAck'];

/** The entries with the windows they open. */
const ENTRIES: Record<string, string> = {
  BtnActivity: 'activityview.prefab',
  BtnWelfare: 'welfareview.prefab',
  BtnSuperVip: 'activity_super_member.prefab',
  BtnPiggyBank: 'activity_piggy_bank.prefab',
  BtnNewUserWelfare: 'newUserWelfareView.prefab',
  Btn1yRecharge: 'activity_ice_break_view.prefab',
};

const WELFARE = [
  ActivityId.SHARE_RED_PACKET,
  ActivityId.LUCKY_SIGN,
  ActivityId.MEAL_CHECKIN,
  ActivityId.WEEKLY_CHECKIN,
  ActivityId.LUCKY_WHEEL,
  ActivityId.DAILY_TASK,
];
const ACTIVITIES = [
  ActivityId.SPECIAL_GIFTPACK,
  ActivityId.ICE_BREAKER,
  ActivityId.LUCKY_WHEEL,
  ActivityId.BANKRUPT_GIFT,
  ActivityId.DAILY_TASK,
];

/** The way to activities and welfare, with a red dot where something waits. Entries that the prefab leaves out are skipped. */
export class TopRight extends BaseWindow {
  override onLoad(): void {
    this.show('BtnDdz', ZorvUtil.isWx());
  }

  override onEnable(): void {
    super.onEnable();
    this.fetchList();
  }

  override addEvent(): void {
    super.addEvent();
    for (const [name, window] of Object.entries(ENTRIES)) this.node.getChildByName(name)?.on('click', () => openWindow(window), this);
    this.node.getChildByName('BtnDdz')?.on('click', this.onOtherGame, this);
    const { msgCenter } = sdkconst;
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.ActsListAck), this, this.onActsListAck);
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.PurchasePkgAck), this, this.fetchList);
    msgCenter.on(ACTIVITY_REWARD_CLAIMED, this, this.fetchList);
  }

  override removeEvent(): void {
    super.removeEvent();
    for (const child of this.node.children) child.targetOff(this);
  }

  onActsListAck({ acts }: ActivityList): void {
    const status = new Map(acts.map(act => [act.activity_id, act.status]));
    const waits = (id: ActivityId) => status.get(id) === ActivityStatus.CAN_CLAIM_REWARD;
    this.show('BtnWelfare/redflag', WELFARE.some(waits));
    this.show('BtnActivity/redflag', ACTIVITIES.some(waits) || (waits(ActivityId.INVITE_GIFT) && !ZorvUtil.isApp()));
    this.show('Btn1yRecharge', waits(ActivityId.ICE_BREAKER) || status.get(ActivityId.ICE_BREAKER) === ActivityStatus.PARTIALLY_CLAIMED);
    this.show('BtnNewUserWelfare', (status.get(ActivityId.NEWBIE_BONUS) ?? ActivityStatus.NOT_ACTIVATED) !== ActivityStatus.NOT_ACTIVATED);
  }

  private fetchList(): void {
    sdkconst.activitySystem.ActsListReq();
  }

  /** To a mini-game of the same house. A kick meanwhile is dealt with quietly. */
  private onOtherGame(): void {
    const { errorSystem, sdkMgr } = sdkconst;
    errorSystem.isNavigate = true;
    const stay = () => void (errorSystem.isNavigate = false);
    sdkMgr.channel.navigateToMiniProgram({ appId: settings.partnerAppId }).then(left => left || stay(), stay);
  }

  private show(path: string, visible: boolean): void {
    const node = this.node.getChildByPath(path);
    if (node) node.active = visible;
  }
}
