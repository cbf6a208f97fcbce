import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { startServer } from '../../server/server';
import { listen, places, tapUntil, until } from '../support/play';
import type { Bench } from './Bench';

const ROUNDS = 5;

const bench: Bench = {
  name: 'From a click on sign-in to a hall that reacts (aim: at most 1000 ms)',
  async run({ browser }) {
    const folder = mkdtempSync(join(tmpdir(), 'hall-'));
    await build({ logLevel: 'error', build: { outDir: join(folder, 'page'), emptyOutDir: true } });
    const server = await startServer({ port: 0, dataDir: join(folder, 'data'), staticDir: join(folder, 'page'), log: () => {} });
    const times: number[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      const page = await browser.newPage({ viewport: { width: 1280, height: 720 } });
      const heard = listen(page);
      await page.goto(`http://localhost:${server.port}/`);
      await page.waitForLoadState('networkidle');
      // the pages before have left their frames to a busy machine
      await page.waitForTimeout(500);
      const start = performance.now();
      await tapUntil(page, places.guest, heard, 'RegisterReq');
      await until(page, heard, 'SignListReq');
      await tapUntil(page, places.quickPlay, heard, 'SignupReq');
      times.push(performance.now() - start);
      await page.close();
    }
    await server.close();
    rmSync(folder, { recursive: true });
    times.sort((a, b) => a - b);
    const ms = (time: number) => `${time.toFixed(0)} ms`;
    return { 'middle of five': ms(times[2]!), slowest: ms(times.at(-1)!) };
  },
};
export default bench;
