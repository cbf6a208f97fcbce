import { execFile } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { promisify } from 'node:util';
import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { launchChromium } from './browser';

const root = join(import.meta.dirname, '..');
const folders = [join(root, 'dist-minigame'), join(root, 'test/minigame')];
const types: Record<string, string> = { html: 'text/html', js: 'text/javascript', json: 'application/json', png: 'image/png', webp: 'image/webp' };

/** Serves the package under a policy that forbids code made at run time. */
function servePackage(): Promise<Server> {
  const server = createServer((request, response) => {
    const path = new URL(request.url!, 'http://package').pathname.slice(1) || 'page.html';
    const file = folders.map(folder => join(folder, path)).find(existsSync);
    response.writeHead(file ? 200 : 404, {
      'Content-Type': types[path.split('.').at(-1)!] ?? 'application/octet-stream',
      'Content-Security-Policy': "default-src 'none'; script-src 'self'; worker-src 'self'; connect-src 'self' ws: wss:; style-src 'unsafe-inline'",
    });
    response.end(file && readFileSync(file));
  });
  return new Promise(done => server.listen(0, () => done(server)));
}

let server: Server;
let browser: Browser;
beforeAll(async () => {
  await promisify(execFile)(process.execPath, ['--import', 'tsx', 'scripts/build-minigame.ts'], { cwd: root });
  [server, browser] = await Promise.all([servePackage(), launchChromium()]);
});
afterAll(async () => {
  await browser?.close();
  server?.close();
});

it('draws its first screen as a mini-game: no page, no code made at run time', async () => {
  const page = await browser.newPage({ viewport: { width: 1280, height: 720 } });
  const log: string[] = [];
  page.on('console', message => log.push(`${message.type()}: ${message.text()}`));
  page.on('pageerror', error => log.push(`error: ${error.stack}`));
  await page.goto(`http://localhost:${(server.address() as AddressInfo).port}/`);
  await page.waitForTimeout(5000);
  await page.screenshot({ path: '/tmp/plat/mini.png' });
  console.log(log.join('\n'));
  expect(log).toEqual([]);
});
