import { vi } from 'vitest';
import { comp, type Component, type Ctor, director, type Node, node, type Prefab, prefab } from '../../../engine';
import type { AssetManager } from '../../asset/AssetManager';
import { MsgCenter } from '../../event/MsgCenter';
import { sdkconst } from '../../sdkconst';
import { Timer } from '../../timer/Timer';
import { BaseUISystem } from '../BaseUISystem';
import { SceneManager } from '../SceneManager';
import { type UIInputParam, UIStateType } from '../UIEnum';
import { UIManagerEx } from '../UIManagerEx';

/** A fresh view manager whose prefabs arrive when the test says so. */
export class TestScreen {
  /** "open x.prefab" and "close x.prefab" in the order in which the bus told them. */
  readonly told: string[] = [];
  /** While true, files wait for `arrive`. */
  slow = false;
  private readonly prefabs = new Map<string, Prefab>();
  private readonly loads: { file: string; done: (error: Error | null, asset: unknown) => void }[] = [];

  constructor() {
    director.canvas.destroyAllChildren();
    const loaded = new Set<string>();
    const assetManager = {
      getAsset: (file: string) => (loaded.has(file) ? this.prefabs.get(file) : null),
      getAssetBundleInfo: (file: string) => ({ name: 'bundle of ' + file }),
      releasePicturesOf: () => {},
      warmUp: () => {},
      load: (file: string, _type: null, _progress: null, done: (error: Error | null, asset: unknown) => void) => {
        const finish = (error: Error | null) => {
          if (!error) loaded.add(file);
          done(error, this.prefabs.get(file));
        };
        if (this.slow) this.loads.push({ file, done: finish });
        else finish(this.prefabs.has(file) ? null : new Error(`${file} is in no bundle`));
      },
    };
    Object.assign(sdkconst, {
      msgCenter: new MsgCenter(),
      timer: new Timer(),
      assetManager: assetManager as unknown as AssetManager,
      sceneManager: new SceneManager(),
      uiManager: new UIManagerEx(),
      uiSystem: new BaseUISystem(),
    });
    sdkconst.uiManager.isBackModel = sdkconst.uiManager.isCheckSceneShow = true;
    for (const [word, type] of Object.entries(UIStateType)) {
      sdkconst.msgCenter.on(type, this, ({ prefabName }: { prefabName: string }) => this.told.push(`${word.toLowerCase()} ${prefabName}`));
    }
  }

  /** Makes a prefab known: a finished one, or a component on a node of its own. */
  add(source: Prefab | Ctor<Component>, name = source.name): string {
    const made = typeof source === 'function' ? prefab(name, () => node(name, { size: [100, 100], comps: [comp(source)] })) : source;
    this.prefabs.set(`${name}.prefab`, made);
    return `${name}.prefab`;
  }

  async open(name: string, options: Omit<UIInputParam, 'name'> = {}): Promise<Node | null> {
    sdkconst.uiManager.showInRootAsync({ name, ...options });
    await this.settle();
    return sdkconst.uiManager.getNodeByName(name);
  }

  /** Ends the loads that wait. */
  async arrive(error: Error | null = null): Promise<void> {
    for (const { done } of this.loads.splice(0)) done(error, null);
    await this.settle();
  }

  async settle(): Promise<void> {
    for (let i = 0; i < 5; i++) await Promise.resolve();
  }

  /** One frame, `seconds` long, on a fake clock. */
  tick(seconds = 0.1): void {
    vi.advanceTimersByTime(seconds * 1000);
    sdkconst.timer.tick();
    director.tick(seconds);
  }
}
