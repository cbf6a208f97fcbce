import type { AssetType } from '../../engine';
import { sdkconst } from '../sdkconst';

const MAX_FAILURES = 5;

export interface LazyLoadOptions {
  uniKey: string;
  /** Higher numbers load first. */
  priority: number;
  /** File names, or addresses of pictures with `useRemote`. Fetched from the end. */
  resList: readonly string[];
  usePreload?: boolean;
  useRemote?: boolean;
  type?: AssetType | null;
  /** Runs when nothing is left to fetch, or when too much has failed. */
  onEnd: (uniKey: string) => void;
}

/** One job of preloading: fetches its files one by one while it may. */
export class LazyLoadUnit {
  readonly uniKey: string;
  priority: number;
  private files: string[];
  private canLoad = false;
  private isLoading = false;
  private failures = 0;

  constructor(private readonly options: LazyLoadOptions) {
    this.uniKey = options.uniKey;
    this.priority = options.priority;
    this.files = [...options.resList];
  }

  set resList(files: readonly string[]) {
    this.files = [...files];
  }

  /** Whether what is left in its list has been loaded by others. */
  isAllLoaded(): boolean {
    return sdkconst.assetManager.hasAllAsset(this.files);
  }

  startLoad(): void {
    this.canLoad = true;
    this.step();
  }

  /** A file on its way still arrives. */
  stopLoad(): void {
    this.canLoad = false;
  }

  private step(): void {
    if (this.isLoading) return;
    const file = this.files.at(-1);
    if (file === undefined) {
      this.options.onEnd(this.uniKey);
    } else if (this.canLoad) {
      this.isLoading = true;
      this.fetch(file, error => this.onFetched(file, error));
    }
  }

  private fetch(file: string, done: (error: Error | null) => void): void {
    const { usePreload = true, useRemote = false, type = null } = this.options;
    if (useRemote) sdkconst.assetManager.loadRemote(file, { keep: true }, done);
    else if (usePreload) sdkconst.assetManager.preload(file, type, null, done);
    else sdkconst.assetManager.load(file, type, null, done);
  }

  private onFetched(file: string, error: Error | null): void {
    this.isLoading = false;
    // the list may have been replaced meanwhile
    if (!error) this.files = this.files.filter(name => name !== file);
    else if (++this.failures >= MAX_FAILURES) {
      this.options.onEnd(this.uniKey);
      return;
    }
    this.step();
  }
}
