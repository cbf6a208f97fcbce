import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, inject, it } from 'vitest';
import type { CallbackObjects } from '../src/channel/bridges';
import type { director as Director } from '../src/engine';
import type { sdkconst as Services } from '../src/framework/sdkconst';
import { openGame } from './browser';
import { launchChromium } from './chromium';
import { pixelsOf } from './support/pixels';
import { skipPopups } from './support/play';
import { see, touch } from './support/screen';

/** Pages that are built for tests show them. */
declare const sdkconst: typeof Services;
declare const director: typeof Director;

it('lies on its side on a phone whose page stays upright, until it turns after all, but not in a narrow window of a computer', async () => {
  const game = await openGame({ page: { viewport: { width: 500, height: 900 }, hasTouch: false } });
  const screenOf = (page: Page) => page.evaluate(() => [director.view.frameWidth, director.view.frameHeight]);
  await see(game.page, 'btnGuest');
  expect(await screenOf(game.page)).toEqual([500, 900]);

  const phone = await game.page.context().browser()!.newPage({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true }); // prettier-ignore
  await phone.goto(game.page.url());
  await skipPopups(phone);
  /** The game's right edge is the page's upper one. Answers where the page was touched. */
  const touchTurned = async (name: string) => {
    const { x, y } = await see(phone, name);
    await phone.touchscreen.tap(y, 844 - x);
    return { x: y, y: 844 - x };
  };
  const place = await touchTurned('accountEditBox');
  const fieldBox = async () => (await phone.locator('input').boundingBox())!;
  const field = await fieldBox();
  expect(Math.hypot(field.x + field.width / 2 - place.x, field.y + field.height / 2 - place.y)).toBeLessThan(5);
  // a keyboard leaves a page that is wider than high
  const session = await phone.context().newCDPSession(phone);
  const device = { screenWidth: 390, screenHeight: 844, deviceScaleFactor: 1, mobile: true };
  await session.send('Emulation.setDeviceMetricsOverride', { ...device, width: 390, height: 240 });
  await expect.poll(async () => (await fieldBox()).y + field.height).toBeCloseTo(228);
  await phone.locator('input').press('Escape');
  await session.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 47 } });
  await session.send('Emulation.setDeviceMetricsOverride', { ...device, width: 390, height: 844 });
  // a swipe from the page's right edge leads back on Android phones
  await expect.poll(() => phone.locator('canvas').boundingBox()).toEqual({ x: 0, y: 0, width: 366, height: 844 });
  const notch = () =>
    phone.evaluate(() => {
      const { x, width } = director.view.safeArea();
      return (director.view.visibleWidth / 2 - x - width) * director.view.scale;
    });
  expect(await notch()).toBeCloseTo(47);
  await touchTurned('btnGuest');
  await see(phone, 'hallScene');
  await phone.setViewportSize({ width: 844, height: 390 });
  await touch(phone, 'BtnMall');
  await see(phone, 'MallView');
  expect(await screenOf(phone)).toEqual([844, 390]);
  await game.close();
});

it('keeps a game on its side clear of the bars of a browser that knows no 100dvh', async () => {
  const { page, close } = await openGame({ page: { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true } });
  await page.addInitScript('innerHeight = 788');
  await page.route(page.url(), async route => {
    const response = await route.fetch();
    await route.fulfill({ response, body: (await response.text()).replaceAll('100dvh', 'unknown') });
  });
  await page.reload();
  await see(page, 'btnGuest');
  expect(await page.evaluate(() => [director.view.frameWidth, director.view.frameHeight])).toEqual([788, 366]);
  await close();
});

it('writes dark letters into its light text fields in a browser that darkens pages', async () => {
  const { page, close } = await openGame({ page: { colorScheme: 'dark' } });
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setAutoDarkModeOverride', { enabled: true });
  await touch(page, 'accountEditBox');
  const field = page.locator('input');
  await field.fill('████');
  const { data } = (await pixelsOf(await field.screenshot())).getImageData(0, 0, 60, 30);
  expect(Math.min(...data.filter((_, i) => i % 4 === 0))).toBeLessThan(90);
  await close();
});

