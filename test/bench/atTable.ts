import type { Page } from 'playwright-core';
import { skipPopups } from '../support/play';
import { find, look, see, touch } from '../support/screen';
import type { FastTime } from './FastTime';

/** A guest's way to a red-dragon table, until the tiles lie there. */
export async function sitDown(page: Page, address: string, time: FastTime): Promise<void> {
  await time.rule(page);
  await page.goto(address);
  await skipPopups(page);
  await touch(page, 'btnGuest');
  while (!find(await look(page), 'fastplay/lbl_match_name')?.text) await page.waitForTimeout(50);
  await touch(page, 'column/fastplay');
  await see(page, 'ownTiles/tile');
}
