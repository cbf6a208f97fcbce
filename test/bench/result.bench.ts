import type { Browser, Page } from 'playwright-core';
import { seededRandom } from '../../server/table/random';
import type { director as Director } from '../../src/engine';
import { find, look } from '../support/screen';
import { sitDown } from './atTable';
import type { Bench } from './Bench';
import { withBuiltPage } from './builtPage';
import { FastTime, waitForHeartbeats } from './FastTime';

declare const director: typeof Director;

const SPEED = 20;
/** So few tiles in the wall that the hand is about to end. */
const LAST = 2;
/** From the end of the table's work to the first sight of the result, in µs. */
const OPENING = 300_000;
/** Until the result has built all of its parts, in ms. */
const BUILT = 3000;

interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  /** In µs. */
  ts: number;
  /** Time on the processor in µs; waiting for it doesn't count. */
  tdur?: number;
  args: { name?: string };
}

/** How long the page's main thread works at a stretch while this goes on, longest first, in ms. */
async function stretches(browser: Browser, page: Page, work: () => Promise<void>): Promise<number[]> {
  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline', 'blink.user_timing'] });
  await work();
  const { traceEvents } = JSON.parse(String(await browser.stopTracing())) as { traceEvents: TraceEvent[] };
  const main = traceEvents.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain');
  const begin = traceEvents.find(({ name }) => name === 'shown')!.ts - OPENING;
  const isPage = ({ pid, tid }: TraceEvent) => main.some(thread => thread.pid === pid && thread.tid === tid);
  return traceEvents
    .filter(event => event.name.endsWith('RunTask') && isPage(event) && event.ts >= begin)
    .map(({ tdur = 0 }) => tdur / 1000)
    .sort((a, b) => b - a);
}

const bench: Bench = {
  name: 'The result of a hand opens: no frame should take a phone 50 ms, which is four times slower than this machine',
  async run({ browser }) {
    const time = new FastTime();
    let longest: number[] = [];
    const play = async (address: string) => {
      const page = await browser.newPage({ viewport: { width: 844, height: 390 } });
      await sitDown(page, address, time);
      await waitForHeartbeats(page);
      await time.run(page, SPEED);
      while (Number(find(await look(page), 'remainNumber')?.text || LAST + 1) > LAST) await page.waitForTimeout(20);
      await time.run(page, 1);
      longest = await stretches(browser, page, async () => {
        // looking for it from outside would be work, too
        await page.evaluate(async () => {
          while (!director.root.findChild('landResult')) await new Promise(requestAnimationFrame);
          performance.mark('shown');
        });
        await page.waitForTimeout(BUILT);
      });
      await page.close();
    };
    await withBuiltPage(play, 'test', { clock: time, random: seededRandom(1), botDelay: () => 0, deal: () => ({ wallCount: 16 }) });
    const ms = (value = 0) => `${value.toFixed(1)} ms`;
    return {
      'longest work between two frames (aim: at most 12 ms)': ms(longest[0]),
      'the next longest': longest.slice(1, 4).map(ms).join(', '),
    };
  },
};
export default bench;
