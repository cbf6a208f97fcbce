import type { Sample } from '../../framework/ui/Sample';
import { ActivityId } from '../def/ActivityDef';
import { WelfareCfg } from '../WelfareCfg';
import { answerPanels, offerVideos } from '../testing/answers';

const at = (period: 'lunch' | 'dinner' | 'none', lunch: number, dinner: number) => ({
  prepare() {
    if (period === 'lunch') offerVideos();
    WelfareCfg.getCurrentMealPeriod = () => period;
    answerPanels({ [ActivityId.MEAL_CHECKIN]: { lunch, dinner } });
  },
});

export default { ...at('dinner', 1, 0), states: { closed: at('none', 0, 0), lunch: at('lunch', 0, 0) } } satisfies Sample;
