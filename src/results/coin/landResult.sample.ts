import { sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';
import { sampleHand, sampleMatch } from '../testing/sampleTable';

const levels = [3, 6, 10].map(cond => ({ cond, bonus: { 1000: cond * 500 } }));

export default {
  prepare: () =>
    sampleHand({ bonus: { bonus_type: 'fixed', cond: 4, bonus: {}, next_bonus: { 1000: 3000, 1003: 2 }, bonus_levels: levels } }),
  states: {
    earned: { prepare: () => sampleHand({ bonus: { bonus_type: 'streak', cond: 3, bonus: { 1000: 2000, 1001: 5, 1005: 20 } } }) },
    empty: { prepare: () => void sampleMatch() },
    large: {
      prepare: () => {
        const names = ['名字特别特别长的一位牌友', 'Wolfgang Amadeus Theophilus', '🀄️红中🀄️红中🀄️红中', '春夏秋冬梅兰竹菊东南西北'];
        sdkconst.userinfo.coin = 0;
        sampleHand({ names, base: 98_765_432, bonus: { bonus_type: 'rank', bonus: { 1000: 128_000_000, 1001: 88_888, 1002: 3 } } });
      },
    },
  },
} satisfies Sample;
