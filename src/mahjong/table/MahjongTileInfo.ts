import { MahjongLayoutDef as Layout } from './MahjongLayoutDef';
import {
  BOTTOM,
  OPPOSITE,
  OWN,
  TILE,
  covered,
  discardSpot,
  facePlane,
  handSpot,
  lying,
  meldSpot,
  project,
  standing,
  winSpot,
  type Pose,
} from './tableGeometry';

/** Where a tile view stands in the tile container, whose origin is the centre of the canvas. */
export interface TileLayoutRecord {
  x: number;
  y: number;
  scale: number;
  zorder: number;
}

/** How the picture of a face is laid onto the tile's body. */
export interface TileTextureRecord {
  rotation: number;
  scale: number;
  scaleX: number;
  scaleY: number;
  skewX: number;
  skewY: number;
  offsetX: number;
  offsetY: number;
}

const H = Layout.MAX_HAND_TILE_COUNT;
const FOURTH = 13;
/** The third row of a river lies next to the hand. Three players may throw more than three rows hold: those lie on top. */
const LAST_ROW = 2;

/** How a tile lies or stands on the table, where the own hand and its melds don't. `position` counts from 1; a kong's fourth tile has 13 + its meld. */
function poseOf(state: number, side: number, position: number, isDrawStage: boolean): Pose | null {
  const isFourth = position >= FOURTH;
  switch (state) {
    case Layout.TILE_STATE_STAND:
      return standing(side, ...handSpot(side, handSlot(side, position, isDrawStage)));
    case Layout.TILE_STATE_LAY:
      return lying(side, ...handSpot(side, handSlot(side, position, isDrawStage)));
    case Layout.TILE_STATE_COVERED:
      return covered(side, ...handSpot(side, handSlot(side, position, isDrawStage)));
    case Layout.TILE_STATE_SHOWGROUP:
      return isFourth ? lying(side, ...meldSpot(side, (position - FOURTH) * 3 + 1), 1) : lying(side, ...meldSpot(side, position - 1));
    case Layout.TILE_STATE_DISCARD: {
      const perRow = side === BOTTOM || side === OPPOSITE ? Layout.MAX_DISCARD_TILE_FACE : Layout.MAX_DISCARD_TILE_SIDE;
      const row = Math.floor((position - 1) / perRow);
      return lying(side, ...discardSpot(side, (position - 1) % perRow, Math.min(row, LAST_ROW)), Math.max(0, row - LAST_ROW));
    }
    case Layout.TILE_STATE_HU: {
      const line = Math.floor((position - 1) / Layout.MAX_HU_TILE_COUNT_LINE);
      return lying(side, ...winSpot(side, (position - 1) % Layout.MAX_HU_TILE_COUNT_LINE), line);
    }
    default:
      return null;
  }
}

/**
 * Hand tiles are counted from the player's right: position 1 is the drawn tile in the draw stage, else the rightmost of the
 * hand. Slots are counted from his left.
 */
function handSlot(side: number, position: number, isDrawStage: boolean): number {
  return isDrawStage ? (position === 1 ? 14 : H + 2 - position) : H + 1 - position;
}

/** Far tiles first, and from both ends of a row to its middle, as the camera sees them overlap. */
function drawOrder({ centre: [x, y, z] }: Pose): number {
  return Math.round((16 - y) * 50 + (16 - Math.abs(x)) + (z / TILE.depth) * 30);
}

function ownPlace(state: number, position: number, isDrawStage: boolean): TileLayoutRecord {
  if (state === Layout.TILE_STATE_SHOWGROUP) {
    const isFourth = position >= FOURTH;
    const tile = isFourth ? (position - FOURTH) * 3 + 1 : position - 1;
    const x = OWN.meldX + tile * OWN.meldStep + Math.floor(tile / 3) * OWN.meldGap;
    const y = OWN.y - (OWN.height - OWN.lyingHeight * OWN.meldScale) / 2 + (isFourth ? OWN.layer * OWN.meldScale : 0);
    return { x, y, scale: OWN.meldScale, zorder: isFourth ? 2000 + position : 1900 + position };
  }
  const isDrawn = isDrawStage && position === 1;
  const x = isDrawn ? OWN.drawnX : OWN.firstX - (position - (isDrawStage ? 2 : 1)) * OWN.step;
  return { x, y: OWN.y, scale: 1, zorder: 2100 - position };
}

const isOwnRow = (state: number, side: number) => side === BOTTOM && state !== Layout.TILE_STATE_DISCARD && state !== Layout.TILE_STATE_HU;

function textureRecord(part: Partial<TileTextureRecord>): TileTextureRecord {
  return { rotation: 0, scale: 0, scaleX: 0, scaleY: 0, skewX: 0, skewY: 0, offsetX: 0, offsetY: 0, ...part };
}

const DEGREES = 180 / Math.PI;

export const MahjongTileInfo = {
  /** `index` counts from 0. */
  getTileLayoutInfo(state: number, side: number, index: number, isDrawStage: boolean): TileLayoutRecord | null {
    if (isOwnRow(state, side)) return ownPlace(state, index + 1, isDrawStage);
    const pose = poseOf(state, side, index + 1, isDrawStage);
    if (!pose) return null;
    const { x, y } = project(pose.centre);
    return { x, y, scale: 1, zorder: drawOrder(pose) };
  },

  /** `position` counts from 1. */
  getTileTextureInfo(state: number, side: number, position: number, isDrawStage: boolean, _gameType?: number): TileTextureRecord | null {
    if (isOwnRow(state, side)) {
      const isLying = state !== Layout.TILE_STATE_STAND;
      return textureRecord({ offsetY: isLying ? OWN.lyingFaceY : OWN.standingFaceY, scaleX: 1, scaleY: isLying ? OWN.lyingFaceScale : 1 });
    }
    const pose = poseOf(state, side, Math.max(1, position), isDrawStage);
    if (!pose) return null;
    const { x, y, across, upwards } = facePlane(pose);
    // the face keeps the margin it has on a tile of the own hand
    const scaleX = (Math.hypot(...across) * FACE_SHARE) / OWN.face.width;
    const angle = Math.atan2(across[1], across[0]);
    const lean = upwards[0] * Math.cos(angle) + upwards[1] * Math.sin(angle);
    const rise = upwards[1] * Math.cos(angle) - upwards[0] * Math.sin(angle);
    const perUnit = FACE_SHARE / OWN.face.height;
    return textureRecord({
      rotation: -angle * DEGREES,
      scaleX,
      scaleY: rise * perUnit,
      skewX: Math.atan((lean * perUnit) / scaleX) * DEGREES,
      offsetX: x,
      offsetY: y,
    });
  },

  /** The arrow on an added kong: on the fourth tile of its meld. */
  getArrowInfo(state: number, side: number, position: number, isAdded: boolean): { x: number; y: number; scale: number } | null {
    if (state !== Layout.TILE_STATE_SHOWGROUP || !isAdded) return null;
    if (side === BOTTOM) return { x: 0, y: OWN.lyingFaceY, scale: 1 };
    const pose = poseOf(state, side, position, false);
    if (!pose) return null;
    const { x, y } = facePlane(pose);
    return { x, y, scale: 0.45 };
  },
};

/** What the picture of a face covers of the tile's face. */
const FACE_SHARE = 0.86;
