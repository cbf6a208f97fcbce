import { time } from '../../../framework/timer/ZorvTime';

/** The server's clock as the hand counts it, in ms: it stands still while the players of a friend room vote. */
export class HandTime {
  private stoppedAt = 0;
  private lost = 0;

  now(): number {
    return (this.stoppedAt || time.getCurrentServerTime()) - this.lost;
  }

  /** When something happened, by what the server's clock showed. */
  at(serverTime: number): number {
    return this.now() - (time.getCurrentServerTime() - serverTime);
  }

  stop(): void {
    this.stoppedAt ||= time.getCurrentServerTime();
  }

  goOn(): void {
    if (this.stoppedAt) this.lost += time.getCurrentServerTime() - this.stoppedAt;
    this.stoppedAt = 0;
  }
}
