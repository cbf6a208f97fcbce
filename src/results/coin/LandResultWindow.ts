import { director } from '../../engine';
import { ActivityDataService, type ActivityPanelEventData, type ActivityRewardClaimedData } from '../../activity/ActivityDataService';
import { ActivityMgr } from '../../activity/ActivityMgr';
import { ACTIVITY_REWARD_CLAIMED, ActivityId, ActivityStatus } from '../../activity/def/ActivityDef';
import type { NewbieBonusPanel } from '../../activity/def/panels';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { time } from '../../framework/timer/ZorvTime';
import { MahjongSoundProxy } from '../../mahjong/effects/MahjongSoundProxy';
import { currentTable } from '../../mahjong/model/currentTable';
import { MahjongEventDef } from '../../mahjong/model/def/MahjongEventDef';
import { MahjongSoundDef } from '../../mahjong/model/def/MahjongSoundDef';
import { tell } from '../../mahjong/model/msg/TableMessages';
import { TotalsPress } from '../../mahjong/table/panels/TotalsPress';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import type { BonusAnswer } from './AwardCtrl';
import type { tree } from './landResult.prefab';
import { isGuideNeeded, taskText } from './newbieGuide';
import { WaysOnWindow } from './WaysOnWindow';

/** Width of the task above the button, unless its text is longer. */
const BUBBLE = 344;
const BUNDLE = 'module_game_landResult';

/** Ends a hand in a coin room: what it brought, what playing on will bring, and the two ways on. */
export class LandResultWindow extends WaysOnWindow<typeof tree> {
  private readonly totals = new TotalsPress();
  private _newbiePanel: Partial<NewbieBonusPanel> | null = null;

  override onEnable(): void {
    this._newbiePanel = null;
    super.onEnable();
    MahjongSoundProxy.Instance.playEffectByName(MahjongSoundDef.GAME_JIESUAN_PAIZI);
    // the window's first frame has enough to do
    director.whenFree(() => {
      if (!this.isValid) return;
      tell(MahjongEventDef.GAME_LAND_RESULT_OPEN);
      this._fetchNewbieBonusDetail();
    });
  }

  override onDestroy(): void {
    sdkconst.assetManager.releaseBundleAssets(BUNDLE);
  }

  override addEvent(): void {
    super.addEvent();
    const { mask } = this.parts;
    this.onPart(mask, 'touch-start', () => this.totals.begin());
    for (const over of ['touch-end', 'touch-cancel']) this.onPart(mask, over, () => this.totals.end());
    this.onPart(this.parts.btn_continue, 'appeared', () =>
      tell(MahjongEventDef.GAME_SETTLEMENT_DISPLAY_READY, { prefabName: 'landResult.prefab' }),
    );
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.BonusRewardAck), this.refresAwardCells);
    this.listen(ActivityDataService.getActPanelAckEventForActivity(ActivityId.NEWBIE_BONUS), this._onNewbieWelfarePanel);
    this.listen(ACTIVITY_REWARD_CLAIMED, this._onNewbieRewardClaimed);
  }

  override show(): void {
    this.parts.awardContainer.node.active = false;
    this.parts.summary.refresh({ last: () => this.refresAwardCells() });
  }

  /** The table for the next game is being put together: its notice stays. */
  override onContinueAck(): void {
    sdkconst.uiManager.closeOtherWindow(['zuZhuo.prefab']);
    super.onContinueAck();
  }

  protected override refreshCaption(): void {
    super.refreshCaption();
    this._applyNewbieGuide();
  }

  refresAwardCells(): void {
    const bonus = currentTable()?.bonusRewards as BonusAnswer | null | undefined;
    this.parts.awardContainer.refresh(bonus ?? {});
  }

  // --- a new player is led to the next game, but not to buying coins for it

  _applyNewbieGuide(): void {
    const goesOn = !this.isShort;
    const task = goesOn ? taskText(this._newbiePanel) : null;
    const { bubble, finger, lbl_task } = this.parts;
    bubble.node.active = task !== null;
    lbl_task.string = task ?? '';
    // a long text grows to the left, where there is room
    bubble.node.width = Math.max(BUBBLE, lbl_task.getPicture().width + 48);
    bubble.node.x = (BUBBLE - bubble.node.width) * 0.5 * bubble.node.scaleX;
    finger.active = goesOn && isGuideNeeded(this._newbiePanel);
  }

  _fetchNewbieBonusDetail(): void {
    const brief = ActivityMgr.getInstance().getActBrief(ActivityId.NEWBIE_BONUS) as { status: number; end_ts?: unknown } | undefined;
    if (!brief || brief.status === ActivityStatus.NOT_ACTIVATED) return;
    const end = Number(brief.end_ts);
    if (Number.isFinite(end) && end > 0 && end * 1000 <= time.getCurrentServerTime()) return;
    ActivityDataService.getInstance().fetchActivityDetail(ActivityId.NEWBIE_BONUS);
  }

  private _onNewbieWelfarePanel(event: ActivityPanelEventData | undefined): void {
    const panel = event?.panelPayload;
    this._newbiePanel = panel && typeof panel === 'object' ? panel : null;
    this._applyNewbieGuide();
  }

  private _onNewbieRewardClaimed({ activityId, ackData }: ActivityRewardClaimedData): void {
    if (activityId !== ActivityId.NEWBIE_BONUS) return;
    const tasks = ackData?.tasks;
    if (this._newbiePanel && Array.isArray(tasks)) {
      this._newbiePanel = { ...this._newbiePanel, tasks };
      this._applyNewbieGuide();
    }
    this._fetchNewbieBonusDetail();
  }
}
