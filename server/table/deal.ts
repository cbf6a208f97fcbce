import type { GameRules } from '../rules/GameRules';
import { removeTile } from '../rules/tiles';
import { HandState } from './HandState';
import type { Seat } from './Seat';
import type { ScriptedDeal } from './GameTable';

const HAND_SIZE = 13;

/** The start of a hand: everybody has his tiles, the dealer one more, of which the first counts as drawn. */
export function dealHand(
  rules: GameRules,
  seats: readonly Seat[],
  dealer: Seat,
  scoreBase: number,
  random: () => number,
  script?: ScriptedDeal,
): HandState {
  const state = new HandState(seats, dealer, scoreBase, rules.maxMulti);
  const { hands, wall } = dealTiles(rules, seats.length, dealer.index, random, script);
  for (const seat of seats) seat.standing.push(...hands[seat.index]!);
  dealer.drawn = dealer.standing[0]!;
  state.wall = wall;
  state.reserved = rules.reserved;
  return state;
}

/** Deals what the script names and fills up with the shuffled rest. */
function dealTiles(
  rules: GameRules,
  seatCount: number,
  dealer: number,
  random: () => number,
  script: ScriptedDeal = {},
): { hands: number[][]; wall: number[] } {
  const tiles = rules.tiles();
  const scripted = [...(script.hands ?? []), script.draws ?? []].flat();
  for (const tile of scripted) if (!removeTile(tiles, tile)) throw new Error(`the script has too many copies of tile ${tile}`);
  const rest = tiles.filter(tile => rules.staysInHand(tile));
  const onlyDrawn = tiles.filter(tile => !rules.staysInHand(tile));
  shuffle(rest, random);

  const hands = Array.from({ length: seatCount }, (_, seat) => {
    const size = seat === dealer ? HAND_SIZE + 1 : HAND_SIZE;
    const named = script.hands?.[seat] ?? [];
    if (named.length > size) throw new Error(`the script gives seat ${seat} more than ${size} tiles`);
    return [...named, ...rest.splice(0, size - named.length)];
  });
  if (onlyDrawn.length > 0) {
    rest.push(...onlyDrawn);
    shuffle(rest, random);
  }
  return { hands, wall: [...(script.draws ?? []), ...rest].slice(0, script.wallCount) };
}

function shuffle(tiles: number[], random: () => number): void {
  for (let i = tiles.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1));
    [tiles[i], tiles[j]] = [tiles[j]!, tiles[i]!];
  }
}
