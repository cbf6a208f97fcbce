import { beforeEach, describe, expect, it } from 'vitest';
import { BitmapFont } from '../assets/BitmapFont';
import { SpriteFrame } from '../assets/SpriteFrame';
import { Texture } from '../assets/Texture';
import { assetSource } from '../core/assetSource';
import { director } from '../core/director';
import type { Node } from '../core/Node';
import { comp, node } from '../core/prefab';
import { advance, drag, resetScene, tap } from '../testing';
import { Animation } from './Animation';
import { EditBox, textInput } from './EditBox';
import { Label } from './Label';
import { Layout } from './Layout';
import { ProgressBar } from './ProgressBar';
import { RichText } from './RichText';
import { Slider } from './Slider';
import { Sprite } from './Sprite';
import { spriteShape } from './spriteShape';
import { Toggle, ToggleContainer } from './Toggle';
import { SafeArea, Widget } from './Widget';

const put = (made: Node): Node => {
  director.canvas.addChild(made);
  return made;
};
const box = (width: number, height: number, x = 0): Node => node('box', { size: [width, height], x });

/** Loads answer when the test says so. */
function fakeAssets(found: Record<string, unknown>): (file: string) => void {
  const waiting: [string, (error: Error | null, asset?: unknown) => void][] = [];
  assetSource.current = { get: () => null, load: (file, _type, _progress, done) => void waiting.push([file, done]) };
  return file => {
    for (const [name, done] of waiting) if (name === file) done(found[file] ? null : new Error('none'), found[file]);
  };
}

const frames = (...sizes: number[]): SpriteFrame[] =>
  sizes.map(size => {
    const texture = new Texture(`${size}.png`, size, size, null);
    texture.keep();
    return new SpriteFrame(`${size}.png`, texture);
  });

beforeEach(resetScene);

describe('label', () => {
  const label = (settings: Partial<Label>, size?: [number, number]): Node => node('t', { size, comps: [comp(Label, settings)] });
  // Without a measurer Chinese characters are square and others half as wide.
  it('gives its node the right size at once', () => {
    const made = label({ string: '番数', fontSize: 20, lineHeight: 24 });
    expect([made.width, made.height]).toEqual([40, 24]);
    made.getComponent(Label)!.string = 'ab\n三个字';
    expect([made.width, made.height]).toEqual([60, 48]);
  });

  it('wraps without a closing mark at a line start, and grows in height', () => {
    const made = label({ string: '一二三，四五 word', fontSize: 10, lineHeight: 12, overflow: 'resizeHeight' }, [30, 0]);
    expect(
      made
        .getComponent(Label)!
        .getPicture()
        .runs.map(r => r.text),
    ).toEqual(['一二', '三，四', '五', 'word']);
    expect([made.width, made.height]).toEqual([30, 48]);
    made.width = 200;
    expect(made.height).toBe(12);
  });

  it('shrinks to the largest size that fits, and aligns in the box', () => {
    const made = label(
      { string: '一二三四五六', fontSize: 30, overflow: 'shrink', enableWrap: false, horizontalAlign: 'right' },
      [100, 40],
    );
    const [run] = made.getComponent(Label)!.getPicture().runs;
    expect([run.fontSize, run.x, made.width]).toEqual([16, 4, 100]);
  });

  it('tells layouts when its text has grown', () => {
    const name = label({ string: '一', fontSize: 20 });
    const row = put(node('row', { comps: [comp(Layout, { type: 'horizontal', resizeMode: 'container' })] }, [name, box(10, 10)]));
    advance();
    expect(row.width).toBe(30);
    name.getComponent(Label)!.string = '一二三';
    advance();
    expect([row.width, row.children[1].x]).toEqual([70, 30]);
  });

  it('places the letters of a bitmap font', () => {
    const texture = new Texture('n.png', 64, 64, null);
    texture.keep();
    const font = new BitmapFont(
      'n.fnt',
      texture,
      'info size=20\ncommon lineHeight=20 base=16\nchar id=49 width=8 height=20 xadvance=10\nchar id=50 width=8 height=20 xadvance=14\nkerning first=49 second=50 amount=-2\n',
    );
    const answer = fakeAssets({ 'n.fnt': font });
    const made = label({ string: '1x2', font: 'n.fnt' });
    answer('n.fnt');
    expect([made.width, made.getComponent(Label)!.fontSize]).toEqual([22, 20]);
    made.getComponent(Label)!.fontSize = 40;
    expect(made.getComponent(Label)!.placedGlyphs.map(g => g.x)).toEqual([0, 16]);
    made.destroy();
    expect(font.refCount).toBe(0);
  });

  it('reads tags, both ways to end a colour, and leaves other brackets alone', () => {
    const made = node('r', {
      comps: [comp(RichText, { string: '得<color=#b2510e>5</c>个<b>金</b><br/>a<b', fontSize: 10, lineHeight: 10 })],
    });
    const { runs } = made.getComponent(RichText)!.getPicture();
    expect(runs.map(r => [r.text, r.color?.toHex() ?? '', r.x])).toEqual([
      ['得', '', 0],
      ['5', '#b2510e', 10],
      ['个', '', 15],
      ['金', '', 25],
      ['a<b', '', 0],
    ]);
    expect([made.width, made.height]).toEqual([35, 20]);
  });
});

