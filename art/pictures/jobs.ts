import { PICTURE_CODES } from '../../src/hall/def/pictureCodes';
import type { Job, OutFile } from '../pipeline/job';

/** Jobs whose pictures are drawn by one module of this folder. */
const drawnBy =
  <Module>(file: string, load: () => Promise<Module>) =>
  (name: string, bundle: string, draw: (module: Module) => OutFile[], cost = 3): Job => ({
    name,
    bundle,
    inputs: [`art/pictures/${file}.ts`],
    cost,
    run: async () => draw(await load()),
  });

const entrance = drawnBy('entrance', () => import('./entrance'));
const kit = drawnBy('kit', () => import('./kit'));
const hall = drawnBy('hall', () => import('./hall'));
const heads = drawnBy('heads/heads', () => import('./heads/heads'));
const wardrobe = drawnBy('wardrobe', () => import('./wardrobe'));
const matches = drawnBy('matches', () => import('./matches'));
const activities = drawnBy('activities', () => import('./activities'));
const honour = drawnBy('honour', () => import('./honour'));
const help = drawnBy('help', () => import('./help'));
const tiles = drawnBy('tiles/sets', () => import('./tiles/sets'));
const cloths = drawnBy('cloths', () => import('./cloths'));
const tableSigns = drawnBy('tableSigns', () => import('./tableSigns'));
const emotions = drawnBy('emotions', () => import('./emotions'));
const harbin = drawnBy('harbin', () => import('./harbin'));
const friendRoom = drawnBy('friendRoom', () => import('./friendRoom'));
const roomRules = drawnBy('roomRules', () => import('./roomRules'));
const results = drawnBy('results', () => import('./results'));
const fans = drawnBy('fans', () => import('./fans'));

const jobs: Job[] = [
  kit('kit', 'resources', m => m.drawKit()),
  entrance('entrance', 'resources', m => m.drawEntrance()),
  activities('login buttons', 'module_login_common', m => m.drawLoginButtons()),

  hall('hall scene', 'module_hallscene', m => m.drawHallScene()),
  ...Object.values(PICTURE_CODES).map(code => hall(`hall cards ${code}`, 'module_hallscene', m => m.drawGameCards(code))),
  hall('hall cards friend', 'module_hallscene', m => m.drawFriendCard()),
  hall('room cards', 'module_friendroom', m => m.drawRoomCards()),
  roomRules('room rules', 'module_friendroom', m => m.drawRoomRules()),
  hall('host', 'module_hall_common', m => m.drawHost()),
  heads('heads', 'module_hall_common', m => m.drawHeads(), 5),
  wardrobe('icons', 'module_hall_common', m => m.drawCommonIcons()),
  wardrobe('items', 'module_hall_common', m => m.drawItems()),
  wardrobe('head frames', 'module_hall_common', m => m.drawFrames()),
  wardrobe('honours', 'module_hall_common', m => m.drawHonours()),
  honour('levels', 'module_personinfo', m => m.drawLevels()),
  wardrobe('wardrobe', 'module_dress', m => m.drawWardrobe()),

  matches('match list', 'module_match', m => m.drawMatchList()),
  matches('match results', 'module_game_common', m => m.drawResults()),
  results('result pieces', 'module_game_common', m => m.drawResultPieces()),
  matches('match prizes', 'module_game_tournament', m => m.drawPrizes()),
  activities('shop', 'module_mall', m => m.drawShop()),
  activities('activities', 'module_activity', m => m.drawActivities()),
  activities('piggy bank', 'module_piggybank', m => m.drawPiggyBank()),
  activities('membership', 'module_activity', m => m.drawMembership()),
  help('help pages', 'module_help', m => m.drawHelpPages(), 6),
  help('first rules', 'module_hzxl_rule', m => m.drawLessons()),

  ...['face_1_', 'face_4_', 'face_6_', 'face_7_'].map(key =>
    tiles(`tiles ${key.slice(0, -1)}`, 'module_majong_tile_img', m => m.drawTileSet(key), 7),
  ),
  ...['face_1_', 'face_3_', 'face_5_', 'face_4_'].map(key =>
    cloths(`cloth ${key.slice(0, -1)}`, 'module_mahjong_common', m => m.drawClothPicture(key)),
  ),
  tableSigns('table signs', 'module_mahjong_common', m => m.drawTableSigns(), 5),
  emotions('emotion buttons', 'module_mahjong_common', m => m.drawEmotions()),
  fans('words red-dragon badges', 'module_mahjonghzxl', m => m.drawDragonBadges()),
  fans('words red-dragon fans', 'module_mahjonghzxl', m => m.drawDragonNames()),
  fans('words common badges', 'module_majong_paixing_img', m => m.drawCommonBadges()),
  fans('words common fans', 'module_majong_paixing_img', m => m.drawCommonNames()),
  fans('words effects', 'module_mahjong_paixing_effect_new', m => m.drawEffectTexts(), 6),
  fans('words sliding', 'module_mahjong_paixing_effect', m => m.drawSlidingNames(), 9),
  fans('words calls', 'module_mahjong_action_effect', m => m.drawCalls()),
  harbin('harbin signs', 'module_mahjonghaeb', m => m.drawHarbinSigns()),
  friendRoom('friend room', 'module_game_fdroom', m => m.drawFriendRoom()),
  fans('words guardians', 'module_mahjongtdh', m => m.drawGuardians()),
];

export default jobs;
