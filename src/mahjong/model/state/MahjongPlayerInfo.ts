import { GamePlayer } from '../../../services/data/GamePlayer';
import { MahjongDef } from '../def/MahjongDef';
import type { Hand } from '../tiles/Hand';
import { MahjongCommonHand } from '../tiles/MahjongCommonHand';
import { HIDDEN_TILE, type Tile } from '../tiles/Tile';
import { TileGenerator } from '../tiles/TileGenerator';
import type { ScoreFlowRecord, SeatWinInfo } from './records';

const { SIDE_BOTTOM } = MahjongDef.Side;
const { HAND_VIEW_COVERED, HAND_VIEW_LAID } = MahjongDef.HandViewType;
const { UNTRUST } = MahjongDef.OfflineType;

/** Shown fan of a seat that hasn't won, and of one that paid because it wasn't ready. */
export const NOT_WON = -1;
export const NOT_READY = -2;
/** From this many wins on, a winner's covered hand may be looked at. */
const WINS_TO_VIEW = 3;

/** What belongs to one hand. */
const newHandState = () => ({
  isDealer: false,
  hasWon: false,
  /** Has declared ting. */
  isCalled: false,
  /** The faces are shown to the user. */
  showsTiles: false,
  wins: [] as SeatWinInfo[],
  flows: [] as ScoreFlowRecord[],
  fanType: NOT_WON,
  initScore: 0,
  /** Won or lost in this hand. */
  scoreChange: 0,
  isBankrupt: false,
  bankruptLoss: '0',
  missingSuit: MahjongDef.TILE_COLOR_UNKONWN as number,
  isMissingSuitConfirmed: false,
  /** Keeps the dealt hand and sits out the exchange. */
  isExchangeExempt: false,
  exchangeCount: 0,
  isExchangeChosen: false,
  exchangeOutSeat: -1,
  exchangeInSeat: -1,
});

/** One seat of a mahjong table. Each game has a class of its own. */
export class MahjongPlayerInfo extends GamePlayer {
  handTile_!: Hand;
  side_: number = MahjongDef.Side.SIDE_UNKNOW;
  private state = newHandState();
  private trustType: number = UNTRUST;

  constructor() {
    super();
    this.initHand();
  }

  initHand(): void {
    this.handTile_ = new MahjongCommonHand();
  }

  override reset(): void {
    this.handTile_.clear();
    this.state = newHandState();
  }

  setSide(side: number): void {
    this.side_ = side;
  }

  getSide(): number {
    return this.side_;
  }

  setDealer(isDealer: boolean): void {
    this.state.isDealer = isDealer;
  }

  isDealer(): boolean {
    return this.state.isDealer;
  }

  // --- hand and river

  getHand(): Hand {
    return this.handTile_;
  }

  /** A number stands for as many hidden tiles. */
  setHandTiles(tiles: readonly Tile[] | number): void {
    this.handTile_.setHandTiles(
      typeof tiles === 'number' ? Array.from({ length: tiles }, () => TileGenerator.newTileByID(HIDDEN_TILE)) : tiles,
    );
  }

  addTile(tile: Tile): void {
    this.handTile_.addTile(tile);
  }

  /** Takes a tile out of the hand; out of one that isn't known, any. */
  deleteTileById(id: number): Tile | undefined {
    return this.handTile_.deleteTileById(id) ?? this.handTile_.deleteTileById(HIDDEN_TILE);
  }

  deleteTileByIndex(index: number): void {
    this.handTile_.deleteTileByIndex(index);
  }

  /** Standing tiles with the drawn one: two more than a multiple of three when it is the player's turn to discard. */
  getTileSize(): number {
    return this.handTile_.getSize();
  }

  /** The player holds a tile too many. */
  mustDiscard(): boolean {
    return this.getTileSize() % 3 === 2;
  }

  getCurTilesIdCount(): Record<number, number> {
    return this.handTile_.getCurTilesIdCount();
  }

  getDrawTile(): Tile | null {
    return this.handTile_.getDrawTile();
  }

  setDrawTile(tile: Tile | null): void {
    this.handTile_.setDrawTile(tile);
  }

  /** The tile leaves the hand for the end of the river. In a hand that others know only the drawn tile is hidden, and that one goes. */
  discardTile(id: number): Tile {
    const taken = this.handTile_.deleteTileById(HIDDEN_TILE) ?? this.deleteTileById(id);
    const tile = taken?.isSameID(id) ? taken : TileGenerator.newTileByID(id);
    this.handTile_.pushDiscardTile(tile);
    return tile;
  }

  /** The river's last tile goes back into the hand. */
  discardTileRollback(): Tile | undefined {
    const tile = this.handTile_.popOneDiscardTile();
    if (tile) this.handTile_.addTile(tile);
    return tile;
  }

  getCurDiscardTileId(): number | undefined {
    return this.handTile_.getCurDiscardTileId();
  }

  getDiscardTileCount(): number {
    return this.handTile_.getDiscardTileList().length;
  }

