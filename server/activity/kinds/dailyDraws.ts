import { ActivityId, ActivityStatus } from '../../../src/activity/def/ActivityDef';
import { MEAL_COINS, mealPeriodAt } from '../../../src/activity/def/gameDay';
import { EnumItem } from '../../../src/services/def/ItemDef';
import { type Activity, type Items, nothingToClaim, pick } from '../Activity';

const DRAWS_A_DAY = 3;
const DRAWS = [
  { coins: 88, weight: 50 },
  { coins: 188, weight: 30 },
  { coins: 388, weight: 15 },
  { coins: 888, weight: 5 },
];

/** The first draw of a day is free, the others follow a video. */
export const luckySign: Activity<{ count: number }> = {
  id: ActivityId.LUCKY_SIGN,
  name: '幸运抽签',
  wire: 'Lucky',
  renewed: 'daily',
  begin: () => ({ count: 0 }),
  status({ state: { count } }) {
    if (count === 0) return ActivityStatus.CAN_CLAIM_REWARD;
    return count < DRAWS_A_DAY ? ActivityStatus.PARTIALLY_CLAIMED : ActivityStatus.FULLY_CLAIMED;
  },
  panel: ({ state: { count } }) => ({
    count,
    left_count: DRAWS_A_DAY - count,
    next_action: count === 0 ? 'free' : count < DRAWS_A_DAY ? 'video' : '',
  }),
  claims: {
    'cproto.LuckyReq'({ state, random }, { action }) {
      if (state.count >= DRAWS_A_DAY) throw nothingToClaim('今日抽签次数已用完');
      if (action !== (state.count === 0 ? 'free' : 'video')) throw nothingToClaim('今日免费抽签已用完');
      state.count++;
      return { [EnumItem.COIN]: pick(DRAWS, random).coins };
    },
  },
};

export const mealCheckin: Activity<{ lunch: number; dinner: number }> = {
  id: ActivityId.MEAL_CHECKIN,
  name: '饭点打卡',
  wire: 'Mealtime',
  renewed: 'daily',
  begin: () => ({ lunch: 0, dinner: 0 }),
  status({ state, now }) {
    const meal = mealPeriodAt(now);
    if (meal !== 'none' && !state[meal]) return ActivityStatus.CAN_CLAIM_REWARD;
    return state.lunch && state.dinner ? ActivityStatus.FULLY_CLAIMED : ActivityStatus.PARTIALLY_CLAIMED;
  },
  panel: ({ state: { lunch, dinner } }) => ({ lunch, dinner }),
  claims: {
    'cproto.MealtimeReq'({ state, now }, { action }) {
      const meal = mealPeriodAt(now);
      if (meal === 'none' || action !== meal) throw nothingToClaim('当前不在饭点时间内');
      if (state[meal]) throw nothingToClaim(meal === 'lunch' ? '今日午间已打卡' : '今日晚间已打卡');
      state[meal] = 1;
      return { [EnumItem.COIN]: MEAL_COINS };
    },
  },
};

const GOAL = 5;
const MOST_RECORDS = 20;
const coins = (count: number, weight: number) => ({ items: { [EnumItem.COIN]: count }, weight });
const sycee = (count: number, weight: number) => ({ items: { [EnumItem.SYCEE]: count }, weight });
/** The cells in their order on the wheel. */
const WHEEL = [
  { items: { [EnumItem.JD_CARD_1]: 1 }, weight: 1 },
  sycee(30, 2),
  sycee(15, 5),
  sycee(10, 10),
  coins(88, 12),
  coins(68, 15),
  coins(38, 25),
  coins(18, 30),
];

/** Enough hands earn a turn of the wheel, a video earns another one. */
export function luckyWheel(): Activity<{ hands: number; match: number; video: number }> {
  const records: { nickname: string; items: Items }[] = [];
  return {
    id: ActivityId.LUCKY_WHEEL,
    name: '幸运转盘',
    wire: 'Engage',
    renewed: 'daily',
    begin: () => ({ hands: 0, match: 0, video: 0 }),
    status({ state }) {
      if (state.hands >= GOAL && !state.match) return ActivityStatus.CAN_CLAIM_REWARD;
      return state.match && state.video ? ActivityStatus.FULLY_CLAIMED : ActivityStatus.PARTIALLY_CLAIMED;
    },
    panel: ({ state: { hands, match, video } }) => ({
      wheel: WHEEL.map(({ items }) => ({ items })),
      prize_records: records,
      goal: GOAL,
      cur_count: hands,
      match_rem: match,
      video_rem: video,
    }),
    claims: {
      'cproto.EngageRewardReq'({ player, state, random }, { action }) {
        const turn = action === 'wheel' ? 'match' : 'video';
        if (state.hands < GOAL) throw nothingToClaim(`再完成${GOAL - state.hands}局对局即可抽奖`);
        if (state[turn] || (turn === 'video' && (action !== 'video' || !state.match))) throw nothingToClaim('没有可用的抽奖机会');
        state[turn] = 1;
        const { items } = pick(WHEEL, random);
        records.unshift({ nickname: player.nickname, items });
        records.length = Math.min(records.length, MOST_RECORDS);
        return items;
      },
    },
    handPlayed: ({ state }) => void state.hands++,
  };
}
