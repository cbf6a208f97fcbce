import { director } from '../../engine';
import { host } from '../../host';
import { GameConfig } from '../GameConfig';
import { sdkconst } from '../sdkconst';
import { UIStateType, type UIStateData } from '../ui/UIEnum';

declare module '../sdkconst' {
  interface Services {
    memoryManager: MemoryManager;
  }
}

export interface MemoryConfig {
  /** Look at the memory whenever a view opens. */
  openAutoRelease: boolean;
  /** Above so many MB of loaded pictures and sounds, closed views go whatever their age, above the lower one when they are old. */
  maxMemoryHigh: number;
  maxMemoryLow: number;
  /** ms since the last use of a view's bundle */
  oldTime: number;
}

const log = (...args: unknown[]) => {
  if (GameConfig.OpenLog) console.info('MemoryManager', ...args);
};
const warn = (...args: unknown[]) => {
  if (GameConfig.OpenLog) console.warn('MemoryManager', ...args);
};

/** Destroys closed views, which are kept for their next opening, when memory runs short. Only views of registered bundles. */
export class MemoryManager {
  private static _instance: MemoryManager | null = null;

  private config: MemoryConfig = { openAutoRelease: true, maxMemoryHigh: 80, maxMemoryLow: 60, oldTime: 10_000 };
  /** When a registered bundle was last used, in ms since the epoch. */
  private readonly lastUseTimes = new Map<string, number>();

  static get instance(): MemoryManager {
    return (this._instance ??= new MemoryManager());
  }

  init(): void {
    sdkconst.msgCenter.on(UIStateType.Open, this, this.onViewOpened);
    host.on('memory-warning', () => this._strategy4ReleaseAll());
  }

  initConfig(config: MemoryConfig): void {
    this.config = { ...config };
  }

  addAutoReleaseBundle(bundles: readonly string[]): void {
    for (const bundle of bundles) if (!this.lastUseTimes.has(bundle)) this.lastUseTimes.set(bundle, 0);
  }

  /** Whatever their age. */
  _strategy4ReleaseAll(): void {
    log('_strategy4ReleaseAll');
    this.release(() => true);
  }

  /** Those whose bundle hasn't been used for a while. */
  _strategy4LastUseTime(): void {
    log('_strategy4LastUseTime');
    const now = Date.now();
    this.release(lastUseTime => now - lastUseTime >= this.config.oldTime);
  }

  private onViewOpened({ prefabName }: UIStateData): void {
    if (!this.config.openAutoRelease) return;
    const bundle = sdkconst.assetManager.getAssetBundleInfo(prefabName)?.name;
    if (bundle && this.lastUseTimes.has(bundle)) this.lastUseTimes.set(bundle, Date.now());
    const { heldMB } = sdkconst.assetManager;
    warn('curMemory:', heldMB);
    if (heldMB > this.config.maxMemoryHigh) this._strategy4ReleaseAll();
    else if (heldMB > this.config.maxMemoryLow) this._strategy4LastUseTime();
  }

  /** One prefab after the other, as a frame has time for it. */
  private release(isDue: (lastUseTime: number) => boolean): void {
    const names = [...sdkconst.uiManager.getNodePoolDic().keys()];
    if (names.length > 0) director.inTurn(...names.map(name => () => this.releaseViews(name, isDue)));
  }

  /** Destroys the larger half of a prefab's closed views and lets go of its bundle's files that nobody shows. */
  private releaseViews(prefabName: string, isDue: (lastUseTime: number) => boolean): void {
    const { uiManager, assetManager } = sdkconst;
    const nodes = uiManager.getNodePoolDic().get(prefabName) ?? [];
    if (nodes.length === 0 || uiManager.hasInView(prefabName) || uiManager.getWaitAsyncUnitByName(prefabName)) return;
    const bundle = assetManager.getAssetBundleInfo(prefabName)?.name ?? '';
    const lastUseTime = this.lastUseTimes.get(bundle);
    if (lastUseTime === undefined) return;
    if (uiManager.isBundleInUse(bundle)) return warn('bundleInUse', bundle);
    if (!isDue(lastUseTime)) return;
    for (const view of nodes.splice(Math.floor(nodes.length / 2))) {
      const parts = [...view.children, view];
      director.inTurn(...parts.map(node => () => node.destroy()));
    }
    assetManager.releaseBundleAssets(bundle);
  }
}
