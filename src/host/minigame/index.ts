import type { Host } from '../Host';
import type { MiniGameApi } from './MiniGameApi';
import { MiniGameHost } from './MiniGameHost';

declare const wx: MiniGameApi | undefined;

/** The mini-game platform's host. Throws where there is no such platform. */
export function openMiniGame(): Host & { miniGame: MiniGameApi } {
  if (typeof wx === 'undefined') throw new Error('This program runs as a mini-game only');
  return new MiniGameHost(wx);
}
