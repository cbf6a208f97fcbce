import type { prefabs } from '../../generated/prefabs';
import { sdkconst } from '../sdkconst';
import type { OpenArgs, WindowName } from '../ui/openData';

/** What the player reads in place of a window that isn't there yet. Once it is, its line no longer compiles and goes. */
const COMING: Record<string, string> & { [N in keyof typeof prefabs]?: never } = {
  'createroomview.prefab': '好友房即将开放，敬请期待',
};

/** Opens a window or a scene. Only the login scene differs by store: `uiSystem.openUI` knows which one it is. */
export function openWindow<N extends string>(name: N, ...[data, options]: OpenArgs<N>): void {
  if (name in COMING) openWindow('toastView.prefab', { tips: COMING[name]! }, { notUseLoading: true });
  else sdkconst.uiManager.showInRootAsync({ ...options, name, data });
}

/** Closes those that are open or still loading. */
export function closeWindows(...names: readonly WindowName[]): void {
  for (const name of names) sdkconst.uiManager.hideByName(`${name}.prefab`);
}
