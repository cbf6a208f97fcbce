import { MahjongDef } from '../../model/def/MahjongDef';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;

export const SIDES = [SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM] as const;

interface Place {
  x: number;
  y: number;
}

/** Where the players sit: beside their tiles, clear of hands, rivers and actions. */
export const SEAT_PLACES: Readonly<Record<number, Place>> = {
  [SIDE_LEFT]: { x: -574, y: 112 },
  [SIDE_OPPOSITE]: { x: 280, y: 280 },
  [SIDE_RIGHT]: { x: 574, y: 112 },
  [SIDE_BOTTOM]: { x: -574, y: -118 },
};

/** Middle of a player's head above that of his seat. */
export const HEAD_Y = 26;

/** Middle of a seat's player card. */
export const CARD_PLACES: Readonly<Record<number, Place>> = {
  [SIDE_LEFT]: { x: -306, y: 84 },
  [SIDE_OPPOSITE]: { x: 288, y: 92 },
  [SIDE_RIGHT]: { x: 306, y: 84 },
  [SIDE_BOTTOM]: { x: -306, y: -64 },
};
