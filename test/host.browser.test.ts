import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { EditBox } from '../src/engine';
import type { Host } from '../src/host';
import { launchChromium } from './chromium';
import { buildScene } from './support/buildScene';
import { pixelsOf } from './support/pixels';

declare const game: { host: Host; box: EditBox; heard: string[] };

let browser: Browser;
let page: Page;
let scene: { content: string };

/** Until the scene has begun, the page knows its canvas by the name of the game. */
async function begin(on: Page): Promise<void> {
  await on.addScriptTag(scene);
  await on.waitForFunction('game.host');
}

beforeAll(async () => {
  scene = { content: await buildScene(`${import.meta.dirname}/host/scene.ts`) };
  browser = await launchChromium();
  page = await browser.newPage({ viewport: { width: 1280, height: 720 }, hasTouch: true });
  await page.route('http://game/', route =>
    route.fulfill({
      contentType: 'text/html',
      body: '<style>body{position:relative;margin:0;height:100%}</style><canvas id="game" style="width:1280px;height:720px;display:block">',
    }),
  );
  await page.goto('http://game/');
  await begin(page);
});
afterAll(() => browser.close());

it('shows pictures and captures in the slots of single skeletons, the right way up, also after the graphics process has died', async () => {
  const look = async () => {
    const screen = await pixelsOf(await page.screenshot());
    const colourAt = (x: number, y: number) => {
      const [red, green, blue] = screen.getImageData(640 + x, 360 - y, 1, 1).data;
      return [red, green, blue].map(part => Math.round(part / 255)).join('');
    };
    return {
      own: colourAt(-400, 100),
      other: colourAt(-200, 100),
      upper: colourAt(0, 120),
      lower: colourAt(0, 80),
      offScreen: colourAt(0, 10),
    };
  };
  const wanted = { own: '100', other: '010', upper: '001', lower: '111', offScreen: '000' };
  await expect.poll(look, { timeout: 10_000 }).toEqual(wanted);

  const restored = page.evaluate(
    () => new Promise<void>(done => document.getElementById('game')!.addEventListener('webglcontextrestored', () => done())),
  );
  const session = await browser.newBrowserCDPSession();
  await session.send('Browser.crashGpuProcess').catch(() => {});
  await restored;
  await expect.poll(look, { timeout: 10_000 }).toEqual(wanted);
});

it.each<[string, () => Promise<unknown>, string]>([
  ['texts', () => game.host.copyText('100007'), '100007'],
  ['links with their words', () => game.host.share({ title: '三缺一！', query: 'tableid=5' }), 'http://game/?tableid=5 三缺一！'],
])('copies %s without a clipboard of its own, as in the web views of apps', async (_what, copy, wanted) => {
  await page.mouse.click(5, 5);
  const copied = page.evaluate(
    () =>
      new Promise(done =>
        document.addEventListener('copy', () => done((document.activeElement as HTMLTextAreaElement).value), { once: true }),
      ),
  );
  await page.evaluate(copy);
  expect(await copied).toBe(wanted);
});

const resize = (width: number, height: number) =>
  page.evaluate(
    ([x, y]) => {
      Object.assign(document.getElementById('game')!.style, { width: `${x}px`, height: `${y}px` });
      window.dispatchEvent(new Event('resize'));
    },
    [width, height],
  );

// ahead of the text fields, which tell the game its size once more when their keyboard has gone
it('fits a page that has its new size only after it was told of it, as inside other apps on iPhones', async () => {
  const canvas = page.locator('#game');
  await canvas.evaluate(({ style }) => {
    window.dispatchEvent(new Event('resize'));
    Object.assign(style, { width: '360px', height: '640px' });
  });
  await expect.poll(() => canvas.evaluate(({ width, height }: HTMLCanvasElement) => [width, height])).toEqual([360, 640]);
  await resize(1280, 720);
});

it('takes text through a real field, words of an input method as a whole', async () => {
  await page.mouse.click(640, 560);
  const field = page.locator('input');
  await field.waitFor();
  expect([await field.getAttribute('autocapitalize'), await field.getAttribute('autocorrect')]).toEqual(['none', 'off']);
  const session = await page.context().newCDPSession(page);
  await session.send('Input.imeSetComposition', { text: 'majiang', selectionStart: 7, selectionEnd: 7 });
  expect(await page.evaluate(() => game.box.string)).toBe('');
  await session.send('Input.insertText', { text: '麻将' });
  const size = () => field.evaluate(({ style }) => parseFloat(style.fontSize));
  const sizeBefore = await size();
  await resize(640, 360);
  expect(await size()).toBeCloseTo(sizeBefore / 2);
  await resize(1280, 720);
  await page.keyboard.type('123456');
  await page.keyboard.press('Enter');
  await field.waitFor({ state: 'detached' });
  const { text, heard } = await page.evaluate(() => ({ text: game.box.string, heard: game.heard }));
  expect(text).toBe('麻将1234');
  expect(heard.filter((type, i) => type !== heard[i - 1])).toEqual([
    'editing-did-began',
    'text-changed',
    'editing-did-ended',
    'editing-return',
  ]);
});

