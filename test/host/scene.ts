// Skeletons with pictures of their own, a capture, a text field and a sound, on a real page.
import { TextureAtlas } from '@esotericsoftware/spine-core';
import {
  Color,
  director,
  EditBox,
  Graphics,
  Node,
  RenderTextureCapture,
  Skeleton,
  SpriteFrame,
  textInput,
  Texture,
} from '../../src/engine';
import { loadRuntime } from '../../src/engine/skeleton/runtime';
import { PixiRenderer } from '../../src/engine/pixi/PixiRenderer';
import { host, setHost } from '../../src/host';
import { openPage } from '../../src/host/browser';

const region = { width: 100, height: 100 };
const json = JSON.stringify({
  skeleton: { spine: '4.3.0' },
  bones: [{ name: 'root' }, { name: 'arm', parent: 'root', x: 200, y: 100 }],
  slots: [{ name: 'sign', bone: 'arm', attachment: 'red' }],
  skins: [{ name: 'default', attachments: { sign: { red: region } } }],
  animations: { hold: { slots: { sign: { attachment: [{ name: 'red' }] } } } },
});

/** Red on the left, green on the right. */
function twoColours(): Texture {
  const canvas = host.screen.createCanvas(64, 32) as HTMLCanvasElement;
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  ['#ff0000', '#00ff00'].forEach((colour, i) => {
    context.fillStyle = colour;
    context.fillRect(i * 32, 0, 32, 32);
  });
  return new Texture('colours.png', 64, 32, canvas);
}

function bar(parent: Node, y: number, colour: string): void {
  const graphics = parent.addComponent(Graphics);
  graphics.fillColor = Color.fromHex(colour);
  graphics.rect(-50, y, 100, 25);
  graphics.fill();
}

/** Blue above, white below. */
function capture(): Texture {
  const node = new Node('captured');
  node.setContentSize(100, 50);
  director.root.addChild(node);
  const [upper, lower] = [new Node('upper'), new Node('lower')];
  for (const half of [upper, lower]) node.addChild(half);
  bar(upper, 0, '#0000ff');
  bar(lower, -25, '#ffffff');
  return node.addComponent(RenderTextureCapture).capture();
}

async function start(): Promise<void> {
  setHost(openPage('game'));
  const fit = () => {
    const { width, height, pixelRatio } = host.screen.size();
    director.view.resize(width, height, pixelRatio);
  };
  fit();
  host.on('resize', fit);
  await PixiRenderer.start(host.screen);
  const frame = () => {
    director.tick(1 / 60);
    requestAnimationFrame(frame);
  };
  frame();

  const { SkeletonAsset } = await loadRuntime();
  const colours = twoColours();
  const asset = await SkeletonAsset.read('signs.json', json, new TextureAtlas('colours.png\nsize:64,32\nred\nbounds:0,0,32,32\n'), [
    colours,
  ]);
  const signs = [0, 1, 2].map(column => {
    const node = new Node(`sign ${column}`);
    node.setPosition(-600 + column * 200, 0);
    director.root.addChild(node);
    const skeleton = node.addComponent(Skeleton);
    skeleton.skeletonData = asset;
    skeleton.setAnimation(0, 'hold', true);
    return skeleton;
  });
  signs[1].setSlotPicture('sign', new SpriteFrame('green', colours, { rect: { x: 32, y: 0, width: 32, height: 32 } }));
  signs[2].setSlotPicture('sign', capture());

  const field = new Node('field');
  field.setContentSize(300, 60);
  field.setPosition(0, -200);
  director.root.addChild(field);
  const box = field.addComponent(EditBox, { maxLength: 6 });
  const heard: string[] = [];
  for (const type of ['editing-did-began', 'text-changed', 'editing-return', 'editing-did-ended']) field.on(type, () => heard.push(type));

  textInput.current = host.textInput;
  host.screen.onTouch(({ phase, id, x, y }) => director.dispatchTouch(phase, id, x, y));
  Object.assign(globalThis, { game: { host, box, heard } });
}

void start();
