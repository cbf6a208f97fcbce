import { BrowserHost } from '../browser/BrowserHost';
import type { HarmonyPort, NativeBridge, NativeValue } from '../NativeBridge';

/**
 * What the native app puts into the global scope of its web view, beside HarmonyOS's `oh`. `call` takes a JSON text
 * `{className, method, signature, args}` and answers at once with `{value}` or `{error}` as JSON text.
 */
interface AppBridge {
  /** The objects of some web views have methods alone. */
  os: NativeBridge['os'] | (() => NativeBridge['os']);
  /** Messages to an iOS app have no such answer, at most a promise of one. */
  call(request: string): unknown;
}

interface AppScope {
  appBridge?: AppBridge;
  oh?: HarmonyPort;
}

class JsonBridge implements NativeBridge {
  readonly os: NativeBridge['os'];

  constructor(private readonly app: AppBridge) {
    this.os = typeof app.os === 'function' ? app.os() : app.os;
  }

  call(className: string, method: string, signature: string, ...args: NativeValue[]): NativeValue | undefined {
    const text = this.app.call(JSON.stringify({ className, method, signature, args }));
    if (typeof text !== 'string') return undefined;
    const answer = JSON.parse(text) as { value?: NativeValue; error?: string };
    if (answer.error !== undefined) throw new Error(`${className}.${method}: ${answer.error}`);
    return answer.value;
  }
}

/** The page inside a native app: a browser with the app's own classes in reach. */
class NativeHost extends BrowserHost {
  override readonly kind = 'native';

  constructor(
    canvas: HTMLCanvasElement,
    override readonly native: NativeBridge | null,
    override readonly harmony: HarmonyPort | null,
  ) {
    super(canvas);
  }
}

/** Null outside a native app. */
export function nativeHost(canvas: HTMLCanvasElement): BrowserHost | null {
  const { appBridge, oh } = globalThis as AppScope;
  if (!appBridge && !oh) return null;
  return new NativeHost(canvas, appBridge ? new JsonBridge(appBridge) : null, oh ?? null);
}
