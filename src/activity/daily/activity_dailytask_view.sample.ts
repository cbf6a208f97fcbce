import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels } from '../testing/answers';

const task = (task_id: number, name: string, progress: number, target: number, rewards: object, claimed = false) => ({
  task_id,
  name,
  progress,
  target,
  rewards,
  claimed,
});

export const tasks = [
  task(1, '打完3局', 3, 3, { 1000: 200 }, true),
  task(2, '胡牌2局', 2, 2, { 1000: 300, 1001: 2 }),
  task(3, '打完10局', 4, 10, { 1000: 800, 2004: 100 }),
  task(4, '分享游戏给好友', 0, 1, { 1000: 200 }),
];

const showing = (panel: object) => ({ prepare: () => answerPanels({ [ActivityId.DAILY_TASK]: panel }) });

export default { ...showing({ tasks }), states: { empty: showing({ tasks: [] }) } } satisfies Sample;
