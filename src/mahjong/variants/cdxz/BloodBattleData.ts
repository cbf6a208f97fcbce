import { MahjongDef, tileSuit } from '../../model/def/MahjongDef';
import { BloodRuleSlot } from '../../model/games/ruleSlots';
import { BloodFlowData } from '../../model/state/BloodFlowData';
import { MahjongCommonCallData } from '../../model/state/MahjongCommonCallData';
import type { MahjongPlayerInfo } from '../../model/state/MahjongPlayerInfo';
import type { MyCallData } from '../../model/state/MyCallData';

/** All kinds of the two suits that a player keeps. */
const KINDS_OF_TWO_SUITS = 18;

class BloodBattleCallData extends MahjongCommonCallData {
  override getQuanHuKindThreshold(): number {
    return KINDS_OF_TWO_SUITS;
  }
}

/** A table where everybody wins once: after his win the user waits for nothing any more, and others' wins don't change what he waits for. */
export class BloodBattleData extends BloodFlowData {
  override newMyCallData(): MyCallData {
    return new BloodBattleCallData();
  }

  /** The table plays without characters. */
  get isTwo(): boolean {
    return this.getRule(BloodRuleSlot.RuleLiangMen) === 1;
  }

  override getCopies(id: number): number {
    const isLeftOut = this.isTwo && tileSuit(id) === MahjongDef.TileSuit.TILE_SUIT_WAN;
    return isLeftOut ? 0 : super.getCopies(id);
  }

  override isSelfTing(): boolean {
    return !this.isSelfThrough() && super.isSelfTing();
  }

  protected override getContenders(): MahjongPlayerInfo[] {
    return super.getContenders().filter(player => !player.isWin());
  }

  override shouldResetTingInfoOnHu(): boolean {
    return this.isSelfThrough();
  }
}
