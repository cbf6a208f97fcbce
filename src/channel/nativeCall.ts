import { host, type NativeValue } from '../host';

/** Calls a class of the native app without arguments or with texts. Throws outside an app and where the class is missing. */
export function callNative(className: string, method: string, ...texts: string[]): NativeValue | undefined {
  if (!host.native) throw new Error(`${className} not available`);
  const signature = host.native.os === 'android' ? `(${'Ljava/lang/String;'.repeat(texts.length)})V` : '';
  return host.native.call(className, method, signature, ...texts);
}

/** Sends a message to the HarmonyOS app. Throws where there is none. */
export function postToHarmony(name: string, text = ''): void {
  if (!host.harmony?.postMessage) throw new Error('HarmonyOS postMessage not available');
  host.harmony.postMessage(name, text);
}
