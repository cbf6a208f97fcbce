import { ActivityDataService } from '../../activity/ActivityDataService';
import { ActivityId } from '../../activity/def/ActivityDef';
import { sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';
import { sampleHand } from '../testing/sampleHand';
import { loseAll, sampleMatch } from '../testing/sampleTable';

const levels = [3, 6, 10].map(cond => ({ cond, bonus: { 1000: cond * 500 } }));
const played = (cond: number) => ({ bonus_type: 'fixed', cond, bonus: {}, next_bonus: { 1000: 3000, 1003: 2 }, bonus_levels: levels });

/** The server tells how far the user has come with a newcomer's tasks. */
function tellTasks(): void {
  const tasks = [{ day: 1, task_id: 1, progress: 1, goal: 3, granted: false, rewards: { 1000: 3000 }, points: 0 }];
  sdkconst.msgCenter.notify(ActivityDataService.getActPanelAckEventForActivity(ActivityId.NEWBIE_BONUS), {
    panelPayload: { day: 1, tasks },
  });
}

export default {
  prepare: () => sampleHand({ bonus: played(4) }),
  states: {
    loss: { prepare: () => sampleHand({ names: ['老白茶', '阿榕', '雨巷', '三万先生'], own: 1, bonus: played(5) }) },
    broke: {
      prepare: () => {
        sampleHand({ own: 3, bonus: played(1) });
        loseAll();
      },
      play: tellTasks,
    },
    newcomer: { prepare: () => sampleHand({ bonus: played(1) }), play: tellTasks },
    drawn: { prepare: () => sampleHand({ isDrawn: true, bonus: played(4) }) },
    earned: { prepare: () => sampleHand({ bonus: { bonus_type: 'streak', cond: 3, bonus: { 1000: 2000, 1001: 5, 1005: 20 } } }) },
    empty: { prepare: () => void sampleMatch() },
    /** Four kongs, many fans, names and sums as long as they get. */
    large: {
      prepare: () => {
        sampleHand({
          names: ['名字特别特别长的一位牌友', 'Wolfgang Amadeus Theophilus', '🀄️红中🀄️红中🀄️红中', '春夏秋冬梅兰竹菊东南西北'],
          winner: { standing: '9m', melds: ['1111m', '3333m', '5555m', '8888m'], won: '9m', fans: [1, 27, 23, 57, 49, 22, 29] },
          base: 950_000,
          bonus: { bonus_type: 'rank', bonus: { 1000: 128_000_000, 1001: 88_888, 1002: 3 } },
        });
      },
    },
  },
} satisfies Sample;
