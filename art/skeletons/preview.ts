/**
 * Draws frames of a skeleton with the real runtime into one picture, to look at while working on it.
 *
 *   npx tsx art/skeletons/preview.ts hall_host idle --frames 12 --out host.png
 *
 * Further options: --from, --to (seconds), --scale, --cell WxH, --origin X,Y (share of the cell, from the upper left), --skin,
 * --columns, --ground "#rrggbb". Without an animation every animation gets a row.
 */
import { writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { launchChromium } from '../../test/chromium';
import { buildScene } from '../../test/support/buildScene';
import { catalog } from './catalog';
import { make } from './load';
import type { Sheet } from './preview.page';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    frames: { type: 'string', default: '8' },
    columns: { type: 'string' },
    from: { type: 'string', default: '0' },
    to: { type: 'string' },
    scale: { type: 'string', default: '0.5' },
    cell: { type: 'string', default: '240x300' },
    origin: { type: 'string', default: '0.5,0.5' },
    ground: { type: 'string', default: '#137a63' },
    skin: { type: 'string' },
    out: { type: 'string', default: join(tmpdir(), 'skeleton.png') },
  },
});
const [name, animation] = positionals;
const entry = catalog.find(entry => entry.name === name);
if (!entry) throw new Error(`no skeleton "${name}"; there are ${catalog.map(entry => entry.name).join(', ')}`);
const files = new Map((await make(entry)).files().map(file => [file.path, file.data]));

const code = await buildScene(`${import.meta.dirname}/preview.page.ts`);
const browser = await launchChromium();
try {
  const page = await browser.newPage();
  page.on('console', message => message.type() === 'error' && console.error(message.text()));
  page.on('pageerror', error => console.error(error));
  await page.route('http://preview.test/**', route => {
    const data = files.get(new URL(route.request().url()).pathname.slice(1));
    return route.fulfill(
      data === undefined ? { contentType: 'text/html', body: '<body style="margin:0">' } : { body: Buffer.from(data as string) },
    );
  });
  await page.goto('http://preview.test/');
  await page.addScriptTag({ content: code });
  const numbers = (text: string, by: string) => text.split(by).map(Number) as [number, number];
  const sheet: Sheet = {
    name,
    animation,
    skin: values.skin,
    frames: Number(values.frames),
    columns: values.columns ? Number(values.columns) : undefined,
    from: Number(values.from),
    to: values.to ? Number(values.to) : undefined,
    scale: Number(values.scale),
    cell: numbers(values.cell, 'x'),
    origin: numbers(values.origin, ','),
    ground: values.ground,
  };
  const [width, height] = await page.evaluate(
    sheet => (window as unknown as { draw(sheet: Sheet): Promise<[number, number]> }).draw(sheet),
    sheet,
  );
  await page.setViewportSize({ width, height });
  writeFileSync(values.out, await page.screenshot());
  const sizes = [...files].map(([path, data]) => `${path} ${(data.length / 1024).toFixed(0)} KB`);
  console.log(`${values.out} ${width}x${height}; ${sizes.join(', ')}`);
} finally {
  await browser.close();
}
