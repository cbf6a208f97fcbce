// npm run bench: prints the figures of every test/bench/*.bench.ts. `npm run bench -- table` runs those whose name holds "table".
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { createServer } from 'vite';
import type { Bench, Figures } from '../test/bench/Bench';
import { launchChromium } from '../test/chromium';
import { root } from './assets';
import { ensureAssets, ensureChromium } from './setup.mjs';

await ensureChromium();
await ensureAssets();
const folder = join(root, 'test/bench');
const wanted = process.argv[2] ?? '';
const files = readdirSync(folder).filter(file => file.endsWith('.bench.ts') && file.includes(wanted));

const browser = await launchChromium();
const pages = await createServer({ root, logLevel: 'warn', server: { port: 0, hmr: false, ws: false } });
await pages.listen();
const address = pages.resolvedUrls!.local[0];
const tell = (figures: Figures) => {
  for (const [figure, value] of Object.entries(figures)) console.log(`  ${figure.padEnd(44)} ${value}`);
};
try {
  for (const file of files) {
    const { default: bench } = (await import(pathToFileURL(join(folder, file)).href)) as { default: Bench };
    console.log(`\n${bench.name}`);
    tell(await bench.run({ browser, address, tell }));
  }
} finally {
  await browser.close();
  await pages.close();
}
