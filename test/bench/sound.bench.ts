import { type Bench, runInPage } from './Bench';

const bench: Bench = {
  name: 'The mix at the busiest moments of a hand (no peak above 0 dB; music included)',
  run: context => runInPage<Record<string, string>>(context, 'sound.page.ts'),
};
export default bench;
