import type { Job } from '../pipeline/job';
import { titleCharacters } from './characters';

const jobs: Job[] = [
  {
    name: 'title font',
    bundle: 'resources',
    inputs: ['art/fonts/title.ts'],
    key: titleCharacters,
    run: async () => (await import('./title')).cutTitleFont(),
  },
];

export default jobs;
