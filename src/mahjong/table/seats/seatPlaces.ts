import { director, type Point } from '../../../engine';
import { MahjongDef } from '../../model/def/MahjongDef';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;

export const SIDES = [SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM] as const;

type Places = Readonly<Record<number, Point>>;

/** On a screen of the design's width: beside the tiles, clear of hands, rivers and actions. */
export const SEAT_PLACES: Places = {
  [SIDE_LEFT]: { x: -574, y: 112 },
  [SIDE_OPPOSITE]: { x: 284, y: 290 },
  [SIDE_RIGHT]: { x: 574, y: 112 },
  [SIDE_BOTTOM]: { x: -574, y: -80 },
};

const CARDS: Places = {
  [SIDE_LEFT]: { x: -306, y: 84 },
  [SIDE_OPPOSITE]: { x: 288, y: 92 },
  [SIDE_RIGHT]: { x: 306, y: 84 },
  [SIDE_BOTTOM]: { x: -306, y: -64 },
};

/** Middle of a player's head above that of his seat. */
export const HEAD_Y = 26;
/** Seats are drawn so much larger than their parts say. */
export const SEAT_SCALE = 1.1;

/** What belongs to a seat, from its middle. */
interface SeatParts {
  plate: Point;
  dealer: Point;
  badges: Point;
}
const PARTS: SeatParts = { plate: { x: 0, y: -40 }, dealer: { x: -34, y: 54 }, badges: { x: 38, y: 52 } };
/** Close above his head the screen ends, and there is more room beside it than below. */
const OPPOSITE_PARTS: SeatParts = { plate: { x: 97, y: 22 }, dealer: { x: -34, y: 44 }, badges: { x: 34, y: 44 } };
export const seatParts = (side: number): SeatParts => (side === SIDE_OPPOSITE ? OPPOSITE_PARTS : PARTS);

/** Wide screens have room beside the table: whoever sits at its sides moves out to the edge, as far as no notch is there. */
function outwards(side: number): number {
  const { x, width } = director.view.safeArea();
  const edge = director.view.designWidth / 2;
  if (side === SIDE_OPPOSITE) return 0;
  return side === SIDE_RIGHT ? Math.max(0, x + width - edge) : Math.min(0, x + edge);
}

const onScreen =
  (places: Places) =>
  (side: number): Point => ({ x: places[side].x + outwards(side), y: places[side].y });

/** Middle of a player's seat on this screen. */
export const seatPlace = onScreen(SEAT_PLACES);
/** Middle of a seat's player card. */
export const cardPlace = onScreen(CARDS);
