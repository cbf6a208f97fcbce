import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { answerPanels, offerVideos } from '../testing/answers';

const week = (signed: number, isTodaySigned: boolean, milestone_mask: number) => ({
  prepare() {
    if (isTodaySigned) offerVideos();
    const today_weekday = signed + (isTodaySigned ? 0 : 1);
    const days = Array.from({ length: 7 }, (_, i) => ({ base: i < signed ? 1 : 0, video: 0, recharge: 0 }));
    answerPanels({ [ActivityId.WEEKLY_CHECKIN]: { today_weekday, days, milestone_mask, signed_days: signed } });
  },
});

export default { ...week(3, false, 1), states: { signed: week(6, true, 7), fresh: week(0, false, 0) } } satisfies Sample;
