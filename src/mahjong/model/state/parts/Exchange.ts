/** Unless the dealer has chosen another number. */
const EXCHANGED_TILES = 3;

/** The choices before play: tiles to exchange and a suit to do without. Games without them never enter these stages. */
export class Exchange {
  /** Id that the user's choice must name: that of the stage that opened last. */
  requestid = 0;
  private isExchanging = false;
  private isChoosingCount = false;
  private count = EXCHANGED_TILES;
  private isChoosingSuit = false;
  private hasConfirmedTiles = false;
  private proposed: readonly number[] = [];
  private given: number[] = [];
  /** Given tiles that their new owner may still hold. */
  private givenAlive: number[] = [];
  private received: readonly number[] = [];
  private direction = -1;

  /** The dealer chooses how many tiles are exchanged. */
  isExchangeCountStage(): boolean {
    return this.isChoosingCount;
  }

  setExchangeCountStage(isOpen: boolean): void {
    this.isChoosingCount = isOpen;
  }

  /** Tiles that everybody gives away. */
  getExchangeCount(): number {
    return this.count;
  }

  setExchangeCount(count: number): void {
    this.count = count;
  }

  isExchangeStage(): boolean {
    return this.isExchanging;
  }

  setExchangeStage(isOpen: boolean): void {
    this.isExchanging = isOpen;
  }

  isFixmissingStage(): boolean {
    return this.isChoosingSuit;
  }

  setFixmissingStage(isOpen: boolean): void {
    this.isChoosingSuit = isOpen;
  }

  /** What the server proposes to the user. */
  setSystemExchangeTiles(ids: readonly number[]): void {
    this.proposed = [...ids];
  }

  getSystemExchangeTiles(): readonly number[] {
    return this.proposed;
  }

  setExchangeTileIds(ids: readonly number[]): void {
    this.given = [...ids].sort((a, b) => a - b);
    this.givenAlive = [...this.given];
  }

  /** The user's tiles to give away. The list itself: while he chooses, his hand's view adds to it and takes from it. */
  getExchangeTileIds(): number[] {
    return this.given;
  }

  cleanExchangeTiles(): void {
    this.setExchangeTileIds([]);
  }

  getExchangeOutAliveTileIds(): number[] {
    return [...this.givenAlive];
  }

  /** Their new owner has shown one of the given tiles. */
  loseExchangeOutAliveTile(id: number): void {
    const index = this.givenAlive.indexOf(id);
    if (index >= 0) this.givenAlive.splice(index, 1);
  }

  setExchangeNewTileIds(ids: readonly number[]): void {
    this.received = [...ids].sort(); // by their texts: 129 stands before 17
  }

  getExchangeNewTileIds(): readonly number[] {
    return this.received;
  }

  setExchangeType(type: number): void {
    this.direction = type;
  }

  /** A `SwapType`, -1 before the exchange. */
  getExchangeType(): number {
    return this.direction;
  }

  /** The user has confirmed his tiles. */
  setSelfSelectExchangeFlag(hasConfirmed: boolean): void {
    this.hasConfirmedTiles = hasConfirmed;
  }

  getSelfSelectExchangeFlag(): boolean {
    return this.hasConfirmedTiles;
  }
}
