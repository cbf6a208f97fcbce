import { HorsesData } from '../horses/HorsesData';

export class DZData extends HorsesData {
  protected override get hitUnit(): string {
    return '张';
  }

  /** Each winner has his own. */
  override getHits(seat: number): number {
    return this.horseCounts[seat] ?? 0;
  }
}
