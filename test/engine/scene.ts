/// <reference lib="webworker" />
// A picture of everything the engine draws, made in a worker: no page is at hand there, and generated code is forbidden.
import {
  BitmapFont,
  comp,
  director,
  Graphics,
  Label,
  Mask,
  node,
  type Node,
  type NodeOptions,
  RenderTextureCapture,
  RichText,
  Sprite,
  SpriteFrame,
  Texture,
} from '../../src/engine';
import { assetSource } from '../../src/engine/core/assetSource';
import { PixiRenderer } from '../../src/engine/pixi/PixiRenderer';
import type { HostScreen } from '../../src/host';

/** Four squares of 40 in one picture: red, green with a white middle, blue, and a triangle. */
function drawAtlas(): Texture {
  const canvas = new OffscreenCanvas(160, 40);
  const context = canvas.getContext('2d')!;
  const square = (x: number, color: string, size = 40) => {
    context.fillStyle = color;
    context.fillRect(x + (40 - size) / 2, (40 - size) / 2, size, size);
  };
  square(0, '#ff0000');
  square(40, '#00ff00');
  square(40, '#ffffff', 20);
  square(80, '#0000ff');
  context.fillStyle = '#ffff00';
  context.beginPath();
  context.moveTo(120, 40);
  context.lineTo(160, 40);
  context.lineTo(120, 0);
  context.fill();
  const texture = new Texture('atlas.png', 160, 40, canvas);
  texture.keep();
  return texture;
}

const atlas = drawAtlas();
const frame = (index: number, border?: [number, number, number, number]) =>
  new SpriteFrame(`frame${index}`, atlas, { rect: { x: index * 40, y: 0, width: 40, height: 40 }, border });
const [red, green, blue, triangle] = [frame(0), frame(1, [10, 10, 10, 10]), frame(2), frame(3)];

const picture = (spriteFrame: SpriteFrame, options: NodeOptions, sprite: Partial<Sprite> = {}, children: Node[] = []): Node =>
  node('picture', { ...options, comps: [comp(Sprite, { sizeMode: options.size ? 'custom' : 'raw', ...sprite, spriteFrame })] }, children);
const text = (string: string, options: NodeOptions, label: Partial<Label> = {}): Node =>
  node('text', { ...options, comps: [comp(Label, { string, ...label })] });

const digits = new BitmapFont(
  'digits.fnt',
  atlas,
  'info size=40\ncommon lineHeight=40 base=32\nchar id=49 x=0 y=0 width=40 height=40 xadvance=44\nchar id=50 x=80 y=0 width=40 height=40 xadvance=44\n',
);
digits.keep();
assetSource.current = { get: () => digits, load: () => {} };

function looks(): Node[] {
  return [
    picture(red, { x: -500, y: 250 }),
    // Turned by 90 degrees counter-clockwise the right angle goes from the lower left to the lower right corner.
    picture(triangle, { x: -400, y: 250 }),
    picture(triangle, { x: -300, y: 250, angle: 90 }),
    picture(triangle, { x: -200, y: 250, scale: [-1, 1] }),
    picture(triangle, { x: -100, y: 250, skew: [45, 0] }),
    picture(green, { x: 100, y: 250, size: [160, 60] }, { type: 'sliced' }),
    picture(green, { x: 300, y: 250, size: [100, 60] }, { type: 'tiled' }),
    picture(blue, { x: 450, y: 250, size: [80, 80] }, { type: 'filled', fillType: 'radial', fillStart: 0, fillRange: 0.25 }),
    picture(blue, { x: 550, y: 250, size: [80, 40] }, { type: 'filled', fillRange: 0.5 }),
    // 255 · 0.5 · 0.5
    node('half', { x: -500, y: 150, opacity: 127.5 }, [picture(red, { opacity: 127.5 })]),
    picture(red, { x: -400, y: 150 }, { grey: true }),
    picture(blue, { x: -300, y: 150, size: [60, 60] }, { round: true }),
    picture(red, { x: -200, y: 150, zIndex: 5 }),
    picture(blue, { x: -180, y: 150 }),
    picture(red, { x: -100, y: 150, anchor: [0, 0], color: '#000080' }),
    picture(red, { x: -100, y: 150, anchor: [0, 0], color: '#808080' }),
    node('window', { x: 100, y: 150, size: [60, 60], comps: [comp(Mask)] }, [
      picture(red, { size: [200, 200] }),
      node('inner', { x: 20, y: 20, size: [60, 60], comps: [comp(Mask, { type: 'ellipse' })] }, [picture(blue, { size: [200, 200] })]),
    ]),
    node('shapes', {
      x: 250,
      y: 150,
      comps: [
        comp(Graphics, g => {
          g.fillColor = '#00ffff';
          g.roundRect(-40, -20, 80, 40, 12).fill();
          g.strokeColor = '#ff00ff';
          g.lineWidth = 4;
          g.moveTo(-40, -20).lineTo(40, 20).stroke();
        }),
      ],
    }),
    node('digits', { x: 420, y: 150, comps: [comp(Label, { string: '121', font: 'digits.fnt' })] }),
  ];
}