describe('sprite', () => {
  it('shows the picture asked for last and holds only that one', () => {
    const [a, b] = frames(10, 20);
    const answer = fakeAssets({ 'a.png': a, 'b.png': b });
    const made = node('s', { comps: [comp(Sprite, { file: 'a.png' })] });
    const sprite = made.getComponent(Sprite)!;
    let over = 0;
    sprite.setFile('b.png', () => over++);
    answer('b.png');
    answer('a.png');
    expect([made.width, sprite.spriteFrame, a.texture.refCount, over]).toEqual([20, b, 0, 1]);
    sprite.file = 'missing.png';
    answer('missing.png');
    expect(sprite.spriteFrame).toBe(b);
    sprite.file = '';
    expect(sprite.spriteFrame).toBeNull();
    made.destroy();
    answer('a.png');
    expect([a.texture.refCount, b.texture.refCount]).toEqual([0, 0]);
  });

  it('keeps the corners of a nine-slice picture and squeezes them when there is no room', () => {
    const frame = new SpriteFrame('f', new Texture('f', 40, 40, null), { border: [10, 5, 10, 5] });
    const made = node('s', { comps: [comp(Sprite, { spriteFrame: frame, type: 'sliced', sizeMode: 'custom' })] });
    const columns = (width: number) => {
      const { positions, uvs } = spriteShape(made.getComponent(Sprite)!, width, 40)!;
      const xs = (list: number[]) => [...new Set(list.filter((_, i) => i % 2 === 0))].sort((p, q) => p - q);
      return [xs(positions), xs(uvs)];
    };
    expect(columns(100)).toEqual([
      [0, 10, 90, 100],
      [0, 0.25, 0.75, 1],
    ]);
    expect(columns(10)[0]).toEqual([0, 5, 10]);
  });
});

describe('layout', () => {
  const row = (settings: Partial<Layout>, ...children: Node[]): Node =>
    put(node('row', { size: [100, 50], comps: [comp(Layout, { type: 'horizontal', ...settings })] }, children));

  it('counts active children with spacing and negative paddings, in a size of its own', () => {
    const made = row({ resizeMode: 'container', spacingX: 5, paddingLeft: -10, paddingRight: 2 }, box(20, 10), box(30, 10), box(40, 10));
    made.children[1].active = false;
    made.getComponent(Layout)!.updateLayout();
    expect([made.width, made.children[0].x, made.children[2].x]).toEqual([57, -28.5, 6.5]);
    made.children[2].scale = 2;
    made.getComponent(Layout)!.affectedByScale = true;
    advance();
    expect(made.width).toBe(97);
  });

  it('updates nested layouts from the inside', () => {
    const inner = node('inner', { comps: [comp(Layout, { type: 'horizontal', resizeMode: 'container' })] }, [box(30, 10), box(30, 10)]);
    const outer = node('outer', { comps: [comp(Layout, { type: 'vertical', resizeMode: 'container', spacingY: 4 })] }, [
      inner,
      box(10, 20),
    ]);
    inner.height = 10;
    outer.getComponent(Layout)!.updateLayout();
    expect([inner.width, outer.height, inner.y, outer.children[1].y]).toEqual([60, 34, 12, -7]);
  });

  it('wraps a grid at the container and grows downwards', () => {
    const cells = Array.from({ length: 5 }, () => box(30, 20));
    const grid = row({ type: 'grid', resizeMode: 'container', spacingX: 5, spacingY: 2 }, ...cells);
    grid.setAnchorPoint(0.5, 1);
    advance();
    expect([grid.height, cells.map(c => [c.x, c.y])]).toEqual([
      42,
      [
        [-35, -10],
        [0, -10],
        [35, -10],
        [-35, -32],
        [0, -32],
      ],
    ]);
  });
});

describe('edges and safe area', () => {
  it('follow the frame, wide and narrow, past parents without a size', () => {
    const bar = node('bar', { size: [100, 40], anchor: [0, 0.5], comps: [comp(Widget, { right: 10, top: 5 })] });
    const cover = node('cover', { comps: [comp(Widget, { left: 0, right: 0, top: 0, bottom: 0 })] });
    const safe = node('safe', { comps: [comp(SafeArea)] });
    put(node('layer', { x: 7 }, [bar, cover, safe]));
    expect([bar.x + 7, bar.y]).toEqual([530, 335]);
    director.view.resize(1170, 540, 2, { left: 44, right: 0, top: 0, bottom: 21 });
    expect([cover.width, cover.height, cover.x + 7]).toEqual([1560, 720, 0]);
    expect([bar.x + 7, safe.width, safe.height, safe.y]).toEqual([670, expect.closeTo(1501.33, 1), 692, 14]);
    director.view.resize(640, 480, 1);
    expect([cover.width, cover.height]).toEqual([1280, 960]);
  });
});

