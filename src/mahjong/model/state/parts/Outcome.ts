/** What the hand's wins have left behind, and what it is heading for. */
export class Outcome {
  private readonly winners: number[] = [];
  private discarder = -1;
  private winTile = 0;
  private expectedDiscard: { seat: number; tileId: number } | null = null;
  private isDrawn = false;
  private suggested: readonly number[] = [];

  /** Seats that have won in this hand, in order. */
  getWinSeats(): readonly number[] {
    return this.winners;
  }

  addToWinSeats(seat: number): void {
    if (!this.winners.includes(seat)) this.winners.push(seat);
  }

  setPaoSeat(seat: number): void {
    this.discarder = seat;
  }

  /** Seat that dealt in at the last win, -1 for a self-drawn one. */
  getPaoSeat(): number {
    return this.discarder;
  }

  setPaoTileId(id: number): void {
    this.winTile = id;
  }

  getPaoTileId(): number {
    return this.winTile;
  }

  /** The winning discard will come after its win; it must not stay in the river. */
  expectWonDiscard(seat: number, tileId: number): void {
    this.expectedDiscard = { seat, tileId };
  }

  /** Whether this discard has been won already. One win takes one tile. */
  takeExpectedDiscard(seat: number, tileId: number): boolean {
    const { expectedDiscard } = this;
    this.expectedDiscard = null;
    return expectedDiscard?.seat === seat && expectedDiscard.tileId === tileId;
  }

  /** Nobody won. */
  get liuju(): boolean {
    return this.isDrawn;
  }

  set liuju(isDrawn: boolean) {
    this.isDrawn = isDrawn;
  }

  /** Fans worth aiming for. */
  get suggestFan(): readonly number[] {
    return this.suggested;
  }

  set suggestFan(fans: readonly number[]) {
    this.suggested = [...fans];
  }
}
