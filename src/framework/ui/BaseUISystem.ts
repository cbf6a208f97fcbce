import { sdkconst } from '../sdkconst';
import { ZORV_COMMON_UI, type CommonUIId, type OpenOptions } from './UIEnum';

declare module '../sdkconst' {
  interface Services {
    uiSystem: BaseUISystem;
  }
}

/** Opens and closes views by common id as well as by prefab name. */
export class BaseUISystem {
  private readonly bindings = new Map<string, string>([
    [ZORV_COMMON_UI.UI_LoginScene, 'loginScene.prefab'],
    [ZORV_COMMON_UI.UI_ToastView, 'toastView.prefab'],
    [ZORV_COMMON_UI.UI_Loading, 'loadingView.prefab'],
    [ZORV_COMMON_UI.UI_Tips, 'tipWindow.prefab'],
    [ZORV_COMMON_UI.UI_ConnetWait, 'connectWaitView.prefab'],
    [ZORV_COMMON_UI.UI_ConnectFail, 'connectFailView.prefab'],
    [ZORV_COMMON_UI.UI_BlockEvent, 'blockEventView.prefab'],
    [ZORV_COMMON_UI.UI_MatchBegin, 'matchBegin.prefab'],
    [ZORV_COMMON_UI.UI_LandResult, 'landResult.prefab'],
    [ZORV_COMMON_UI.UI_PromoteResultWait, 'promoteResultWaitNew.prefab'],
    [ZORV_COMMON_UI.UI_TournamentResult, 'tournamentResult.prefab'],
    [ZORV_COMMON_UI.UI_SwitchMatch, 'switchMatchView.prefab'],
    [ZORV_COMMON_UI.UI_AddHp, 'addHpWindow.prefab'],
  ]);

  openUI(idOrName: CommonUIId | string, options: OpenOptions = {}): void {
    sdkconst.uiManager.showInRootAsync({ ...options, name: this.getCommonUIName(idOrName) });
  }

  closeUI(idOrName: CommonUIId | string): void {
    sdkconst.uiManager.hideByName(this.getCommonUIName(idOrName));
  }

  /** The prefab bound to an id; a prefab's own name is given back. */
  getCommonUIName(idOrName: CommonUIId | string): string {
    return this.bindings.get(idOrName) ?? idOrName;
  }

  bindCommonUI(id: CommonUIId, prefabName: string): void {
    this.bindings.set(id, prefabName);
  }
}
