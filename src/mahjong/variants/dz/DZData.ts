import { HorseRuleSlot, RULE_DECLARED_TIMES } from '../../model/games/ruleSlots';
import type { WinWords } from '../../model/state/MahjongData';
import { NOT_WON } from '../../model/state/MahjongPlayerInfo';
import { HorsesData } from '../horses/HorsesData';
import { DazhongFan } from './fanIds';

export class DZData extends HorsesData {
  get turnsTiles(): boolean {
    return this.getRule(HorseRuleSlot.RuleZhongPai, 1) !== 0;
  }

  protected override get hitUnit(): string {
    return '张';
  }

  override getHuDesc(win: WinWords): string {
    const isDeclared = win.seat !== undefined && this.getPlayerInfo(win.seat)?.isCalled();
    return [super.getHuDesc(win), isDeclared && '报听'].filter(Boolean).join(',');
  }

  override getWaitMulti(multi: number): number {
    return this.isSelfCalled() || this.isDeclaringTing() ? multi * (this.getRule(RULE_DECLARED_TIMES) || 1) : multi;
  }

  /** A win without a named fan is a plain one. */
  override getResultShowFantype(current: number, huTypes: readonly number[]): number {
    const fan = super.getResultShowFantype(current, huTypes);
    return fan === NOT_WON ? DazhongFan.PLAIN : fan;
  }

  /** Each winner has his own. */
  override getHits(seat: number): number {
    return this.horseCounts[seat] ?? 0;
  }
}
