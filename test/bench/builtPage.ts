import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { type RunningServer, type ServerOptions, startServer } from '../../server/server';

/** Builds the page and serves it with a game server of its own until the work is done. In mode "test" the page tells where things are. */
export async function withBuiltPage(
  work: (address: string, server: RunningServer) => Promise<void>,
  mode: 'production' | 'test' = 'production',
  options: Partial<ServerOptions> = {},
): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), 'page-'));
  await build({ mode, logLevel: 'error', build: { outDir: join(folder, 'page'), emptyOutDir: true } });
  const places = { dataDir: join(folder, 'data'), staticDir: join(folder, 'page') };
  const server = await startServer({ port: 0, log: () => {}, ...places, ...options });
  try {
    await work(`http://localhost:${server.port}/`, server);
  } finally {
    await server.close();
    rmSync(folder, { recursive: true });
  }
}
