import { sdkconst } from '../framework/sdkconst';
import { PaySystem } from '../services/pay/PaySystem';
import { PayMethodSelector } from '../shop/PayMethodSelector';

/** Stores may report purchases before anybody has signed in: there it runs before `init`, in a browser when the login scene is there. */
export function openPayments(): void {
  sdkconst.paySystem = new PaySystem();
  sdkconst.paySystem.payMethodSelector = new PayMethodSelector();
}
