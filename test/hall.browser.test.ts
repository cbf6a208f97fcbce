import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { openGame } from './browser';
import { pixelsOf } from './support/pixels';
import { places, skipPopups, tapUntil, until } from './support/play';
import { see } from './support/screen';

/** Whether an open sheet lies there. */
async function isIvory(page: Page, { x, y }: { x: number; y: number }): Promise<boolean> {
  const screen = await pixelsOf(await page.screenshot());
  return screen.getImageData(x, y, 1, 1).data.every(channel => channel > 225);
}

it('leads from the sign-in over the hall to a table; quick play signs up once, however often it is tapped', async () => {
  const { page, heard, server, errors, close } = await openGame();
  try {
    // nothing that the page has asked for stays open
    await page.waitForLoadState('networkidle');
    await skipPopups(page);
    await tapUntil(page, places.guest, heard, 'RegisterReq');
    await until(page, heard, 'SignListAck');
    // time for more taps before the answer comes
    server.faults.delay = 300;
    await tapUntil(page, places.quickPlay, heard, 'SignupReq');
    for (let tap = 0; tap < 3; tap++) await page.mouse.click(places.quickPlay.x, places.quickPlay.y);
    await until(page, heard, 'EnterGameReq');
    await until(page, heard, 'GameBeginAck');
    expect(heard.filter(name => name === 'SignupReq')).toHaveLength(1);
    expect(errors).toEqual([]);
  } finally {
    await close();
  }
});

it('shows the notice of the day, and sells the one-yuan gift from the hall', async () => {
  const { page, heard, server, errors, close } = await openGame();
  try {
    await skipPopups(page);
    server.lobby.notices.push({ id: 1, text: '今晚维护', image: '' });
    await tapUntil(page, places.guest, heard, 'RegisterReq');
    await until(page, heard, 'LoginNoticeAck');
    await expect.poll(() => isIvory(page, places.notice)).toBe(true);
    await page.mouse.click(places.closeNotice.x, places.closeNotice.y);
    await expect.poll(() => isIvory(page, places.notice)).toBe(false);
    await tapUntil(page, places.oneYuanGift, heard, 'ActPanelReq');
    await tapUntil(page, places.buyOneYuanGift, heard, 'ActRewardReq');
    await until(page, heard, 'PurchasePkgAck');
    expect(server.lobby.accounts.find('100001')!.items).toMatchObject({ 1000: 110_000, 1001: 210 });
    expect(heard.filter(name => name === 'CreatePayOrderReq')).toHaveLength(1);
    expect(errors).toEqual([]);
  } finally {
    await close();
  }
});

it('logs what nobody has caught, so that it is reported like every other error', async () => {
  const { page, errors, close } = await openGame();
  try {
    await see(page, 'btnGuest');
    await page.evaluate(() => {
      void Promise.reject(new Error('refused'));
      setTimeout(() => {
        throw new Error('broken');
      });
    });
    const logged = () => errors.flatMap(line => /【Error: (\w+)/.exec(line)?.[1] ?? []).sort();
    await expect.poll(logged).toEqual(['broken', 'refused']);
  } finally {
    await close();
  }
});
