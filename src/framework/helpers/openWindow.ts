import { sdkconst } from '../sdkconst';
import type { Openable, OpenArgs, WindowName } from '../ui/openData';

/** Opens a window or a scene. Only the login scene differs by store: `uiSystem.openUI` knows which one it is. */
export function openWindow<N extends string>(name: N & Openable<N>, ...[data, options]: OpenArgs<N>): void {
  sdkconst.uiManager.showInRootAsync({ ...options, name, data });
}

/** Closes those that are open or still loading. */
export function closeWindows(...names: readonly WindowName[]): void {
  for (const name of names) sdkconst.uiManager.hideByName(`${name}.prefab`);
}
