import type { Job } from '../pipeline/job';

const jobs: Job[] = [
  { name: 'kit', bundle: 'resources', inputs: ['art/pictures/kit.ts'], run: async () => (await import('./kit')).drawKit() },
  {
    name: 'heads',
    bundle: 'module_hall_common',
    inputs: ['art/pictures/heads.ts'],
    cost: 4,
    run: async () => (await import('./heads')).drawHeads(),
  },
  ...['face_1_', 'face_4_', 'face_6_', 'face_7_'].map((key): Job => ({
    name: `tiles ${key.slice(0, -1)}`,
    bundle: 'module_majong_tile_img',
    inputs: ['art/pictures/tiles/sets.ts'],
    cost: 5,
    run: async () => (await import('./tiles/sets')).drawTileSet(key),
  })),
];

export default jobs;
