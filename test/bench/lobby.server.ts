// The game server of the load benches, in a process of its own. Tells its port, then what it has used when asked to stop.
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildCatalogues } from '../../server/rules/suitSets';
import { startServer } from '../../server/server';

const dataDir = mkdtempSync(join(tmpdir(), 'load-'));
/** As many accounts as the first argument says, of players who never come. */
const players = Array.from({ length: Number(process.argv[2]) }, (_, index) => ({
  uid: String(100001 + index),
  account: `resident${index}`,
  password: { salt: '00'.repeat(16), key: '00'.repeat(32) },
  tokens: [],
  nickname: `resident${index}`,
  avatar: '1',
  mainGame: 'mjhzxl',
  items: { 1000: 100_000, 1001: 200 },
  equipped: { 1: 1, 2: 1, 3: 1 },
}));
writeFileSync(join(dataDir, 'accounts.json'), JSON.stringify({ players }));
buildCatalogues();
const server = await startServer({ port: 0, dataDir, log: () => {} });
let mostMemory = 0;
setInterval(() => (mostMemory = Math.max(mostMemory, process.memoryUsage().rss)), 500).unref();
process.on('message', async () => {
  const cpu = process.cpuUsage();
  process.send!({ mostMemory, cpuSeconds: (cpu.user + cpu.system) / 1e6 });
  await server.close();
  rmSync(dataDir, { recursive: true });
  process.exit();
});
process.send!({ port: server.port });
