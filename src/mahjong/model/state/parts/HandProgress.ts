import { MahjongDef, MahjongStateDef } from '../../def/MahjongDef';

const { WIND_EAST, WIND_UNKNOW } = MahjongDef.Wind;
export const DISCARD_SECONDS = 8;
export const WAIT_SECONDS = 6;
/** Until the server tells the real size. */
const WALL_SIZE = 108;

/** How far the hand has come: its dealer, the wall and the clocks. */
export class HandProgress {
  private dealerSeat = -1;
  /** By seat. */
  private winds: readonly number[] = [];
  private wallCount = WALL_SIZE;
  /** `MahjongStateDef` bits */
  private status: number = MahjongStateDef.STATUS_NONE;
  private discardSeconds = DISCARD_SECONDS;
  private waitSeconds = WAIT_SECONDS;

  setDealerSeat(seat: number): void {
    this.dealerSeat = seat;
  }

  getDealerSeat(): number {
    return this.dealerSeat;
  }

  /** Seat that the clock shows as east: the dealer's. */
  getWindEast(): number {
    return Math.max(0, this.dealerSeat);
  }

  /** Every seat's wind follows from its distance after the dealer. */
  setWind(dealer: number, seats: number): void {
    if (dealer < 0 || dealer >= seats) return;
    const distance = (seat: number) => (seat - dealer + seats) % seats;
    this.winds = Array.from({ length: seats }, (_, seat) => (WIND_EAST - distance(seat) - 1 + seats) % seats);
  }

  getWindBySeat(seat: number): number {
    return this.winds[seat] ?? WIND_UNKNOW;
  }

  // --- wall

  setLeftTileCount(count: number): void {
    this.wallCount = count;
  }

  getLeftTileCount(): number {
    return this.wallCount;
  }

  decreaseLeftTileCount(count: number): void {
    this.wallCount -= count;
  }

  // --- status

  setGameStatusFlag(bit: number, isOn: boolean): void {
    if (isOn) this.status |= bit;
    else this.status &= ~bit;
  }

  getGameStatusFlag(bit: number): boolean {
    return (this.status & bit) !== 0;
  }

  hasGameBegin(): boolean {
    return this.getGameStatusFlag(MahjongStateDef.STATUS_GAMEBEGIN);
  }

  hasConfirmDealer(): boolean {
    return this.getGameStatusFlag(MahjongStateDef.STATUS_CONFIRM_DEALER);
  }

  /** The tiles are dealt. */
  hasOpenDoor(): boolean {
    return this.getGameStatusFlag(MahjongStateDef.STATUS_OPENDOOR);
  }

  /** The result is on show. */
  isResultStage(): boolean {
    return this.getGameStatusFlag(MahjongStateDef.STATUS_RESULT);
  }

  setResultStage(isOn: boolean): void {
    this.setGameStatusFlag(MahjongStateDef.STATUS_RESULT, isOn);
  }

  /** The result of the hand is there. */
  isResultDataStage(): boolean {
    return this.getGameStatusFlag(MahjongStateDef.STATUS_RESULT_DATA);
  }

  setResultDataStage(isOn: boolean): void {
    this.setGameStatusFlag(MahjongStateDef.STATUS_RESULT_DATA, isOn);
  }

  /** The user looks through the discards that leave him ready. */
  getCheckTingFlag(): boolean {
    return this.getGameStatusFlag(MahjongStateDef.STATUS_CHECK_TING);
  }

  setCheckTingFlag(isOn: boolean): void {
    this.setGameStatusFlag(MahjongStateDef.STATUS_CHECK_TING, isOn);
  }

  // --- clocks, in seconds

  setDiscardSeconds(seconds: number): void {
    this.discardSeconds = seconds;
  }

  getDiscardSeconds(): number {
    return this.discardSeconds;
  }

  /** For the answer to a claim offer. */
  setWaitSeconds(seconds: number): void {
    this.waitSeconds = seconds;
  }

  getWaitSeconds(): number {
    return this.waitSeconds;
  }
}
