/**
 * Where tiles lie on the table and how the camera sees them. The tile pictures are drawn from this and the tile views are
 * placed by it, so that a picture always fits its place.
 *
 * The table is measured in tile widths: x to the right, y away from the user, z up, origin below the clock.
 * The screen is measured in design units from the centre of the canvas, y up.
 */
export type Vector = readonly [x: number, y: number, z: number];

/** A tile's body: its centre, and unit vectors along its width, along its face upwards, and from its back to its face. */
export interface Pose {
  centre: Vector;
  width: Vector;
  height: Vector;
  out: Vector;
}

export const TILE = { width: 1, height: 1.34, depth: 0.62 } as const;

const CAMERA = {
  /** design units of a tile width in the middle of the table */
  unit: 50,
  /** tile widths between camera and middle */
  distance: 46,
  /** angle between view and table, degrees */
  pitch: 61,
  centreY: 45,
} as const;
const SIN = Math.sin((CAMERA.pitch * Math.PI) / 180);
const COS = Math.cos((CAMERA.pitch * Math.PI) / 180);

export function project([x, y, z]: Vector): { x: number; y: number; scale: number } {
  const scale = (CAMERA.unit * CAMERA.distance) / (CAMERA.distance + y * COS - z * SIN);
  return { x: x * scale, y: CAMERA.centreY + (y * SIN + z * COS) * scale, scale };
}

/** Screen sides, as `MahjongDef.Side` numbers them. */
export const LEFT = 0;
export const OPPOSITE = 1;
export const RIGHT = 2;
export const BOTTOM = 3;

const UP: Vector = [0, 0, 1];
/** What a player at that side calls right and ahead. The opposite player's tiles are turned so that the user can read them. */
const right: Vector[] = [
  [0, -1, 0],
  [1, 0, 0],
  [0, 1, 0],
  [1, 0, 0],
];
const ahead: Vector[] = [
  [1, 0, 0],
  [0, 1, 0],
  [-1, 0, 0],
  [0, 1, 0],
];
const minus = (v: Vector): Vector => [-v[0], -v[1], -v[2]];

const sized = (v: Vector, size: number): Vector => [v[0] * size, v[1] * size, v[2] * size];

export function lying(side: number, x: number, y: number, size = 1, layer = 0): Pose {
  const centre: Vector = [x, y, TILE.depth * size * (layer + 0.5)];
  return { centre, width: sized(right[side], size), height: sized(ahead[side], size), out: sized(UP, size) };
}
export function covered(side: number, x: number, y: number, size = 1, layer = 0): Pose {
  return { ...lying(side, x, y, size, layer), out: sized(minus(UP), size) };
}
/** Standing before a player, its face towards him. */
export function standing(side: number, x: number, y: number, size = 1): Pose {
  const face = side === OPPOSITE ? ahead[side] : minus(ahead[side]);
  return { centre: [x, y, (TILE.height * size) / 2], width: sized(right[side], size), height: sized(UP, size), out: sized(face, size) };
}

/** Tiles stand and lie this close. */
const STEP = 1.01;
const ROW_STEP = TILE.height + 0.02;

/** A place on the table and the size of the tile that lies there. */
type Spot = [x: number, y: number, size: number];

/** Other players' hands, melds and won tiles are smaller than what lies in the rivers. */
const SMALL = 0.77;
const SIDE_HAND = 9.3;
const TOP_HAND = 6.65;

/** A player's own left to right, but for the right one: his hand mirrors the left one, so that his melds lie clear of the user's actions. */
function rowSpot(side: number, along: number): Spot {
  if (side === OPPOSITE) return [TOP_MIDDLE - along * SMALL, TOP_HAND, SMALL];
  return side === LEFT ? [-SIDE_HAND, LEFT_MIDDLE - along * SMALL, SMALL] : [SIDE_HAND, RIGHT_MIDDLE - along * SMALL, SMALL];
}
/** The opposite hand lies clear of its player's head. */
const TOP_MIDDLE = -0.38;
const LEFT_MIDDLE = 0.8;
/** Below the opposite player's name. */
const RIGHT_MIDDLE = 0.3;

