import { sdkconst } from '../sdkconst';
import type { OptionArgs } from './openData';
import { commonPrefabs, type CommonUIId } from './UIEnum';

declare module '../sdkconst' {
  interface Services {
    uiSystem: BaseUISystem;
  }
}

/** Opens and closes views by common id as well as by prefab name. */
export class BaseUISystem {
  private readonly bindings = new Map<string, string>(Object.entries(commonPrefabs));

  openUI<N extends string>(idOrName: N, ...[options]: OptionArgs<N>): void {
    sdkconst.uiManager.showInRootAsync({ ...options, name: this.getCommonUIName(idOrName) });
  }

  closeUI(idOrName: string): void {
    sdkconst.uiManager.hideByName(this.getCommonUIName(idOrName));
  }

  /** The prefab bound to an id; a prefab's own name is given back. */
  getCommonUIName(idOrName: string): string {
    return this.bindings.get(idOrName) ?? idOrName;
  }

  bindCommonUI(id: CommonUIId, prefabName: string): void {
    this.bindings.set(id, prefabName);
  }
}
