import type { Seat } from './Seat';

/** A kong whose replacement tile hasn't been answered by a discard yet. */
export interface OpenKong {
  seat: Seat;
  /** Whose discard made it, the seat itself without one. */
  from: Seat;
  /** What it earned; the place in the seat's list of gains, -1 when it earned nothing. */
  gain: number;
}

/** Everything on the table during one hand. The flow of play changes it, rules read it. */
export class HandState {
  /** Next tile first. */
  wall: number[] = [];
  /** Tiles at the wall's end that nobody draws. */
  reserved = 0;
  discardCount = 0;
  /** A meld of any kind has been made. */
  melded = false;
  openKong?: OpenKong;
  /** The hand's first wins, all on one tile, and who threw it. */
  firstWin?: { winners: readonly Seat[]; from?: Seat };
  /** Copies of each tile that everybody can see, by tile id. */
  private readonly shown = new Map<number, number>();

  constructor(
    readonly seats: readonly Seat[],
    readonly dealer: Seat,
    readonly scoreBase: number,
    readonly maxMulti: number,
  ) {}

  /** Tiles that will still be drawn. */
  get drawsLeft(): number {
    return Math.max(0, this.wall.length - this.reserved);
  }

  shownOf(tile: number): number {
    return this.shown.get(tile) ?? 0;
  }

  show(tile: number, count = 1): void {
    this.shown.set(tile, this.shownOf(tile) + count);
  }

  /** Seats still in play after the given one, in turn order, that one left out. */
  othersAfter(seat: Seat): Seat[] {
    const order = [...this.seats.slice(seat.index + 1), ...this.seats.slice(0, seat.index)];
    return order.filter(other => other.inPlay);
  }

  get playing(): Seat[] {
    return this.seats.filter(seat => seat.inPlay);
  }
}
