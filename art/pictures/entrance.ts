import { atlas, webp } from '../pipeline/atlas';
import { at, box, down, linear, shadowed, word, type Ctx } from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';
import { host } from './host';
import { branch, cloud, footShadow, HEIGHT, hills, lantern, moon, sky, WIDTH } from './scenery';
import { drawFace, FACE } from './tiles/faces';
import { palette } from '../palette';

/** A loose tile, seen from the front, for pictures outside the table. 64 × 86 around the origin. */
export function looseTile(ctx: Ctx, suit: number, rank: number) {
  const [w, h] = [64, 86];
  shadowed(ctx, 'rgba(0,20,16,.45)', 8, 5, () => box(ctx, -w / 2, -h / 2 + 8, w, h, 9, palette.jadeDeep));
  box(ctx, -w / 2, -h / 2 + 9, w, h, 9, linear(ctx, 0, h / 2 - 4, 0, h / 2 + 9, palette.jade, palette.jadeDeep));
  box(ctx, -w / 2, -h / 2 + 3, w, h, 9, '#d9caa4');
  box(ctx, -w / 2, -h / 2, w, h, 9, down(ctx, -h / 2, h / 2, '#ffffff', palette.ivory, '#f3ead6'));
  box(ctx, -w / 2 + 1.2, -h / 2 + 1.2, w - 2.4, h - 2.4, 8, undefined, 'rgba(255,255,255,.9)', 1.4);
  at(ctx, (-FACE.width / 2) * 0.9, (-FACE.height / 2) * 0.9, () => drawFace(ctx, suit, rank), { scale: 0.9 });
}

function backdrop(ctx: Ctx) {
  sky(ctx);
  moon(ctx, 800, 226, 128);
  cloud(ctx, 560, 250, 1.1, 0.75);
  cloud(ctx, 1046, 196, 0.95, 0.6);
  cloud(ctx, 250, 150, 0.8, 0.35);
  cloud(ctx, 1390, 270, 0.9, 0.4);
  hills(ctx);
  for (const [x, length, scale] of [
    [474, 64, 0.9],
    [566, 8, 0.58],
    [1356, 70, 0.95],
    [1252, 12, 0.6],
  ])
    at(ctx, x, -4, () => lantern(ctx, length), { scale });
  at(ctx, -14, 20, () => branch(ctx), { angle: 8, scale: 1.36 });
}

/** What stands on the meadow at both sides of the sign-in buttons; pictures of their own, so that every screen shows them whole. */
const HOST_SIZE: [number, number] = [340, 350];
function greeter(ctx: Ctx) {
  footShadow(ctx, 0, 135, 150, 26);
  at(ctx, 0, 1, () => host(ctx), { scale: 0.62, angle: -3 });
}

const HEAP_SIZE: [number, number] = [400, 260];
function heap(ctx: Ctx) {
  footShadow(ctx, 0, 72, 190, 26);
  const tiles: [number, number, number, number, number, number][] = [
    [-86, -20, -14, 2, 0, 1.15],
    [76, -14, 12, 0, 7, 1.15],
    [-4, -40, 3, 1, 0, 1.35],
    [-124, 54, -28, 1, 7, 0.95],
    [122, 56, 24, 2, 4, 0.95],
    [-40, 46, -6, 4, 0, 1.05],
    [42, 52, 9, 2, 8, 1.05],
  ];
  for (const [x, y, angle, suit, rank, scale] of tiles) at(ctx, x, y, () => looseTile(ctx, suit, rank), { angle, scale });
}

export function drawEntrance(): OutFile[] {
  return [
    webp('bg_entrance', WIDTH, HEIGHT, 1.2, backdrop, 80),
    webp('entrance_host', ...HOST_SIZE, 1.5, ctx => at(ctx, HOST_SIZE[0] / 2, HOST_SIZE[1] / 2, () => greeter(ctx)), 85),
    webp('entrance_tiles', ...HEAP_SIZE, 1.5, ctx => at(ctx, HEAP_SIZE[0] / 2, HEAP_SIZE[1] / 2, () => heap(ctx)), 85),
    ...atlas('entrance', [{ name: 'logo', size: [560, 210], draw: logo }], { colours: 256 }),
  ];
}

/** The game's name. */
function logo(ctx: Ctx) {
  const letters = [...'红中麻将'];
  letters.forEach((letter, i) => {
    const x = 88 + i * 128;
    const y = 104 + [4, -6, -4, 6][i];
    at(
      ctx,
      x,
      y,
      () => {
        const size = 138;
        const style = { size, fill: '#8c1f16' } as const;
        word(ctx, letter, 0, 9, { ...style, lines: [['#6d130f', 26]], shadow: ['rgba(40,0,0,.6)', 10, 6] });
        word(ctx, letter, 0, 0, {
          ...style,
          lines: [
            ['#fff6d8', 24],
            ['#c8281f', 15],
          ],
        });
        word(ctx, letter, 0, 0, { size, fill: down(ctx, -64, 60, [0, '#ffffff'], [0.35, '#fff0b8'], [0.62, '#ffc94f'], [1, '#f08f24']) });
      },
      { angle: [-5, 3, -3, 5][i] },
    );
  });
}
