import { sdkconst } from '../../framework/sdkconst';
import { LoadingCover } from '../../framework/ui/LoadingCover';
import { UIStateType, type UIStateData } from '../../framework/ui/UIEnum';

export interface OpenPopup {
  name: string;
  /** The window tells itself that it is closing. */
  finish(): void;
}

/** What became of a popup. Another window that was on its way already may take its place before the player has seen it. */
export type PopupEnd = 'closed' | 'unseen' | 'failed';

/** Opens a window that comes by itself. `done` runs once: when it has closed, or as soon as it turns out that it can't be opened. */
export function openPopup(name: string, data: object, done: (end: PopupEnd) => void): OpenPopup {
  const listener = {};
  let isOver = false;
  let isCovered = false;
  const finish = (wasOpen = true) => {
    if (isOver) return;
    isOver = true;
    sdkconst.msgCenter.offAll(listener);
    done(!wasOpen ? 'failed' : isCovered && LoadingCover.isHeld ? 'unseen' : 'closed');
  };
  if (sdkconst.assetManager.has(name)) {
    sdkconst.msgCenter.on(UIStateType.Close, listener, ({ prefabName }: UIStateData) => prefabName === name && finish());
    const finishCb = (error: Error | null) => (error ? finish(false) : void (isCovered = LoadingCover.isHeld));
    sdkconst.uiManager.showInRootAsync({ name, data, notUseLoading: true, finishCb });
  } else finish(false);
  return { name, finish: () => finish() };
}
