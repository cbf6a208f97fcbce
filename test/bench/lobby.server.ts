// The game server of the load bench, in a process of its own. Tells its port, then what it has used when asked to stop.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startServer } from '../../server/server';

const dataDir = mkdtempSync(join(tmpdir(), 'load-'));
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
