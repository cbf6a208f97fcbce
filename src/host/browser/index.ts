import type { Host } from '../Host';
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
