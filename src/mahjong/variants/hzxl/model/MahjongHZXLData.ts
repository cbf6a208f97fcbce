import { BloodFlowData } from '../../../model/state/BloodFlowData';
import { WIN_TYPE_MULTIPLIER } from '../def/HZXLFanDef';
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

  /** Of equals in a win the fan that was suggested to the player shows. */
  override getResultShowFantype(current: number, huTypes: readonly number[]): number {
    const shown = super.getResultShowFantype(current, huTypes);
    const [suggested] = this.suggestFan;
    const multiplier = WIN_TYPE_MULTIPLIER[shown];
    return huTypes.includes(suggested) && multiplier === WIN_TYPE_MULTIPLIER[suggested] ? suggested : shown;
  }

  /** Seats that neither have won nor are out of coins. */
  getCanOptPlayerCnt(): number {
    return SEATS.map(seat => this.getPlayerInfo(seat)).filter(player => !player?.isBankruptStage() && !player?.isWin()).length;
  }

  getCurPlan(): RelifePlan | null {
    return this.relifePlans[0] ?? null;
  }
}
