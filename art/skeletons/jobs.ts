import type { Job } from '../pipeline/job';
import { catalog } from './catalog';

export default catalog.map((entry): Job => ({
  name: `skeleton ${entry.name}`,
  bundle: entry.bundle,
  inputs: [`art/skeletons/${entry.source}.ts`, 'art/skeletons/load.ts'],
  run: async () => (await (await import('./load')).make(entry)).files(),
}));
