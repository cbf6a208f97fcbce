import type { Answers } from '../../../../network/def/answers';

type Vote = Answers['cproto.GameDissolveAck'];

/** The running vote on closing the friend room. */
export class Dissolution {
  private vote: Vote | null = null;

  setDissolveInfo(vote: Vote | null): void {
    this.vote = vote;
  }

  clearDissolve(): void {
    this.vote = null;
  }

  get dissolveInfo(): Vote | null {
    return this.vote;
  }

  /** Seat that asked for the vote, -1 without one. */
  get initiateDissovleSeat(): number {
    return this.vote?.seat ?? -1;
  }

  /** Somebody has agreed. */
  get dissolveState(): boolean {
    return Object.values(this.vote?.agreed ?? {}).some(agrees => agrees);
  }
}
