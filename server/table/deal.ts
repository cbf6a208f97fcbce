import { removeTile } from '../rules/tiles';
import type { ScriptedDeal } from './TableHost';

const HAND_SIZE = 13;

export interface Deal {
  /** Tiles by seat, one more for the dealer; his first one counts as drawn. */
  hands: number[][];
  wall: number[];
}

/** Deals what the script names and fills up with the shuffled rest. */
export function dealTiles(
  tiles: readonly number[],
  seatCount: number,
  dealer: number,
  random: () => number,
  script: ScriptedDeal = {},
): Deal {
  const rest = [...tiles];
  const scripted = [...(script.hands ?? []), script.draws ?? []].flat();
  for (const tile of scripted) if (!removeTile(rest, tile)) throw new Error(`the script has too many copies of tile ${tile}`);
  shuffle(rest, random);

  const hands = Array.from({ length: seatCount }, (_, seat) => {
    const size = seat === dealer ? HAND_SIZE + 1 : HAND_SIZE;
    const named = script.hands?.[seat] ?? [];
    if (named.length > size) throw new Error(`the script gives seat ${seat} more than ${size} tiles`);
    return [...named, ...rest.splice(0, size - named.length)];
  });
  return { hands, wall: [...(script.draws ?? []), ...rest].slice(0, script.wallCount) };
}

function shuffle(tiles: number[], random: () => number): void {
  for (let i = tiles.length - 1; i > 0; i--) {
    const j = Math.floor(random() * (i + 1));
    [tiles[i], tiles[j]] = [tiles[j]!, tiles[i]!];
  }
}
