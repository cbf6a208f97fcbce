import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { startServer } from '../../server/server';

/** Builds the page and serves it with a game server of its own until the work is done. */
export async function withBuiltPage(work: (address: string) => Promise<void>): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), 'page-'));
  await build({ logLevel: 'error', build: { outDir: join(folder, 'page'), emptyOutDir: true } });
  const server = await startServer({ port: 0, dataDir: join(folder, 'data'), staticDir: join(folder, 'page'), log: () => {} });
  await work(`http://localhost:${server.port}/`);
  await server.close();
  rmSync(folder, { recursive: true });
}
