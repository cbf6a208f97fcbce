import { expect, it } from 'vitest';
import { openGame } from './browser';
import { pixelsOf } from './support/pixels';
import { see } from './support/screen';

it('says so in the page when the browser is too old or draws no WebGL', async () => {
  const lacks = {
    WebGL: `const { getContext } = HTMLCanvasElement.prototype;
      HTMLCanvasElement.prototype.getContext = function (kind, ...rest) {
        return kind.startsWith('webgl') ? null : getContext.call(this, kind, ...rest);
      };`,
    'later JavaScript': 'delete Object.hasOwn;',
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
