import { type Bench, runInPage } from './Bench';

interface Result {
  windows: number;
  rounds: number;
  first: Record<string, number>;
  last: Record<string, number>;
}

/** Thousands of frames are drawn in software, and their size changes nothing here. */
const SMALL = { width: 320, height: 180 };

const bench: Bench = {
  name: 'Windows opened and closed again and again; what stays (aim: the same after the second and the last round)',
  async run(context) {
    const { windows, rounds, first, last } = await runInPage<Result>(context, 'windows.page.ts', SMALL);
    const kept = Object.keys(first).map(what => [what, `${first[what]} -> ${last[what]}`]);
    return { 'windows x rounds': `${windows} x ${rounds}`, ...Object.fromEntries(kept) };
  },
};
export default bench;
