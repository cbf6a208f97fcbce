import { defineConfig } from 'vitest/config';
import { writeAssetIndex } from './scripts/assets.ts';

try {
  writeAssetIndex();
} catch (error) {
  // Most tests need no fresh index; `npm test` and the build do stop here.
  console.error((error as Error).message);
}

export default defineConfig({
  test: {
    // The game logs a lot: what passes keeps it to itself.
    silent: 'passed-only',
    projects: [
      {
        test: {
          name: 'unit',
          setupFiles: ['test/setup.ts'],
          include: ['{src,server,art,scripts}/**/*.test.ts', 'test/**/*.test.ts'],
          exclude: ['**/node_modules/**', 'test/**/*.browser.test.ts'],
          // Ends only what hangs: some play whole tournaments, and the machine may be busy.
          testTimeout: 120_000,
          hookTimeout: 120_000,
          expect: { requireAssertions: true },
          // No test depends on the day it runs.
          fakeTimers: { now: Date.parse('2027-01-15T12:00:00+08:00') },
        },
      },
      {
        test: {
          name: 'browser',
          include: ['test/**/*.browser.test.ts'],
          globalSetup: ['test/browser.setup.ts'],
          testTimeout: 120_000,
          hookTimeout: 120_000,
          expect: { requireAssertions: true, poll: { timeout: 15_000 } },
          // After the unit tests: a browser needs the machine for itself.
          maxWorkers: 2,
          sequence: { groupOrder: 1 },
        },
      },
    ],
  },
});
