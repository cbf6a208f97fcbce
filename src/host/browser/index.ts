import type { Host } from '../Host';
import { fetchFile } from '../http';
import { nativeHost } from '../native/NativeHost';
import { BrowserHost } from './BrowserHost';

/** The page's host: that of the native app around it, if there is one. */
export function openPage(canvasId: string): Host {
  const canvas = document.getElementById(canvasId) as HTMLCanvasElement;
  return nativeHost(canvas) ?? new BrowserHost(canvas);
}

/** Says in the page that this browser can't show the game. */
export function tellUnfit(): void {
  document.getElementById('unfit')!.hidden = false;
}

/** Extensions of the browser put scripts of their own into the page, under full addresses. */
const programOf = (page: Document) => page.querySelector('script[type=module][src^="./"]')?.getAttribute('src');

let isLooking = false;
/** Code has failed to come before. */
let hasLostCode = false;

/**
 * A file didn't come. When the site has a new version by now, it never will: the page says so, and a touch opens it anew.
 * `isBusy` tells whether that would disturb the player, once the site has answered.
 *
 * WebKit and Firefox remember code that didn't come once, and never ask for it again while the page lives. So when code fails once more
 * and the site is there, a new page is needed, too.
 */
export async function lookForUpdate(isBusy: () => boolean, isCode = false): Promise<void> {
  if (isLooking) return;
  const isStuck = isCode && hasLostCode;
  hasLostCode ||= isCode;
  if (isBusy()) return;
  isLooking = true;
  try {
    // something on the way may have kept the old page under its own address
    const answer = await fetchFile(`?again=${Date.now()}`);
    const page = new DOMParser().parseFromString(await answer.text(), 'text/html');
    const notice = document.getElementById('incomplete')!;
    // a login page of the network is none of ours
    if (page.getElementById(notice.id) === null) return;
    const isNewer = programOf(page) !== programOf(document);
    if ((isNewer || isStuck) && !isBusy()) notice.hidden = false;
  } catch {
    // no line either
  } finally {
    isLooking = false;
  }
}
