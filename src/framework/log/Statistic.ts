import { GameConfig } from '../GameConfig';

export class Statistic {
  /** A named event with its values, for the log. */
  static record(event: string, ...values: unknown[]): void {
    if (GameConfig.OpenLog) console.log('[Statistic]', event, ...values);
  }
}
