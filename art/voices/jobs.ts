import { readFileSync } from 'node:fs';
import type { Job } from '../pipeline/job';
import { lines } from './lines';

/** The spoken lines are ready; they only go to their bundles. */
export default [...new Set(lines.map(line => line.bundle))].map((bundle): Job => {
  const files = lines.filter(line => line.bundle === bundle).map(line => line.file);
  return {
    name: `voices ${bundle}`,
    bundle,
    inputs: ['art/voices/jobs.ts', ...files.map(file => `art/voices/${file}`)],
    run: () => files.map(path => ({ path, data: readFileSync(new URL(path, import.meta.url)) })),
  };
});
