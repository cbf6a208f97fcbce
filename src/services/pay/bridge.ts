import { callNative, postToHarmony as post } from '../../channel/nativeCall';
import { host, type NativeBridge } from '../../host';

/** False when the store can't be reached. The log doesn't quote the error, which may hold the order or the receipt. */
function reach(what: string, call: () => void): boolean {
  try {
    call();
    return true;
  } catch {
    console.error(`[PaySystem] ${what} can't be called`);
    return false;
  }
}

const callOn =
  (os: NativeBridge['os']) =>
  (className: string, method: string, ...texts: string[]): boolean =>
    host.native?.os === os && reach(`${className}.${method}`, () => callNative(className, method, ...texts));

export const callAndroid = callOn('android');
export const callIos = callOn('ios');
export const postToHarmony = (message: string, text = ''): boolean => reach(message, () => post(message, text));
