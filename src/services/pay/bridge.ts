import { host, type NativeValue } from '../../host';

const ONE_TEXT = '(Ljava/lang/String;)V';
const TWO_TEXTS = '(Ljava/lang/String;Ljava/lang/String;)V';
const SIGNATURES = ['()V', ONE_TEXT, TWO_TEXTS];

/** Calls a store's class in the native app. False when it can't be called; the log doesn't quote the error, which may hold the arguments. */
function call(className: string, method: string, signature: string, args: NativeValue[]): boolean {
  try {
    host.native!.call(className, method, signature, ...args);
    return true;
  } catch {
    console.error(`[PaySystem] ${className}.${method} can't be called`);
    return false;
  }
}

export function callAndroid(className: string, method: string, ...args: string[]): boolean {
  return host.native?.os === 'android' && call(className, method, SIGNATURES[args.length], args);
}

export function callIos(className: string, method: string, ...args: string[]): boolean {
  return host.native?.os === 'ios' && call(className, method, '', args);
}

export function postToHarmony(message: string, text = ''): boolean {
  if (!host.harmony) return false;
  try {
    host.harmony.postMessage(message, text);
    return true;
  } catch {
    console.error(`[PaySystem] ${message} can't be posted`);
    return false;
  }
}
