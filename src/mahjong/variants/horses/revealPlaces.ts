import type { Point } from '../../../engine';

/** Distance between two tiles, by how many stand in a row. */
const STEPS = [0, 0, 220, 205, 190, 170, 150, 130, 130, 110, 110];
const WIDTH = 118;
const GAP = 10;

/** By the number of rows: height of the first row, distance to the next, and where the hits are counted. */
const ROWS = [
  { top: -65, step: 0, counterY: 230 },
  { top: 30, step: 180, counterY: 260 },
  { top: 60, step: 150, counterY: 275 },
];

export interface RevealPlaces {
  tiles: readonly Point[];
  scale: number;
  counterY: number;
}

/** Where so many tiles are turned over: up to 4 in one row, up to 20 in two, more in three. A shorter last row begins as the others do. */
export function revealPlaces(count: number): RevealPlaces {
  const rows = count <= 4 ? 1 : count <= 20 ? 2 : 3;
  const columns = Math.ceil(count / rows);
  const { top, step: rowStep, counterY } = ROWS[rows - 1];
  const step = STEPS[columns] ?? STEPS.at(-1)!;
  const tiles = Array.from({ length: count }, (_, i) => ({
    x: ((i % columns) - (columns - 1) / 2) * step,
    y: top - Math.floor(i / columns) * rowStep,
  }));
  const room = Math.min(step || Infinity, rows === 3 ? 100 : Infinity);
  return { tiles, scale: Math.min(1, (room - GAP) / WIDTH), counterY };
}
