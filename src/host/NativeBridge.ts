/** A value that can cross into the native app. */
export type NativeValue = string | number | boolean;

/**
 * Static methods of the native app's classes. `signature` is the method's type text on Android
 * ("(Ljava/lang/String;)V"); on iOS the method is a selector ("pay:") and there is no signature.
 * A call throws when the class or method isn't there.
 */
export interface NativeBridge {
  readonly os: 'android' | 'ios' | 'harmony';
  call(className: string, method: string, signature: string, ...args: NativeValue[]): NativeValue | undefined;
}

/** Messages to the HarmonyOS app; it answers through the callback objects in the global scope. */
export interface HarmonyPort {
  postMessage(name: string, text: string): void;
}
