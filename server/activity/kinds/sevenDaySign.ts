import { ActivityId, ActivityStatus } from '../../../src/activity/def/ActivityDef';
import { weekdayOf } from '../../../src/activity/def/gameDay';
import { SIGN_MILESTONES, SIGN_REWARDS } from '../../../src/activity/def/SevenSignDef';
import { type Activity, addItems, type Items, nothingToClaim } from '../Activity';

interface SignedDay {
  base: number;
  video: number;
  /** 1: the player has paid for something that day and may claim once more; 2: he has. */
  recharge: number;
}

interface SignedWeek {
  days: SignedDay[];
  /** Boxes that were opened, one bit each. */
  mask: number;
}

const signedDays = ({ days }: SignedWeek) => days.filter(day => day.base).length;
const openBox = (week: SignedWeek) => SIGN_MILESTONES.findIndex(({ days }, bit) => !(week.mask & (1 << bit)) && signedDays(week) >= days);

function takeBox(week: SignedWeek, box: number): Items {
  week.mask |= 1 << box;
  return SIGN_MILESTONES[box]!.reward;
}

/** What purchases have earned on the first days of the week and nobody has collected. */
function takePurchased({ days }: SignedWeek, count: number): Items {
  const items: Items = {};
  days.slice(0, count).forEach((signed, place) => {
    if (signed.recharge !== 1) return;
    signed.recharge = 2;
    addItems(items, SIGN_REWARDS[place]!);
  });
  return items;
}

export const sevenDaySign: Activity<SignedWeek> = {
  id: ActivityId.WEEKLY_CHECKIN,
  name: '七日签到',
  wire: 'SevenSign',
  renewed: 'weekly',
  answersWithPanel: true,
  overdue: ({ state, day }) => takePurchased(state, weekdayOf(day) - 1),
  leftover(week) {
    const boxes = takePurchased(week, week.days.length);
    for (let box = openBox(week); box >= 0; box = openBox(week)) addItems(boxes, takeBox(week, box));
    return boxes;
  },
  begin: () => ({ days: SIGN_REWARDS.map(() => ({ base: 0, video: 0, recharge: 0 })), mask: 0 }),
  status({ state, day }) {
    const today = state.days[weekdayOf(day) - 1]!;
    if (!today.base || today.recharge === 1 || openBox(state) >= 0) return ActivityStatus.CAN_CLAIM_REWARD;
    return today.video ? ActivityStatus.FULLY_CLAIMED : ActivityStatus.PARTIALLY_CLAIMED;
  },
  panel: ({ state, day }) => ({
    today_weekday: weekdayOf(day),
    days: state.days.map(({ base, video, recharge }) => ({ base, video, recharge: recharge === 1 ? 1 : 0 })),
    milestone_mask: state.mask,
    signed_days: signedDays(state),
  }),
  claims: {
    'cproto.SevenSignRewardReq'({ state, day }, fields) {
      if (fields.action === 'milestone') {
        const box = openBox(state);
        if (box < 0) throw nothingToClaim('累计签到天数不足，无法领取里程碑奖励');
        return takeBox(state, box);
      }
      const weekday = weekdayOf(day);
      if (fields.day !== weekday) throw nothingToClaim('只能领取今天的签到奖励');
      const today = state.days[weekday - 1]!;
      if (fields.action === 'base' && !today.base) today.base = 1;
      else if (fields.action === 'video' && today.base && !today.video) today.video = 1;
      else if (fields.action === 'recharge' && today.recharge === 1) today.recharge = 2;
      else throw nothingToClaim('今日奖励已领取');
      return SIGN_REWARDS[weekday - 1]!;
    },
  },
  paid({ state, day }) {
    const today = state.days[weekdayOf(day) - 1]!;
    today.recharge ||= 1;
  },
};
