/** What widgets need of the asset module, which installs itself here. */
export interface AssetSource {
  /** The asset if it is loaded already. */
  get(file: string, type: string | null): any;
  load(file: string, type: string | null, progress: null, done: (error: Error | null, asset?: any) => void, keep?: boolean): void;
}

export const assetSource: { current: AssetSource | null } = { current: null };

interface Counted {
  addRef(): unknown;
  decRef(): void;
}

/** One asset wanted by file name. The latest request wins, and the asset is held until the next one has come. */
export class AssetSlot<T extends Counted> {
  private asset: T | null = null;
  /** The file that `asset` came from. */
  private loaded = '';
  private wanted = '';
  private request = 0;
  private closed = false;

  constructor(
    private readonly type: string,
    private readonly onChange: (asset: T | null) => void,
  ) {}

  /** The file asked for last. */
  get file(): string {
    return this.wanted;
  }

  /** `done` runs when the request is over: shown, failed or overtaken. Without `keep` the file goes with its last user. */
  load(file: string, done?: () => void, keep = true): void {
    if (this.closed) return done?.();
    const request = ++this.request;
    this.wanted = file;
    if (!file) {
      this.release();
      this.onChange(null);
      return done?.();
    }
    if (file === this.loaded) return done?.();
    // What is there already shows in the same frame.
    const ready = assetSource.current?.get(file, this.type) as T | null | undefined;
    if (ready) {
      this.take(file, ready);
      return done?.();
    }
    const loaded = (_error: Error | null, asset?: T) => {
      if (asset && request === this.request) this.take(file, asset);
      done?.();
    };
    assetSource.current?.load(file, this.type, null, loaded, keep);
  }

  /** Forgets a running request; what is there stays. */
  cancel(): void {
    this.request++;
    this.wanted = this.loaded;
  }

  /** Lets go of the asset for good: whoever asks a destroyed component for another one gets nothing. */
  close(): void {
    this.release();
    this.closed = true;
  }

  /** Lets go of the asset and forgets a running request. */
  release(): void {
    this.request++;
    this.wanted = '';
    this.loaded = '';
    this.asset?.decRef();
    this.asset = null;
  }

  private take(file: string, asset: T): void {
    const before = this.asset;
    asset.addRef();
    this.asset = asset;
    this.loaded = file;
    this.onChange(asset);
    before?.decRef();
  }
}
