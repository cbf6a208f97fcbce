import type { Sample } from '../../framework/ui/Sample';
import { ActivityId, ActivityStatus } from '../def/ActivityDef';
import { answerList } from '../testing/answers';

export default {
  prepare: () =>
    answerList({
      [ActivityId.WEEKLY_CHECKIN]: ActivityStatus.CAN_CLAIM_REWARD,
      [ActivityId.LUCKY_SIGN]: ActivityStatus.FULLY_CLAIMED,
      [ActivityId.MEAL_CHECKIN]: ActivityStatus.PARTIALLY_CLAIMED,
      [ActivityId.SHARE_RED_PACKET]: ActivityStatus.PARTIALLY_CLAIMED,
      [ActivityId.DAILY_TASK]: ActivityStatus.CAN_CLAIM_REWARD,
      [ActivityId.LUCKY_WHEEL]: ActivityStatus.PARTIALLY_CLAIMED,
    }),
} satisfies Sample;
