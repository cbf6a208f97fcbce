import type { Page } from 'playwright-core';
import type { director as Director } from '../../src/engine';

/** Pages that are built for tests show it. */
declare const director: typeof Director;

/** Something on the screen. */
export interface Seen {
  /** Names from the scene's root: "/root/Canvas/hallScene". */
  path: string;
  /** Its middle, in the page's pixels. */
  x: number;
  y: number;
  text: string;
  /** File of the picture it shows. */
  picture: string;
}

/** Everything on the screen, what is drawn last first. */
export function look(page: Page): Promise<Seen[]> {
  return page.evaluate(() => {
    const seen: Seen[] = [];
    const open = [{ node: director.root, path: '/root' }];
    for (let next = open.pop(); next; next = open.pop()) {
      const { node, path } = next;
      if (!node.active || node.opacity < 10) continue;
      const { x, y, width, height } = node.getLocalRect();
      const middle = director.view.worldToFrame(node.convertToWorldSpaceAR({ x: x + width / 2, y: y + height / 2 }));
      const parts = node.components as readonly { string?: string; file?: string }[];
      const text = parts.find(part => part.string)?.string ?? '';
      seen.push({ path, x: middle.x, y: middle.y, text, picture: parts.find(part => part.file)?.file ?? '' });
      for (const child of node.childrenInDrawOrder) open.push({ node: child, path: `${path}/${child.name}` });
    }
    return seen;
  });
}

/** What the path of names leads to, if it shows: "hallScene", "exchangeview/band/okBtn". */
export const find = (seen: readonly Seen[], name: string): Seen | undefined => seen.find(({ path }) => path.endsWith(`/${name}`));

/** Waits until something shows. */
export async function see(page: Page, name: string): Promise<Seen> {
  for (;;) {
    const found = find(await look(page), name);
    if (found) return found;
    await page.waitForTimeout(20);
  }
}

/** Longer than the game takes two taps on one place for a double tap, in ms. */
const SINGLE = 650;

/** Touches the middle of something once it stands still, with a tap of its own. */
export async function touch(page: Page, name: string): Promise<void> {
  for (let before = await see(page, name); ;) {
    await page.waitForTimeout(SINGLE);
    const now = await see(page, name);
    if (now.x === before.x && now.y === before.y) return page.mouse.click(now.x, now.y);
    before = now;
  }
}
