import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { BrowserContextOptions, Page } from 'playwright-core';
import { inject } from 'vitest';
import { type RunningServer, type ServerOptions, startServer } from '../server/server';
import { launchChromium } from './chromium';
import { listen } from './support/play';

export interface GameOptions {
  server?: Partial<ServerOptions>;
  page?: BrowserContextOptions;
}

export interface OpenGame {
  page: Page;
  server: RunningServer;
  /** What the page reported as errors so far. */
  errors: string[];
  /** Names of the messages between page and server so far. */
  heard: string[];
  close(): Promise<void>;
}

/** The built client in a browser of 1280 by 720, with a local game server of its own. */
export async function openGame({ server: serverOptions, page: pageOptions }: GameOptions = {}): Promise<OpenGame> {
  const dataDir = mkdtempSync(join(tmpdir(), 'accounts-'));
  const server = await startServer({ port: 0, dataDir, staticDir: inject('pageFolder'), log: () => {}, ...serverOptions });
  const browser = await launchChromium();
  const page = await browser.newPage({ viewport: { width: 1280, height: 720 }, hasTouch: true, ...pageOptions });
  const errors: string[] = [];
  page.on('console', message => message.type() === 'error' && errors.push(message.text()));
  page.on('pageerror', error => errors.push(String(error)));
  const heard = listen(page);
  await page.goto(`http://localhost:${server.port}/`);
  return {
    page,
    heard,
    server,
    errors,
    async close() {
      // what a test answers in the server's place may still wait for something on the page
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      await browser.close();
      await server.close();
      rmSync(dataDir, { recursive: true, force: true });
    },
  };
}
