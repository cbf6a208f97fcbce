import { HeadlessHost } from './headless/HeadlessHost';
import type { Host } from './Host';

export type * from './Host';
export type * from './NativeBridge';
export type * from './minigame/MiniGameApi';
export type { WebSocketType } from './webSocket';
export { HeadlessHost };

/** The device this program runs on. Without a page or platform it is a device without a screen, as in unit tests. */
export let host: Host = new HeadlessHost();

/** Called by the program's entry before anything else, and by tests. */
export function setHost(next: Host): void {
  host = next;
}
