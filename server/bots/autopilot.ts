import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import type { Action, Brain } from './Brain';

const WIN: Action = { type: MahjongDef.REQUEST_TYPE_WIN, tile: -1 };
const PASS: Action = { type: MahjongDef.REQUEST_TYPE_GIVEUP, tile: -1 };

/**
 * Plays for somebody who isn't there: wins when it can, claims nothing else and throws what it draws. Before play it chooses like the
 * game's own players.
 */
export const autopilot = ({ exchange, missingSuit }: Brain): Brain => ({
  exchange,
  missingSuit,
  turn(_, seat, { win, discards }) {
    if (win) return WIN;
    const tile = discards.includes(seat.drawn) ? seat.drawn : discards.at(-1)!;
    return { type: MahjongDef.REQUEST_TYPE_DISCARD_TILE, tile };
  },
  claim: (_view, _seat, { win }) => (win ? WIN : PASS),
});
