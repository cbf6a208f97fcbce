import type { ChannelID } from '../../framework/ChannelID';
import { sdkconst } from '../../framework/sdkconst';
import { EventId, LoadingState, type LoadingStateChange } from '../../network/def/EventDef';
import { BaseChannel, ResultState } from '../BaseChannel';
import { HuaweiLogin } from './HuaweiLogin';
import { huaweiPlayerVerify } from './HuaweiPlayerVerify';

export class HuaweiChannel extends BaseChannel {
  constructor(channelID: ChannelID) {
    super(channelID);
    this._loginUnit = new HuaweiLogin();
  }

  override init(): void {
    super.init();
    sdkconst.accountSystem.reports.startVerifyLocalPlayer = () => huaweiPlayerVerify.startVerifyLocalPlayer();
    sdkconst.msgCenter.on(EventId.LOADING_STATE_CHANGE, this, this.restorePurchases);
  }

  /** There are no ads in this store: their rewards are free. */
  override hasRewardAd(): boolean {
    return true;
  }

  override showRewardAd(_adUnitId: string, callback: (result: ResultState) => void): void {
    callback(ResultState.YES);
  }

  /** Once a run, after the first login: what was paid and never credited. */
  private restorePurchases({ state }: LoadingStateChange): void {
    if (state !== LoadingState.LOGIN_SUCCESS) return;
    sdkconst.msgCenter.off(EventId.LOADING_STATE_CHANGE, this, this.restorePurchases);
    sdkconst.paySystem.requestHuaweiPurchaseRestore();
  }
}
