import { expect, it } from 'vitest';
import { inMeasure, LINES_A_SECOND } from './log';
import { ManualClock } from './testing/ManualClock';

it('says how much of a flood it has left out, also when nothing follows, and lets other areas speak', () => {
  const lines: string[] = [];
  const clock = new ManualClock();
  const log = inMeasure((area, text) => lines.push(`${area}: ${text}`), clock);
  for (let i = 0; i < LINES_A_SECOND + 200; i++) log('lobby', 'refused');
  log('accounts', 'not saved');
  expect(lines).toHaveLength(LINES_A_SECOND + 1);
  expect(lines.at(-1)).toBe('accounts: not saved');
  clock.advance(1000);
  expect(lines.slice(LINES_A_SECOND + 1)).toEqual(['lobby: ... and 200 more lines within a second']);
  log('lobby', 'refused again');
  clock.advance(1000);
  expect(lines.at(-1)).toBe('lobby: refused again');
});
