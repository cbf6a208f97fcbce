import { settings } from '../../framework/settings';
import { host } from '../../host';

/** What the reporting library of the advertiser offers. */
export interface AttributionReporter {
  setOpenId(openId: string): void;
  setUnionId(unionId: string): void;
  onRegister(): void;
  /** A payment, in whole yuan. */
  onPurchase(price: number): void;
}

type ReporterClass = new (options: { user_action_set_id: number; secret_key: string; appid: string }) => AttributionReporter;

/** Tells the advertiser through which ad a player came. Silent without the library or its settings. */
export class WxDnManager {
  private static _instance: WxDnManager | null = null;
  private sdk_: AttributionReporter | null = null;

  static get instance(): WxDnManager {
    return (this._instance ??= new WxDnManager());
  }

  get sdk(): AttributionReporter | null {
    return this.sdk_;
  }

  /** The library is put into the global scope by the package that holds it. */
  init(): void {
    const { AttributionSDK: Reporter } = globalThis as { AttributionSDK?: ReporterClass };
    const { attributionId, attributionKey } = settings;
    if (!Reporter || !attributionId) return;
    try {
      const appid = host.miniGame?.getAccountInfoSync?.().miniProgram.appId ?? '';
      this.sdk_ = new Reporter({ user_action_set_id: Number(attributionId), secret_key: attributionKey, appid });
    } catch (error) {
      console.error('WxDnManager init error:', error);
    }
  }

  setOpenIdAndUUid(openId: string, unionId: string, isRegister = false): void {
    if (openId) this.sdk_?.setOpenId(openId);
    else if (unionId) this.sdk_?.setUnionId(unionId);
    if (isRegister) this.sdk_?.onRegister();
  }
}
