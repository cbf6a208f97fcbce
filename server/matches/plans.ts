import { EnumItem } from '../../src/services/def/ItemDef';

/** How a round is played: "swiss" ranks all tables together, "knockout" drops who has no points left, "fix_score" adds up the hands of one table. */
type RoundFormat = 'swiss' | 'knockout' | 'fix_score';

export interface Round {
  format: RoundFormat;
  /** Players who go on. */
  count: number;
  /** Hands of the round, the most there can be in a knockout. */
  games: number;
}

export interface Prize {
  /** Best and worst rank that gets it. */
  from: number;
  to: number;
  items: Record<number, number>;
}

export interface TournamentPlan {
  players: number;
  /** Seconds from one start to the next; left out, the tournament begins as soon as all places are taken. */
  period?: number;
  rounds: readonly Round[];
  prizes: readonly Prize[];
}

function prize(from: number, to: number, coins: number, sycee: number, balls: number, exp: number, decoration?: EnumItem): Prize {
  const items = { [EnumItem.COIN]: coins, [EnumItem.SYCEE]: sycee, [EnumItem.DRAGONBALL]: balls, [EnumItem.EXP]: exp };
  if (decoration) Object.assign(items, { [decoration]: 1 });
  return { from, to, items: Object.fromEntries(Object.entries(items).filter(([, amount]) => amount > 0)) };
}

/** Begins at fixed times. In the second round the two best of the first have a bye. */
export const SCHEDULED: TournamentPlan = {
  players: 16,
  period: 120,
  rounds: [
    { format: 'swiss', count: 10, games: 1 },
    { format: 'swiss', count: 4, games: 1 },
    { format: 'fix_score', count: 1, games: 1 },
  ],
  prizes: [
    prize(1, 1, 20_000, 50, 20, 200, EnumItem.DECO_1),
    prize(2, 2, 10_000, 20, 10, 120),
    prize(3, 3, 6_000, 10, 0, 80),
    prize(4, 10, 2_000, 0, 0, 40),
  ],
};

export const ELIMINATION: TournamentPlan = {
  players: 12,
  rounds: [
    { format: 'knockout', count: 4, games: 3 },
    { format: 'fix_score', count: 1, games: 2 },
  ],
  prizes: [prize(1, 1, 12_000, 30, 15, 150), prize(2, 2, 6_000, 10, 0, 80), prize(3, 3, 3_000, 0, 0, 50), prize(4, 4, 1_000, 0, 0, 30)],
};

export const prizeOf = (prizes: readonly Prize[], rank: number) => prizes.find(({ from, to }) => from <= rank && rank <= to)?.items ?? {};

const FORMAT_TEXTS: Record<RoundFormat, (round: Round) => string> = {
  swiss: ({ games, count }) => `瑞士移位，每桌${games}局，全场按积分排名，前${count}名晋级`,
  knockout: ({ games, count }) => `打立出局，积分输光即淘汰，底分逐局提高，最多${games}局，前${count}名晋级`,
  fix_score: ({ games }) => `定局积分，共${games}局，按积分决出名次`,
};

/** The rules as the sign-up window shows them; it says itself how many players a match without a time waits for. */
export function describePlan({ players, period, rounds }: TournamentPlan): string {
  return [
    `${period ? `${players}人参赛，` : ''}共${rounds.length}轮，每轮积分重新计算。`,
    ...rounds.map((round, index) => `第${index + 1}轮：${FORMAT_TEXTS[round.format](round)}。`),
    '积分相同时，此前名次高者在前。',
    '人数不是4的倍数时，排名靠前的选手轮空。',
    period ? `每${period / 60}分钟一场，开赛前可随时取消报名。` : '开赛前可随时取消报名。',
  ].join('\n');
}
