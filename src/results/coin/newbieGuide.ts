import type { NewbieBonusPanel, NewbieTask } from '../../activity/def/panels';
import { WelfareDef } from '../../activity/def/WelfareDef';
import { time } from '../../framework/timer/ZorvTime';
import { Mgr } from '../../hall/Mgr';
import { itemsText } from '../../services/def/ItemDef';

type Panel = Partial<NewbieBonusPanel> | null;

/** Games after which a player needs no pointing. */
const GUIDED_GAMES = 3;
const LAST_DAY = 7;

/** What the new player's next task brings, in words; null when there is none. */
export function taskText(panel: Panel): string | null {
  const task = _firstOngoingTask(panel);
  if (!task) return null;
  const games = Math.max((task.goal || 0) - (task.progress || 0), 1);
  const reward = _formatTaskReward(task);
  const mission = WelfareDef.getMission(task.day, task.task_id);
  return reward ? `再${mission?.kind === 'win' ? '胡' : '玩'}${games}局即可获得${reward}` : (mission?.description ?? '');
}

/** Whether a finger points at the next game. */
export function isGuideNeeded(panel: Panel): boolean {
  if (!panel?.tasks?.length) return Mgr.newUserGuideMgr.isForceGuide;
  const first = panel.tasks.filter(task => task.day === 1);
  const played = first.filter(task => WelfareDef.getMission(task.day, task.task_id)?.kind === 'play');
  return first.length > 0 && Math.max(0, ...played.map(task => task.progress || 0)) < GUIDED_GAMES;
}

function _firstOngoingTask(panel: Panel): NewbieTask | undefined {
  const { day = 0, expire_at, tasks } = panel ?? {};
  const isOver = expire_at === 0 || (expire_at !== undefined && expire_at > 0 && expire_at * 1000 <= time.getCurrentServerTime());
  if (day < 1 || day > LAST_DAY || isOver || !WelfareDef.mahjongMissionByDay[day]) return undefined;
  return tasks?.find(task => task.day === day && !task.granted);
}

function _formatTaskReward({ rewards, points }: NewbieTask): string {
  return itemsText(rewards) || (points ? `${points}活跃分` : '');
}
