import type { Sample } from '../../framework/ui/Sample';
import { sampleStage } from '../testing/sampleTable';

const prepare = () => sampleStage({ result: 5 });
const over = (rank: number, bonus = {}): Omit<Sample, 'states'> => ({
  prepare,
  data: { result: { rank, bonus, score: 12_000, name: '红中晋级赛' } },
});

export default {
  ...over(1, { 1000: 20_000, 1001: 50, 1003: 5, 1005: 200, 3001: 1 }),
  states: {
    second: over(2, { 1000: 128_000_000 }),
    third: over(3, { 1000: 6000, 1001: 10 }),
    many: over(7, { 1000: 2000, 1005: 40 }),
    none: over(12_345),
    empty: { prepare, data: { result: {} } },
  },
} satisfies Sample;
