import { MahjongDef } from '../../def/MahjongDef';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM, SIDE_UNKNOW } = MahjongDef.Side;

/** Where the user and the players after him sit on his screen, by the number of players. */
const SIDES_IN_TURN: Readonly<Record<number, readonly number[]>> = {
  2: [SIDE_BOTTOM, SIDE_OPPOSITE],
  3: [SIDE_BOTTOM, SIDE_RIGHT, SIDE_LEFT],
  4: [SIDE_BOTTOM, SIDE_RIGHT, SIDE_OPPOSITE, SIDE_LEFT],
};

/** Who sits on which side of the user's screen. Stays from hand to hand. */
export class Seating {
  private sideOfSeat = new Map<number, number>();
  private playerCount = 4;

  /** Turns the table so that this seat is at the bottom. */
  turnTo(seat: number): void {
    const sides = SIDES_IN_TURN[this.playerCount];
    this.sideOfSeat = new Map(sides.map((side, steps) => [(seat + steps) % sides.length, side]));
  }

  getSideBySeat(seat: number): number {
    return this.sideOfSeat.get(seat) ?? SIDE_UNKNOW;
  }

  /** -1 when nobody sits at that side. */
  getSeatBySide(side: number): number {
    return [...this.sideOfSeat].find(([, own]) => own === side)?.[0] ?? -1;
  }

  /** Seats of the table, taken or not. */
  getEenterCnt(): number {
    return this.playerCount;
  }

  getPlayerCnt(): number {
    return this.playerCount;
  }

  setPlayerCnt(count: number): void {
    if (count in SIDES_IN_TURN) this.playerCount = count;
  }

  isThreePlayer(): boolean {
    return this.playerCount === 3;
  }
}
