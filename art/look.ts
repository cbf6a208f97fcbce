/**
 * Lays out the pictures of drawn atlases with their names, to look at and to choose from:
 *
 *   npx tsx art/look.ts kit common_icons     writes test/screens/kit.png and common_icons.png
 *   npx tsx art/look.ts                      all of them
 */
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const artFolder = dirname(fileURLToPath(import.meta.url));
const target = join(dirname(artFolder), 'test', 'screens');
const WIDTH = 1600;
const CAPTION = 18;

interface Frame {
  frame: { x: number; y: number; w: number; h: number };
  spriteSourceSize: { x: number; y: number };
  sourceSize: { w: number; h: number };
}

async function layOut(file: string) {
  const { frames, meta } = JSON.parse(readFileSync(file, 'utf8')) as { frames: Record<string, Frame>; meta: { image: string } };
  const sheet = await loadImage(readFileSync(join(dirname(file), meta.image)));
  let [x, y, rowHeight] = [10, 10, 0];
  const spots = Object.entries(frames).map(([name, frame]) => {
    const width = Math.max(frame.sourceSize.w, 90) + 10;
    if (x + width > WIDTH) [x, y, rowHeight] = [10, y + rowHeight + 10, 0];
    rowHeight = Math.max(rowHeight, frame.sourceSize.h + CAPTION);
    x += width;
    return { name: name.replace('.png', ''), ...frame, x: x - width, y };
  });

  const canvas = createCanvas(WIDTH, y + rowHeight + 10);
  const ctx = canvas.getContext('2d');
  ctx.fillStyle = '#2b6a63';
  ctx.fillRect(0, 0, canvas.width, canvas.height);
  ctx.font = '12px sans-serif';
  for (const { name, frame: from, spriteSourceSize: inner, sourceSize, x: left, y: top } of spots) {
    ctx.drawImage(sheet, from.x, from.y, from.w, from.h, left + inner.x, top + inner.y, from.w, from.h);
    ctx.fillStyle = '#ffffff';
    ctx.fillText(name, left, top + sourceSize.h + CAPTION - 5);
  }
  const out = join(target, basename(file).replace('.plist.json', '.png'));
  writeFileSync(out, canvas.encodeSync('png'));
  console.log(out);
}

const wanted = process.argv.slice(2);
mkdirSync(target, { recursive: true });
for (const file of readdirSync(join(artFolder, 'out'), { recursive: true }) as string[])
  if (file.endsWith('.plist.json') && (!wanted.length || wanted.includes(basename(file, '.plist.json'))))
    await layOut(join(artFolder, 'out', file));