function texts(): Node[] {
  const row = (i: number) => ({ x: -500 + (i % 5) * 240, y: 40 - Math.floor(i / 5) * 70 });
  return [
    text('红中杠上开花', row(0)),
    text('描边 12,800', row(1), { outline: { color: '#802000', width: 3 }, fontSize: 32, bold: true }),
    text('渐变', row(2), { gradient: ['#ffffff', '#ffb000'], fontSize: 40, bold: true }),
    text('阴影', row(3), { shadow: { color: '#ff0000', x: 2, y: 3, blur: 2 }, fontSize: 36 }),
    text('左\n两行对齐', row(4), { horizontalAlign: 'left' }),
    text('放不下就缩小的很长的文字', { ...row(5), size: [160, 34] }, { overflow: 'shrink' }),
    text('超出的部分会被裁掉', { ...row(6), size: [120, 34] }, { overflow: 'clamp', enableWrap: false, horizontalAlign: 'left' }),
    text('按宽度自动换行，标点不在行首。', { ...row(7), size: [160, 0] }, { overflow: 'resizeHeight' }),
    text('s p a c e d', row(8), { spacingX: 6 }),
    node('rich', {
      ...row(9),
      comps: [comp(RichText, { string: '赢得<color=#ffd700>50</c>个<b>金币</b>，<size=18>小字</size><br/><u>第二行</u>' })],
    }),
  ];
}

/** 144 tiles of two parts, and 15 different texts over them. */
function table(): Node[] {
  const tiles = Array.from({ length: 144 }, (_, i) =>
    picture(i % 2 ? red : blue, { x: -620 + (i % 36) * 34, y: -190 - Math.floor(i / 36) * 36, scale: 0.7 }, {}, [
      picture(triangle, { scale: 0.5 }),
    ]),
  );
  const names = Array.from({ length: 15 }, (_, i) => text(`玩家${i}`, { x: -560 + i * 80, y: -200 }));
  return [...tiles, ...names];
}

/** What is new appears within a few frames. */
function draw(): void {
  do director.tick(1 / 60);
  while (director.root.changes);
}

/** How much red is at a place of the canvas, which is there until the running task ends. */
function redAt(canvas: OffscreenCanvas, x: number, y: number): number {
  const copy = new OffscreenCanvas(1, 1).getContext('2d')!;
  copy.drawImage(canvas, x, y, 1, 1, 0, 0, 1, 1);
  return copy.getImageData(0, 0, 1, 1).data[0];
}

