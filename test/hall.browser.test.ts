import { expect, it } from 'vitest';
import { openGame } from './browser';
import { places, tapUntil, until } from './support/play';

it('leads from the sign-in over the hall to a table; quick play signs up once, however often it is tapped', async () => {
  const { page, heard, server, errors, close } = await openGame();
  try {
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
