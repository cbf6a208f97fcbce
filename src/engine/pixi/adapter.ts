import { type Adapter, DOMAdapter } from 'pixi.js';
import type { HostScreen } from '../../host';

/**
 * Stands for the class of older graphics contexts, which has no name everywhere: `instanceof` asks what a context can do. The library
 * gives them some of the newer functions, but not this one.
 */
const OldGraphics = { [Symbol.hasInstance]: (context: object) => !('texStorage2D' in context) };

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
    getWebGLRenderingContext: () => OldGraphics,
    getNavigator: () => scope.navigator ?? { userAgent: '', gpu: null },
    getBaseUrl: () => '',
    getFontFaceSet: () => null,
    fetch: missing('downloads'),
    parseXML: missing('XML reader'),
  } as unknown as Adapter);
}
