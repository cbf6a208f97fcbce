import { time } from '../../framework/timer/ZorvTime';
import type { Answers } from '../../network/def/answers';

type Entries = Answers['cproto.MySignupAck']['entries'];
type Entry = NonNullable<Entries[number]>;

/** What the player has signed up for, and the tournament that he is in: its start has passed. */
export class OwnMatches {
  private static store: OwnMatches | null = null;
  private entries: readonly Entry[] = [];
  /** The match that the player has last asked to be let in to. */
  askedFor = 0;

  static get instance(): OwnMatches {
    return (OwnMatches.store ??= new OwnMatches());
  }

  set(entries: Entries): void {
    this.entries = entries.filter(entry => entry !== undefined);
  }

  isWaitingFor(matchId: number): boolean {
    return this.entries.some(entry => entry.match_id === matchId && !hasBegun(entry));
  }

  isIn(matchId: number): boolean {
    return this.entries.some(entry => entry.match_id === matchId && hasBegun(entry));
  }

  /** When the match begins for which he has signed up, in seconds of the server's clock; 0 when nobody knows yet. */
  startOf(matchId: number): number {
    return this.entries.find(entry => entry.match_id === matchId)?.next_start_ts ?? 0;
  }

  /** The tournament that the player gives up when he goes to another one. */
  runningBeside(matchId: number): Entry | undefined {
    return this.entries.find(entry => entry.match_id !== matchId && hasBegun(entry));
  }

  /** The match that begins in so many seconds, more or less. */
  beginningIn(seconds: number): Entry | undefined {
    const start = time.getCurrentSecond() + seconds;
    const distance = (entry: Entry) => Math.abs(entry.next_start_ts - start);
    return this.entries.filter(entry => !hasBegun(entry)).sort((a, b) => distance(a) - distance(b))[0];
  }
}

/** Seconds by which the clocks of client and server may differ. */
const TOLERANCE = 2;

const hasBegun = ({ next_start_ts }: Entry): boolean => next_start_ts > 0 && next_start_ts <= time.getCurrentSecond() + TOLERANCE;
