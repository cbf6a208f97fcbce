import 'pixi.js/unsafe-eval';
import 'pixi.js/graphics';
import 'pixi.js/mesh';
import { Container, extensions, type RenderOptions, STENCIL_MODES, Texture as PixiTexture, WebGLRenderer } from 'pixi.js';
import type { HostScreen } from '../../host';
import type { Texture } from '../assets/Texture';
import { RenderTextureCapture } from '../capture/RenderTextureCapture';
import { director, type Renderer } from '../core/director';
import type { Node } from '../core/Node';
import { Change } from '../core/changes';
import { drawing } from '../skeleton/runtime';
import { setTextMeasurer } from '../text/fonts';
import { TextComponent } from '../widgets/TextComponent';
import { useScreen } from './adapter';
import { canvasMeasurer } from '../text/canvasMeasurer';
import { CaptureView, installCaptures } from './CaptureView';
import { ClipPipe } from './ClipPipe';
import { registerView } from './ComponentView';
import { firstDraws } from './firstDraws';
import { GlyphView } from './GlyphView';
import { GraphicsView } from './GraphicsView';
import { MaskView } from './MaskView';
import { NodeContainer } from './NodeContainer';
import { SkeletonView } from './SkeletonView';
import { SpriteView } from './SpriteView';
import { makeCanvas, repaintCanvases, setCanvasMaker, sourceOf } from './textures';
import { TextView } from './TextView';

extensions.add(ClipPipe);
registerView('sprite', SpriteView);
registerView('text', TextView);
registerView('glyphs', GlyphView);
registerView('graphics', GraphicsView);
registerView('mask', MaskView);
registerView('skeleton', SkeletonView);
registerView('capture', CaptureView);

export class PixiRenderer implements Renderer {
  readonly pixi = new WebGLRenderer();
  private readonly stage = new Container();
  drawCalls = 0;

  /** Draws the director's scene onto the screen's canvas from now on. */
  static async start(screen: HostScreen): Promise<PixiRenderer> {
    useScreen(screen);
    setCanvasMaker((width, height) => screen.createCanvas(width, height));
    const measuring = makeCanvas(1, 1);
    if (measuring) setTextMeasurer(canvasMeasurer(measuring.context));
    const renderer = new PixiRenderer();
    await renderer.init(screen);
    drawing.load = async () => (await import('./SkeletonDrawing')).addPipe(renderer.pixi);
    director.renderer = renderer;
    return renderer;
  }

  get textures(): number {
    return this.pixi.texture.managedTextures.filter(source => source).length;
  }

  render(): void {
    this.drawCalls = 0;
    firstDraws.beginFrame();
    if (director.root.changes) NodeContainer.of(director.root).sync();
    this.pixi.render({ container: this.stage });
  }

  prepare(texture: Texture): void {
    const source = sourceOf(texture);
    if (source) this.pixi.texture.initSource(source);
  }

  destroy(): void {
    director.view.offResize(this.resize, this);
    if (director.renderer === this) director.renderer = null;
    this.pixi.destroy();
  }

  private async init(screen: HostScreen): Promise<void> {
    const { frameWidth: width, frameHeight: height, pixelRatio: resolution } = director.view;
    await this.pixi.init({
      canvas: screen.canvas as HTMLCanvasElement,
      preferWebGLVersion: screen.webGL ?? 2,
      width,
      height,
      resolution,
      antialias: true,
      backgroundColor: 0x000000,
      // The library's own touch, accessibility and page parts stay out.
      manageImports: false,
    });
    installCaptures(this.pixi);
    this.pixi.runners.contextChange!.add({
      contextChange: () => {
        // The library frees the first 16 units only and would take the others for still bound.
        for (let unit = 16; unit < this.pixi.limits.maxTextures; unit++) this.pixi.texture.bind(PixiTexture.EMPTY, unit);
        repaintCanvases();
        director.once('before-update', captureAgain);
      },
    });
    const { geometry, texture } = this.pixi;
    const bind = texture.bind.bind(texture);
    // A batch goes on naming a texture that none of its pictures shows any more, until it is put together anew.
    texture.bind = (next, unit) => bind(next.source.destroyed ? PixiTexture.EMPTY : next, unit);
    const render = this.pixi.render.bind(this.pixi) as (options: Container | RenderOptions) => void;
    this.pixi.render = (options: Container | RenderOptions) => {
      // Making anything new would throw then, and what waits for the frame's end would go on waiting.
      if (this.pixi.context.isLost) return;
      try {
        render(options);
      } catch (error) {
        this.closeMasks();
        throw error;
      }
    };
    const draw = geometry.draw.bind(geometry);
    geometry.draw = (topology, size, ...rest) => {
      // The library takes 0 for all that the buffer holds, old pictures included.
      if (size === 0) return geometry;
      this.drawCalls++;
      return draw(topology, size, ...rest);
    };
    this.stage.addChild(NodeContainer.of(director.root).container);
    director.view.onResize(this.resize, this);
    this.resize();
  }

  /** A picture that failed half-way leaves its masks open, and the next ones would show nothing outside them. */
  private closeMasks(): void {
    const { renderTarget, stencil, colorMask } = this.pixi;
    colorMask.setMask(0b1111);
    stencil.setStencilMode(STENCIL_MODES.DISABLED, 0);
    renderTarget.getGpuRenderTarget(renderTarget.renderTarget).maskStackIndex = 0;
  }

  private resize(): void {
    const { frameWidth, frameHeight, pixelRatio, scale } = director.view;
    this.pixi.resize(frameWidth, frameHeight, pixelRatio);
    this.stage.position.set(frameWidth / 2, frameHeight / 2);
    this.stage.scale.set(scale);
    // Texts are painted for the new size of a pixel.
    for (const text of director.root.getComponentsInChildren<TextComponent>(TextComponent)) redraw(text.node);
  }
}

/** What was drawn into textures went with the graphics process as well. */
function captureAgain(): void {
  for (const capture of director.root.getComponentsInChildren(RenderTextureCapture)) if (capture.texture) capture.capture();
}

const redraw = (node: Node): void => node.changed(Change.CONTENT);
