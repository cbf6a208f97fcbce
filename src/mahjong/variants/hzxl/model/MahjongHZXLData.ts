import { BloodFlowData } from '../../../model/state/BloodFlowData';
import type { HuData } from '../../../model/state/records';
import { HZXLRuleSlot } from '../def/HZXLFanDef';
import { HZXLCallData } from './HZXLCallData';
import { MahjongHZXLDef } from './MahjongHZXLDef';
import type { MahjongHZXLPlayerInfo } from './MahjongHZXLPlayerInfo';

const SEATS = [0, 1, 2, 3];

/** A way back into the hand for a bankrupt player. */
export interface RelifePlan {
  /** Its price in coins. */
  CV: number;
}

/** The table of the red-dragon game. */
export class MahjongHZXLData extends BloodFlowData<MahjongHZXLPlayerInfo> {
  /** Revives left to the user, and what they cost. */
  leftRelifeCount = 0;
  relifePlans: readonly RelifePlan[] = [];

  override newMyCallData(): HZXLCallData {
    return new HZXLCallData();
  }

  override setRulerInfoEX(text: string): void {
    super.setRulerInfoEX(text);
    this.getMyCallData().setFanCapNum(this.getRule(HZXLRuleSlot.RuleMaxMulti));
  }

  override getHuDesc(win: Pick<HuData, 'hu_types'>): string {
    return MahjongHZXLDef.getRecommondDesc(win.hu_types);
  }

  override getResultShowFantype(current: number, huTypes: readonly number[]): number {
    return MahjongHZXLDef.getResultShowFantype(current, huTypes, this.suggestFan[0]);
  }

  /** Seats that neither have won nor are out of coins. */
  getCanOptPlayerCnt(): number {
    return SEATS.map(seat => this.getPlayerInfo(seat)).filter(player => !player?.isBankruptStage() && !player?.isWin()).length;
  }

  getCurPlan(): RelifePlan | null {
    return this.relifePlans[0] ?? null;
  }
}
