import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels, offerVideos } from '../testing/answers';

/** Up to the day `passed`, but for the one that the player has missed. */
const week = (passed: number, isTodaySigned: boolean, milestone_mask: number, missed = 0, recharge = 0) => ({
  prepare() {
    if (isTodaySigned) offerVideos();
    const today_weekday = passed + (isTodaySigned ? 0 : 1);
    const days = Array.from({ length: 7 }, (_, i) => ({
      base: i < passed && i + 1 !== missed ? 1 : 0,
      video: 0,
      recharge: i + 1 === passed ? recharge : 0,
    }));
    answerPanels({
      [ActivityId.WEEKLY_CHECKIN]: { today_weekday, days, milestone_mask, signed_days: days.filter(({ base }) => base).length },
    });
  },
});

export default {
  ...week(4, false, 1, 2),
  states: { signed: week(6, true, 7), fresh: week(0, false, 0), purchased: week(3, true, 3, 0, 1) },
} satisfies Sample;
