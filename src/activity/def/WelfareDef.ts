export interface Mission {
  /** Counts on over all days, from 1. */
  id: number;
  description: string;
  /** What has to be done, and how often. */
  kind: 'play' | 'win';
  goal: number;
}

const TEXT = { play: '完成任意麻将玩法对局', win: '完成任意麻将玩法胡牌' };

/** The three missions of each of a new player's seven days. */
const DAYS: [kind: Mission['kind'], goal: number][][] = [
  [['play', 1], ['play', 3], ['play', 5]],
  [['play', 2], ['win', 1], ['play', 5]],
  [['play', 3], ['play', 5], ['play', 10]],
  [['play', 2], ['win', 1], ['play', 5]],
  [['play', 3], ['play', 5], ['play', 10]],
  [['play', 2], ['win', 1], ['play', 5]],
  [['play', 3], ['play', 5], ['play', 10]],
]; // prettier-ignore

/** By day, from 1. */
export const mahjongMissionByDay: Record<number, Mission[]> = Object.fromEntries(
  DAYS.map((missions, day) => [
    day + 1,
    missions.map(([kind, goal], index) => ({ id: day * 3 + index + 1, description: `${TEXT[kind]}${goal}局`, kind, goal })),
  ]),
);

export const getMission = (day: number, id: number): Mission | undefined => mahjongMissionByDay[day]?.find(mission => mission.id === id);

/** Empty when the day has no such mission. */
export const getMissionDescription = (day: number, id: number): string => getMission(day, id)?.description ?? '';

export const WelfareDef = { mahjongMissionByDay, getMission, getMissionDescription };
