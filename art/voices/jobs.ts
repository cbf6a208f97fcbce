import { readFileSync } from 'node:fs';
import type { Job } from '../pipeline/job';
import { lines } from './lines';

/** The lines are spoken already (`npm run speak`); they only go to their bundles. */
export default Object.entries(lines).map(([bundle, rows]): Job => {
  const files = rows.map(line => line.file);
  return {
    name: `voices ${bundle}`,
    bundle,
    inputs: ['art/voices/jobs.ts', ...files.map(file => `art/voices/${file}`)],
    run: () => files.map(file => ({ path: `voices/${file}`, data: readFileSync(new URL(file, import.meta.url)) })),
  };
});
