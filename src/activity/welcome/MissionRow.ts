import { node, type Tree } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { itemPicture } from '../../framework/helpers/pictures';
import { BaseView } from '../../framework/ui/BaseView';
import { button, picture, progress, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { getMissionDescription } from '../def/WelfareDef';
import type { NewbieTask } from '../def/panels';
import { toRewards } from '../rewards';

const [WIDTH, HEIGHT] = [1040, 92];

const tree = () =>
  node('task', { size: [WIDTH, HEIGHT] }, [
    picture('ground', 'row_ivory.png', { size: [WIDTH, HEIGHT] }),
    text('lbltitle', '', { x: -494, y: 18, align: 'left', size: [400, 34], fontSize: fontSize.lead, bold: true, color: palette.ink }),
    progress('progressBar', { x: -334, y: -22, size: [320, 18] }),
    text('lblprogress', '', { x: -160, y: -22, align: 'left', color: palette.inkSoft }),
    sprite('icon', {}, { x: 0, scale: 0.66 }),
    text('lblcount', '', { x: 32, align: 'left', bold: true, color: palette.goldInk }),
    picture('pointsIcon', 'icon_points.png', { x: 134, scale: 0.8 }),
    text('lblpoints', '', { x: 158, align: 'left', bold: true, color: palette.jadeDeep }),
    text('btnywc', '已完成', { x: 424, family: 'title', fontSize: fontSize.lead, color: palette.jadeDeep }),
    text('btnygq', '已过期', { x: 424, family: 'title', fontSize: fontSize.lead, color: palette.inkSoft }),
    button('btnqwc', '去完成', { x: 424, size: [160, 62], fontSize: fontSize.lead }),
  ]);

export interface Mission extends NewbieTask {
  /** The player's day of the welfare. */
  today: number;
}

/** A new player's task. Emits 'go' on its node. */
class MissionRow extends BaseView<typeof tree, Mission> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.btnqwc, () => this.node.emit('go'));
  }

  override show(mission: Mission | undefined): void {
    if (!mission) return;
    const { lbltitle, progressBar, lblprogress, icon, lblcount, lblpoints, btnywc, btnygq, btnqwc } = this.parts;
    const { day, task_id, progress: done = 0, goal = 0, granted, rewards, points = 0, today } = mission;
    lbltitle.string = getMissionDescription(day, task_id);
    progressBar.progress = done / (goal || 1);
    lblprogress.string = `${done}/${goal}`;
    btnqwc.node.active = day === today && !granted;
    btnywc.node.active = !!granted;
    btnygq.node.active = day < today && !granted;
    const [reward] = toRewards(rewards);
    icon.node.active = lblcount.node.active = !!reward;
    if (reward) icon.setSFAsyncEx(itemPicture(reward.dtId));
    lblcount.string = `x${formatCoins(reward?.cbMount ?? 0)}`;
    lblpoints.string = `x${points}`;
  }

  fill(mission: Mission): void {
    this.setData(mission);
    this.show(mission);
  }
}

export const missionRow = <const N extends string>(name: N, y: number) =>
  alive(MissionRow, Object.assign(tree(), { name, y }) as Tree as Tree<N>);
