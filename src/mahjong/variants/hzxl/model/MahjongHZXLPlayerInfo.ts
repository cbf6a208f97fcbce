import { MahjongPlayerInfo } from '../../../model/state/MahjongPlayerInfo';

/** How a player who went bankrupt comes back into the hand. */
export enum ePlayerReliveState {
  ePRS_None = 0,
  ePRS_Add = 1,
  ePRS_Recharge = 2,
}

export class MahjongHZXLPlayerInfo extends MahjongPlayerInfo {
  reliveState = ePlayerReliveState.ePRS_None;
  /** Until when he may come back, in seconds of the server's clock. */
  reliveTime = 0;
  /** Red dragons thrown away, and how much they multiply his wins. */
  outZhongCount = 0;
  outZhongMulti = 0;

  override reset(): void {
    super.reset();
    this.reliveState = ePlayerReliveState.ePRS_None;
    this.reliveTime = 0;
    this.outZhongCount = 0;
    this.outZhongMulti = 0;
  }
}