it('opens a field by a touch on its edge, and closes it by one beside it, also in browsers that make no click of that', async () => {
  const field = page.locator('input');
  const clicked = page.evaluate(() => new Promise<void>(done => document.addEventListener('click', () => done(), { once: true })));
  await page.touchscreen.tap(785, 560);
  await clicked;
  expect(await field.count()).toBe(1);

  await page.evaluate(() => document.addEventListener('touchend', event => event.preventDefault(), { once: true, passive: false }));
  await page.touchscreen.tap(640, 100);
  await field.waitFor({ state: 'detached' });
});

it('keeps a field open in which the player selects a text beyond its edge, also after a touch beside it that the device took away', async () => {
  await page.mouse.click(640, 560);
  const session = await page.context().newCDPSession(page);
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 640, y: 100 }] });
  await session.send('Input.dispatchTouchEvent', { type: 'touchCancel', touchPoints: [] });
  await page.mouse.down();
  await page.mouse.move(640, 100);
  await page.mouse.up();
  expect(await page.locator('input').count()).toBe(1);
  await page.keyboard.press('Escape');
});

it('gives a button that is touched the whole text, with the word that was still being composed', async () => {
  await page.mouse.click(640, 560);
  const session = await page.context().newCDPSession(page);
  await page.evaluate(() => (game.box.string = ''));
  await session.send('Input.imeSetComposition', { text: 'majia', selectionStart: 5, selectionEnd: 5 });
  const read = page.evaluate(
    () => new Promise(done => document.getElementById('game')!.addEventListener('pointerup', () => done(game.box.string), { once: true })),
  );
  await page.touchscreen.tap(640, 100);
  expect(await read).toBe('majia');
});

it('moves the page for a keyboard that lies over it no further than the browser leaves to do', async () => {
  await page.mouse.click(640, 560);
  const field = page.locator('input');
  await field.waitFor();
  /** The field's lower edge in what a keyboard leaves free of the page, from `offsetTop` on. */
  const lowerEdge = (offsetTop: number, height: number, event: string) =>
    field.evaluate(
      (input, told) => {
        const view = window.visualViewport!;
        Object.defineProperties(view, { offsetTop: { value: told.offsetTop, configurable: true }, height: { value: told.height, configurable: true } }); // prettier-ignore
        view.dispatchEvent(new Event(told.event));
        return input.getBoundingClientRect().bottom - told.offsetTop;
      },
      { offsetTop, height, event },
    );
  const edges = [await lowerEdge(0, 400, 'resize'), await lowerEdge(150, 400, 'scroll'), await lowerEdge(0, 720, 'resize')];
  expect(edges).toEqual([388, 388, 590]);
  await page.evaluate(() => ['offsetTop', 'height'].forEach(name => Reflect.deleteProperty(window.visualViewport!, name)));
  await page.keyboard.press('Escape');
});

it('keeps the game as large as it was while a keyboard takes half of the page, with the field in view', async () => {
  const canvas = page.locator('#game');
  await canvas.evaluate(({ style }) => Object.assign(style, { width: '100%', height: '100%' }));
  await page.mouse.click(640, 560);
  const field = page.locator('input');
  await field.waitFor();
  await page.setViewportSize({ width: 1280, height: 360 });
  const lowerEdge = () => field.evaluate(input => input.getBoundingClientRect().bottom);
  await expect.poll(lowerEdge).toBeLessThan(360);
  expect(await lowerEdge()).toBeGreaterThan(300);
  const height = () => canvas.evaluate(({ clientHeight }) => clientHeight);
  expect(await height()).toBe(720);
  await page.keyboard.press('Escape');
  await expect.poll(height).toBe(360);
  await page.setViewportSize({ width: 1280, height: 720 });
});

it('fits a window that gets another width while a field is open', async () => {
  const canvas = page.locator('#game');
  await canvas.evaluate(({ style }) => Object.assign(style, { width: '100%', height: '100%' }));
  await page.mouse.click(640, 560);
  const field = page.locator('input');
  await field.waitFor();
  await page.setViewportSize({ width: 900, height: 600 });
  const sizes = () => canvas.evaluate(({ height, clientHeight }: HTMLCanvasElement) => [height, clientHeight]);
  await expect.poll(sizes).toEqual([600, 600]);
  await page.keyboard.press('Escape');
  await field.waitFor({ state: 'detached' });
  await page.setViewportSize({ width: 1280, height: 720 });
});

it('draws as finely as the monitor can, also after a move to another one', async () => {
  const session = await page.context().newCDPSession(page);
  const width = () => page.locator('#game').evaluate(canvas => (canvas as HTMLCanvasElement).width);
  for (const [deviceScaleFactor, colorScheme] of [
    [2, 'dark'],
    [1, 'light'],
  ] as const) {
    await session.send('Emulation.setDeviceMetricsOverride', { width: 1280, height: 720, deviceScaleFactor, mobile: false });
    // an emulated change alone isn't told to the page until something else about its medium changes
    await page.emulateMedia({ colorScheme });
    await expect.poll(width).toBe(1280 * deviceScaleFactor);
  }
});

