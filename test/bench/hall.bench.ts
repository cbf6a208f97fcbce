import { listen, places, skipPopups, tapUntil, until } from '../support/play';
import type { Bench } from './Bench';
import { withBuiltPage } from './builtPage';

const ROUNDS = 5;

const bench: Bench = {
  name: 'From a click on sign-in to a hall that reacts (aim: at most 1000 ms)',
  async run({ browser }) {
    const times: number[] = [];
    await withBuiltPage(async address => {
      for (let round = 0; round < ROUNDS; round++) {
        const page = await browser.newPage({ viewport: { width: 1280, height: 720 } });
        const heard = listen(page);
        await page.goto(address);
        await page.waitForLoadState('networkidle');
        // the pages before have left their frames to a busy machine
        await page.waitForTimeout(500);
        await skipPopups(page, String(100001 + round));
        const start = performance.now();
        await tapUntil(page, places.guest, heard, 'RegisterReq');
        await until(page, heard, 'SignListReq');
        await tapUntil(page, places.quickPlay, heard, 'SignupReq');
        times.push(performance.now() - start);
        await page.close();
      }
    });
    times.sort((a, b) => a - b);
    const ms = (time: number) => `${time.toFixed(0)} ms`;
    return { 'middle of five': ms(times[2]!), slowest: ms(times.at(-1)!) };
  },
};
export default bench;
