export type AssetType = 'prefab' | 'sprite-frame' | 'atlas' | 'skeleton' | 'bitmap-font' | 'texture' | 'audio' | 'json';

/**
 * Something loaded that can be let go again. It lives while the cache keeps it or anybody shows it:
 * a release ends the cache's hold, and the asset goes when its last user is gone too.
 */
export abstract class Asset {
  /** False once its memory is given back. */
  isValid = true;
  private users = 0;
  private isKept = false;

  constructor(readonly name: string) {}

  /** Memory of its own, as far as it counts. */
  get bytes(): number {
    return 0;
  }

  get refCount(): number {
    return this.users;
  }

  addRef(): this {
    this.users++;
    return this;
  }

  decRef(): void {
    if (this.users === 0) return;
    this.users--;
    this.goIfUnused();
  }

  /** The cache's own hold. */
  keep(): void {
    this.isKept = true;
  }

  release(): void {
    this.isKept = false;
    this.goIfUnused();
  }

  private goIfUnused(): void {
    if (this.isKept || this.users > 0 || !this.isValid) return;
    this.isValid = false;
    this.destroy();
    this.onGone?.(this);
  }

  /** Set by the cache that holds the asset. */
  onGone: ((asset: Asset) => void) | null = null;

  /** Gives back what the asset holds: pictures, sounds, other assets. */
  protected abstract destroy(): void;
}
