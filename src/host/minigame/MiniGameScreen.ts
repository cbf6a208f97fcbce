import type { HostImage, HostScreen, HostTouch, PictureOptions } from '../Host';
import { ask } from './ask';
import type { MiniGameApi, PlatformCanvas, PlatformTouchEvent } from './MiniGameApi';

export class MiniGameScreen implements HostScreen {
  /** The first canvas that a mini-game makes is the screen; later ones are off it. */
  readonly canvas: PlatformCanvas;
  /** Many iPhones and HarmonyOS phones offer the newer version here too, and show nothing of what is drawn with it. */
  readonly webGL = 1;

  constructor(private readonly platform: MiniGameApi) {
    this.canvas = platform.createCanvas();
    // the renderer wants to hear when the graphics context is lost, which the platform doesn't tell
    this.canvas.addEventListener ??= () => {};
  }

  createCanvas(width: number, height: number): PlatformCanvas {
    return Object.assign(this.platform.createCanvas(), { width, height });
  }

  loadImage(url: string): Promise<HostImage> {
    return new Promise((done, failed) => {
      const image = this.platform.createImage();
      image.onload = () => done(image as unknown as HostImage);
      image.onerror = () => failed(new Error('the picture could not be read'));
      image.src = url;
    });
  }

  async loadFont(_family: string, url: string): Promise<string | null> {
    return this.platform.loadFont?.(url) ?? null;
  }

  size(): { width: number; height: number; pixelRatio: number } {
    const { windowWidth = 1280, windowHeight = 720, pixelRatio = 1 } = this.platform.getSystemInfoSync();
    return { width: windowWidth, height: windowHeight, pixelRatio };
  }

  async savePicture(canvas: HTMLCanvasElement | OffscreenCanvas, { rect, width, height, type = 'png' }: PictureOptions): Promise<string> {
    const { toTempFilePath } = canvas as PlatformCanvas;
    if (!toTempFilePath) throw new Error('This platform saves no pictures');
    const options = { ...rect, destWidth: width, destHeight: height, fileType: type };
    const { tempFilePath } = await ask<{ tempFilePath: string }>(callbacks => toTempFilePath.call(canvas, { ...options, ...callbacks }));
    return tempFilePath;
  }

  onTouch(listener: (touch: HostTouch) => void): void {
    const report = (phase: HostTouch['phase']) => (event: PlatformTouchEvent) => {
      for (const { identifier, clientX, clientY } of Array.from(event.changedTouches)) {
        listener({ phase, id: identifier, x: clientX, y: clientY });
      }
    };
    this.platform.onTouchStart(report('start'));
    this.platform.onTouchMove(report('move'));
    this.platform.onTouchEnd(report('end'));
    this.platform.onTouchCancel(report('cancel'));
  }

  onWheel(): void {}

  onKey(): void {}
}
