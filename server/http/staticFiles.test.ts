import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import * as files from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, vi } from 'vitest';
import { staticFiles } from './staticFiles';

vi.mock('node:fs/promises', async original => {
  const real = await original<typeof files>();
  return { ...real, readFile: vi.fn(real.readFile) };
});

it('answers when a file can’t be opened, and serves it later', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'page-'));
  for (const name of ['code.js', 'tile.png']) writeFileSync(join(folder, name), name);
  const server = createServer(staticFiles(folder, () => {})).listen(0);
  const address = `http://localhost:${(server.address() as AddressInfo).port}`;
  for (const name of ['code.js', 'tile.png']) {
    vi.mocked(files.readFile).mockRejectedValueOnce(new Error('EMFILE: too many open files'));
    expect((await fetch(`${address}/${name}`)).status).toBe(500);
    expect(await (await fetch(`${address}/${name}`)).text()).toBe(name);
  }
  server.closeAllConnections();
  server.close();
  rmSync(folder, { recursive: true });
});
