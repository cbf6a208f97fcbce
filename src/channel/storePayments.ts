import { sdkconst } from '../framework/sdkconst';

/** What the stores' callback objects tell the payment system. Texts are JSON, a failure's code is -1 where there is none. */
export interface StorePayments {
  onChannelPaySuccess(json: string): void;
  onChannelPayFailure(stage: string, message: string, code: number): void;
  onApplePaySuccess(json: string): void;
  onApplePayFailure(stage: string, message: string, code: number): void;
  onApplePayRestore(json: string): void;
  onHuaweiPaySuccess(json: string): void;
  onHuaweiPayRestore(json: string): void;
  requestHuaweiPurchaseRestore(): void;
  ConfirmHonorPayReq(orderId: string, purchaseToken: string): void;
  onHonorPayRestore(json: string): void;
  requestHonorPurchaseRestore(): void;
}

/** Null while there is no payment system. */
export const storePayments = (): Partial<StorePayments> | null => (sdkconst as { paySystem?: Partial<StorePayments> }).paySystem ?? null;
