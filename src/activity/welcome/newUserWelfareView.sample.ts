import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { mahjongMissionByDay } from '../def/WelfareDef';
import { answerPanels } from '../testing/answers';

const at = (day: number) => ({
  prepare() {
    const tasks = Object.values(mahjongMissionByDay).flatMap((missions, i) =>
      missions.map(({ id, goal }, place) => {
        const progress = i + 1 < day ? [goal, goal, 2][place]! : i + 1 === day ? [goal, 1, 1][place]! : 0;
        const rewards = { 1000: [200, 300, 500][place]! };
        return { day: i + 1, task_id: id, goal, progress, granted: progress >= goal, rewards, points: [30, 40, 70][place]! };
      }),
    );
    const milestones = [{ 1000: 1000 }, { 1000: 3000 }, { 1001: 10 }, { 1001: 30 }].map(rewards => ({ rewards }));
    answerPanels({ [ActivityId.NEWBIE_BONUS]: { day, points: day * 70, expire_at: Date.now() / 1000 + 300_000, tasks, milestones } });
  },
});

export default { ...at(3), states: { first: at(1) } } satisfies Sample;
