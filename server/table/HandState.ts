import type { Seat } from './Seat';

/** A kong whose replacement tile hasn't been answered by a discard yet. */
export interface OpenKong {
  seat: Seat;
  /** What it earned; the place in the seat's list of gains, -1 when it earned nothing. */
  gain: number;
}

/** Everything on the table during one hand. The flow of play changes it, rules read it. */
export class HandState {
  /** Next tile first. */
  wall: number[] = [];
  discardCount = 0;
  /** A meld of any kind has been made. */
  melded = false;
  openKong?: OpenKong;
  /** Copies of each tile that everybody can see, by tile id. */
  private readonly shown = new Map<number, number>();

  constructor(
    readonly seats: readonly Seat[],
    readonly dealer: Seat,
    readonly scoreBase: number,
    readonly maxMulti: number,
  ) {}

  shownOf(tile: number): number {
    return this.shown.get(tile) ?? 0;
  }

  show(tile: number, count = 1): void {
    this.shown.set(tile, this.shownOf(tile) + count);
  }

  /** Seats still in play after the given one, in turn order, that one left out. */
  othersAfter(seat: Seat): Seat[] {
    const order = [...this.seats.slice(seat.index + 1), ...this.seats.slice(0, seat.index)];
    return order.filter(other => !other.bankrupt);
  }

  get playing(): Seat[] {
    return this.seats.filter(seat => !seat.bankrupt);
  }
}
