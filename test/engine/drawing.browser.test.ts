import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { launchChromium } from '../chromium';
import { buildScene } from '../support/buildScene';
import { pixelsOf } from '../support/pixels';

interface Stats {
  drawCalls: number;
  nodes: number;
  textures: number;
}
interface Shown {
  /** Nothing stayed of a picture that had gone. */
  emptied: boolean;
  tableCalls: number;
  /** After the same things were shown and destroyed once, and twice. */
  texturesLeft: [number, number];
  /** A text's change showed at once. */
  changed: boolean;
  all: Stats;
  /** Data address of a PNG file. */
  picture: string;
  error?: string;
}

let browser: Browser;
let page: Page;

beforeAll(async () => {
  browser = await launchChromium();
  page = await browser.newPage();
  await page.setContent(`<meta http-equiv="Content-Security-Policy" content="script-src 'unsafe-inline' blob:; worker-src blob:">`);
});
afterAll(() => browser.close());

it('draws everything in its place, in a worker without a page', async () => {
  const shown = await page.evaluate(
    code =>
      new Promise<unknown>(resolve => {
        const worker = new Worker(URL.createObjectURL(new Blob([code], { type: 'text/javascript' })));
        worker.onmessage = event => resolve(event.data);
        worker.onerror = event => resolve({ error: event.message });
      }),
    await buildScene(`${import.meta.dirname}/scene.ts`),
  );
  const { error, emptied, tableCalls, texturesLeft, changed, all, picture } = shown as Shown;
  expect(error).toBeUndefined();
  expect(emptied).toBe(true);
  expect(tableCalls).toBeLessThanOrEqual(10);
  expect(changed).toBe(true);
  expect(texturesLeft[1]).toBe(texturesLeft[0]);
  expect(all.textures).toBeGreaterThan(texturesLeft[0] + 5);
  expect(all.drawCalls).toBeLessThanOrEqual(10);

  const screen = await pixelsOf(picture);
  const colorAt = (x: number, y: number): string => {
    const [r, g, b] = screen.getImageData(640 + x, 360 - y, 1, 1).data;
    return [r, g, b].map(part => '0369cf'[Math.round(part / 51)]).join('');
  };
  const wrong = Object.entries(expected).flatMap(([what, points]) =>
    points
      .filter(([x, y, color]) => colorAt(x, y) !== color)
      .map(([x, y, color]) => `${what} at ${x},${y}: ${colorAt(x, y)}, not ${color}`),
  );
  expect(wrong).toEqual([]);
});

/** Colours at points of the scene, each part rounded to one of 0 3 6 9 c f. */
const expected: Record<string, [x: number, y: number, color: string][]> = {
  'plain triangle': [
    [-412, 238, 'ff0'],
    [-388, 262, '000'],
  ],
  'triangle turned counter-clockwise': [
    [-288, 238, 'ff0'],
    [-312, 262, '000'],
  ],
  'mirrored triangle': [
    [-188, 238, 'ff0'],
    [-212, 262, '000'],
  ],
  'skewed triangle': [
    [-130, 234, 'ff0'],
    [-104, 262, 'ff0'],
    [-96, 250, '000'],
  ],
  'nine-slice picture': [
    [25, 250, '0f0'],
    [45, 260, 'fff'],
    [165, 232, 'fff'],
    [175, 250, '0f0'],
  ],
  'tiled picture': [
    [270, 260, 'fff'],
    [310, 260, 'fff'],
    [290, 260, '0f0'],
  ],
  'filled quarter and half': [
    [470, 270, '00f'],
    [430, 270, '000'],
    [470, 230, '000'],
    [530, 250, '00f'],
    [570, 250, '000'],
  ],
  'bar that has grown': [
    [515, 150, '0f0'],
    [525, 150, 'fff'],
    [575, 150, 'fff'],
    [550, 165, '0f0'],
  ],
  'opacity of parent and child': [[-500, 150, '300']],
  'grey picture': [[-400, 150, '333']],
  'round picture': [
    [-300, 150, '00f'],
    [-327, 177, '000'],
  ],
  'higher z-index on top': [[-185, 150, 'f00']],
  'anchor in the lower left corner': [
    [-95, 155, '900'],
    [-105, 145, '000'],
  ],
  'ellipse in a window': [
    [80, 130, 'f00'],
    [120, 170, '00f'],
    [135, 170, '000'],
    [95, 125, 'f00'],
  ],
  'bitmap font': [
    [376, 150, 'f00'],
    [420, 150, '00f'],
    [464, 150, 'f00'],
  ],
};
