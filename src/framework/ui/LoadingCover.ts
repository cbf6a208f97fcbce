import { sdkconst } from '../sdkconst';
import { ZORV_COMMON_UI } from './UIEnum';

/** Keeps the loading cover open while anybody holds it. */
export class LoadingCover {
  private static readonly holders = new Set<object>();

  static isCover(name: string): boolean {
    return name === sdkconst.uiSystem.getCommonUIName(ZORV_COMMON_UI.UI_Loading);
  }

  static hold(holder: object): void {
    this.holders.add(holder);
    const name = sdkconst.uiSystem.getCommonUIName(ZORV_COMMON_UI.UI_Loading);
    // the cover itself has to be there already: waiting for it would need a cover of its own
    if (sdkconst.uiManager.getUIDataByName(name) || !sdkconst.assetManager.getAsset(name)) return;
    sdkconst.uiManager.showInRootAsync({ name, data: { type: 1 }, notUseLoading: true });
  }

  static release(holder: object): void {
    if (!this.holders.delete(holder) || this.holders.size > 0) return;
    sdkconst.uiSystem.closeUI(ZORV_COMMON_UI.UI_Loading);
  }
}
