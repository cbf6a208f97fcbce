/** The tile whose kind wins for everybody who is ready. It stays in the wall. */
export interface Bao {
  tile: number;
  /** Tiles from the bao to the wall's end, which nobody draws. */
  reserved: number;
}

const COPIES_TO_SEE = 3;

/**
 * The wall's last tile, or the next before it when the other copies of a bao all lie open: nobody could draw it any more. `current` is
 * the one that holds so far. None with an empty wall.
 */
export function chooseBao(wall: readonly number[], shownOf: (tile: number) => number, current?: Bao): Bao | undefined {
  for (let reserved = current?.reserved ?? 1; reserved <= wall.length; reserved++) {
    const tile = wall.at(-reserved)!;
    if (shownOf(tile) < COPIES_TO_SEE) return { tile, reserved };
  }
  return current ?? (wall.length > 0 ? { tile: wall.at(-1)!, reserved: 1 } : undefined);
}