  /** A kong of this tile goes, or went, onto a triplet of the player's own. */
  isPengHouGang(id: number): boolean {
    return this.handTile_.getMeldList().some(meld => meld.isContainTileId(id) && (meld.isPeng() || meld.isPengHouGang()));
  }

  isHandReal(): boolean {
    return this.handTile_.isHandReal();
  }

  setHandReal(real: boolean): void {
    this.handTile_.setHandReal(real);
  }

  isShowHandTile(): boolean {
    return this.state.showsTiles;
  }

  setShowHandTile(shows: boolean): void {
    this.state.showsTiles = shows;
  }

  /** The user may open this winner's covered hand. */
  canViewHandTile(): boolean {
    return this.isHandReal() && !this.isShowHandTile() && this.getWinCount() >= WINS_TO_VIEW;
  }

  // --- ting and wins

  setCalled(isCalled: boolean): void {
    this.state.isCalled = isCalled;
  }

  isCalled(): boolean {
    return this.state.isCalled;
  }

  isWin(): boolean {
    return this.state.hasWon;
  }

  /** Adds a win. With the first one another seat's standing hand is covered. */
  setWinInfo(win: SeatWinInfo): void {
    this.state.wins.push(win);
    this.state.hasWon = true;
    const isFirst = this.state.wins.length === 1;
    if (isFirst && this.side_ !== SIDE_BOTTOM && this.handTile_.getHandViewStatus() !== HAND_VIEW_LAID) {
      this.handTile_.setHandViewStatus(HAND_VIEW_COVERED);
    }
  }

  /** Oldest first. */
  getWinInfo(): readonly SeatWinInfo[] {
    return this.state.wins;
  }

  getLastWinInfo(): SeatWinInfo | undefined {
    return this.state.wins.at(-1);
  }

  getWinCount(): number {
    return this.state.wins.length;
  }

  /** The fan that the result shows for this seat. */
  getFanType(): number {
    return this.state.fanType;
  }

  setFanType(fanType: number): void {
    this.state.fanType = fanType;
  }

  // --- scores

  /** Score at the start of the hand. */
  setInitScore(score: number): void {
    this.state.initScore = score;
  }

  getInitScore(): number {
    return this.state.initScore;
  }

  setnCurScore(change: number): void {
    this.state.scoreChange = change;
  }

  getnCurScore(): number {
    return this.state.scoreChange;
  }

  addFlow(flow: ScoreFlowRecord): void {
    this.state.flows.push(flow);
  }

  getFlows(): readonly ScoreFlowRecord[] {
    return this.state.flows;
  }

  setBankruptStage(isBankrupt: boolean): void {
    this.state.isBankrupt = isBankrupt;
  }

  isBankruptStage(): boolean {
    return this.state.isBankrupt;
  }

  isBankrupt(): boolean {
    return this.state.isBankrupt;
  }

  /** What the seat has lost, as text. */
  setBankruptLoseGold(loss: string): void {
    this.state.bankruptLoss = loss;
  }

  getBankruptLoseGold(): string {
    return this.state.bankruptLoss;
  }

  // --- trust

  /** A `MahjongDef.OfflineType`. */
  setTrustType(type: number): void {
    this.trustType = type;
  }

  getTrustType(): number {
    return this.trustType;
  }

  // --- exchange and missing suit; games without them leave the defaults

  isHaoPaiBuHuan(): boolean {
    return this.state.isExchangeExempt;
  }

  setHaoPaiBuHuan(isExempt: boolean): void {
    this.state.isExchangeExempt = isExempt;
  }

  /** Tiles given away. */
  getExchangeCount(): number {
    return this.state.exchangeCount;
  }

  isExchangeSelectOver(): boolean {
    return this.state.isExchangeChosen;
  }

  setExchangeSelectOver(count: number): void {
    this.state.exchangeCount = count;
    this.state.isExchangeChosen = true;
  }

  /** Seat that gets this player's tiles; his own when he exchanges with nobody. */
  getExchangeOutSeat(): number {
    return this.state.exchangeOutSeat;
  }

  getExchangeInSeat(): number {
    return this.state.exchangeInSeat;
  }

  setExchangeSeats(outSeat: number, inSeat: number): void {
    this.state.exchangeOutSeat = outSeat;
    this.state.exchangeInSeat = inSeat;
  }

  getFixMissingColor(): number {
    return this.state.missingSuit;
  }

  setFixMissingColor(suit: number | undefined): void {
    this.state.missingSuit = suit ?? MahjongDef.TILE_COLOR_UNKONWN;
  }

  /** The server has taken the user's choice. */
  isFixmissingConfirmed(): boolean {
    return this.state.isMissingSuitConfirmed;
  }

  setFixmissingConfirmed(isConfirmed: boolean): void {
    this.state.isMissingSuitConfirmed = isConfirmed;
  }

  hasFixMissingTile(): boolean {
    return this.getFirstFixMissingTile() !== undefined;
  }

  getFirstFixMissingTile(): Tile | undefined {
    const { missingSuit } = this.state;
    return missingSuit === MahjongDef.TILE_COLOR_UNKONWN
      ? undefined
      : this.handTile_.getTiles().find(tile => tile.getSuit() === missingSuit);
  }
}
