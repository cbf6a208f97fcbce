import { createCanvas } from '@napi-rs/canvas';
import { MaxRectsPacker, png, type Picture } from '../pipeline/atlas';
import { paint } from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';

const GAP = 2;

/** A skeleton's pictures on one page: `<name>.atlas` and `<name>.png`. */
export function page(name: string, pictures: Picture[], resolution: number): OutFile[] {
  const cells = pictures.map(picture => {
    const canvas = paint(...picture.size, resolution, picture.draw);
    return { picture, canvas, width: canvas.width, height: canvas.height, x: 0, y: 0 };
  });
  const packer = new MaxRectsPacker<(typeof cells)[number]>(2048, 2048, GAP, { smart: true, pot: false, square: false, border: 1 });
  packer.addArray(cells);
  if (packer.bins.length !== 1) throw new Error(`the pictures of ${name} don't fit one page`);
  const [{ width, height, rects }] = packer.bins;

  const sheet = createCanvas(width, height);
  const ctx = sheet.getContext('2d');
  const lines = [`${name}.png`, `size:${width},${height}`, 'filter:Linear,Linear', 'pma:false'];
  for (const { picture, canvas, x, y } of [...rects].sort((a, b) => (a.picture.name < b.picture.name ? -1 : 1))) {
    ctx.drawImage(canvas, x, y);
    lines.push(picture.name, `bounds:${x},${y},${canvas.width},${canvas.height}`);
  }
  return [
    { path: `${name}.atlas`, data: `${lines.join('\n')}\n` },
    { path: `${name}.png`, data: png(sheet) },
  ];
}
