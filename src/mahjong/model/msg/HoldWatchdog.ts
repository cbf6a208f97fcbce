import { time } from '../../../framework/timer/ZorvTime';
import { sdkconst } from '../../../framework/sdkconst';
import type { TimerHandle } from '../../../framework/timer/Timer';
import { MahjongDef } from '../def/MahjongDef';

const CHECK_EVERY = 1000;
/** Longest that a view may hold the message queue, in ms. */
const LIMIT = 5000;
const { HOLD_BIT_PAOMA } = MahjongDef.HoldMsg;

/** Lets go of holds that a view forgot, so that the table never stands still. */
export class HoldWatchdog {
  /** When each held bit was taken last. */
  private readonly held = new Map<number, number>();
  private loop: TimerHandle | null = null;

  constructor(private readonly release: (bit: number) => void) {}

  start(): void {
    this.loop ??= sdkconst.timer.loop(CHECK_EVERY, this, this.check);
  }

  stop(): void {
    sdkconst.timer.clearHandler(this.loop);
    this.loop = null;
    this.held.clear();
  }

  taken(bit: number): void {
    this.held.set(bit, time.getCurrentMillis());
  }

  released(bit: number): void {
    this.held.delete(bit);
  }

  private check(): void {
    const now = time.getCurrentMillis();
    for (const [bit, since] of this.held) {
      // horses take their time
      if (now - since < (bit === HOLD_BIT_PAOMA ? 2 * LIMIT : LIMIT)) continue;
      this.held.delete(bit);
      this.release(bit);
    }
  }
}
