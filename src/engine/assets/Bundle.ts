import type { AssetType } from './Asset';
import type { Assets, Loaded } from './Assets';

/** One bundle once something of it was loaded. */
export class Bundle {
  constructor(
    readonly name: string,
    private readonly assets: Assets,
  ) {}

  /** By the path inside the bundle, without extension. */
  load(path: string, type: AssetType | null, done: Loaded): void {
    const { index } = this.assets;
    const fits = (file: string) => {
      const unit = index.getResUnit(file);
      return unit !== null && !unit.isPlist && unit.path === path;
    };
    const files = index.getBundleResList(this.name).filter(fits);
    const file = files.find(name => type !== 'prefab' || name.endsWith('.prefab'));
    if (file) this.assets.load(file, type, null, done);
    else queueMicrotask(() => done(new Error(`${this.name} holds no ${path}`), null));
  }
}
