import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import type { GameRules } from '../rules/GameRules';
import type { Action, Brain } from './Brain';

const WIN: Action = { type: MahjongDef.REQUEST_TYPE_WIN, tile: -1 };
const PASS: Action = { type: MahjongDef.REQUEST_TYPE_GIVEUP, tile: -1 };

/**
 * Plays for somebody who isn't there: wins when it can, claims nothing and throws what it drew. The game's own player makes the choices
 * before play, and the discard where more is at stake: the hand could wait, or the drawn tile is wild. For who has gone for good no discard
 * gets that care, so that nobody sits down only to leave.
 * A declaration can't be taken back: only who has been handed over gets one, and nobody unless `declares`.
 */
export const autopilot = ({ bot, isUnclaimable }: Pick<GameRules, 'bot' | 'isUnclaimable'>, declares = true): Brain => ({
  exchange: bot.exchange,
  missingSuit: bot.missingSuit,
  turn(view, seat, options) {
    const { win, discards, mayDeclare } = options;
    if (win) return WIN;
    // a hand that has let a win pass may wait without its wild tile, too
    const callData = Object.fromEntries(Object.entries(options.callData).filter(([tile]) => !isUnclaimable(Number(tile))));
    const isAtStake = !seat.left && (isUnclaimable(seat.drawn) || Object.keys(callData).length > 0);
    if (!isAtStake && discards.includes(seat.drawn)) return { type: MahjongDef.REQUEST_TYPE_DISCARD_TILE, tile: seat.drawn };
    return bot.turn(view, seat, { ...options, callData, kongs: [], mayDeclare: mayDeclare && declares && seat.trusted });
  },
  claim: (_view, _seat, { win }) => (win ? WIN : PASS),
});
