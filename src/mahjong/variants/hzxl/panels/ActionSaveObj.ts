import { sdkconst } from '../../../../framework/sdkconst';
import { time } from '../../../../framework/timer/ZorvTime';
import { StorageUtil } from '../../../../framework/utils/StorageUtil';

/** Days begin at midnight in UTC+8. */
const DAY_START = 8 * 3600;
const today = (): number => Math.floor((time.getCurrentSecond() + DAY_START) / 86_400);

/** Counts how often a tip may still be shown to the player: once a day, and `total` times in all. */
export class ActionSaveObj {
  private day = 0;
  private times = 0;

  constructor(
    private total: number,
    private readonly saveKey: string,
  ) {
    this.loadConfig();
  }

  isCanShow(): boolean {
    return this.day !== today() && this.total > 0;
  }

  /** The tip has been shown. */
  saveConfig(): void {
    this.day = today();
    this.total = Math.max(0, this.total - 1);
    this.times++;
    const { day, times, total, saveKey } = this;
    StorageUtil.setLocalData_Json(this.key, { day, times, total, saveKey });
  }

  private get key(): string {
    return sdkconst.userinfo.userId + this.saveKey;
  }

  private loadConfig(): void {
    const saved = StorageUtil.getLocalData_Json(this.key) as Record<'day' | 'times' | 'total', unknown> | null;
    if (!saved) return;
    this.day = Number(saved.day) || 0;
    this.times = Number(saved.times) || 0;
    this.total = Number(saved.total) || 0;
  }
}
