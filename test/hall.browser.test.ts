import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { EnumItem } from '../src/services/def/ItemDef';
import { openGame } from './browser';
import { pixelsOf } from './support/pixels';
import { places, tapUntil, until } from './support/play';

/** Whether a dark toast lies over the bright tile in the middle. */
async function isTold(page: Page): Promise<boolean> {
  const screen = await pixelsOf(await page.screenshot());
  const [red, green, blue] = screen.getImageData(560, 296, 1, 1).data;
  return red! + green! + blue! < 180;
}

it('leads from the sign-in to the hall; quick play signs up once a try and gives the seat back', async () => {
  const { page, heard, server, errors, close } = await openGame();
  try {
    await tapUntil(page, places.guest, heard, 'RegisterReq');
    await until(page, heard, 'SignListAck');
    const coins = () => server.lobby.accounts.find('100001')!.items[EnumItem.COIN];
    const before = coins();
    // time for more taps before the answer comes
    server.faults.delay = 300;
    for (const attempt of [1, 2]) {
      await tapUntil(page, places.quickPlay, heard, 'SignupReq');
      for (let tap = 0; tap < 3; tap++) await page.mouse.click(places.quickPlay.x, places.quickPlay.y);
      await until(page, heard, 'StartClientAck', attempt);
      await expect.poll(() => isTold(page), { timeout: 10_000 }).toBe(true);
      await until(page, heard, 'ExitMatchAck', attempt);
      await expect.poll(() => isTold(page), { timeout: 10_000 }).toBe(false);
      expect(heard.filter(name => name === 'SignupReq')).toHaveLength(attempt);
    }
    expect(coins()).toBe(before);
    expect(errors).toEqual([]);
  } finally {
    await close();
  }
});
