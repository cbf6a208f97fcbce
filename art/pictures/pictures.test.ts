import { describe, expect, it } from 'vitest';
import { MahjongLocalEffectCfg } from '../../src/mahjong/effects/def/MahjongLocalEffectCfg';
import { RED_DRAGONS } from '../../src/mahjong/model/def/wildTiles';
import { MahjongLayoutDef as Layout } from '../../src/mahjong/table/MahjongLayoutDef';
import { MahjongTileInfo } from '../../src/mahjong/table/MahjongTileInfo';
import { BOTTOM, LEFT, OPPOSITE, project, RIGHT } from '../../src/mahjong/table/tableGeometry';
import { games } from '../../src/mahjong/variants/testing/games';
import { AVATAR_FRAME_DISPLAY, MJ_TABLE_DISPLAY, MJ_TILE_BACK_DISPLAY } from '../../src/services/def/DecoDef';
import { GetHonorVisualByLevel, HonorLevels } from '../../src/services/def/HonorLevelUtil';
import { ItemName } from '../../src/services/def/ItemDef';
import { VIP_LEVEL_POINTS, VipLevelUtil } from '../../src/services/def/VipDef';
import { drawDigitFont } from '../fonts/digits';
import { grandTexts } from '../skeletons/effects/fans';
import { clothPreviews } from './cloths';
import { effectTexts } from './fans';
import { frames } from './frames';
import { honourPictures, vipPictures } from './honour';
import { itemPictures } from './items';
import { seatBodies } from './tiles/bodies';
import { backs, tileSet } from './tiles/sets';

const { TILE_STATE_STAND: STAND, TILE_STATE_SHOWGROUP: MELD, TILE_STATE_DISCARD: DISCARD, TILE_STATE_HU: WON } = Layout;

describe('tile pictures', () => {
  const bodies = new Map(seatBodies(backs.face_1_).map(({ name, pose }) => [name, pose]));

  // the picture's number follows from the position by the rules of the tile view; mirrored ones serve the other half
  it.each<[state: number, side: number, position: number, isDrawStage: boolean, picture: string, isMirrored: boolean]>([
    [STAND, LEFT, 1, true, 'left_stand_1', false],
    [STAND, LEFT, 1, false, 'left_stand_2', false],
    [STAND, LEFT, 13, false, 'left_stand_14', false],
    [STAND, OPPOSITE, 1, true, 'top_stand_1', false],
    [STAND, OPPOSITE, 7, false, 'top_stand_8', false],
    [STAND, OPPOSITE, 13, false, 'top_stand_2', true],
    [STAND, RIGHT, 1, true, 'left_stand_1', true],
    [STAND, RIGHT, 13, false, 'left_stand_14', true],
    [MELD, LEFT, 1, false, 'left_lay_13', false],
    [MELD, OPPOSITE, 1, false, 'top_lay_1', true],
    [MELD, RIGHT, 1, false, 'left_lay_13', true],
    [DISCARD, BOTTOM, 1, false, 'bottom_discard_1', false],
    [DISCARD, BOTTOM, 9, false, 'bottom_discard_1', true],
    [DISCARD, BOTTOM, 14, false, 'bottom_discard_14', false],
    [DISCARD, OPPOSITE, 1, false, 'top_discard_1', true],
    [DISCARD, OPPOSITE, 9, false, 'top_discard_1', false],
    [DISCARD, LEFT, 16, false, 'left_discard_16', false],
    [DISCARD, RIGHT, 1, false, 'left_discard_8', true],
    [WON, BOTTOM, 1, false, 'bottom_hu_1', false],
    [WON, RIGHT, 10, false, 'right_hu_10', false],
    [WON, LEFT, 1, false, 'right_hu_10', true],
  ])(
    'state %i, side %i, position %i, draw stage %s lies where %s was drawn for',
    (state, side, position, isDrawStage, picture, isMirrored) => {
      const place = MahjongTileInfo.getTileLayoutInfo(state, side, position - 1, isDrawStage)!;
      const drawn = project(bodies.get(picture)!.centre);
      const x = isMirrored ? -drawn.x : drawn.x;
      // pictures are shared between neighbouring places, so up to two tiles may lie between
      expect(Math.hypot(place.x - x, place.y - drawn.y)).toBeLessThan(72);
    },
  );

  it('has every picture that the tile view can name, in every set', () => {
    const numbered = (prefix: string, ...ranges: [number, number][]) =>
      ranges.flatMap(([from, to]) => Array.from({ length: to - from + 1 }, (_, i) => `${prefix}_${from + i}`));
    const names = [
      ...numbered('mahjong', [1, 9], [17, 25], [33, 41], [65, 65]),
      'bottom_stand',
      ...['lay', 'cover'].flatMap(state => [
        ...numbered(`bottom_${state}`, [1, 9]),
        ...numbered(`left_${state}`, [1, 14]),
        ...numbered(`top_${state}`, [1, 8]),
      ]),
      ...numbered('left_stand', [1, 14]),
      ...numbered('top_stand', [1, 8]),
      ...['bottom', 'top'].flatMap(side => numbered(`${side}_discard`, [1, 5], [10, 14])),
      ...numbered('left_discard', [1, 2 * Layout.MAX_DISCARD_TILE_SIDE]),
      ...['bottom', 'top', 'right'].flatMap(side => numbered(`${side}_hu`, [1, Layout.MAX_HU_TILE_COUNT_LINE])),
      ...numbered('huanpai', [1, 13]),
      ...numbered('ting_remain_count', [1, RED_DRAGONS]),
      ...[
        'ting_mark',
        'sign_dingque',
        'exchange_point',
        'arrow_bu',
        'arrow_Afterbu',
        'ting_sign_common',
        'ting_sign_recommend',
        'chi_mark',
      ],
      ...['hu_down', 'hu_left', 'hu_up', 'hu_right', 'hu_zimo', 'face_icon_lain'],
    ];
    for (const key of Object.keys(backs)) {
      const drawn = new Set(tileSet(key).map(({ name }) => name));
      expect(names.filter(name => !drawn.has(key + name))).toEqual([]);
    }
  });
});

