import type { Answers } from '../../../../network/def/answers';
import type { HandTime } from '../HandTime';

type Vote = Answers['cproto.GameDissolveAck'];

/** The running vote on closing the friend room. Nobody's time passes meanwhile. */
export class Dissolution {
  private vote: Vote | null = null;

  readonly #handTime: HandTime;

  constructor(handTime: HandTime) {
    this.#handTime = handTime;
  }

  setDissolveInfo(vote: Vote | null): void {
    this.vote = vote;
    if (vote) this.#handTime.stop();
    else this.#handTime.goOn();
  }

  clearDissolve(): void {
    this.setDissolveInfo(null);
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
