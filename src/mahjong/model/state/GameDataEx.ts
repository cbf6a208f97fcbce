import { sdkconst } from '../../../framework/sdkconst';
import { GameData } from '../../../services/data/GameData';
import { MahjongDef, MahjongStateDef } from '../def/MahjongDef';
import type { MahjongPlayerInfo } from './MahjongPlayerInfo';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM, SIDE_UNKNOW } = MahjongDef.Side;
const { WIND_EAST, WIND_UNKNOW } = MahjongDef.Wind;

/** Where the user and the players after him sit on his screen, by the number of players. */
const SIDES_IN_TURN: Readonly<Record<number, readonly number[]>> = {
  2: [SIDE_BOTTOM, SIDE_OPPOSITE],
  3: [SIDE_BOTTOM, SIDE_RIGHT, SIDE_LEFT],
  4: [SIDE_BOTTOM, SIDE_RIGHT, SIDE_OPPOSITE, SIDE_LEFT],
};

/** Tiles dealt to a seat; the dealer gets one more. */
export const HAND_SIZE = 13;
const DISCARD_SECONDS = 8;
const WAIT_SECONDS = 6;
/** Until the server tells the real size. */
const WALL_SIZE = 108;

const newFrame = () => ({
  dealerSeat: -1,
  wallCount: WALL_SIZE,
  /** `MahjongStateDef` bits */
  status: MahjongStateDef.STATUS_NONE as number,
  discardSeconds: DISCARD_SECONDS,
  waitSeconds: WAIT_SECONDS,
  winds: new Map<number, number>(),
});

/** The frame of a mahjong table: who sits where, the wall, the stage of the hand and its clocks. */
export class GameDataEx<P extends MahjongPlayerInfo = MahjongPlayerInfo> extends GameData<P> {
  private sideOfSeat = new Map<number, number>();
  private playerCount = 4;
  private frame = newFrame();
  private rules: number[] = [];

  /** The player stays in the game: a reconnect in the middle of a hand relies on it. */
  override resetGame(): void {
    this.initData();
  }

  /** Forgets the hand before. */
  initData(): void {
    this.frame = newFrame();
    this.bonusRewards = null;
    this.resetPlayerInfo();
  }

  /** A coin match: nobody's score falls below 0. */
  isLandMatch(): boolean {
    const { matchinfo, startMatchinfo } = sdkconst.userMatch;
    return (matchinfo ?? startMatchinfo)?.isZyzMatch() ?? false;
  }

  // --- seats and sides

  override get selfSeat(): number {
    return super.selfSeat;
  }

  /** Turns the table so that the user sits at the bottom. */
  override set selfSeat(seat: number) {
    super.selfSeat = seat;
    if (seat === -1) return;
    const sides = SIDES_IN_TURN[this.playerCount];
    this.sideOfSeat = new Map(sides.map((side, steps) => [(seat + steps) % sides.length, side]));
  }

  getSelfSeat(): number {
    return this.selfSeat;
  }

  getSideBySeat(seat: number): number {
    return this.sideOfSeat.get(seat) ?? SIDE_UNKNOW;
  }

  /** -1 when nobody sits at that side. */
  getSeatBySide(side: number): number {
    return [...this.sideOfSeat].find(([, own]) => own === side)?.[0] ?? -1;
  }

  getPlayerInfoBySide(side: number): P | undefined {
    return this.getPlayerInfo(this.getSeatBySide(side));
  }

  /** Seats of the table, taken or not. */
  getEenterCnt(): number {
    return this.playerCount;
  }

  getPlayerCnt(): number {
    return this.playerCount;
  }

  override setPlayerCnt(count: number): void {
    if (count in SIDES_IN_TURN) this.playerCount = count;
  }

  isThreePlayer(): boolean {
    return this.playerCount === 3;
  }

  isTwoPlayer(): boolean {
    return this.playerCount === 2;
  }

  // --- dealer and winds

  setDealerSeat(seat: number): void {
    this.frame.dealerSeat = seat;
  }

  getDealerSeat(): number {
    return this.frame.dealerSeat;
  }

  getDealerSide(): number {
    return this.getSideBySeat(this.getDealerSeat());
  }

  /** Seat that the clock shows as east: the dealer's. */
  getWindEast(): number {
    return Math.max(0, this.getDealerSeat());
  }

  /** Every seat's wind follows from its distance after the dealer. */
  setWind(dealer: number): void {
    const seats = this.playerCount;
    if (dealer < 0 || dealer >= seats) return;
    this.frame.winds.clear();
    for (let seat = 0; seat < seats; seat++) {
      const distance = (seat - dealer + seats) % seats;
      this.frame.winds.set(seat, (WIND_EAST - distance - 1 + seats) % seats);
    }
  }

  getWindBySeat(seat: number): number {
    return this.frame.winds.get(seat) ?? WIND_UNKNOW;
  }

  getWindBySide(side: number): number {
    return this.getWindBySeat(this.getSeatBySide(side));
  }

  // --- wall

  setLeftTileCount(count: number): void {
    this.frame.wallCount = count;
  }

  getLeftTileCount(): number {
    return this.frame.wallCount;
  }

  decreaseLeftTileCount(count: number): void {
    this.frame.wallCount -= count;
  }

  /** Every seat gets its tiles, the dealer one more. */
  takeDealFromWall(): void {
    this.decreaseLeftTileCount(HAND_SIZE * this.playerCount + 1);
  }

  // --- stage of the hand

  setGameStatusFlag(bit: number, isOn: boolean): void {
    if (isOn) this.frame.status |= bit;
    else this.frame.status &= ~bit;
  }

  getGameStatusFlag(bit: number): boolean {
    return (this.frame.status & bit) !== 0;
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

  override isResultDataStage(): boolean {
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

  // --- rules

  /** The rules of the hand that begins, as numbers joined by commas. The first two are the table's clocks. */
  override setRulerInfoEX(text: string): void {
    super.setRulerInfoEX(text);
    this.rules = text.split(',').map(rule => Number(rule) || 0);
    this.setDiscardSeconds(this.getRule(0) || DISCARD_SECONDS);
    this.setWaitSeconds(this.getRule(1) || WAIT_SECONDS);
  }

  /** 0 for a rule that the server didn't send. */
  getRule(slot: number): number {
    return this.rules[slot] ?? 0;
  }

  // --- clocks, in seconds

  setDiscardSeconds(seconds: number): void {
    this.frame.discardSeconds = seconds;
  }

  getDiscardSeconds(): number {
    return this.frame.discardSeconds;
  }

  /** For the answer to a claim offer. */
  setWaitSeconds(seconds: number): void {
    this.frame.waitSeconds = seconds;
  }

  getWaitSeconds(): number {
    return this.frame.waitSeconds;
  }
}
