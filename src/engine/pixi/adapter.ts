import { type Adapter, DOMAdapter } from 'pixi.js';
import type { HostScreen } from '../../host';

/** The library finds out the version of WebGL by this class, which has no name where only the older one is used. */
const EveryContext = { [Symbol.hasInstance]: () => true };

/** Lets the drawing library make its canvases through the host, since there may be no page. */
export function useScreen(screen: HostScreen): void {
  const missing = (what: string) => (): never => {
    throw new Error(`The renderer has no ${what} here`);
  };
  const scope = globalThis as Record<string, any>;
  DOMAdapter.set({
    createCanvas: (width = 1, height = 1) => screen.createCanvas(width, height),
    createImage: missing('image elements'),
    getCanvasRenderingContext2D: () => scope.CanvasRenderingContext2D ?? scope.OffscreenCanvasRenderingContext2D,
    getWebGLRenderingContext: () => (screen.webGL === 1 ? EveryContext : scope.WebGLRenderingContext),
    getNavigator: () => scope.navigator ?? { userAgent: '', gpu: null },
    getBaseUrl: () => '',
    getFontFaceSet: () => null,
    fetch: missing('downloads'),
    parseXML: missing('XML reader'),
  } as unknown as Adapter);
}
