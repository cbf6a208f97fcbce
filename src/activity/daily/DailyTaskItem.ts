import { node } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { openWindow } from '../../framework/helpers/openWindow';
import { itemPicture } from '../../framework/helpers/pictures';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { button, picture, progress, setUsable, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { typedRequest } from '../../network/ReqEnvelope';
import { GameType } from '../../services/def/GameDef';
import { ActivityDataService } from '../ActivityDataService';
import { ActivityId } from '../def/ActivityDef';
import type { DailyTaskRecord } from '../def/panels';
import { toRewards } from '../rewards';
import { ANSWER_TIMEOUT } from '../RewardWindow';

const [WIDTH, HEIGHT] = [900, 104];

const award = <const I extends string, const L extends string>(icon: I, label: L, x: number) =>
  node('award', { x }, [
    sprite(icon, {}, { y: 12, scale: 0.62 }),
    text(label, '', { y: -32, size: [104, 26], shrink: true, bold: true, color: palette.goldInk }),
  ]);

const tree = () =>
  node('dailyTaskItem', { size: [WIDTH, HEIGHT] }, [
    picture('ground', 'row_ivory.png', { size: [WIDTH, HEIGHT] }),
    text('lblName', '', { x: -424, y: 20, align: 'left', fontSize: fontSize.lead, bold: true, color: palette.ink }),
    progress('progressBar', { x: -264, y: -22, size: [320, 20] }),
    text('lblProgress', '', { x: -90, y: -22, align: 'left', color: palette.inkSoft }),
    award('awardIcon1', 'lblAward1', 40),
    award('awardIcon2', 'lblAward2', 130),
    award('awardIcon3', 'lblAward3', 220),
    button('btn_get', '领取', { kind: 'red', x: 350, size: [168, 64], fontSize: fontSize.lead }),
    button('btn_qwc', '去完成', { x: 350, size: [168, 64], fontSize: fontSize.lead }),
    text('btn_ylq', '已领取', { x: 350, family: 'title', fontSize: fontSize.lead, color: palette.jadeDeep }),
  ]);

export const isDone = ({ progress: done = 0, target = 0 }: DailyTaskRecord): boolean => done >= target;

/** A task of the day. */
class DailyTaskItem extends BaseView<typeof tree, DailyTaskRecord> {
  private isClaiming = false;

  private get slots() {
    const { awardIcon1, awardIcon2, awardIcon3, lblAward1, lblAward2, lblAward3 } = this.parts;
    return [[awardIcon1, lblAward1], [awardIcon2, lblAward2], [awardIcon3, lblAward3]] as const; // prettier-ignore
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.btn_get, this.claim);
    this.tap(this.parts.btn_qwc, this.go);
  }

  override setData(task: DailyTaskRecord): void {
    super.setData(task);
    this.isClaiming = false;
  }

  override show(task: DailyTaskRecord): void {
    const { lblName, btn_get, btn_qwc, btn_ylq, progressBar, lblProgress } = this.parts;
    const { name, progress: done = 0, target = 0, claimed = false, rewards } = task;
    lblName.string = name;
    btn_get.node.active = isDone(task) && !claimed;
    btn_qwc.node.active = !isDone(task) && !claimed;
    btn_ylq.node.active = claimed;
    setUsable(btn_get, !this.isClaiming);
    progressBar.progress = done / (target || 1);
    lblProgress.string = `${done}/${target}`;
    const items = toRewards(rewards);
    this.slots.forEach(([icon, label], i) => {
      const item = items[i];
      icon.node.parent!.active = !!item;
      if (!item) return;
      icon.setSFAsyncEx(itemPicture(item.dtId));
      label.string = `x${formatCoins(item.cbMount)}`;
    });
  }

  private claim(): void {
    if (this.isClaiming || this._data.claimed) return;
    this.setClaiming(true);
    sdkconst.timer.once(ANSWER_TIMEOUT, this, this.setClaiming, [false]);
    const request = typedRequest(ApiMsgEnum.DailyTaskRewardReq, { task_id: this._data.task_id });
    ActivityDataService.getInstance().requestActivityReward(ActivityId.DAILY_TASK, request);
  }

  private setClaiming(isClaiming: boolean): void {
    this.isClaiming = isClaiming;
    setUsable(this.parts.btn_get, !isClaiming);
  }

  private go(): void {
    if (this._data.name.includes('分享')) openWindow('welfare_red_pocket.prefab');
    else UIUtil.showProductView(GameType.MJHZXL);
  }
}

export const dailyTaskItem = () => alive(DailyTaskItem, tree());