it('says so in the page when the browser is too old or draws no WebGL', async () => {
  const lacks = {
    WebGL: `const { getContext } = HTMLCanvasElement.prototype;
      HTMLCanvasElement.prototype.getContext = function (kind, ...rest) {
        return kind.startsWith('webgl') ? null : getContext.call(this, kind, ...rest);
      };`,
    'picture decoding': 'delete self.createImageBitmap;',
  };
  const game = await openGame();
  const notice = game.page.locator('#unfit');
  await see(game.page, 'btnGuest');
  expect(await notice.isVisible()).toBe(false);
  for (const lack of Object.values(lacks)) {
    const page = await game.page.context().browser()!.newPage();
    await page.addInitScript(lack);
    await page.goto(game.page.url());
    await page.locator('#unfit').waitFor({ state: 'visible' });
    await page.close();
  }
  await game.close();
});

it('signs a player in by his store, in an app whose bridge has methods alone and whose web view is years old', async () => {
  const game = await openGame();
  const page = await game.page
    .context()
    .browser()!
    .newPage({ viewport: { width: 844, height: 390 } });
  await page.addInitScript(() => {
    const later: [owner: object, functions: string][] = [
      [Object, 'fromEntries hasOwn'],
      [Array.prototype, 'at findLast findLastIndex'],
      [String.prototype, 'at matchAll replaceAll'],
    ];
    for (const [owner, functions] of later) for (const name of functions.split(' ')) Reflect.deleteProperty(owner, name);
    const answer = (json: string) => (globalThis as unknown as CallbackObjects).OppoSDKBridge.onLoginSuccess(json);
    const appBridge = {
      os: () => 'android',
      call(request: string) {
        const { method } = JSON.parse(request) as { method: string };
        if (method === 'login') setTimeout(answer, 0, '{"token":"token","ssoid":"id"}');
        return method === 'isOppoChannel' ? '{"value":true}' : null;
      },
    };
    Object.assign(globalThis, { appBridge });
  });
  await page.goto(game.page.url());
  await see(page, 'hallScene');

  // turned upside down, the phone has its notch on the other side and leaves the page its size
  const session = await page.context().newCDPSession(page);
  const left = () => page.evaluate(() => director.view.safeArea().x + director.view.visibleWidth / 2);
  for (const [insets, isShifted] of [
    [{ left: 40 }, true],
    [{ right: 40 }, false],
  ] as const) {
    await session.send('Emulation.setSafeAreaInsetsOverride', { insets });
    await expect.poll(async () => (await left()) > 0).toBe(isShifted);
  }
  await game.close();
});

/** The site has a newer version: its page, which comes as soon as `scene` shows, names another program, and files of this one are gone. */
async function update(page: Page, scene: string, gone = '**/{code,res}/**'): Promise<void> {
  await page.route(gone, route => route.fulfill({ status: 404 }));
  await page.route(/\?again=/, async route => {
    await see(page, scene);
    const response = await route.fetch();
    await route.fulfill({ response, body: (await response.text()).replace(/index-[\w-]+\.js/, 'index-newer.js') });
  });
}

it('says so in the page when its files are gone, and a touch leads the player back to where he was', async () => {
  const { page, close } = await openGame();
  const notice = page.locator('#incomplete');
  const openAnew = async () => {
    await notice.waitFor();
    await page.unrouteAll({ behavior: 'ignoreErrors' });
    await Promise.all([page.waitForEvent('load'), notice.click()]);
    await see(page, 'hallScene');
    expect(await notice.isVisible()).toBe(false);
  };
  try {
    await skipPopups(page);
    await touch(page, 'btnGuest');
    await see(page, 'hallScene');
    await update(page, 'hallScene');
    await page.evaluate(() => sdkconst.uiManager.showInRootAsync({ name: 'fdhistoryview.prefab' }));
    await openAnew();

    await page.route('**/code/index-*', route => route.abort());
    await page.reload();
    await openAnew();

    // the line is bad for a moment, and an extension of the browser has put its script before the page's own
    await page.evaluate(() => {
      const script = Object.assign(document.createElement('script'), { type: 'module', src: 'data:text/javascript,0' });
      document.head.prepend(script);
    });
    await page.route('**/res/**', route => route.fulfill({ status: 500 }));
    const looked = page.waitForResponse(/\?again=/);
    await page.evaluate(() => sdkconst.uiManager.showInRootAsync({ name: 'fdhistoryview.prefab' }));
    // Chromium calls half of what it may not store aborted, though the page has read it: its end can't be waited for
    await looked;
    await page.waitForTimeout(200);
    expect(await notice.isVisible()).toBe(false);
  } finally {
    await close();
  }
});

