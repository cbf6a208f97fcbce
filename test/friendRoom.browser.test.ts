import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seededRandom } from '../server/table/random';
import { ManualClock } from '../server/testing/ManualClock';
import { openGame } from './browser';
import { skipPopups } from './support/play';
import { find, look, see, touch } from './support/screen';
import { TouchingPlayer } from './support/TouchingPlayer';

/** What the dialog that opens a room remembers: four hands of Dazhong. */
const LAST_ROOM = { fdtable_gameId: '1', '1_fdtable_new_rule': JSON.stringify({ version: 1, jushu: { value: 4 } }) };

async function enterHall(page: Page, uid: string): Promise<void> {
  await skipPopups(page, uid);
  await touch(page, 'btnGuest');
  await see(page, 'GameNode');
}

/** Asks the others to close the room. The menu gives way when the player's turn begins: then he opens it again. */
async function askForEnd(page: Page): Promise<void> {
  for (;;) {
    const seen = await look(page);
    if (seen.some(({ path }) => /\/tipWindow\/.*\/okBtn$/.test(path))) return touch(page, 'okBtn');
    const { x, y } = find(seen, 'btn_exit') ?? (await see(page, 'btn_menu'));
    await page.mouse.click(x, y);
    await page.waitForTimeout(300);
  }
}

/** Types the number that a friend has told. */
async function join(page: Page, number: string): Promise<void> {
  await touch(page, 'BtnFD');
  await touch(page, 'joinBtn');
  await see(page, 'joinroomview');
  await page.keyboard.type(number);
  await see(page, 'friendroomgameview/board');
}

/** Is ready for the next hand, and sees it begin. */
async function goOn(page: Page): Promise<void> {
  await touch(page, 'readyBtn');
  while (find(await look(page), 'friendroomgameview/board')) await page.waitForTimeout(50);
}

it('lets friends play a room from its number to the last hand, with a refused vote, an absent friend and a late one', async () => {
  const viewport = { width: 640, height: 360 };
  const clock = new ManualClock(Date.now());
  let before = Date.now();
  const ticking = setInterval(() => clock.advance(-before + (before = Date.now())), 10);
  const server = { clock, deal: () => ({ wallCount: 8 }), random: seededRandom(1), botDelay: () => 100 };
  const { page: host, errors, close } = await openGame({ server, page: { viewport } });
  try {
    const [friend, absent] = await Promise.all([1, 2].map(() => host.context().browser()!.newPage({ viewport })));
    for (const page of [host, friend!, absent!]) page.setDefaultNavigationTimeout(120_000);
    const friends = [host, friend!];
    await enterHall(host, '100001');
    await host.evaluate(room => void Object.assign(localStorage, room), LAST_ROOM);
    await touch(host, 'BtnFD');
    await touch(host, 'createBtn');
    const number = (await see(host, 'friendroomgameview/board/title')).text.replace(/\D/g, '');
    await touch(host, 'readyBtn');

    await absent!.goto(host.url());
    await enterHall(absent!, '100002');
    await join(absent!, number);
    await absent!.close();
    await see(host, 'seat/away');
    clock.advance(60_000);

    await friend!.goto(host.url());
    await enterHall(friend!, '100003');
    await join(friend!, number);
    await touch(friend!, 'readyBtn');
    await see(host, 'seat/ready');
    clock.advance(10_000);

    await see(friend!, 'ownTiles/tile');
    await friend!.reload();
    await see(friend!, 'ownTiles/tile');
    await askForEnd(friend!);
    await touch(host, 'refuseBtn');
    for (let hand = 1; hand < 4; hand++) {
      await Promise.all(friends.map(page => new TouchingPlayer(page).playUntil('friendroomgameview/board')));
      await Promise.all(friends.map(goOn));
    }
    await Promise.all(friends.map(page => new TouchingPlayer(page).playUntil('fdTotalResult/frame/players/place')));
    await host.mouse.click(5, 5);
    await touch(host, 'btnContinue');
    await friend!.reload();
    await touch(friend!, 'btnContinue');
    for (const page of friends) await see(page, 'friendroomgameview/board');
    expect(errors).toEqual([]);
  } finally {
    clearInterval(ticking);
    await close();
  }
}, 900_000);
