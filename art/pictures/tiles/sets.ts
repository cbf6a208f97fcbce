import { OWN } from '../../../src/mahjong/table/tableGeometry';
import { palette } from '../../palette';
import { atlas, type Picture } from '../../pipeline/atlas';
import { allKinds, drawFace, FACE, faceNumber } from './faces';
import { bodies, type BackRamp } from './bodies';
import { emblems } from '../emblems';
import { exchangeStacks, marks } from './marks';

/** The tile sets by the key that stands before their pictures' names. */
export const backs: Record<string, BackRamp> = {
  face_1_: { light: '#6fe0b4', mid: palette.jade, deep: palette.jadeDeep, emblem: emblems.ruyi },
  face_4_: { light: '#9be4ff', mid: '#3fa7e6', deep: '#1c63b0', emblem: emblems.beach },
  face_6_: { light: '#ff9d84', mid: '#e2452f', deep: '#9c1f22', emblem: emblems.fortune },
  face_7_: { light: '#c9a8ff', mid: '#7d55d6', deep: '#43278f', emblem: emblems.dragon },
};

const faces: Picture[] = allKinds.map(([suit, rank]) => ({
  name: `mahjong_${faceNumber(suit, rank)}`,
  size: [OWN.face.width, OWN.face.height],
  draw: ctx => {
    ctx.scale(OWN.face.width / FACE.width, OWN.face.height / FACE.height);
    drawFace(ctx, suit, rank);
  },
}));

export const tileSet = (key: string): Picture[] =>
  [...faces, ...bodies(backs[key]), ...marks(), ...exchangeStacks(backs[key])].map(picture => ({ ...picture, name: key + picture.name }));

/** Everything a table draws of tiles on one sheet, so that a full table is a few draw calls. */
export const drawTileSet = (key: string) => atlas(`${key}tiles`, tileSet(key), { colours: 256 });
