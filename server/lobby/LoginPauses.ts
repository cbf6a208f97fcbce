import type { Clock } from '../clock';
import { Refusal, RefusalCode } from './Refusal';

/** Wrong passwords in a row before a name has to wait. */
const FREE_TRIES = 5;
/** The first pause; each further one is twice as long, in ms. */
const FIRST_PAUSE = 1000;
const LONGEST_PAUSE = 60_000;
/** How long after its last pause a name is as good as new, in ms. */
const FORGOTTEN_AFTER = 600_000;
const NAMES_KEPT = 10_000;

/** Makes whoever guesses at a name's password wait longer and longer, over whatever connection he comes. */
export class LoginPauses {
  /** The name tried last stands last. */
  private readonly names = new Map<string, { tries: number; until: number }>();

  constructor(private readonly clock: Clock) {}

  /** Throws while the name has to wait. A try counts as wrong until it has succeeded, so that many at once gain nothing. */
  begin(name: string): void {
    const now = this.clock.now();
    const known = this.names.get(name);
    // one that seems to last longer was begun before the clock was set back
    const last = known && known.until - now <= LONGEST_PAUSE ? known : undefined;
    if (last && now < last.until)
      throw new Refusal(RefusalCode.tooManyTries, `密码错误次数过多，请${Math.ceil((last.until - now) / 1000)}秒后再试`);
    const tries = last && now < last.until + FORGOTTEN_AFTER ? last.tries + 1 : 1;
    const pause = tries < FREE_TRIES ? 0 : Math.min(LONGEST_PAUSE, FIRST_PAUSE * 2 ** (tries - FREE_TRIES));
    this.names.delete(name);
    this.names.set(name, { tries, until: now + pause });
    if (this.names.size > NAMES_KEPT) this.names.delete(this.names.keys().next().value!);
  }

  succeeded(name: string): void {
    this.names.delete(name);
  }
}