it('opens the newest page at the next visit, too, where the site lets the browser keep the old one', async () => {
  const html = readFileSync(join(inject('pageFolder'), 'index.html'), 'utf8');
  let version = 'old';
  // no program comes, so that the page says at once that it is incomplete
  const site = createServer((_request, response) => {
    response.setHeader('last-modified', new Date(0).toUTCString()).end(html.replace(/<title>.*?</, `<title>${version}<`));
  }).listen(0);
  const address = `http://localhost:${(site.address() as AddressInfo).port}/`;
  const browser = await launchChromium();
  try {
    const page = await browser.newPage();
    const visitAll = async () => {
      const titles: string[] = [];
      for (const link of [address, `${address}?tableid=7`]) {
        await page.goto(link, { waitUntil: 'networkidle' });
        titles.push(await page.title());
      }
      return titles;
    };
    expect(await visitAll()).toEqual(['old', 'old']);
    version = 'new';
    await Promise.all([page.waitForEvent('load'), page.click('#incomplete')]);
    await page.waitForLoadState('networkidle');
    expect(await visitAll()).toEqual(['new', 'new']);
  } finally {
    await browser.close();
    site.close();
  }
});

it.each([
  ['tells a player who sits at a table without tiles', '**/face_1_tiles*', true],
  ['lets a hand go on that lacks nothing but sounds', '**/*.mp3', false],
])('%s when the site has a newer version', async (_what, gone, isTold) => {
  const { page, close } = await openGame();
  const notice = page.locator('#incomplete');
  try {
    await skipPopups(page);
    await update(page, 'mahjonghzxlScene', gone);
    const answered = page.waitForResponse(/\?again=/);
    await touch(page, 'btnGuest');
    await touch(page, 'fastplay');
    await answered;
    if (isTold) await notice.waitFor();
    else await see(page, 'exchangeview');
    expect(await notice.isVisible()).toBe(isTold);
  } finally {
    await close();
  }
});

it('shows everything again after the graphics process has died', async () => {
  const game = await openGame();
  const { page } = game;
  // not every browser keeps canvases where they are asked for
  await page.addInitScript(`const { getContext } = HTMLCanvasElement.prototype;
    HTMLCanvasElement.prototype.getContext = function (kind, options) {
      return getContext.call(this, kind, kind === '2d' ? {} : options);
    };`);
  await page.reload();
  await see(page, 'btnGuest');
  // texts, buttons and the fields' ground; nothing moves there
  const look = async () => {
    const form = await pixelsOf(await page.screenshot({ clip: { x: 440, y: 220, width: 400, height: 360 } }));
    return form.getImageData(0, 0, 400, 360).data;
  };
  await page.evaluate(() => document.fonts.ready);
  let before = await look();
  // the letters' own font comes after the first picture
  await expect.poll(async () => {
    const now = await look();
    const isSame = now.every((value, i) => value === before[i]);
    before = now;
    return isSame;
  }, { interval: 1000 }).toBe(true); // prettier-ignore

  const lost = page.evaluate(() =>
    new Promise(done => document.querySelector('canvas')!.addEventListener('webglcontextrestored', done)).then(() => {}),
  );
  const session = await page.context().browser()!.newBrowserCDPSession();
  await session.send('Browser.crashGpuProcess').catch(() => {});
  await lost;
  const differs = async () => (await look()).reduce((count, value, i) => count + (Math.abs(value - before[i]!) > 40 ? 1 : 0), 0);
  await expect.poll(differs).toBe(0);
  await game.close();
});
