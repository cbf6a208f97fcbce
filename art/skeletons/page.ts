import { createCanvas } from '@napi-rs/canvas';
import { pack, png, type Picture, type Spot } from '../pipeline/atlas';
import { paint } from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';

const GAP = 2;

interface Cell extends Spot {
  picture: Picture;
}

/** Where a skeleton's pictures lie on its one page, and the text that says so. */
function arrange(name: string, pictures: Picture[], resolution: number) {
  const pixels = (length: number) => Math.max(1, Math.ceil(length * resolution - 1e-6));
  const cells = pictures.map((picture): Cell => ({ picture, width: pixels(picture.size[0]), height: pixels(picture.size[1]), x: 0, y: 0 }));
  const { width, height } = pack(name, cells, GAP);
  cells.sort((a, b) => (a.picture.name < b.picture.name ? -1 : 1));
  const lines = [`${name}.png`, `size:${width},${height}`, 'filter:Linear,Linear', 'pma:false'];
  for (const cell of cells) lines.push(cell.picture.name, `bounds:${cell.x},${cell.y},${cell.width},${cell.height}`);
  return { width, height, cells, text: `${lines.join('\n')}\n` };
}

export const atlasText = (name: string, pictures: Picture[], resolution: number) => arrange(name, pictures, resolution).text;

export function pageFiles(name: string, pictures: Picture[], resolution: number, colours: number): OutFile[] {
  const { width, height, cells, text } = arrange(name, pictures, resolution);
  const sheet = createCanvas(width, height);
  const ctx = sheet.getContext('2d');
  for (const { picture, x, y } of cells) ctx.drawImage(paint(...picture.size, resolution, picture.draw), x, y);
  return [
    { path: `${name}.atlas`, data: text },
    { path: `${name}.png`, data: png(sheet, colours) },
  ];
}
