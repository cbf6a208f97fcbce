import { sdkconst } from '../sdkconst';
import type { OpenArgs, WindowName } from '../ui/openData';
import { showToast } from './toast';

/** What the player reads in place of a window that this build doesn't hold yet. A line goes when its window comes. */
const COMING: Record<string, string> = {
  'createroomview.prefab': '好友房即将开放，敬请期待',
};

/** Opens a window at the root. */
export function openWindow<N extends string>(name: N, ...[data, options]: OpenArgs<N>): void {
  if (name in COMING && !sdkconst.assetManager.has(name)) showToast(COMING[name]);
  else sdkconst.uiManager.showInRootAsync({ ...options, name, data });
}

/** Closes those that are open or still loading. */
export function closeWindows(...names: readonly WindowName[]): void {
  for (const name of names) sdkconst.uiManager.hideByName(`${name}.prefab`);
}