/** Whether a picture is gone when all that is left is one of which no part shows. */
function leavesNothing(canvas: OffscreenCanvas): boolean {
  const whole = picture(red, {});
  director.canvas.addChild(whole);
  draw();
  whole.destroy();
  const empty = picture(red, {}, { type: 'filled', fillRange: 0 });
  director.canvas.addChild(empty);
  draw();
  const left = redAt(canvas, 640, 360);
  empty.destroy();
  return left === 0;
}

/** Whether a text that changes shows it in the same frame, although hundreds of new pictures have to wait. */
function changesAtOnce(canvas: OffscreenCanvas): boolean {
  const changing = text('', { x: 0, y: 330, zIndex: 1 });
  director.canvas.addChild(changing);
  draw();
  const crowd = node('crowd', {}, [...table(), ...table()]);
  director.canvas.addChild(crowd);
  changing.getComponent(Label)!.string = '█';
  director.tick(1 / 60);
  const light = redAt(canvas, 640, 30);
  for (const made of [changing, crowd]) made.destroy();
  return light > 200;
}

/** A text becomes the same as its neighbour: its old texture goes while the two are still drawn in one batch. */
function repeatText(): void {
  const [changing, other] = ['甲', '乙'].map((string, i) => text(string, { x: i * 60, y: 330 }));
  for (const made of [changing, other]) director.canvas.addChild(made);
  draw();
  changing.getComponent(Label)!.string = '乙';
  draw();
  for (const made of [changing, other]) made.destroy();
}

/** A bar that was drawn narrower than its edges; it stays. */
function growBar(): void {
  const bar = picture(green, { x: 550, y: 150, size: [10, 40] }, { type: 'sliced' });
  director.canvas.addChild(bar);
  draw();
  bar.width = 80;
}

/** A frame breaks off inside a mask, then a capture does. */
function breakOff({ pixi: { geometry } }: PixiRenderer): void {
  const window = node('window', { size: [60, 60], comps: [comp(Mask, { type: 'ellipse' })] }, [picture(red, {})]);
  const aside = node('aside', { size: [60, 60], comps: [comp(RenderTextureCapture)] }, [picture(red, {})]);
  for (const made of [window, aside]) director.canvas.addChild(made);
  const { draw } = geometry;
  geometry.draw = () => {
    throw new Error('broken off');
  };
  for (const show of [() => director.tick(1 / 60), () => aside.getComponent(RenderTextureCapture)!.capture()]) {
    try {
      show();
    } catch {
      // as it should
    }
  }
  geometry.draw = draw;
  for (const made of [window, aside]) made.destroy();
}

/** Adds everything else and draws it; how many textures are left when it is gone again? */
function showAndDestroy(): number {
  const extra = node('extra', {}, [...looks(), ...texts()]);
  director.canvas.addChild(extra);
  draw();
  extra.destroy();
  director.tick(1 / 60);
  return director.stats.textures;
}

async function show(canvas: OffscreenCanvas): Promise<object> {
  const screen = { canvas, createCanvas: (width: number, height: number) => new OffscreenCanvas(width, height) };
  director.view.resize(1280, 720, 1);
  breakOff(await PixiRenderer.start(screen as unknown as HostScreen));
  const emptied = leavesNothing(canvas);
  for (const child of table()) director.canvas.addChild(child);
  draw();
  const tableCalls = director.stats.drawCalls;
  const texturesLeft = [showAndDestroy(), showAndDestroy()];
  const changed = changesAtOnce(canvas);
  repeatText();
  growBar();
  director.canvas.addChild(node('extra', {}, [...looks(), ...texts()]));
  draw();
  // The picture is there until this task ends.
  const copy = new OffscreenCanvas(canvas.width, canvas.height);
  copy.getContext('2d')!.drawImage(canvas, 0, 0);
  const png = await copy.convertToBlob();
  return { emptied, tableCalls, texturesLeft, changed, all: director.stats, picture: new FileReaderSync().readAsDataURL(png) };
}

show(new OffscreenCanvas(1280, 720)).then(
  shown => self.postMessage(shown),
  (error: Error) => self.postMessage({ error: String(error.stack) }),
);
