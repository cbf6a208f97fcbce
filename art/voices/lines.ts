import { readFileSync } from 'node:fs';

export interface Line {
  /** The name the program plays it by; the spoken file lies under it in this folder. */
  file: string;
  text: string;
  /** With tone numbers. Sichuan lines are written as they sound there: 1 stays high, 4 falls, 3 is low, 5 is low before another. */
  pinyin: string;
  speaker: string;
  /** For lines that were misheard: their own speed, closing mark, and how long a sentence, in sounds, they borrow the melody from. */
  take?: { speed?: number; end?: string; row?: number };
}

/** Everything that is spoken in the game, by the bundle that holds it. */
export const lines = JSON.parse(readFileSync(new URL('lines.json', import.meta.url), 'utf8')) as Record<string, Line[]>;
