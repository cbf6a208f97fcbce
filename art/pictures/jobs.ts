import type { Job } from '../pipeline/job';

const hall = (name: string, cost: number, draw: (pictures: typeof import('./hall')) => ReturnType<Job['run']>): Job => ({
  name: `hall ${name}`,
  bundle: 'module_hallscene',
  inputs: ['art/pictures/hall.ts'],
  cost,
  run: async () => draw(await import('./hall')),
});

const wardrobe = (name: string, bundle: string, draw: (pictures: typeof import('./wardrobe')) => ReturnType<Job['run']>): Job => ({
  name,
  bundle,
  inputs: ['art/pictures/wardrobe.ts'],
  cost: 3,
  run: async () => draw(await import('./wardrobe')),
});

const jobs: Job[] = [
  wardrobe('icons', 'module_hall_common', pictures => pictures.drawCommonIcons()),
  wardrobe('items', 'module_hall_common', pictures => pictures.drawItems()),
  wardrobe('head frames', 'module_hall_common', pictures => pictures.drawFrames()),
  wardrobe('honours', 'module_hall_common', pictures => pictures.drawHonours()),
  wardrobe('wardrobe', 'module_dress', pictures => pictures.drawWardrobe()),
  ...['face_1_', 'face_3_', 'face_5_', 'face_4_'].map((key): Job => ({
    name: `cloth ${key.slice(0, -1)}`,
    bundle: 'module_mahjong_common',
    inputs: ['art/pictures/cloths.ts'],
    run: async () => (await import('./cloths')).drawClothPicture(key),
  })),
  hall('scene', 4, pictures => pictures.drawHallScene()),
  ...['hzmj', 'xlmj', 'xzmj', 'tdhmj', 'dzmj', 'hebmj', 'friend'].map(code =>
    hall(`cards ${code}`, 2, pictures => pictures.drawGameCards(code)),
  ),
  { ...hall('host', 3, pictures => pictures.drawHost()), bundle: 'module_hall_common' },
  {
    name: 'entrance',
    bundle: 'resources',
    inputs: ['art/pictures/entrance.ts'],
    cost: 3,
    run: async () => (await import('./entrance')).drawEntrance(),
  },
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