describe('toggles', () => {
  it('of a group leave one on, and tell the taps of the player only', () => {
    const toggles = [0, 1].map(i => node(`t${i}`, { x: i * 100, size: [50, 50], comps: [comp(Toggle, { isChecked: i === 0 })] }));
    put(node('group', { comps: [comp(ToggleContainer)] }, toggles));
    const [a, b] = toggles.map(t => t.getComponent(Toggle)!);
    const told: string[] = [];
    for (const t of toggles) t.on('toggle', (toggle: Toggle) => told.push(`${toggle.node.name}:${toggle.isChecked}`));
    tap(toggles[1]);
    tap(toggles[1]);
    expect([a.isChecked, b.isChecked, told]).toEqual([false, true, ['t1:true']]);
    a.isChecked = true;
    expect([a.isChecked, b.isChecked, told.length]).toEqual([true, false, 1]);
    b.setIsCheckedWithoutNotify(true);
    expect(a.isChecked).toBe(true);
  });
});

describe('bars', () => {
  it('grow from their left edge, cut at full, whatever their anchor', () => {
    const bar = node('bar', { size: [0, 10], x: -50 });
    const made = node('p', { comps: [comp(ProgressBar, { barSprite: bar, totalLength: 100, progress: 0.5 })] }, [bar]);
    expect([bar.x, bar.width]).toEqual([-25, 50]);
    made.getComponent(ProgressBar)!.progress = 1200;
    expect([bar.x, bar.width]).toEqual([0, 100]);
  });

  it('slide under the finger', () => {
    const handle = node('handle', { size: [10, 10] });
    const made = put(node('slider', { size: [200, 20], comps: [comp(Slider, { handle, progress: 0.5 })] }, [handle]));
    const told: number[] = [];
    made.on('slide', (s: Slider) => told.push(s.progress));
    drag({ x: 0, y: 0 }, { x: 50, y: 0 }, { x: 400, y: 0 });
    expect([handle.x, told.at(-1), told.includes(0.75)]).toEqual([100, 1, true]);
  });
});

describe('edit box', () => {
  it('edits in the device field and cuts what is too long', () => {
    let field: Parameters<NonNullable<typeof textInput.current>['open']> | null = null;
    textInput.current = {
      open: (...args) => {
        field = args;
        return { isOpen: true, setValue() {}, move() {}, close: () => args[1].onEnd('再见再见') };
      },
    };
    const made = put(node('e', { x: 100, size: [200, 40], comps: [comp(EditBox, { placeholder: '昵称', maxLength: 3 })] }));
    const told: string[] = [];
    for (const type of ['editing-did-began', 'text-changed', 'editing-return', 'editing-did-ended'])
      made.on(type, (e: EditBox) => told.push(`${type}:${e.string}`));
    tap(made);
    expect(field![0]).toMatchObject({ rect: { x: 656, y: 340, width: 168, height: 40 }, maxLength: 3, value: '' });
    field![1].onChange('你好吗呀');
    made.active = false;
    expect(told).toEqual(['editing-did-began:', 'text-changed:你好吗', 'text-changed:再见再', 'editing-did-ended:再见再']);
    expect(made.getChildByName('PLACEHOLDER_LABEL')!.active).toBe(false);
  });

  it('breaks a long text into lines where there may be several', () => {
    const made = put(
      node('e', { size: [200, 100], comps: [comp(EditBox, { placeholder: '地址', maxLength: 0, multiline: true, fontSize: 20 })] }),
    );
    made.getComponent(EditBox)!.string = '南岗区西大直街一百二十三号幸福家园';
    expect(made.getChildByName('TEXT_LABEL')!.getComponent(Label)!.getPicture().runs.length).toBeGreaterThan(1);
  });
});

describe('frame animation', () => {
  it('shows its pictures in time and reports its end once', () => {
    const [a, b] = frames(1, 2);
    const found: Record<string, SpriteFrame> = { a, b };
    assetSource.current = { get: file => found[file], load: () => {} };
    const clip = { name: 'hit', frames: ['a', 'b'], framesPerSecond: 10 };
    const made = put(node('m', { comps: [comp(Sprite), comp(Animation, { clips: [clip] })] }));
    const told: string[] = [];
    made.on('finished', (name: string) => told.push(name));
    const shown = () => made.getComponent(Sprite)!.spriteFrame;
    expect(shown()).toBe(a);
    advance(0.15);
    expect(shown()).toBe(b);
    advance(1);
    expect(told).toEqual(['hit']);
    made.destroy();
    expect([a.texture.refCount, b.texture.refCount]).toEqual([0, 0]);
  });
});
