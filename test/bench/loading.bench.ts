import type { Page } from 'playwright-core';
import { GAMES } from '../../server/rules/games';
import type { RunningServer } from '../../server/server';
import { seededRandom } from '../../server/table/random';
import type { director as Director } from '../../src/engine';
import type { sdkconst as Sdkconst } from '../../src/framework/sdkconst';
import { skipPopups } from '../support/play';
import { find, look, see, touch } from '../support/screen';
import type { Bench } from './Bench';
import { withBuiltPage } from './builtPage';
import { FastTime, paintSeldom, waitForHeartbeats } from './FastTime';

declare const director: typeof Director;
declare const sdkconst: typeof Sdkconst;

const LATENCY_MS = 60;
const BYTES_A_SECOND = 10e6 / 8;
/** How long the player looks around in the hall, in ms. */
const IN_HALL = 3000;
const SPEED = 20;
const ROUNDS = 3;
/** A page that isn't through by then is given up, in ms. */
const LIMIT = 120_000;
const FIRST_UID = 100001;
const RESULT = 'landResult/frame/btns/btn_continue';

/** A line as phones have it, and what came over it; what the browser had kept doesn't count. */
class Line {
  requests = 0;
  bytes = 0;

  async slowDown(page: Page): Promise<void> {
    const session = await page.context().newCDPSession(page);
    const speed = { downloadThroughput: BYTES_A_SECOND, uploadThroughput: BYTES_A_SECOND };
    await session.send('Network.enable');
    await session.send('Network.emulateNetworkConditions', { offline: false, latency: LATENCY_MS, ...speed });
    const kept = new Set<string>();
    session.on('Network.responseReceived', ({ requestId, response }) => void (response.fromDiskCache && kept.add(requestId)));
    session.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
      if (encodedDataLength === 0 || kept.has(requestId)) return;
      this.requests++;
      this.bytes += encodedDataLength;
    });
  }
}

/** What a newcomer meets; each figure as soon as it is known. */
interface Visit {
  login?: number;
  loginBytes?: number;
  words?: number;
  tiles?: number;
  memory?: number;
  hand?: Line;
}

/** Time from a tap on quick play until the words that open the match stand, and from then on until the own tiles do, in ms. */
async function timeToTable(page: Page): Promise<{ words: number; tiles: number }> {
  const { x, y } = await see(page, 'column/fastplay');
  const start = await page.evaluate(() => performance.now());
  await page.mouse.click(x, y);
  const [words, tiles] = await page.evaluate(async () => {
    let opened = 0;
    for (;;) {
      if (!opened && director.root.findChild('matchBegin')?.activeInHierarchy) opened = performance.now();
      const own = director.root.findChild('ownTiles');
      const tiles = own?.children.filter(({ name, active, opacity }) => name === 'tile' && active && opacity === 255) ?? [];
      if (tiles.length >= 13) return [opened, performance.now()];
      await new Promise(requestAnimationFrame);
    }
  });
  return { words: words - start, tiles: tiles - words };
}

async function play(page: Page, address: string, uid: string, time: FastTime, visit: Visit): Promise<void> {
  const line = new Line();
  await line.slowDown(page);
  await time.rule(page);
  await page.goto(address);
  await see(page, 'btnGuest');
  visit.login = await page.evaluate(() => performance.now());
  visit.loginBytes = line.bytes;
  await skipPopups(page, uid, time.now());
  await touch(page, 'btnGuest');
  while (!find(await look(page), 'fastplay/lbl_match_name')?.text) await page.waitForTimeout(50);
  await page.waitForTimeout(IN_HALL);
  Object.assign(visit, await timeToTable(page));
  await page.waitForTimeout(2000);
  visit.memory = await page.evaluate(() => sdkconst.assetManager.heldMB);
  await waitForHeartbeats(page);
  await paintSeldom(page);
  await time.run(page, SPEED);
  await see(page, RESULT);
  visit.hand = line;
}

/** The middle one of those that were reached. */
function middle(values: (number | undefined)[], text: (value: number) => string): string {
  const reached = values.filter(value => value !== undefined).sort((a, b) => a - b);
  const missed = values.length - reached.length;
  const value = reached[Math.floor(reached.length / 2)];
  return value === undefined ? 'not reached' : text(value) + (missed ? ` (${missed} of ${values.length} not reached)` : '');
}

const ms = (value: number) => `${value.toFixed(0)} ms`;
const megabytes = (value: number) => `${(value / 2 ** 20).toFixed(2)} MB`;

const bench: Bench = {
  name: `A newcomer's way to the end of his first hand, over a line of ${LATENCY_MS} ms and 10 Mbit/s; the middle of ${ROUNDS} visits`,
  async run({ browser }) {
    const visits: Record<string, Visit[]> = Object.fromEntries(Object.keys(GAMES).map(game => [game, []]));
    let uid = FIRST_UID;
    const time = new FastTime();
    const visitAll = async (address: string, { lobby: { accounts } }: RunningServer) => {
      const register = accounts.register.bind(accounts);
      for (let round = 0; round < ROUNDS; round++) {
        for (const [mainGame, made] of Object.entries(visits)) {
          accounts.register = async (...args) => Object.assign(await register(...args), { mainGame });
          const page = await browser.newPage({ viewport: { width: 320, height: 180 } });
          const visit: Visit = {};
          made.push(visit);
          const limit = setTimeout(() => void page.close(), LIMIT);
          await play(page, address, String(uid++), time, visit).catch((error: Error) => console.error(`${mainGame}: ${error.message}`));
          clearTimeout(limit);
          if (!page.isClosed()) await time.run(page, 1);
          await page.close();
        }
      }
    };
    await withBuiltPage(visitAll, 'test', { clock: time, random: seededRandom(1), botDelay: () => 0 });

    const all = Object.values(visits).flat();
    const figures: Record<string, string> = {
      'login screen (aim: 1200 ms)': middle(
        all.map(({ login }) => login),
        ms,
      ),
      'until then, compressed (aim: 0.50 MB)': middle(
        all.map(({ loginBytes }) => loginBytes),
        megabytes,
      ),
    };
    for (const [game, made] of Object.entries(visits)) {
      const of = (read: (visit: Visit) => number | undefined, text: (value: number) => string) => middle(made.map(read), text);
      figures[`${game}: quick play until the opening words stand (900 ms)`] = of(({ words }) => words, ms);
      figures[`${game}: then until the tiles stand (800 ms)`] = of(({ tiles }) => tiles, ms);
      figures[`${game}: memory at the table (70 MB)`] = of(
        ({ memory }) => memory,
        value => `${value.toFixed(0)} MB`,
      );
      figures[`${game}: until the first hand's end (5 MB, 150)`] =
        `${of(({ hand }) => hand?.bytes, megabytes)} in ${of(({ hand }) => hand?.requests, String)} requests`;
    }
    return figures;
  },
};
export default bench;
