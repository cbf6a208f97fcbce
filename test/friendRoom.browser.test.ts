import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seededRandom } from '../server/table/random';
import { openGame } from './browser';
import { skipPopups } from './support/play';
import { find, look, see, touch } from './support/screen';
import { TouchingPlayer } from './support/TouchingPlayer';

async function enterHall(page: Page, uid: string): Promise<void> {
  await skipPopups(page, uid);
  await touch(page, 'btnGuest');
  await see(page, 'GameNode');
}

/** Asks the others to close the room. The menu gives way when the player's turn begins: then he opens it again. */
async function askForEnd(page: Page): Promise<void> {
  for (;;) {
    const seen = await look(page);
    const confirm = seen.find(({ path }) => /\/tipWindow\/.*\/okBtn$/.test(path));
    const { x, y } = confirm ?? find(seen, 'btn_exit') ?? (await see(page, 'btn_menu'));
    await page.mouse.click(x, y);
    if (confirm) return;
    await page.waitForTimeout(300);
  }
}

it('lets two friends play a room from its number to the total result, through votes and reloads', async () => {
  const viewport = { width: 640, height: 360 };
  const server = { deal: () => ({ wallCount: 8 }), random: seededRandom(1), botDelay: () => 100 };
  const { page: host, errors, close } = await openGame({ server, page: { viewport } });
  try {
    const friend = await host.context().browser()!.newPage({ viewport });
    for (const page of [host, friend]) page.setDefaultNavigationTimeout(120_000);
    await friend.goto(host.url());
    await enterHall(host, '100001');
    await enterHall(friend, '100002');

    await touch(host, 'BtnFD');
    await touch(host, 'createBtn');
    const { text } = await see(host, 'friendroomgameview/board/title');
    await touch(friend, 'BtnFD');
    await touch(friend, 'joinBtn');
    await see(friend, 'joinroomview');
    for (const digit of text.replace(/\D/g, '')) await touch(friend, `key${digit}`);
    await see(friend, 'friendroomgameview');
    await friend.reload();
    await touch(friend, 'readyBtn');
    await touch(host, 'readyBtn');

    await see(friend, 'ownTiles/tile');
    await friend.reload();
    await see(friend, 'ownTiles/tile');
    await askForEnd(friend);
    await touch(host, 'refuseBtn');
    await Promise.all([host, friend].map(page => new TouchingPlayer(page).playUntil('friendroomgameview/board')));

    await askForEnd(host);
    await touch(friend, 'agreeBtn');
    await see(host, 'fdTotalResult/frame/players/place');
    await see(friend, 'fdTotalResult');
    await friend.reload();
    await touch(friend, 'btnContinue');
    await see(friend, 'friendroomgameview/board');
    expect(errors).toEqual([]);
  } finally {
    await close();
  }
}, 240_000);
