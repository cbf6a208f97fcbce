// npm test: installs what is missing, then checks types and lint and runs the unit and browser tests.
// Arguments go to the test runner: `npm test -- src/network` runs the tests of one folder.
import { ensureAssets, ensureChromium, ensurePackages, run, tool } from './setup.mjs';

await ensurePackages();
await ensureChromium();
await ensureAssets();

const checks = [
  ['types', () => tool('typescript', ['--noEmit'])],
  ['what old engines know', () => tool('typescript', ['-p', 'tsconfig.oldest.json'])],
  ['lint', () => tool('oxlint', ['--deny-warnings'])],
  ['layers', () => run(process.execPath, ['scripts/layers.mjs'])],
  ['tests', () => tool('vitest', ['run', ...process.argv.slice(2)])],
];

const failed = [];
for (const [name, check] of checks) {
  if (name !== 'tests') console.log(`\nChecking ${name} ...`);
  if ((await check()) !== 0) failed.push(name);
}
if (failed.length > 0) {
  console.error(`\nFailed: ${failed.join(', ')}`);
  process.exit(1);
}
