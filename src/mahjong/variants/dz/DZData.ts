import type { WinWords } from '../../model/state/MahjongData';
import { HorsesData } from '../horses/HorsesData';

export class DZData extends HorsesData {
  protected override get hitUnit(): string {
    return '张';
  }

  override getHuDesc(win: WinWords): string {
    const isDeclared = win.seat !== undefined && this.getPlayerInfo(win.seat)?.isCalled();
    return [super.getHuDesc(win), isDeclared && '报听×2'].filter(Boolean).join(',');
  }

  /** Each winner has his own. */
  override getHits(seat: number): number {
    return this.horseCounts[seat] ?? 0;
  }
}
