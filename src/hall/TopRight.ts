import { comp, Layout, node, Widget } from '../engine';
import { ActivityCfg } from '../activity/ActivityCfg';
import { ActivityMgr } from '../activity/ActivityMgr';
import { ACTIVITY_REWARD_CLAIMED, ActivityId, ActivityStatus } from '../activity/def/ActivityDef';
import { openWindow } from '../framework/helpers/openWindow';
import { isApp, isWx } from '../framework/helpers/platform';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { settings } from '../framework/settings';
import { BaseView } from '../framework/ui/BaseView';
import { alive } from '../framework/ui/view';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { entry, setRedDot } from './hallKit';

/** The entries with the windows they open. */
const ENTRIES = {
  BtnActivity: 'activityview.prefab',
  BtnWelfare: 'welfareview.prefab',
  BtnSuperVip: 'activity_super_member.prefab',
  BtnPiggyBank: 'activity_piggy_bank.prefab',
  BtnNewUserWelfare: 'newUserWelfareView.prefab',
  Btn1yRecharge: 'activity_ice_break_view.prefab',
} as const;

const WINDOWS = ActivityCfg.getAllEnabledActivities();
const WELFARE = WINDOWS.filter(({ showInWelfare }) => showInWelfare).map(({ id }) => id);
const ACTIVITIES = [ActivityId.ICE_BREAKER, ...WINDOWS.filter(({ showInActivityList }) => showInActivityList).map(({ id }) => id)];

const FIRST_CHARGE_RUNS = [ActivityStatus.CAN_CLAIM_REWARD, ActivityStatus.PARTIALLY_CLAIMED];

const row: Partial<Layout> = { type: 'horizontal', resizeMode: 'container', spacingX: 4 };

const tree = () =>
  node('TopRight', { size: [420, 96], anchor: [1, 1], comps: [comp(Widget, { top: 6 }), comp(Layout, row)] }, [
    entry('Btn1yRecharge', 'icon_first_charge.png', '一元礼包', { active: false, y: -48 }),
    entry('BtnNewUserWelfare', 'icon_new_user.png', '新手礼', { active: false, y: -48 }),
    entry('BtnPiggyBank', 'icon_piggy.png', '存钱罐', { y: -48 }),
    entry('BtnSuperVip', 'icon_super_vip.png', '会员', { y: -48 }),
    entry('BtnWelfare', 'icon_welfare.png', '福利', { y: -48 }),
    entry('BtnActivity', 'icon_activity.png', '活动', { y: -48 }),
    entry('BtnDdz', 'icon_more_game.png', '更多游戏', { active: false, y: -48 }),
  ]);

/** The way to activities and welfare, with a red dot where something waits. */
class TopRight extends BaseView<typeof tree, void> {
  override onLoad(): void {
    this.parts.BtnDdz.active = isWx() && settings.partnerAppId !== '';
  }

  override show(): void {
    this.fetchList();
  }

  override addEvent(): void {
    super.addEvent();
    for (const [name, window] of Object.entries(ENTRIES)) this.tap(this.parts[name as keyof typeof ENTRIES], () => openWindow(window));
    this.tap(this.parts.BtnDdz, this.onOtherGame);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ActsListAck), this.onActsListAck);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.PurchasePkgAck), this.fetchList);
    this.listen(ACTIVITY_REWARD_CLAIMED, this.fetchList);
  }

  onActsListAck(): void {
    const activities = ActivityMgr.getInstance();
    const { BtnWelfare, BtnActivity, Btn1yRecharge, BtnNewUserWelfare } = this.parts;
    setRedDot(BtnWelfare, activities.hasRedDot(WELFARE));
    // nobody can be invited from the app
    setRedDot(BtnActivity, activities.hasRedDot(ACTIVITIES.filter(id => id !== ActivityId.INVITE_GIFT || !isApp())));
    Btn1yRecharge.active = FIRST_CHARGE_RUNS.includes(activities.statusOf(ActivityId.ICE_BREAKER));
    BtnNewUserWelfare.active = activities.statusOf(ActivityId.NEWBIE_BONUS) !== ActivityStatus.NOT_ACTIVATED;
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
}

export const activityBar = () => alive(TopRight, tree());