/** The place of a hand tile: slots 1 to 13 from the melds' end to the other, 14 apart for the drawn tile. */
export const handSpot = (side: number, slot: number): Spot => rowSpot(side, (slot - 7) * STEP + (slot > 13 ? 0.25 : 0));

/** `tile` counts from 0 over all melds, three a meld. */
export const meldSpot = (side: number, tile: number): Spot => rowSpot(side, -6.4 * STEP + tile * 0.97 + Math.floor(tile / 3) * 0.2);

/** Middle of the first row of discards before and behind the clock, and beside it. */
const RIVER = 2.12;
const SIDE_RIVER = 5.4;
/** Middles of the side rivers; the right one lies clear of the corner where the actions are offered. */
const LEFT_RIVER = 0.35;
const RIGHT_RIVER = 1.1;

/** Discards run from the player's left to his right, the first row next to the clock. */
export function discardSpot(side: number, column: number, row: number): Spot {
  const along = (column - 4) * STEP;
  if (side === BOTTOM) return [along, -RIVER - row * ROW_STEP, 1];
  if (side === OPPOSITE) return [-along, RIVER + 0.1 + row * ROW_STEP, 1];
  const out = SIDE_RIVER + row * ROW_STEP;
  const beside = (column - 3.5) * STEP;
  return side === LEFT ? [-out, LEFT_RIVER - beside, 1] : [out, RIGHT_RIVER + beside, 1];
}

/** Two layers of won tiles stay below the opposite player's name. */
const RIGHT_WINS = 0.75;

/** Won tiles take the third row of the river, from its end: where winners play on, discards hardly ever need it. */
export function winSpot(side: number, column: number): Spot {
  const along = (4.05 - column * SMALL) * STEP;
  const beside = (3.55 - column * SMALL) * STEP;
  const row = 2 * ROW_STEP + 0.06;
  if (side === BOTTOM) return [along, -RIVER - row, SMALL];
  if (side === OPPOSITE) return [-along, RIVER + row, SMALL];
  return side === LEFT ? [-SIDE_RIVER - row, LEFT_RIVER - beside, SMALL] : [SIDE_RIVER + row, RIGHT_WINS + beside, SMALL];
}

/** The own hand stands before the camera, larger than anything else and without perspective. Design units. */
export const OWN = {
  width: 86,
  height: 128,
  /** from one standing tile to the next */
  step: 88,
  /** centre of the first standing tile from the right, the drawn one left out */
  firstX: 476,
  drawnX: 579,
  y: -288,
  /** the face of a tile picture, drawn at this size */
  face: { width: 74, height: 100 },
  /** the face's centre above the tile's centre: below the top edge of a standing tile, above the front edge of a lying one */
  standingFaceY: -8,
  /** a lying tile, face and front edge */
  lyingHeight: 124,
  lyingFaceY: 8,
  lyingFaceScale: 0.96,
  meldScale: 0.8,
  meldStep: 69.5,
  meldGap: 16,
  meldX: -588,
  /** how far a tile on top of another is raised */
  layer: 15,
} as const;

/** The face on a body: centre from the body's centre, and where one face width and one face height reach. All in design units. */
export interface FacePlane {
  x: number;
  y: number;
  across: [x: number, y: number];
  upwards: [x: number, y: number];
}
export function facePlane(pose: Pose): FacePlane {
  const on = (w: number, h: number) => {
    const at = (i: 0 | 1 | 2) => pose.centre[i] + (pose.out[i] * TILE.depth) / 2 + pose.width[i] * w + pose.height[i] * h;
    return project([at(0), at(1), at(2)]);
  };
  const centre = project(pose.centre);
  const middle = on(0, 0);
  const half = 0.5;
  const [left, rightEdge] = [on(-half * TILE.width, 0), on(half * TILE.width, 0)];
  const [foot, head] = [on(0, -half * TILE.height), on(0, half * TILE.height)];
  return {
    x: middle.x - centre.x,
    y: middle.y - centre.y,
    across: [rightEdge.x - left.x, rightEdge.y - left.y],
    upwards: [head.x - foot.x, head.y - foot.y],
  };
}
