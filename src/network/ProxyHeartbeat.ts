import { assets } from '../engine';
import { sdkconst } from '../framework/sdkconst';
import type { TimerHandle } from '../framework/timer/Timer';

const INTERVAL = 6000;
/** How long the reply may take over a quick line. */
const PATIENCE = 1500;
/** A slow line isn't a dead one: over it the reply may take so many times as long as the handshake did, but the next question is due then. */
const SLOWER = 3;
const LONGEST_PATIENCE = INTERVAL - 500;

/** Asks the server regularly whether it is still there. */
export class ProxyHeartbeat {
  private paused = false;
  private watchdog: TimerHandle | null = null;
  private patience = PATIENCE;

  /** `send` puts the question on the wire, `onSilence` runs when no reply came in time. */
  constructor(
    private readonly send: () => void,
    private readonly onSilence: () => void,
  ) {}

  /** A new line, whose handshake took so many ms. */
  measure(handshake: number): void {
    this.patience = Math.min(Math.max(PATIENCE, SLOWER * handshake), LONGEST_PATIENCE);
  }

  start(): void {
    sdkconst.timer.once(INTERVAL, this, this.ask);
  }

  stop(): void {
    sdkconst.timer.clearAll(this);
    this.watchdog = null;
  }

  pause(): void {
    this.paused = true;
    this.stop();
  }

  /** True when it had been paused. */
  resume(): boolean {
    const wasPaused = this.paused;
    this.paused = false;
    return wasPaused;
  }

  ask(): void {
    if (this.paused) return;
    // a question out of turn puts off the next one, which would begin the wait anew
    this.start();
    this.send();
    this.replied();
    // files that the game loads meanwhile fill the line
    this.watchdog = sdkconst.timer.once(assets.isLoading ? LONGEST_PATIENCE : this.patience, this, this.onTimeUp);
  }

  replied(): void {
    sdkconst.timer.clearHandler(this.watchdog);
    this.watchdog = null;
  }

  /** After a long frame the reply may be there and only unread. It is read before the next frame. */
  private onTimeUp(): void {
    this.watchdog = sdkconst.timer.frameOnce(1, this, this.onSilence);
  }
}