it('brings the link in its address once, and none when the player comes back to the page', async () => {
  const links = await page.evaluate(() => {
    history.replaceState(null, '', '?tableid=5');
    const brought = [game.host.launchOptions().query];
    game.host.on('show', ({ query }) => brought.push(query));
    document.dispatchEvent(new Event('visibilitychange'));
    return brought;
  });
  expect(links).toEqual([{ tableid: '5' }, {}]);
});

it('knows who loads the page again, or whose tab the browser opens again, also when there was no line at first', async () => {
  const visitor = await browser.newPage();
  let hasLine = true;
  await visitor.route('http://game/', route =>
    hasLine ? route.fulfill({ contentType: 'text/html', body: '<canvas id="game">' }) : route.abort(),
  );
  const follow = () => visitor.goto('http://game/');
  const known = async () => {
    await begin(visitor);
    return visitor.evaluate(() => [game.host.launchOptions().isReturn, game.host.hadPlayer]);
  };
  await follow();
  expect(await known()).toEqual([false, false]);
  await visitor.evaluate(() => (game.host.hadPlayer = false));
  await visitor.reload();
  expect(await known()).toEqual([true, false]);
  await visitor.evaluate(() => (game.host.hadPlayer = true));
  await follow();
  expect(await known()).toEqual([false, true]);
  // as a phone that has closed the browser meanwhile
  await visitor.evaluate(() => sessionStorage.clear());
  await visitor.goto('about:blank');
  await visitor.goBack();
  expect(await known()).toEqual([true, true]);
  hasLine = false;
  await expect(visitor.reload()).rejects.toThrow();
  await visitor.waitForURL('chrome-error://chromewebdata/');
  hasLine = true;
  await follow();
  expect(await known()).toEqual([true, true]);
  await visitor.close();
});

/** Silence. */
async function serveSound(name: string, seconds: number): Promise<void> {
  const length = seconds * 8000;
  const wav = Buffer.alloc(44 + length, 0x80);
  wav.write('RIFF', 0);
  wav.writeUInt32LE(wav.length - 8, 4);
  wav.write('WAVEfmt ', 8);
  for (const [at, value] of [[16, 16], [24, 8000], [28, 8000], [40, length]]) wav.writeUInt32LE(value, at); // prettier-ignore
  for (const [at, value] of [[20, 1], [22, 1], [32, 1], [34, 8]]) wav.writeUInt16LE(value, at); // prettier-ignore
  wav.write('data', 36);
  await page.route(`http://game/${name}`, route => route.fulfill({ contentType: 'audio/wav', body: wav }));
}

it('plays sounds that end, loop and stop', async () => {
  await serveSound('tick.wav', 0.2);
  const ends = await page.evaluate(async () => {
    game.host.audio.unlock();
    const sound = await game.host.audio.load('http://game/tick.wav');
    const ended: string[] = [];
    const play = (name: string, loop: boolean) => sound.play({ volume: 0.5, loop, onEnd: () => ended.push(name) });
    play('music', true);
    play('stopped', false).stop();
    await new Promise<void>(done => sound.play({ volume: 1, loop: false, onEnd: done }));
    return { ended, duration: sound.duration };
  });
  expect(ends).toEqual({ ended: [], duration: 0.2 });
});

it('plays music round after round on two players, and pauses both', async () => {
  await serveSound('music.wav', 1);
  const playing = await page.evaluate(async () => {
    const players: HTMLMediaElement[] = [];
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function () {
      if (!players.includes(this)) players.push(this);
      return play.call(this);
    };
    const until = async (isSo: () => boolean) => {
      while (!isSo()) await new Promise(resolve => setTimeout(resolve, 10));
    };
    const { music } = game.host.audio;
    music.play('music.wav', 0.5);
    await until(() => players.length === 2 && players.every(player => !player.paused));
    music.pause();
    await until(() => players.every(player => player.paused));
    music.resume();
    await until(() => players.some(player => !player.paused));
    music.stop();
    return players.length;
  });
  expect(playing).toBe(2);
});

it('starts music again whose player is stuck before the first note', async () => {
  await serveSound('song.wav', 60);
  // the first answer never comes
  const asked = new Promise<void>(resolve => void page.route('http://game/song.wav', () => resolve(), { times: 1 }));
  const player = await page.evaluateHandle(() => {
    const { play } = HTMLMediaElement.prototype;
    return new Promise<HTMLMediaElement>(resolve => {
      HTMLMediaElement.prototype.play = function () {
        HTMLMediaElement.prototype.play = play;
        resolve(this);
        return this.play();
      };
      game.host.audio.music.play('song.wav', 0.5);
    });
  });
  await asked;
  await player.evaluate(element => element.dispatchEvent(new Event('stalled')));
  await expect.poll(() => player.evaluate(({ currentTime }) => currentTime)).toBeGreaterThan(0);
  await page.evaluate(() => game.host.audio.music.stop());
});
