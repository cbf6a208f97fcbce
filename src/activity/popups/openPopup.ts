import { sdkconst } from '../../framework/sdkconst';
import { UIStateType, type UIStateData } from '../../framework/ui/UIEnum';

export interface OpenPopup {
  name: string;
  /** The window tells itself that it is closing. */
  finish(): void;
}

/** Opens a window that comes by itself. `done` runs once: when it has closed, or as soon as it turns out that it can't be opened. */
export function openPopup(name: string, data: object, done: (wasOpen: boolean) => void): OpenPopup {
  const listener = {};
  let isOver = false;
  const finish = (wasOpen = true) => {
    if (isOver) return;
    isOver = true;
    sdkconst.msgCenter.offAll(listener);
    done(wasOpen);
  };
  if (sdkconst.assetManager.has(name)) {
    sdkconst.msgCenter.on(UIStateType.Close, listener, ({ prefabName }: UIStateData) => prefabName === name && finish());
    sdkconst.uiManager.showInRootAsync({ name, data, notUseLoading: true, finishCb: error => error && finish(false) });
  } else finish(false);
  return { name, finish: () => finish() };
}
