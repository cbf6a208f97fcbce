import type { WinWords } from '../../model/state/MahjongData';
import { HorsesData } from '../horses/HorsesData';

/** Slot of the rule text that says whether tiles are turned over after a win. */
const RULE_HIT_TILES = 20;

export class DZData extends HorsesData {
  turnsTiles = true;

  override setRulerInfoEX(text: string): void {
    super.setRulerInfoEX(text);
    this.turnsTiles = text.split(',')[RULE_HIT_TILES] !== '0';
  }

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
