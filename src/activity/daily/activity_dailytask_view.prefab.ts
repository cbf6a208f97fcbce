import { dim, sheet, text } from '../../framework/ui/kit';
import { emptyNote } from '../../framework/ui/pageScreen';
import { palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { list } from '../../framework/ui/widgets/list';
import { ActivityId } from '../def/ActivityDef';
import type { DailyTaskPanel, DailyTaskRecord } from '../def/panels';
import { RewardWindow } from '../RewardWindow';
import { dailyTaskItem, isDone } from './DailyTaskItem';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [980, 600], title: '每日任务' }, [
      text('hint', '每天都有任务，记得领取奖励', { y: 198, color: palette.inkSoft }),
      list('tasks', { size: [920, 450], y: -46, row: dailyTaskItem, lanes: 1, gap: 10 }),
      emptyNote('empty', '今天没有任务，明天再来看看', { y: -30, active: false }, palette.inkSoft),
    ]),
  ]);

/** What waits to be collected comes first, what has been collected last. */
const rankOf = (task: DailyTaskRecord) => (task.claimed ? 2 : isDone(task) ? 0 : 1);

class activityDailyTaskView extends RewardWindow<typeof tree, DailyTaskPanel> {
  protected readonly activityId = ActivityId.DAILY_TASK;

  protected override panelAfter(answer: DailyTaskPanel): DailyTaskPanel | null {
    return Array.isArray(answer.tasks) ? answer : null;
  }

  protected override showPanel(panel: DailyTaskPanel | null): void {
    const tasks = panel?.tasks ?? [];
    this.parts.tasks.setRecords([...tasks].sort((a, b) => rankOf(a) - rankOf(b)));
    this.parts.empty.active = panel !== null && tasks.length === 0;
  }
}

export default view('activity_dailytask_view', activityDailyTaskView, tree);
