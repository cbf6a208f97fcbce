import { sdkconst } from '../../../framework/sdkconst';

/** Opens a window over the table without a cover. One that this build doesn't hold is left out. */
export function openAtTable(name: string, data?: unknown): void {
  if (sdkconst.assetManager.has(name)) sdkconst.uiManager.showInRootAsync({ name, data, notUseLoading: true });
}

export function closeWindows(...names: readonly string[]): void {
  for (const name of names) sdkconst.uiManager.hideByName(`${name}.prefab`);
}
