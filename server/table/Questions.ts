import type { Clock } from '../clock';
import type { Seat } from './Seat';
import type { Fields } from './GameTable';

/** What a person may be late over the announced time, for the way there and back, in ms. */
const GRACE = 2000;
/** How soon the server plays for somebody who has handed over to it, in ms. */
const TRUST_DELAY = 800;

/** Missed turns in a row after which the server plays for a seat. */
const MISSED_UNTIL_TRUST = 2;

/** Something the server wants to know from one or several seats before the hand goes on. */
export interface Question<A> {
  /** Full name of the request that answers it. */
  request: string;
  seats: readonly Seat[];
  seconds: number;
  /**
   * Puts the question to one seat; one that can be refused is told so that it stands in the seat's history. The number must come
   * back with the answer; from `startTime`, in ms of the server's clock, the seat's seconds are counted.
   */
  ask(seat: Seat, requestId: number, startTime: number): void;
  /** Reads and checks an answer; nothing when it isn't allowed. */
  read(seat: Seat, fields: Fields): A | undefined;
  /** The server's own answer, for its players and for those who stay silent. */
  decide(seat: Seat, isSilent: boolean): A;
  /** Everybody is given the time to watch an animation, even if the server plays for him. Only a turn can be missed. */
  about: 'animation' | 'claim' | 'turn';
  /** An animation that whoever loses his line may come back to: it is shown again, and then the question is put again. */
  awaitsReturn?: boolean;
  /** Takes back what the client has already shown, before the question is put again. */
  refused?(seat: Seat, fields: Fields): void;
  answered?(seat: Seat, answer: A): void;
  /** Tells whether the answers so far settle it. By default all must have answered. */
  isSettled?(answers: ReadonlyMap<Seat, A>, open: readonly Seat[]): boolean;
  /** Goes on with the answers, in the order of `seats`. */
  done(answers: ReadonlyMap<Seat, A>): void;
}

interface OpenQuestion<A = unknown> {
  question: Question<A>;
  /** Of every seat that hasn't answered: the request id, when its time is up, and what stops its timer. */
  open: Map<Seat, { id: number; until: number; cancel: () => void }>;
  answers: Map<Seat, A>;
}

/** The one question the table waits for, with its clocks. */
export class Questions {
  private current?: OpenQuestion;
  private endPause = () => {};
  /** By seat: gaps in one's own numbers would tell that others are asked too. */
  private readonly lastIds: number[] = [];

  constructor(
    private readonly clock: Clock,
    private readonly botDelay: () => number,
    /** The seat has missed its turn again and again. */
    private readonly onAbsence: (seat: Seat) => void,
    /** Puts the same question again, under a new number. */
    private readonly repeat: (seat: Seat, oldId: number, id: number) => void,
  ) {}

  ask<A>(question: Question<A>): void {
    this.drop();
    const asked: OpenQuestion<A> = { question, open: new Map(), answers: new Map() };
    this.current = asked as unknown as OpenQuestion;
    const startTime = this.clock.now();
    const until = startTime + question.seconds * 1000 + GRACE;
    for (const seat of question.seats) asked.open.set(seat, { id: this.nextId(seat), until, cancel: this.wait(asked, seat, until) });
    if (question.seats.length === 0) return this.finish(asked);
    for (const [seat, { id }] of [...asked.open]) {
      if (this.current === (asked as unknown)) question.ask(seat, id, startTime);
    }
  }

  /** The id a seat must answer with, none when nothing is asked of it. */
  openId(seat: Seat): number | undefined {
    return this.current?.open.get(seat)?.id;
  }

  /** An answer that nobody asked this seat for is passed over; one that isn't allowed is asked for again. */
  receive(seat: Seat, request: string, fields: Fields): void {
    const asked = this.current;
    const open = asked?.open.get(seat);
    if (!asked || !open || asked.question.request !== request || fields.requestid !== open.id) return;
    if (fields.seat !== undefined && fields.seat !== seat.index) return;
    const answer = asked.question.read(seat, fields);
    if (answer !== undefined) {
      if (asked.question.about === 'turn') seat.missedTurns = 0;
      return this.settle(asked, seat, answer);
    }
    asked.question.refused?.(seat, fields);
    const refused = open.id;
    open.id = this.nextId(seat);
    this.repeat(seat, refused, open.id);
  }

  /** The seat has been handed over to the server, or taken back. That gives nobody more time than he had. */
  trustChanged(seat: Seat): void {
    const open = this.current?.open.get(seat);
    if (!open || seat.player.bot) return;
    open.cancel();
    open.cancel = this.wait(this.current!, seat, open.until);
  }

  /** The seat's player is away and sees no animation: nobody waits for him. */
  excuse(seat: Seat): void {
    const asked = this.current;
    if (asked?.question.about !== 'animation' || (asked.question.awaitsReturn && !seat.left)) return;
    this.settle(asked, seat, asked.question.decide(seat, true));
  }

  /** The seat's player is back and sees the animation again. */
  welcomeBack(seat: Seat): void {
    const open = this.current?.open.get(seat);
    if (open && this.current?.question.awaitsReturn) this.current.question.ask(seat, open.id, this.clock.now());
  }

  /** Goes on after a moment in which nobody is asked, as if one of the server's players had thought about it. */
  pause(next: () => void): void {
    this.drop();
    this.endPause = this.clock.after(this.botDelay(), next);
  }

  /** Nobody is asked any more. */
  drop(): void {
    this.endPause();
    for (const { cancel } of this.current?.open.values() ?? []) cancel();
    this.current = undefined;
  }

  private nextId({ index }: Seat): number {
    return (this.lastIds[index] = (this.lastIds[index] ?? 0) + 1);
  }

  private wait<A>(asked: OpenQuestion<A>, seat: Seat, until: number): () => void {
    const { about, decide } = asked.question;
    const play = () => this.settle(asked, seat, decide(seat, false));
    if (seat.player.bot || seat.left) return this.clock.after(this.botDelay(), play);
    const left = Math.max(0, until - this.clock.now());
    if (seat.trusted && about !== 'animation') return this.clock.after(Math.min(TRUST_DELAY, left), play);
    return this.clock.after(left, () => {
      if (about === 'turn' && ++seat.missedTurns >= MISSED_UNTIL_TRUST) this.onAbsence(seat);
      this.settle(asked, seat, decide(seat, true));
    });
  }

  private settle<A>(asked: OpenQuestion<A>, seat: Seat, answer: A): void {
    const open = asked.open.get(seat);
    if (this.current !== (asked as unknown) || !open) return;
    open.cancel();
    asked.open.delete(seat);
    asked.answers.set(seat, answer);
    asked.question.answered?.(seat, answer);
    const waiting = [...asked.open.keys()];
    if (waiting.length === 0 || asked.question.isSettled?.(asked.answers, waiting)) this.finish(asked);
  }

  private finish<A>(asked: OpenQuestion<A>): void {
    this.drop();
    const { seats, done } = asked.question;
    done(new Map(seats.filter(seat => asked.answers.has(seat)).map(seat => [seat, asked.answers.get(seat)!])));
  }
}
