import type { Times } from '../../model/games/payment';

/** One of the others, who all pay for a win. */
export interface Payer {
  /** He threw the tile, or his kong was robbed. */
  dealtIn: boolean;
  robbed?: boolean;
  /** He or the winner deals. */
  withDealer: boolean;
  doorOpen: boolean;
}

/** What multiplies a win for him. */
export function harbinTimes({ dealtIn, robbed, withDealer, doorOpen }: Payer): Times[] {
  const times: Times[] = [];
  if (dealtIn) times.push([robbed ? '被抢杠' : '点炮', 2]);
  if (withDealer) times.push(['庄家', 2]);
  if (!doorOpen) times.push(['没开门', 2]);
  return times;
}
