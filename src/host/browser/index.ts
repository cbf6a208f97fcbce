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

/**
 * Whether the page can't get the code any more that it has asked for. Firefox never asks again for what failed to come once; WebKit does
 * as soon as somebody else has fetched it. Rejects while the site doesn't send it either.
 */
async function isCodeLost({ message }: Error): Promise<boolean> {
  const links = [...document.querySelectorAll<HTMLLinkElement>('link[rel=modulepreload]')].map(link => link.href);
  // a file that builds on no other has no link; Firefox names it
  const files = [...links, ...(/\bhttps?:\S+/.exec(message) ?? [])];
  await Promise.all(files.map(fetchFile));
  return Promise.all(files.map(file => import(/* @vite-ignore */ file))).then(
    () => false,
    () => true,
  );
}

let isLooking = false;

/**
 * A file didn't come. When the site has a new version by now, or the browser has given the page's code up, it never will: the page says
 * so, and a touch opens it anew. `isBusy` tells whether that would disturb the player, once the site has answered; `codeError` is what an
 * import failed with.
 */
export async function lookForUpdate(isBusy: () => boolean, codeError?: Error): Promise<void> {
  // lost code is fetched in the middle of a hand, too: that may be all that it takes
  if (isLooking || (!codeError && isBusy())) return;
  isLooking = true;
  try {
    // something on the way may have kept the old page under its own address
    const answer = await fetchFile(`?again=${Date.now()}`);
    const page = new DOMParser().parseFromString(await answer.text(), 'text/html');
    const notice = document.getElementById('incomplete')!;
    // a login page of the network is none of ours
    if (page.getElementById(notice.id) === null) return;
    const isNewer = programOf(page) !== programOf(document);
    if ((isNewer || (codeError && (await isCodeLost(codeError)))) && !isBusy()) notice.hidden = false;
  } catch {
    // no line either
  } finally {
    isLooking = false;
  }
}
