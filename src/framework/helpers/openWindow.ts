import { sdkconst } from '../sdkconst';
import type { OpenArgs, WindowName } from '../ui/openData';

/** What the player reads in place of a window that this build doesn't hold yet. A line goes when its window comes. */
const COMING: Record<string, string> = {
  'createroomview.prefab': '好友房即将开放，敬请期待',
};

/** Opens a window or a scene. Only the login scene differs by store: `uiSystem.openUI` knows which one it is. */
export function openWindow<N extends string>(name: N, ...[data, options]: OpenArgs<N>): void {
  if (name in COMING && !sdkconst.assetManager.has(name)) openWindow('toastView.prefab', { tips: COMING[name]! }, { notUseLoading: true });
  else sdkconst.uiManager.showInRootAsync({ ...options, name, data });
}

/** Closes those that are open or still loading. */
export function closeWindows(...names: readonly WindowName[]): void {
  for (const name of names) sdkconst.uiManager.hideByName(`${name}.prefab`);
}
