import type { Times } from '../../model/games/payment';

const PAYERS = 3;

/** What multiplies a win: the tiles that hit, counted in `unit`, and a robbed kong, whose owner pays for all three. */
export function horseTimes(hits: number, robbed = false, unit = ''): Times[] {
  const times: Times[] = hits > 0 ? [[`中${hits}${unit}`, hits + 1]] : [];
  return robbed ? [...times, ['抢杠', PAYERS]] : times;
}
