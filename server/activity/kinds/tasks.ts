import { ActivityId, ActivityStatus } from '../../../src/activity/def/ActivityDef';
import { startOfDay } from '../../../src/activity/def/gameDay';
import { mahjongMissionByDay } from '../../../src/activity/def/WelfareDef';
import { EnumItem } from '../../../src/services/def/ItemDef';
import { type Activity, addItems, type Items, nothingToClaim } from '../Activity';

interface TaskDay {
  play: number;
  win: number;
  share: number;
  claimed: number[];
}

const task = (task_id: number, kind: 'play' | 'win' | 'share', target: number, name: string, coins: number, more: Items = {}) => ({
  task_id,
  kind,
  target,
  name,
  rewards: { [EnumItem.COIN]: coins, ...more },
});
/** The long task is the way to a bag of rice: ten days bring one. */
const TASKS = [
  task(1, 'play', 3, '打完3局', 200),
  task(2, 'win', 2, '胡牌2局', 300),
  task(3, 'play', 10, '打完10局', 800, { [EnumItem.RICE_GRAIN]: 100 }),
  task(4, 'share', 1, '分享游戏给好友', 200),
];

export const dailyTask: Activity<TaskDay> = {
  id: ActivityId.DAILY_TASK,
  name: '每日任务',
  wire: 'DailyTask',
  renewed: 'daily',
  begin: () => ({ play: 0, win: 0, share: 0, claimed: [] }),
  status({ state }) {
    if (state.claimed.length === TASKS.length) return ActivityStatus.FULLY_CLAIMED;
    const waits = TASKS.some(({ task_id, kind, target }) => state[kind] >= target && !state.claimed.includes(task_id));
    return waits ? ActivityStatus.CAN_CLAIM_REWARD : ActivityStatus.PARTIALLY_CLAIMED;
  },
  panel: ({ state }) => ({
    tasks: TASKS.map(({ kind, ...entry }) => ({
      ...entry,
      progress: Math.min(state[kind], entry.target),
      claimed: state.claimed.includes(entry.task_id),
    })),
  }),
  claims: {
    'cproto.DailyTaskRewardReq'({ state }, { task_id }) {
      const wanted = TASKS.find(entry => entry.task_id === task_id);
      if (!wanted || state[wanted.kind] < wanted.target) throw nothingToClaim('任务还没有完成');
      if (state.claimed.includes(wanted.task_id)) throw nothingToClaim('奖励已领取');
      state.claimed.push(wanted.task_id);
      return wanted.rewards;
    },
  },
  handPlayed({ state }, { won }) {
    state.play++;
    if (won) state.win++;
  },
  shared: ({ state }) => void state.share++,
};

interface NewPlayer {
  firstDay: number;
  /** Hands played and won on `countedDay`; every day begins at 0. */
  countedDay: number;
  play: number;
  win: number;
  /** Missions whose reward was given. */
  granted: number[];
  /** How far the missions of days gone by had come. */
  progress: Record<number, number>;
  points: number;
}

const WELFARE_DAYS = 7;
/** By place among a day's three missions. */
const MISSION_REWARDS = [
  { coins: 200, points: 30 },
  { coins: 300, points: 40 },
  { coins: 500, points: 70 },
];
/** The last mission of all brings 20 more, which makes 1000. */
const pointsOf = (id: number, place: number) => MISSION_REWARDS[place]!.points + (id === WELFARE_DAYS * MISSION_REWARDS.length ? 20 : 0);
const MILESTONES: { points: number; rewards: Items }[] = [
  { points: 100, rewards: { [EnumItem.COIN]: 1000 } },
  { points: 300, rewards: { [EnumItem.COIN]: 3000 } },
  { points: 500, rewards: { [EnumItem.SYCEE]: 10 } },
  { points: 800, rewards: { [EnumItem.SYCEE]: 30 } },
];

const welfareDay = (state: NewPlayer, day: number) => day - state.firstDay + 1;
const welfareEnd = (state: NewPlayer) => startOfDay(state.firstDay + WELFARE_DAYS);

/** Three missions on each of a new player's first days. Their rewards come by themselves. */
export const newbieBonus: Activity<NewPlayer> = {
  id: ActivityId.NEWBIE_BONUS,
  name: '新手福利',
  wire: 'NewbieBonus',
  begin: day => ({ firstDay: day, countedDay: day, play: 0, win: 0, granted: [], progress: {}, points: 0 }),
  status: ({ state, day }) => (welfareDay(state, day) <= WELFARE_DAYS ? ActivityStatus.PARTIALLY_CLAIMED : ActivityStatus.NOT_ACTIVATED),
  endsAt: ({ state }) => welfareEnd(state),
  panel: ({ state, day }) => ({
    day: Math.min(welfareDay(state, day), WELFARE_DAYS),
    points: state.points,
    expire_at: welfareDay(state, day) > WELFARE_DAYS ? 0 : welfareEnd(state) / 1000,
    tasks: Object.entries(mahjongMissionByDay).flatMap(([missionDay, missions]) =>
      missions.map(({ id, goal }, place) => ({
        day: Number(missionDay),
        task_id: id,
        progress: state.progress[id] ?? 0,
        goal,
        granted: state.granted.includes(id),
        rewards: { [EnumItem.COIN]: MISSION_REWARDS[place]!.coins },
        points: pointsOf(id, place),
      })),
    ),
    milestones: MILESTONES.map(({ rewards }) => ({ rewards })),
  }),
  handPlayed({ state, day }, { won }) {
    if (state.countedDay !== day) Object.assign(state, { countedDay: day, play: 0, win: 0 });
    state.play++;
    if (won) state.win++;
    const earned: Items = {};
    for (const [place, { id, kind, goal }] of (mahjongMissionByDay[welfareDay(state, day)] ?? []).entries()) {
      state.progress[id] = Math.min(state[kind], goal);
      if (state[kind] < goal || state.granted.includes(id)) continue;
      const points = pointsOf(id, place);
      state.granted.push(id);
      addItems(earned, { [EnumItem.COIN]: MISSION_REWARDS[place]!.coins });
      for (const gift of MILESTONES) {
        if (state.points < gift.points && state.points + points >= gift.points) addItems(earned, gift.rewards);
      }
      state.points += points;
    }
    return earned;
  },
};
