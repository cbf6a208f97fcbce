import { WinMode } from '../../src/mahjong/model/def/TableNumbers';
import type { HandState } from '../table/HandState';
import type { Seat } from '../table/Seat';
import type { WinningTile } from './GameRules';

export function winModeOf(hand: HandState, seat: Seat, { from, robbed }: WinningTile): number {
  const untouched = !hand.melded && seat.wins === 0;
  if (!from) {
    if (untouched && seat === hand.dealer && hand.discardCount === 0) return WinMode.HEAVENLY;
    if (untouched && seat !== hand.dealer && !seat.hasDiscarded) return WinMode.EARTHLY;
    if (hand.openKong?.seat === seat) return WinMode.AFTER_KONG;
    return hand.drawsLeft === 0 ? WinMode.LAST_DRAW : WinMode.SELF_DRAWN;
  }
  if (untouched && from === hand.dealer && hand.discardCount === 1) return WinMode.EARTHLY;
  if (robbed) return WinMode.ROBBED_KONG;
  if (hand.openKong?.seat === from) return WinMode.DISCARD_AFTER_KONG;
  return hand.drawsLeft === 0 ? WinMode.LAST_DISCARD : WinMode.DISCARD;
}
