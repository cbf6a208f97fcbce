import { node, Sprite, Label, type Node } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { itemPicture } from '../../framework/helpers/pictures';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { sdkconst } from '../../framework/sdkconst';
import { dim, picture, progress, sheet, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { tabs } from '../../framework/ui/widgets/tabs';
import { formatRemainingTime } from '../../framework/timer/timeTexts';
import { GameString2GameType, GameType } from '../../services/def/GameDef';
import { getItemDisplayName } from '../../services/def/ItemDef';
import { ActivityWindow } from '../ActivityWindow';
import { ACTIVITY_REWARD_CLAIMED, ActivityId } from '../def/ActivityDef';
import type { NewbieBonusPanel } from '../def/panels';
import { toRewards } from '../rewards';
import { missionRow } from './MissionRow';

const DAYS = { day1: '第1天', day2: '第2天', day3: '第3天', day4: '第4天', day5: '第5天', day6: '第6天', day7: '第7天' } as const;
const LAST_DAY = 7;
const MOST_POINTS = 1000;
const BAR = { x: 126, y: 136, width: 690 };

const gift = <const N extends string>(name: N, points: number) =>
  node(name, { x: BAR.x + (points / MOST_POINTS - 0.5) * BAR.width, y: BAR.y }, [
    picture('ground', 'round_white.png', { y: 66, scale: 0.92, color: palette.ivoryDeep }),
    sprite('icon', {}, { y: 66, scale: 0.6 }),
    text('lbl_amount', '', { y: 29, bold: true, color: palette.redDeep, outline: { color: palette.ivory, width: 5 } }),
    text('at', String(points), { y: -26, color: palette.inkSoft }),
  ]);

const previewSlot = <const N extends string>(name: N) =>
  picture(name, 'row_ivory.png', { size: [190, 180] }, [
    sprite('award_icon', {}, { y: 22 }),
    text('lbl_desc', '', { y: -58, size: [176, 30], shrink: true, bold: true, color: palette.goldInk }),
  ]);

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [1120, 660], title: '新手福利' }, [
      text('pointsName', '活跃分', { x: -414, y: 216, color: palette.inkSoft }),
      text('lblhyf', '0', { x: -414, y: 172, family: 'title', fontSize: fontSize.title, color: palette.redDeep }),
      text('lbl_remain_time', '', { x: -402, y: 126, size: [290, 28], shrink: true, color: palette.inkSoft }),
      progress('progressBar', { x: BAR.x, y: BAR.y, size: [BAR.width, 20] }),
      text('most', '最高1000分', { x: BAR.x + BAR.width / 2, y: BAR.y - 26, color: palette.inkSoft }),
      gift('gift_100', 100),
      gift('gift_300', 300),
      gift('gift_500', 500),
      gift('gift_800', 800),
      tabs('dayToggleContainer', DAYS, { y: 38, tabSize: [142, 56], gap: 8 }),
      missionRow('task1', -52),
      missionRow('task2', -153),
      missionRow('task3', -254),
      node('task_preview', { y: -154, active: false }, [
        text('lbl_preview_title', '', { y: 122, fontSize: fontSize.lead, color: palette.ink }),
        row('slots', { y: -6, gap: 24 }, [previewSlot('award1'), previewSlot('award2'), previewSlot('award3'), previewSlot('award4')]),
      ]),
    ]),
  ]);

/** A new player's first seven days: tasks whose rewards come by themselves, and gifts for the points they bring. */
class NewUserWelfareView extends ActivityWindow<typeof tree, NewbieBonusPanel> {
  protected readonly activityId = ActivityId.NEWBIE_BONUS;

  private get rows() {
    return [this.parts.task1, this.parts.task2, this.parts.task3];
  }

  override addEvent(): void {
    super.addEvent();
    this.onPart(this.parts.dayToggleContainer, 'choose', (day: string) => this.showDay(Number(day.slice('day'.length))));
    for (const task of this.rows) this.onPart(task, 'go', goToPlay);
    this.listen(ACTIVITY_REWARD_CLAIMED, () => this.showPanel(this.panel));
  }

  protected override showPanel(panel: NewbieBonusPanel | null): void {
    const { lblhyf, progressBar, lbl_remain_time, dayToggleContainer, gift_100, gift_300, gift_500, gift_800 } = this.parts;
    const { points = 0, expire_at = 0, day = 1, milestones = [] } = panel ?? {};
    lblhyf.string = String(points);
    progressBar.progress = points / MOST_POINTS;
    const left = expire_at > 0 ? `剩余时间：${formatRemainingTime(expire_at * 1000)}` : '活动已结束';
    lbl_remain_time.string = panel ? left : '';
    [gift_100, gift_300, gift_500, gift_800].forEach((place, i) => {
      const [reward] = toRewards(milestones[i]?.rewards);
      if (reward) fillSlot(place, 'icon', itemPicture(reward.dtId), 'lbl_amount', `x${formatCoins(reward.cbMount)}`);
    });
    dayToggleContainer.chosen = `day${Math.min(Math.max(day, 1), LAST_DAY)}` as keyof typeof DAYS;
    this.showDay(day);
  }

  private showDay(day: number): void {
    const { panel, rows } = this;
    const tasks = panel?.tasks?.filter(task => task.day === day) ?? [];
    const isOver = panel !== null && !(panel.expire_at > 0);
    const today = isOver ? LAST_DAY + 1 : (panel?.day ?? 1);
    const isAhead = panel !== null && day > today;
    rows.forEach((task, i) => {
      task.node.active = !isAhead && !!tasks[i];
      if (tasks[i]) task.fill({ ...tasks[i], today });
    });
    this.parts.task_preview.active = isAhead;
    if (isAhead) this.preview(day, tasks.slice(0, rows.length));
  }

  private preview(day: number, tasks: NewbieBonusPanel['tasks']): void {
    const { lbl_preview_title, award1, award2, award3, award4 } = this.parts;
    lbl_preview_title.string = `第${day}天开启任务，先来看看奖励`;
    [award1, award2, award3].forEach(({ node: slot }, i) => {
      const [reward] = toRewards(tasks[i]?.rewards);
      slot.active = !!reward;
      if (reward)
        fillSlot(slot, 'award_icon', itemPicture(reward.dtId), 'lbl_desc', `${getItemDisplayName(reward.dtId)}x${reward.cbMount}`);
    });
    const points = tasks.reduce((sum, task) => sum + (task.points || 0), 0);
    fillSlot(award4.node, 'award_icon', 'icon_points.png', 'lbl_desc', `活跃分x${points}`);
  }
}

function fillSlot(slot: Node, icon: string, file: string, label: string, words: string): void {
  slot.getChildByName(icon)!.getComponent(Sprite)!.setSFAsyncEx(file);
  slot.getChildByName(label)!.getComponent(Label)!.string = words;
}

/** To the game that the player likes best. */
const goToPlay = () => UIUtil.showProductView(GameString2GameType[sdkconst.userinfo.mainGameType] ?? GameType.MJDZ);

export default view('newUserWelfareView', NewUserWelfareView, tree);
