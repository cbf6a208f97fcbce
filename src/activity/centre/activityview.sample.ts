import type { Sample } from '../../framework/ui/Sample';
import { ActivityId, ActivityStatus } from '../def/ActivityDef';
import { tasks } from '../daily/activity_dailytask_view.sample';
import { answerList, answerPanels } from '../testing/answers';

const packages = [10_000, 40_000, 120_000].map((coins, i) => ({ id: i + 1, purchased: false, vals: { 1000: coins } }));

export default {
  prepare() {
    answerList({
      [ActivityId.BANKRUPT_GIFT]: ActivityStatus.PARTIALLY_CLAIMED,
      [ActivityId.DAILY_TASK]: ActivityStatus.CAN_CLAIM_REWARD,
      [ActivityId.LUCKY_WHEEL]: ActivityStatus.PARTIALLY_CLAIMED,
      [ActivityId.INVITE_GIFT]: ActivityStatus.PARTIALLY_CLAIMED,
      [ActivityId.SPECIAL_GIFTPACK]: ActivityStatus.PARTIALLY_CLAIMED,
    });
    answerPanels({
      [ActivityId.DAILY_TASK]: { tasks },
      [ActivityId.SPECIAL_GIFTPACK]: { packages },
      [ActivityId.BANKRUPT_GIFT]: { active: true, packages, remaining_seconds: 5400 },
    });
  },
} satisfies Sample;
