import { assets, defineFontFamily } from '../engine';
import { host } from '../host';

let before = Promise.resolve();

/**
 * Labels ask for the family 'title'; until a file comes they show in the system's font. `entrance.ttf` has the first screens' few
 * letters, `title.ttf` all others. The last one that was asked for stays.
 */
export function loadTitleFont(file: 'entrance.ttf' | 'title.ttf'): void {
  before = before.then(async () => {
    const address = assets.addressOf(file);
    const family = address && (await host.screen.loadFont(`game-${file.slice(0, -4)}`, address));
    if (family) defineFontFamily('title', `"${family}"`);
  });
}
