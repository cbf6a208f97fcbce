// npm run pictures: takes the README's pictures anew from the running game.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { Transformer } from '@napi-rs/image';
import type { Page } from 'playwright-core';
import { seededRandom } from '../server/table/random';
import { withBuiltPage } from '../test/bench/builtPage';
import { launchChromium } from '../test/chromium';
import { skipPopups } from '../test/support/play';
import { find, see, touch } from '../test/support/screen';
import { TouchingPlayer } from '../test/support/TouchingPlayer';
import { root } from './assets';
import { ensureAssets, ensureChromium } from './setup.mjs';

const QUALITY = 82;
/** Until then the players have something lying before them. */
const TILES_LEFT = 40;
/** Until doors, lights and thrown tiles have come to rest, in ms. */
const SETTLED = 2500;

async function take(page: Page, name: string): Promise<void> {
  await page.waitForTimeout(SETTLED);
  const file = join(root, 'docs', `${name}.webp`);
  writeFileSync(file, await new Transformer(await page.screenshot()).webp(QUALITY));
  console.log(file);
}

await ensureChromium();
await ensureAssets();
const browser = await launchChromium();
try {
  const deal = { random: seededRandom(7), botDelay: () => 300 };
  await withBuiltPage(
    async address => {
      const page = await browser.newPage({ viewport: { width: 960, height: 540 } });
      await page.goto(address);
      await skipPopups(page);
      await touch(page, 'btnGuest');
      await see(page, 'fastplay');
      await take(page, 'hall');
      await touch(page, 'fastplay');
      const player = new TouchingPlayer(page);
      await player.playUntil(seen => Number(find(seen, 'remainNumber')?.text || Infinity) <= TILES_LEFT);
      await take(page, 'table');
    },
    'test',
    deal,
  );
} finally {
  await browser.close();
}
