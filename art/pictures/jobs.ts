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

type Fans = typeof import('./fans');
const words = (name: string, bundle: string, draw: (pictures: Fans) => ReturnType<Job['run']>): Job => ({
  name: `words ${name}`,
  bundle,
  inputs: ['art/pictures/fans.ts'],
  cost: 3,
  run: async () => draw(await import('./fans')),
});

const matches = (name: string, bundle: string, draw: (pictures: typeof import('./matches')) => ReturnType<Job['run']>): Job => ({
  name: `match ${name}`,
  bundle,
  inputs: ['art/pictures/matches.ts'],
  cost: 3,
  run: async () => draw(await import('./matches')),
});

const activity = (name: string, bundle: string, draw: (pictures: typeof import('./activities')) => ReturnType<Job['run']>): Job => ({
  name,
  bundle,
  inputs: ['art/pictures/activities.ts'],
  cost: 3,
  run: async () => draw(await import('./activities')),
});

const jobs: Job[] = [
  activity('shop', 'module_mall', pictures => pictures.drawShop()),
  activity('activities', 'module_activity', pictures => pictures.drawActivities()),
  activity('piggy bank', 'module_piggybank', pictures => pictures.drawPiggyBank()),
  activity('membership', 'module_activity', pictures => pictures.drawMembership()),
  activity('login buttons', 'module_login_common', pictures => pictures.drawLoginButtons()),
  {
    name: 'help pages',
    bundle: 'module_help',
    inputs: ['art/pictures/help.ts'],
    cost: 5,
    run: async () => (await import('./help')).drawHelpPages(),
  },
  {
    name: 'first rules',
    bundle: 'module_hzxl_rule',
    inputs: ['art/pictures/help.ts'],
    cost: 2,
    run: async () => (await import('./help')).drawLessons(),
  },
  words('red-dragon badges', 'module_mahjonghzxl', fans => fans.drawDragonBadges()),
  words('red-dragon fans', 'module_mahjonghzxl', fans => fans.drawDragonNames()),
  words('common badges', 'module_majong_paixing_img', fans => fans.drawCommonBadges()),
  words('common fans', 'module_majong_paixing_img', fans => fans.drawCommonNames()),
  words('battle badges', 'module_mahjongsc', fans => fans.drawBattleBadges()),
  words('effects', 'module_mahjong_paixing_effect_new', fans => fans.drawEffectTexts()),
  words('sliding', 'module_mahjong_paixing_effect', fans => fans.drawSlidingNames()),
  words('calls', 'module_mahjong_action_effect', fans => fans.drawCalls()),
  words('ready calls', 'module_mahjonghaeb', fans => fans.drawReadyCalls()),
  words('guardians', 'module_mahjongtdh', fans => fans.drawGuardians()),
  {
    name: 'table signs',
    bundle: 'module_mahjong_common',
    inputs: ['art/pictures/tableSigns.ts'],
    cost: 4,
    run: async () => (await import('./tableSigns')).drawTableSigns(),
  },
  matches('list', 'module_match', pictures => pictures.drawMatchList()),
  matches('results', 'module_game_common', pictures => pictures.drawResults()),
  matches('prizes', 'module_game_tournament', pictures => pictures.drawPrizes()),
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
