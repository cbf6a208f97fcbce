import { type Clock, systemClock } from './clock';

/** One line to the console for the person who runs the server. Never hand it a request body: it may hold a password. */
export type Log = (area: string, text: string) => void;

export const LINES_A_SECOND = 50;

/** Whoever sends refused requests on and on doesn't fill the disk with them, nor hide what other areas have to say. */
export function inMeasure(write: Log, clock: Clock): Log {
  /** Lines of the running second, by area. */
  const lines = new Map<string, number>();
  return (area, text) => {
    const count = (lines.get(area) ?? 0) + 1;
    lines.set(area, count);
    if (count <= LINES_A_SECOND) write(area, text);
    if (count > 1) return;
    clock.after(1000, () => {
      const leftOut = lines.get(area)! - LINES_A_SECOND;
      lines.delete(area);
      if (leftOut > 0) write(area, `... and ${leftOut} more lines within a second`);
    });
  };
}

export const consoleLog = inMeasure((area, text) => console.log(`${new Date().toTimeString().slice(0, 8)} [${area}] ${text}`), systemClock);
