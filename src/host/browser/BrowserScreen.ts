import type { HostImage, HostScreen, HostTouch, PictureOptions } from '../Host';
import { fetchFile } from '../http';

const PHASES: Record<string, HostTouch['phase']> = {
  pointerdown: 'start',
  pointermove: 'move',
  pointerup: 'end',
  pointercancel: 'cancel',
};

export class BrowserScreen implements HostScreen {
  constructor(readonly canvas: HTMLCanvasElement) {
    canvas.style.touchAction = 'none';
    canvas.addEventListener('contextmenu', event => event.preventDefault());
  }

  createCanvas(width: number, height: number): HTMLCanvasElement {
    return Object.assign(document.createElement('canvas'), { width, height });
  }

  async loadImage(url: string, isPremultiplied = false): Promise<HostImage> {
    const answer = await fetchFile(url);
    return createImageBitmap(await answer.blob(), { premultiplyAlpha: isPremultiplied ? 'none' : 'default' });
  }

  async loadFont(family: string, url: string): Promise<string | null> {
    try {
      document.fonts.add(await new FontFace(family, `url(${JSON.stringify(url)})`).load());
      return family;
    } catch (error) {
      console.warn(`The font ${url} could not be loaded:`, error);
      return null;
    }
  }

  size(): { width: number; height: number; pixelRatio: number } {
    const { clientWidth, clientHeight } = this.canvas;
    return { width: clientWidth, height: clientHeight, pixelRatio: window.devicePixelRatio || 1 };
  }

  async savePicture(canvas: HTMLCanvasElement | OffscreenCanvas, { rect, width, height, type = 'png' }: PictureOptions): Promise<string> {
    const copy = this.createCanvas(width, height);
    copy.getContext('2d')!.drawImage(canvas, rect.x, rect.y, rect.width, rect.height, 0, 0, width, height);
    return copy.toDataURL(type === 'jpg' ? 'image/jpeg' : 'image/png');
  }

  onTouch(listener: (touch: HostTouch) => void): void {
    const report = (event: PointerEvent) => {
      const phase = PHASES[event.type];
      if (phase === 'start') {
        if (event.button !== 0) return;
        // Moves and the end are told even when the finger leaves the canvas.
        this.canvas.setPointerCapture(event.pointerId);
      }
      const late = performance.now() - event.timeStamp;
      listener({ phase, id: event.pointerId, x: event.offsetX, y: event.offsetY, late });
    };
    for (const type of Object.keys(PHASES)) this.canvas.addEventListener(type as 'pointerdown', report);
  }

  onWheel(listener: (x: number, y: number, delta: number) => void): void {
    const report = ({ offsetX, offsetY, deltaX, deltaY }: WheelEvent) =>
      listener(offsetX, offsetY, Math.abs(deltaX) > Math.abs(deltaY) ? deltaX : deltaY);
    this.canvas.addEventListener('wheel', report, { passive: true });
  }

  onKey(listener: (key: string) => void): void {
    window.addEventListener('keydown', ({ key }) => listener(key));
  }
}
