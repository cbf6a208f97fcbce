import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { startServer } from '../../server/server';
import type { Bench } from './Bench';

const KINDS = ['js', 'png', 'webp', 'json', 'ttf', 'mp3'];

const bench: Bench = {
  name: 'What comes over the line until the login screen shows',
  async run({ browser }) {
    const folder = mkdtempSync(join(tmpdir(), 'load-'));
    await build({ logLevel: 'error', build: { outDir: join(folder, 'page'), emptyOutDir: true } });
    const server = await startServer({ port: 0, dataDir: join(folder, 'data'), staticDir: join(folder, 'page'), log: () => {} });
    const page = await browser.newPage({ viewport: { width: 1280, height: 720 } });
    const session = await page.context().newCDPSession(page);
    const bytes = new Map<string, number>();
    const kinds = new Map<string, string>();
    // Behind the login screen the hall is fetched ahead; what comes from then on doesn't count.
    let isShown = false;
    session.on('Network.requestWillBeSent', ({ request }) => (isShown ||= request.url.includes('/hallScene')));
    await session.send('Network.enable');
    session.on('Network.responseReceived', ({ requestId, response }) => {
      kinds.set(requestId, new URL(response.url).pathname.split('.').at(-1)!);
    });
    session.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
      if (isShown) return;
      const kind = kinds.get(requestId) ?? '';
      const name = KINDS.includes(kind) ? kind : 'other';
      bytes.set(name, (bytes.get(name) ?? 0) + encodedDataLength);
    });
    await page.goto(`http://localhost:${server.port}/`);
    await page.waitForLoadState('networkidle');
    await page.close();
    await server.close();
    rmSync(folder, { recursive: true });
    const kilobytes = (value: number) => `${(value / 1024).toFixed(0)} KB`;
    const whole = [...bytes.values()].reduce((sum, value) => sum + value, 0);
    const parts = [...bytes].sort((a, b) => b[1] - a[1]).map(([kind, value]) => [kind, kilobytes(value)]);
    return { 'all, compressed (aim: under 1536 KB)': kilobytes(whole), ...Object.fromEntries(parts) };
  },
};
export default bench;
