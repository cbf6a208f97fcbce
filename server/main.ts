import { existsSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { buildCatalogues } from './rules/suitSets';
import { startServer } from './server';

const root = join(dirname(fileURLToPath(import.meta.url)), '..');
const port = Number(process.env.PORT || 8080);
const dataDir = process.env.DATA_DIR || join(root, 'data');
const page = join(root, 'dist');
/** Where `npm run dev` serves the page; what was built before would be an old one. */
const livePage = process.env.LIVE_PAGE;

try {
  buildCatalogues();
  const server = await startServer({
    port,
    dataDir,
    staticDir: !livePage && existsSync(page) ? page : undefined,
  });
  console.log(`Ready: ${livePage ?? `http://localhost:${server.port}/`}`);
  let stopping: Promise<void> | undefined;
  // a terminal and the script that started this both pass the signal on
  const stop = () => void (stopping ??= server.close().then(() => process.exit(0)));
  process.on('SIGINT', stop);
  process.on('SIGTERM', stop);
} catch (error) {
  const { code, syscall, message } = error as NodeJS.ErrnoException;
  if (code === 'EADDRINUSE') console.error(`Port ${port} is taken. Set PORT to another one.`);
  else if (code && syscall !== 'listen') console.error(`Nothing can be saved in ${dataDir}: ${message}`);
  else console.error(message);
  process.exitCode = 1;
}
