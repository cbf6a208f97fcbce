import { MahjongDef, MahjongStateDef } from '../def/MahjongDef';
import type { MahjongPlayerInfo } from './MahjongPlayerInfo';
import { TurnData } from './TurnData';

const { EXCHANGE_TYPE_CLOCKWISE, EXCHANGE_TYPE_UNTI_CLOCKWISE, EXCHANGE_TYPE_OPPOSITE } = MahjongDef;
const SEATS = 4;

const newChoices = () => ({
  isExchanging: false,
  isChoosingSuit: false,
  /** The user has confirmed his tiles. */
  hasConfirmedTiles: false,
  proposedTiles: [] as number[],
  givenTiles: [] as number[],
  /** Given tiles that their new owner may still hold. */
  givenAlive: [] as number[],
  receivedTiles: [] as number[],
  exchangeType: -1,
  requestId: 0,
});

/** The choices before play: tiles to exchange and a suit to do without. Games without them never enter these stages. */
export class ExchangeData<P extends MahjongPlayerInfo = MahjongPlayerInfo> extends TurnData<P> {
  private choices = newChoices();

  override initData(): void {
    super.initData();
    this.choices = newChoices();
  }

  /** Id that the user's choice must name: that of the stage that opened last. */
  get requestid(): number {
    return this.choices.requestId;
  }

  set requestid(id: number) {
    this.choices.requestId = id;
  }

  // --- exchange

  isExchangeStage(): boolean {
    return this.choices.isExchanging;
  }

  setExchangeStage(isOpen: boolean): void {
    this.choices.isExchanging = isOpen;
  }

  hasExchangedTile(): boolean {
    return this.getGameStatusFlag(MahjongStateDef.STATUS_EXCHANGED_TILE);
  }

  /** Tiles that everybody gives away. */
  getExchangeCount(): number {
    return 3;
  }

  /** What the server proposes to the user. */
  setSystemExchangeTiles(ids: readonly number[]): void {
    this.choices.proposedTiles = [...ids];
  }

  getSystemExchangeTiles(): readonly number[] {
    return this.choices.proposedTiles;
  }

  setExchangeTileIds(ids: readonly number[]): void {
    this.choices.givenTiles = [...ids].sort((a, b) => a - b);
    this.choices.givenAlive = [...this.choices.givenTiles];
  }

  /** The user's tiles to give away. The list itself: while he chooses, his hand's view adds to it and takes from it. */
  getExchangeTileIds(): number[] {
    return this.choices.givenTiles;
  }

  cleanExchangeTiles(): void {
    this.setExchangeTileIds([]);
  }

  getExchangeOutAliveTileIds(): number[] {
    return [...this.choices.givenAlive];
  }

  /** A seat has shown a tile: if the user gave it that tile, one of them is gone. */
  updateExchangeOutAliveTiles(seat: number, id: number, count = 1): void {
    if (this.getSelfPlayerInfo()?.getExchangeOutSeat() !== seat) return;
    for (let i = 0; i < count; i++) {
      const index = this.choices.givenAlive.indexOf(id);
      if (index >= 0) this.choices.givenAlive.splice(index, 1);
    }
  }

  setExchangeNewTileIds(ids: readonly number[]): void {
    this.choices.receivedTiles = [...ids].sort(); // by their texts: 129 stands before 17
  }

  getExchangeNewTileIds(): readonly number[] {
    return this.choices.receivedTiles;
  }

  setExchangeType(type: number): void {
    this.choices.exchangeType = type;
  }

  /** A `SwapType`, -1 before the exchange. */
  getExchangeType(): number {
    return this.choices.exchangeType;
  }

  setSelfSelectExchangeFlag(hasConfirmed: boolean): void {
    this.choices.hasConfirmedTiles = hasConfirmed;
  }

  getSelfSelectExchangeFlag(): boolean {
    return this.choices.hasConfirmedTiles;
  }

  /** Works out from the direction who gave to whom. Players who kept their hands are passed over. */
  parseExchangeSeat(): void {
    const inTurn = Array.from({ length: SEATS }, (_, steps) => this.getPlayerInfo((this.selfSeat + steps) % SEATS)).filter(
      player => !!player,
    );
    for (const player of inTurn) if (player.isHaoPaiBuHuan()) player.setExchangeSeats(player.seat, player.seat);
    const ring = inTurn.filter(player => !player.isHaoPaiBuHuan());
    if (ring.length < 2) return;
    if (ring.length === 2 && ring[0].seat === this.selfSeat) this.nameDirectionToward(ring[1].seat);
    const seatAt = (place: number) => ring[(place + ring.length) % ring.length].seat;
    ring.forEach((player, place) => {
      const [before, after] = [seatAt(place - 1), seatAt(place + 1)];
      if (this.getExchangeType() === EXCHANGE_TYPE_CLOCKWISE) player.setExchangeSeats(before, after);
      else if (this.getExchangeType() === EXCHANGE_TYPE_UNTI_CLOCKWISE) player.setExchangeSeats(after, before);
      else if (this.getExchangeType() === EXCHANGE_TYPE_OPPOSITE) this.pairAcross(player, ring);
    });
  }

  /** Two players exchange whatever the direction; it only tells how their tiles travel. */
  private nameDirectionToward(seat: number): void {
    const steps = (seat - this.selfSeat + SEATS) % SEATS;
    if (steps === 1) this.setExchangeType(EXCHANGE_TYPE_CLOCKWISE);
    if (steps === 3) this.setExchangeType(EXCHANGE_TYPE_UNTI_CLOCKWISE);
  }

  /** Whoever sits across from a player that keeps his hand keeps his own. */
  private pairAcross(player: P, ring: readonly P[]): void {
    const across = (player.seat + 2) % SEATS;
    const partner = ring.some(other => other.seat === across) ? across : player.seat;
    player.setExchangeSeats(partner, partner);
  }

  // --- missing suit

  isFixmissingStage(): boolean {
    return this.choices.isChoosingSuit;
  }

  setFixmissingStage(isOpen: boolean): void {
    this.choices.isChoosingSuit = isOpen;
  }

  hasFixedMissing(): boolean {
    return this.getGameStatusFlag(MahjongStateDef.STATUS_FIXED_MISSING);
  }

  /** `TILE_COLOR_UNKONWN` while there is none. */
  getSelfFixMissingColor(): number {
    return this.getSelfPlayerInfo()?.getFixMissingColor() ?? MahjongDef.TILE_COLOR_UNKONWN;
  }

  /** Tiles of the missing suit must be discarded before any other. */
  getFirstDiscardFix(): boolean {
    return false;
  }
}
