import type { Browser, Page } from 'playwright-core';
import type { Clock } from '../../server/clock';
import { GAMES } from '../../server/rules/games';
import type { RunningServer } from '../../server/server';
import { seededRandom } from '../../server/table/random';
import { skipPopups } from '../support/play';
import { find, look, see, touch } from '../support/screen';
import type { sdkconst as Sdkconst } from '../../src/framework/sdkconst';
import type { Bench } from './Bench';
import { withBuiltPage } from './builtPage';

/** Pages that are built for tests show it. */
declare const sdkconst: typeof Sdkconst;

/** A cheap phone's processor is so many times slower. */
const SLOWER = 4;
const FIRST_UID = 100001;
/** How much faster the server's time runs, so that it soon plays for a silent player. The page keeps the real one. */
const SPEED = 8;
const IN_HALL = 3000;
/** Until everything of the result stands, in ms. */
const RESULT = 2500;
const ASK_EVERY = 300;
/** Of each game. The machine itself sometimes holds up a frame. */
const VISITS = 3;

const start = Date.now();
const clock: Clock = {
  now: () => start + (Date.now() - start) * SPEED,
  after(ms, task) {
    const handle = setTimeout(task, ms / SPEED);
    return () => clearTimeout(handle);
  },
};

interface TraceEvent {
  name: string;
  ph: string;
  tid: number;
  pid: number;
  /** Begin and length, in µs. */
  ts: number;
  dur: number;
  /** Time that the thread had a processor, in µs: others on the machine don't count. */
  tdur?: number;
}

/** How long something held up the page's main thread, at most, in ms. */
interface Pause {
  all: number;
  /** Less the browser's full garbage collections, whose moment a page can't choose. */
  own: number;
}

function longestTask(trace: Buffer): Pause {
  const { traceEvents } = JSON.parse(trace.toString()) as { traceEvents: TraceEvent[] };
  const frame = traceEvents.find(({ name }) => name === 'FireAnimationFrame')!;
  const named = (wanted: string) =>
    traceEvents.filter(({ name, ph, pid, tid }) => name === wanted && ph === 'X' && pid === frame.pid && tid === frame.tid);
  const ms = ({ tdur = 0 }: TraceEvent) => tdur / 1000;
  const [tasks, collections] = [named('RunTask'), named('MajorGC')];
  const collecting = (task: TraceEvent) =>
    collections.filter(({ ts }) => ts >= task.ts && ts < task.ts + task.dur).reduce((sum, each) => sum + ms(each), 0);
  return { all: Math.max(...tasks.map(ms)), own: Math.max(...tasks.map(task => ms(task) - collecting(task))) };
}

/** The middle one, then all. */
function middle(pauses: number[]): string {
  const visits = pauses.sort((a, b) => a - b).map(ms => ms.toFixed(0));
  return `${visits[(VISITS - 1) / 2]} ms (${visits.join(', ')})`;
}

async function play(browser: Browser, page: Page, address: string, uid: string): Promise<Pause> {
  // with a debugger at the page every line of the log takes long
  await page.addInitScript(() => Object.assign(console, { log() {}, info() {}, warn() {} }));
  await page.goto(address);
  await see(page, 'btnGuest');
  await skipPopups(page, uid, clock.now());
  await touch(page, 'btnGuest');
  while (!find(await look(page), 'fastplay/lbl_match_name')?.text) await page.waitForTimeout(50);
  await page.waitForTimeout(IN_HALL);
  const { x, y } = await see(page, 'column/fastplay');
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
  await browser.startTracing(page, { categories: ['devtools.timeline', 'disabled-by-default-devtools.timeline'] });
  await page.mouse.click(x, y);
  // to look at the whole screen would hold up the page longer than the game does
  while (!(await page.evaluate(() => sdkconst.uiManager.getUIDataByName('landResult.prefab') !== null)))
    await page.waitForTimeout(ASK_EVERY);
  await page.waitForTimeout(RESULT);
  return longestTask(await browser.stopTracing());
}

const bench: Bench = {
  name: `Longest pause of a processor ${SLOWER} times as slow, from the tap on quick play to the result (aim: 50 ms)`,
  async run({ browser, tell }) {
    const visitAll = async (address: string, { lobby: { accounts } }: RunningServer) => {
      const register = accounts.register.bind(accounts);
      let uid = FIRST_UID;
      for (const mainGame of Object.keys(GAMES)) {
        accounts.register = async (...args) => Object.assign(await register(...args), { mainGame });
        const pauses: Pause[] = [];
        while (pauses.length < VISITS) {
          const page = await browser.newPage({ viewport: { width: 844, height: 390 } });
          pauses.push(await play(browser, page, address, String(uid++)));
          await page.close();
        }
        tell({
          [mainGame]: middle(pauses.map(({ all }) => all)),
          [`${mainGame}: without full garbage collections`]: middle(pauses.map(({ own }) => own)),
        });
      }
    };
    await withBuiltPage(visitAll, 'test', { clock, random: seededRandom(1), botDelay: () => 700 * SPEED });
    return {};
  },
};
export default bench;
