import type { Job } from '../pipeline/job';

const jobs: Job[] = [
  { name: 'kit', bundle: 'resources', inputs: ['art/pictures/kit.ts'], run: async () => (await import('./kit')).drawKit() },
];

export default jobs;
