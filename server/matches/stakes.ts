import { EnumItem } from '../../src/services/def/ItemDef';
import type { Player } from '../lobby/Player';

/** Keeps a contest's fee in mind until the player has his result: a contest that isn't played to its end gives it back. */
export function stake(player: Player, matchId: number, fee: number): void {
  if (fee > 0) (player.stakes ??= {})[matchId] = fee;
}

/** The player has had what he paid for. */
export function settleStake(player: Player, matchId: number): void {
  delete player.stakes?.[matchId];
}

export function giveBackStake(player: Player, matchId: number): void {
  player.items[EnumItem.COIN] = (player.items[EnumItem.COIN] ?? 0) + (player.stakes?.[matchId] ?? 0);
  settleStake(player, matchId);
}

/** Takes back what a hand in a coin room has moved that nobody will finish. */
export function undoOpenHand(player: Player): void {
  player.items[EnumItem.COIN] = Math.max(0, (player.items[EnumItem.COIN] ?? 0) - (player.openHand ?? 0));
  delete player.openHand;
}

/** At the server's start, when nothing is played any more. */
export function undoUnfinished(player: Player): void {
  for (const matchId of Object.keys(player.stakes ?? {})) giveBackStake(player, Number(matchId));
  undoOpenHand(player);
}
