import type { ActivityId, ActivityStatus } from '../../src/activity/def/ActivityDef';
import type { Player } from '../lobby/Player';
import { Refusal, RefusalCode } from '../lobby/Refusal';
import type { Fields } from '../transport/Connection';

/** Item id to count. */
export type Items = Record<string, number>;

/** One player's look at one activity. */
export interface Visit<S = unknown> {
  player: Player;
  /** What the activity remembers of this player; changes are kept. */
  state: S;
  /** ms since the epoch */
  now: number;
  /** See `dayOf`. */
  day: number;
  random: () => number;
  find(uid: string): Player | undefined;
}

/** What a finished hand says about a player. */
export interface PlayedHand {
  won: boolean;
  /** See `Activity.wentBroke`. */
  isBroke: boolean;
}

/** One activity: plain data and functions. A claim changes the state first, so that it can't pay twice. */
export interface Activity<S> {
  id: ActivityId;
  name: string;
  /** Heads the type names of its answers. */
  wire: string;
  /** When the state begins anew; never when left out. */
  renewed?: 'daily' | 'weekly';
  begin(day: number): S;
  /** What the player had earned and not collected when the state began anew: he gets it all the same. */
  leftover?(state: S): Items;
  /** The same for days that have ended since: called at every look, it hands each thing out once. */
  overdue?(visit: Visit<S>): Items;
  status(visit: Visit<S>): ActivityStatus;
  /** End of the activity in ms, for those that end. */
  endsAt?(visit: Visit<S>): number;
  panel(visit: Visit<S>): Fields;
  /** Panels asked for with a request of the activity's own, by its name. */
  questions?: Record<string, (visit: Visit<S>, fields: Fields) => Fields>;
  /** Requests that pay items, by name. They throw a `Refusal` when there is nothing to claim. */
  claims?: Record<string, (visit: Visit<S>, fields: Fields) => Items>;
  /** The reward answer holds the new panel as a whole in its field `panel`. */
  answersWithPanel?: boolean;
  /** Product behind a pack that the player may buy now. */
  sells?(visit: Visit<S>, pack: number): string | undefined;
  /** All that it ever sells. */
  products?: readonly string[];
  /** A pack was paid for: marks it as sold and tells what is in it. Must give the goods even if the pack has left the shelf since. */
  sold?(visit: Visit<S>, product: string): { pack: number; items: Items };

  /** A hand was played to its end; rewards that come by themselves are given back. */
  handPlayed?(visit: Visit<S>, hand: PlayedHand): Items | void;
  /** The player has lost all his coins in a hand, which may still run, or has too few for any table after it. May be told twice. */
  wentBroke?(visit: Visit<S>): void;
  /** The player has shared the game. */
  shared?(visit: Visit<S>): void;
  /** The player has paid for anything at all. */
  paid?(visit: Visit<S>): void;
}

export const nothingToClaim = (text: string): Refusal => new Refusal(RefusalCode.nothingToClaim, text);

/** Picks from a table by weight. */
export function pick<T extends { weight: number }>(table: readonly T[], random: () => number): T {
  let rest = random() * table.reduce((sum, entry) => sum + entry.weight, 0);
  return table.find(entry => (rest -= entry.weight) < 0) ?? table[table.length - 1]!;
}

export function addItems(items: Items, more: Items): void {
  for (const [id, count] of Object.entries(more)) items[id] = (items[id] ?? 0) + count;
}
