import { type Bench, runInPage } from './Bench';

interface Result {
  windows: number;
  rounds: number;
  first: Record<string, number>;
  last: Record<string, number>;
}

const bench: Bench = {
  name: 'Windows opened and closed again and again; what stays (aim: the same after the first and the last round)',
  async run(context) {
    const { windows, rounds, first, last } = await runInPage<Result>(context, 'windows.page.ts');
    const kept = Object.keys(first).map(what => [what, `${first[what]} -> ${last[what]}`]);
    return { 'windows x rounds': `${windows} x ${rounds}`, ...Object.fromEntries(kept) };
  },
};
export default bench;
