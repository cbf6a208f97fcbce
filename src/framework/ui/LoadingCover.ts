import { sdkconst } from '../sdkconst';

const COVER = 'loadingView.prefab';
/** A table takes its time on a weak line, but nobody is to be stuck behind the cover. */
const LONGEST_MS = 60_000;

/** Keeps the loading cover open while anybody holds it. */
export class LoadingCover {
  private static readonly holders = new Set<object>();

  /** A window or a scene is on its way. */
  static get isHeld(): boolean {
    return this.holders.size > 0;
  }

  static isCover(name: string): boolean {
    return name === COVER;
  }

  static hold(holder: object): void {
    this.holders.add(holder);
    // the cover itself has to be there already: waiting for it would need a cover of its own
    if (!sdkconst.assetManager.getAsset(COVER)) return;
    sdkconst.uiManager.showInRootAsync({ name: COVER, data: { type: 1, delayTime: LONGEST_MS }, notUseLoading: true });
  }

  static release(holder: object): void {
    if (!this.holders.delete(holder) || this.holders.size > 0) return;
    sdkconst.uiManager.hideByName(COVER);
  }
}
