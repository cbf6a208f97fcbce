import { BOTTOM, LEFT, OPPOSITE, RIGHT } from '../tableGeometry';
import { MahjongLayoutDef as Layout } from '../MahjongLayoutDef';

const { MAX_HAND_TILE_COUNT: H, MAX_DISCARD_TILE_FACE: F, MAX_DISCARD_TILE_SIDE: S, MAX_HU_TILE_COUNT_LINE: L } = Layout;
/** A kong's fourth tile stands at 13 + the number of its meld. */
const FOURTH = 13;

export interface BodyPlace {
  state: number;
  side: number;
  /** From 1, counted from the player's right; melds and discards from his left. */
  position: number;
  /** The hand holds its drawn tile. */
  isDrawStage: boolean;
  /** Shows its back although it lies open. */
  isBack: boolean;
}

/** Picture of a tile's body. One half of the table mirrors the pictures of the other. */
export interface Body {
  image: string;
  isMirrored: boolean;
  showsFace: boolean;
}

const body = (image: string, number: number | '', isMirrored = false, showsFace = true): Body => ({
  image: `${image}${number}.png`,
  isMirrored,
  showsFace,
});

const sideHand = (kind: string, { side, position: p, isDrawStage }: BodyPlace, showsFace: boolean): Body =>
  body(`left_${kind}_`, isDrawStage ? p : p + 1, side === RIGHT, showsFace);

/** The opposite hand has pictures for one half. */
function oppositeHand(kind: string, { position: p, isDrawStage }: BodyPlace, showsFace: boolean): Body {
  const number = isDrawStage ? p : p + 1;
  return number > 8 ? body(`top_${kind}_`, Math.max(1, 16 - number), true, showsFace) : body(`top_${kind}_`, number, false, showsFace);
}

function standing(place: BodyPlace): Body {
  if (place.side === BOTTOM) return body('bottom_stand', '');
  if (place.side === OPPOSITE) return oppositeHand('stand', place, false);
  return sideHand('stand', place, false);
}

function lying(place: BodyPlace): Body {
  const { side } = place;
  if (side === BOTTOM) return body('bottom_lay_', 9);
  return side === OPPOSITE ? oppositeHand('lay', place, true) : sideHand('lay', place, true);
}

function covered(place: BodyPlace): Body {
  const { side } = place;
  if (side === BOTTOM) return body('bottom_cover_', 9, false, false);
  return side === OPPOSITE ? oppositeHand('cover', place, false) : sideHand('cover', place, false);
}

function meld({ side, position, isBack }: BodyPlace): Body {
  const p = position >= FOURTH ? (position - FOURTH) * 3 + 2 : position;
  const kind = isBack ? 'cover' : 'lay';
  if (side === BOTTOM) return body(`bottom_${kind}_`, p > 9 ? 18 - p : p, p > 9, !isBack);
  if (side !== OPPOSITE) return body(`left_${kind}_`, H - p + 1, side === RIGHT, !isBack);
  return p > 8 ? body(`top_${kind}_`, 16 - p, false, !isBack) : body(`top_${kind}_`, p, true, !isBack);
}

/** Two rows have pictures; every further row looks like the one two rows before it. */
function discard({ side, position }: BodyPlace): Body {
  const perRow = side === BOTTOM || side === OPPOSITE ? F : S;
  const place = (position - 1) % (2 * perRow);
  const [row, column] = [Math.floor(place / perRow), (place % perRow) + 1];
  const mirroredColumn = perRow + 1 - column;
  if (side === LEFT) return body('left_discard_', row * perRow + column);
  if (side === RIGHT) return body('left_discard_', row * perRow + mirroredColumn, true);
  const half = side === BOTTOM ? 5 : 4;
  const isFolded = column > half;
  const drawn = row * perRow + (isFolded ? mirroredColumn : column);
  return side === BOTTOM ? body('bottom_discard_', drawn, isFolded) : body('top_discard_', drawn, !isFolded);
}

function won({ side, position }: BodyPlace): Body {
  const place = ((position - 1) % L) + 1;
  if (side === LEFT) return body('right_hu_', L + 1 - place, true);
  return body(`${side === BOTTOM ? 'bottom' : side === OPPOSITE ? 'top' : 'right'}_hu_`, place);
}

const bodies: Readonly<Record<number, (place: BodyPlace) => Body>> = {
  [Layout.TILE_STATE_STAND]: standing,
  [Layout.TILE_STATE_LAY]: lying,
  [Layout.TILE_STATE_COVERED]: covered,
  [Layout.TILE_STATE_SHOWGROUP]: meld,
  [Layout.TILE_STATE_DISCARD]: discard,
  [Layout.TILE_STATE_TING]: () => body('bottom_stand', ''),
  [Layout.TILE_STATE_HU]: won,
  [Layout.TILE_STATE_WON]: lying,
};

/** Null for a tile of the wall, which isn't drawn. */
export const bodyOf = (place: BodyPlace): Body | null => bodies[place.state]?.(place) ?? null;
