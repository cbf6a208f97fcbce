import type { AssetType } from '../../engine';
import { sdkconst } from '../sdkconst';
import { GameBusyCheckManager } from './GameBusyCheckManager';
import { LazyLoadUnit } from './LazyLoadUnit';

declare module '../sdkconst' {
  interface Services {
    lazyLoadManager: LazyLoadManager;
  }
}

/** Fetches heavy files that will be needed later, while the app has nothing else to do. Of several jobs the most urgent one runs. */
export class LazyLoadManager {
  private static _instance: LazyLoadManager | null = null;

  private canLazyLoad = false;
  private waitList: LazyLoadUnit[] = [];

  static get instance(): LazyLoadManager {
    return (this._instance ??= new LazyLoadManager());
  }

  init(): void {
    sdkconst.msgCenter.on(GameBusyCheckManager.IS_NOT_BUSSY, this, this.onLazyLoadStart);
    sdkconst.msgCenter.on(GameBusyCheckManager.IS_BUSSY, this, this.forceStop);
  }

  /** A key that already waits gets the new priority and files; they count from the next start on. */
  addLazyLoad(
    uniKey: string,
    priority: number,
    resList: readonly string[],
    usePreload = true,
    useRemote = false,
    type: AssetType | null = null,
  ): void {
    const known = this.waitList.find(unit => unit.uniKey === uniKey);
    if (known) {
      known.priority = priority;
      known.resList = resList;
      return;
    }
    const onEnd = (key: string) => {
      this.removeUnitInWaitList(key);
      this.startLazyLoad();
    };
    this.waitList.push(new LazyLoadUnit({ uniKey, priority, resList, usePreload, useRemote, type, onEnd }));
    this.startLazyLoad();
  }

  hasInWaitList(uniKey: string): boolean {
    return this.waitList.some(unit => unit.uniKey === uniKey);
  }

  removeUnitInWaitList(uniKey: string): void {
    for (const unit of this.waitList) if (unit.uniKey === uniKey) unit.stopLoad();
    this.waitList = this.waitList.filter(unit => unit.uniKey !== uniKey);
  }

  /** The most urgent job runs; of equal ones the one added last. */
  startLazyLoad(): void {
    if (!this.canLazyLoad) return;
    this.waitList.sort((a, b) => a.priority - b.priority);
    this.stopLazyLoad();
    this.waitList.at(-1)?.startLoad();
  }

  stopLazyLoad(): void {
    for (const unit of this.waitList) unit.stopLoad();
  }

  private onLazyLoadStart(): void {
    if (this.canLazyLoad) return;
    this.canLazyLoad = true;
    this.startLazyLoad();
  }

  /** Nothing more is fetched until the app is idle again. */
  forceStop(): void {
    this.canLazyLoad = false;
    this.stopLazyLoad();
  }
}
