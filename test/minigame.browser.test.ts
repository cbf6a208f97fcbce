import { execFile } from 'node:child_process';
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { extname, join } from 'node:path';
import { promisify } from 'node:util';
import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type RunningServer, startServer } from '../server/server';
import { launchChromium } from './chromium';
import { pixelsOf } from './support/pixels';
import { places, skipPopups } from './support/play';

const root = join(import.meta.dirname, '..');
const packageFolder = join(root, 'dist-minigame');
const testFolder = join(root, 'test/minigame');
const types: Record<string, string> = { '.html': 'text/html', '.js': 'text/javascript', '.png': 'image/png', '.jpg': 'image/jpeg' };
const policy = "default-src 'none'; script-src 'self'; worker-src 'self'; connect-src 'self' ws:; style-src 'unsafe-inline'";

/** Kinds of files that the platform's tools take; others they leave out without a word. */
const taken = /\.(js|json|png|jpg|mp3|ttf|fnt|atlas|txt)$/;

/** Serves the package as its platform does: every script a module of its own, and none made at run time. */
function servePackage(): Promise<Server> {
  const server = createServer((request, response) => {
    const path = new URL(request.url!, 'http://package').pathname.slice(1);
    const own = join(packageFolder, path);
    const file = existsSync(own) && taken.test(own) ? own : join(testFolder, path);
    if (!existsSync(file)) return void response.writeHead(404).end();
    response.writeHead(200, { 'Content-Type': types[extname(file)] ?? 'application/octet-stream', 'Content-Security-Policy': policy });
    const isModule = file === own && file.endsWith('.js');
    const script = isModule ? readFileSync(file, 'utf8') : '';
    if (/\\p\{|\?\?/.test(script)) throw new Error(`${path}: many phones can't read this`);
    response.end(isModule ? `define((require, module, exports) => {${script}\n});` : readFileSync(file));
  });
  return new Promise(done => server.listen(0, () => done(server)));
}

/** How many colours a screenshot shows, told roughly: a blank screen has one, a drawn scene hundreds. */
async function countColours(page: Page): Promise<number> {
  const screen = await pixelsOf(await page.screenshot());
  const { data } = screen.getImageData(0, 0, screen.canvas.width, screen.canvas.height);
  const colours = new Set<number>();
  for (let i = 0; i < data.length; i += 4) colours.add(((data[i] >> 4) << 8) | ((data[i + 1] >> 4) << 4) | (data[i + 2] >> 4));
  return colours.size;
}

const dataDir = mkdtempSync(join(tmpdir(), 'accounts-'));
let game: RunningServer;
let site: Server;
let browser: Browser;
beforeAll(async () => {
  game = await startServer({ port: 0, dataDir, log: () => {} });
  const env = { ...process.env, VITE_SERVER_ADDRESS: `ws://localhost:${game.port}/ws` };
  await promisify(execFile)(process.execPath, ['--import', 'tsx', 'scripts/build-minigame.ts'], { cwd: root, env });
  [site, browser] = await Promise.all([servePackage(), launchChromium()]);
});
afterAll(async () => {
  await browser?.close();
  site?.close();
  await game?.close();
  rmSync(dataDir, { recursive: true, force: true });
});

it('leads to a table without a page and without code made at run time', async () => {
  const page = await browser.newPage({ viewport: { width: 1280, height: 720 } });
  const errors: string[] = [];
  const log: string[] = [];
  page.on('console', message => (message.type() === 'error' ? errors : log).push(message.text()));
  page.on('pageerror', error => errors.push(String(error)));
  await page.goto(`http://localhost:${(site.address() as AddressInfo).port}/page.html`);
  await skipPopups(page);
  await page.reload();
  await expect.poll(() => countColours(page), { timeout: 30_000, interval: 500 }).toBeGreaterThan(300);
  expect(await page.evaluate('window.surroundings')).toEqual({ isCodeForbidden: true, hasPage: false });
  await expect.poll(() => log.some(line => line.endsWith('onHandshakeSuccess')), { timeout: 30_000 }).toBe(true);
  await expect.poll(() => log.some(line => line.includes('cproto.WxLoginReq')), { timeout: 30_000 }).toBe(true);
  const hears = (name: string) => log.some(line => line.includes(`cproto.${name}`));
  while (!hears('SignupReq')) {
    await page.mouse.click(places.quickPlay.x, places.quickPlay.y);
    await page.waitForTimeout(100);
  }
  // the table tells that it has shown the deal
  await expect.poll(() => hears('TableMsgReq'), { timeout: 60_000 }).toBe(true);
  expect(errors).toEqual([]);
}, 240_000);