it('draws what the tables of items, decorations, honours and VIP levels name', () => {
  const drawn = new Set([...frames(), ...clothPreviews(), ...honourPictures(), ...vipPictures()].map(({ name }) => `${name}.png`));
  for (const id of Object.keys(itemPictures)) drawn.add(`${id}.png`);
  for (const key of Object.keys(backs)) drawn.add(`zb_${key}bottom_cover_9.png`);
  const decorations = [AVATAR_FRAME_DISPLAY, MJ_TABLE_DISPLAY, MJ_TILE_BACK_DISPLAY].flatMap(table => Object.values(table));
  const wanted = [
    ...Object.keys(ItemName).map(id => `${id}.png`),
    ...decorations.flatMap(({ smallIcon, previewIcon }) => [smallIcon, previewIcon]),
    ...HonorLevels.flatMap(level =>
      [level.icon, ...Object.values(GetHonorVisualByLevel(level) ?? {})].filter(name => String(name).endsWith('.png')),
    ),
    ...[0, ...VIP_LEVEL_POINTS.map((_, i) => i + 1)].flatMap(level => Object.values(VipLevelUtil.GetVipLevelIcon(level))),
  ];
  expect(wanted.filter(name => !drawn.has(String(name)))).toEqual([]);
});

it.each(Object.entries(games))('%s calls a fan at its winner what the score list calls it', (_name, { game: { look } }) => {
  const { toCommon = {}, looks = {} } = look.effects;
  for (const [id, effect] of Object.entries(toCommon)) {
    const { url, anime, textImg } = (looks[effect!] ?? MahjongLocalEffectCfg[effect!])?.spine ?? {};
    const fan = look.fans.getWinType([Number(id)]);
    const word = textImg ? effectTexts[textImg.slice('ty_'.length, -'.png'.length)] : grandTexts[`${url} ${anime}`];
    if ((textImg || word) && fan !== undefined) expect(word).toBe(look.fans.getHuDesc([fan]));
  }
});

it('makes the same files of the same sources', () => {
  const [first, second] = [drawDigitFont('num_award'), drawDigitFont('num_award')].map(files =>
    files.map(({ data }) => Buffer.from(data as Uint8Array).toString('base64')),
  );
  expect(second).toEqual(first);
});
