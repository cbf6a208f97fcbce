import { sdkconst } from '../sdkconst';
import type { Openable, OpenArgs, WindowName } from '../ui/openData';

/** ms until an opening that came to nothing is begun anew */
const PAUSE = 1000;

/** Opens a window or a scene. Only the login scene differs by store: `uiSystem.openUI` knows which one it is. */
export function openWindow<N extends string>(name: N & Openable<N>, ...[data, options]: OpenArgs<N>): void {
  sdkconst.uiManager.showInRootAsync({ ...options, name, data });
}

/**
 * The `finishCb` of what the player must not miss. An opening ends when the connection drops; `open` then begins it anew until it works,
 * or until its timer is cleared.
 */
export function untilOpen<A extends unknown[]>(caller: unknown, open: (...args: A) => void, ...args: A): (error: Error | null) => void {
  return error => void (error && sdkconst.timer.once(PAUSE, caller, open, args, false));
}

/** Closes those that are open or still loading. */
export function closeWindows(...names: readonly WindowName[]): void {
  for (const name of names) sdkconst.uiManager.hideByName(`${name}.prefab`);
}
