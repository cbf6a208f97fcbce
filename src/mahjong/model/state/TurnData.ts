import { time } from '../../../framework/timer/ZorvTime';
import { MahjongDef } from '../def/MahjongDef';
import { KonType } from '../def/TableNumbers';
import type { Meld } from '../tiles/Meld';
import { HIDDEN_TILE } from '../tiles/Tile';
import { TileGenerator } from '../tiles/TileGenerator';
import { findSets, type GoodStart, type TileCounts } from './goodStart';
import { ownKongOffers } from './kongOffers';
import { judgeDraw, type LuckyDraw } from './luckyDraw';
import type { MahjongPlayerInfo } from './MahjongPlayerInfo';
import { type CallTable, MyCallData } from './MyCallData';
import { SeenTilesData } from './SeenTilesData';

const { Action, Initial, OfflineType } = MahjongDef;
const CLAIMS = [
  Action.ACTION_TYPE_CHITING,
  Action.ACTION_TYPE_PENGTING,
  Action.ACTION_TYPE_CHI,
  Action.ACTION_TYPE_PENG,
  Action.ACTION_TYPE_GANG,
  Action.ACTION_TYPE_WIN,
];
/** More time to admire a good hand, in seconds. */
const GOOD_START_SECONDS = 2;

/** What the server allows the user now: true under each `MahjongDef.Action` it offers. */
export type ActionPermissionMap = Readonly<Record<number, true | undefined>>;

const newTurn = () => ({
  requestId: 0,
  permissions: {} as ActionPermissionMap,
  /** When the offer came, in ms of server time. */
  requestTime: 0,
  /** Multiple of the win on offer, -1 without one. */
  huTimes: -1,
  activeSeat: -1,
  chiMelds: [] as Meld[],
  pengMelds: [] as Meld[],
  gangMelds: [] as Meld[],
  gangMeldsBefore: [] as Meld[],
  callDataChanged: false,
  earlyDiscard: null as { tileId: number; wasDrawn: boolean } | null,
  answeredEarlyDiscard: undefined as number | undefined,
});

/** Whose turn it is, what the user may do, and what he waits for. */
export class TurnData<P extends MahjongPlayerInfo = MahjongPlayerInfo> extends SeenTilesData<P> implements CallTable {
  /** The one-suit light has been shown in this hand. */
  isShowQYS = false;
  /** How the user peeks at his draws, 0 when he doesn't. */
  private peekType = 0;
  private turn = newTurn();
  private readonly callData: MyCallData = this.newMyCallData();

  newMyCallData(): MyCallData {
    return new MyCallData();
  }

  override initData(): void {
    super.initData();
    this.turn = newTurn();
    this.peekType = 0;
    this.callData.init();
  }

  // --- the pending request

  setActionRequest(requestId: number, permissions: ActionPermissionMap): void {
    this.turn.requestId = requestId;
    this.turn.permissions = permissions;
  }

  /** Nothing is asked of the user any more. */
  resetRequest(): void {
    this.setActionRequest(0, {});
  }

  getActionRequestId(): number {
    return this.turn.requestId;
  }

  getRequestActions(): ActionPermissionMap {
    return this.turn.permissions;
  }

  hasActionPermission(action: number): boolean {
    return this.turn.permissions[action] === true;
  }

  setRequestStartTime(): void {
    this.turn.requestTime = time.getCurrentServerTime();
  }

  getRequestStartTime(): number {
    return this.turn.requestTime;
  }

  setHuTimes(multiple: number): void {
    this.turn.huTimes = multiple;
  }

  getHuTimes(): number {
    return this.turn.huTimes;
  }

  setActiveSeat(seat: number): void {
    this.turn.activeSeat = seat;
  }

  getActiveSeat(): number {
    return this.turn.activeSeat;
  }

  /** The dealer may look at a good hand a little longer. */
  getExtraWaitSeconds(): number {
    const isFirstTurn = this.getActiveSeat() === this.selfSeat && this.getDealerSeat() === this.selfSeat && this.getAllOutTileNum() === 0;
    return isFirstTurn && this.isInitialGoodTile()[0] !== Initial.NO_INITIAL_GOOD_TILE ? GOOD_START_SECONDS : 0;
  }

  /** Whether the user may decline what he is offered. */
  isShowPassButton(): boolean {
    if (!this.hasActionPermission(Action.ACTION_TYPE_DISCARD)) return CLAIMS.some(action => this.hasActionPermission(action));
    if (!this.isSelfCalled()) return false;
    const mayWin = this.hasActionPermission(Action.ACTION_TYPE_WIN);
    return this.hasActionPermission(Action.ACTION_TYPE_GANG) || (mayWin && !this.getIsShowSmallTileView());
  }

  // --- melds on offer

  calculateRequestMeld(): void {
    this.clearSelfMelds();
    const hand = this.getSelfPlayerInfo()?.getHand();
    if (!hand) return;
    const offered = this.getCurDiscardTileId();
    if (offered !== undefined) {
      if (this.hasActionPermission(Action.ACTION_TYPE_CHI)) this.turn.chiMelds = hand.getChiMelds(offered);
      if (this.hasActionPermission(Action.ACTION_TYPE_PENG)) this.turn.pengMelds = hand.getPengMelds(offered);
    }
    this.turn.gangMelds = this.getGangMelds();
  }

  getGangMelds(): Meld[] {
    const player = this.getSelfPlayerInfo();
    if (!player || !this.hasActionPermission(Action.ACTION_TYPE_GANG)) return [];
    if (this.hasActionPermission(Action.ACTION_TYPE_DISCARD) || player.mustDiscard()) return this.getOwnKongs(player);
    const offered = this.getCurDiscardTileId();
    return offered === undefined ? [] : [TileGenerator.newGangMeld(offered, KonType.ZHI)];
  }

  clearSelfMelds(): void {
    this.turn.chiMelds = [];
    this.turn.pengMelds = [];
    this.turn.gangMelds = [];
  }

  getSelfChiMelds(): readonly Meld[] {
    return this.turn.chiMelds;
  }

  getSelfPengMelds(): readonly Meld[] {
    return this.turn.pengMelds;
  }

  getSelfGangMelds(): readonly Meld[] {
    return this.turn.gangMelds;
  }

  /** Remembers which kongs the user let pass with his discard. */
  updateLastGangMelds(): void {
    this.turn.gangMeldsBefore = this.turn.gangMelds;
  }

  /** Every kong on offer has been let pass before. */
  checkMissGang(): boolean {
    const { gangMelds, gangMeldsBefore } = this.turn;
    const passed = new Set(gangMeldsBefore.map(meld => meld.getSpecialTileId()));
    return gangMelds.length > 0 && gangMelds.every(meld => passed.has(meld.getSpecialTileId()));
  }

  isPengHouGang(seat: number, id: number): boolean {
    return this.getPlayerInfo(seat)?.isPengHouGang(id) ?? false;
  }

  // --- the user's early discard

  /** Whether the user may throw this tile of his hand now. */
  mayDiscard(tileId: number): boolean {
    const holds = this.getSelfPlayerInfo()?.getHand().getTileById(tileId) !== undefined;
    return holds && !this.turn.earlyDiscard && this.hasActionPermission(Action.ACTION_TYPE_DISCARD);
  }

  /** The user's tile goes to the river before the server has agreed. False when he may not throw it. */
  takeOutTile(tileId: number): boolean {
    const player = this.getSelfPlayerInfo();
    if (!player || !this.mayDiscard(tileId)) return false;
    this.turn.earlyDiscard = { tileId, wasDrawn: player.getDrawTile()?.isSameID(tileId) ?? false };
    player.discardTile(tileId);
    this.addToVisualTilePool(tileId);
    return true;
  }

  /** The tile in the river that the server hasn't answered for yet. */
  getSelfTakeOutTile(): number | undefined {
    return this.turn.earlyDiscard?.tileId;
  }

  /** The server's word on the early discard. True when the river shows that tile already; any other goes back into the hand. */
  settleTakeOutTile(discarded: number): boolean {
    const { earlyDiscard } = this.turn;
    this.turn.earlyDiscard = null;
    this.turn.answeredEarlyDiscard = earlyDiscard?.tileId;
    if (!earlyDiscard || earlyDiscard.tileId === discarded) return earlyDiscard !== null;
    const player = this.getSelfPlayerInfo()!;
    const tile = player.discardTileRollback();
    if (tile && earlyDiscard.wasDrawn) player.setDrawTile(tile);
    this.removeFromVisualTilePool(earlyDiscard.tileId);
    return false;
  }

  /** What the seat's hand had thrown early when its last discard was answered. Only the user's does. */
  getAnsweredTakeOutTile(seat: number): number | undefined {
    return seat === this.selfSeat ? this.turn.answeredEarlyDiscard : undefined;
  }

  // --- waiting for a win

  getMyCallData(): MyCallData {
    return this.callData;
  }

  /** The waiting tiles have changed and their views must follow. */
  setNeedUpdateCallInfo(hasChanged: boolean): void {
    this.turn.callDataChanged = hasChanged;
  }

  isNeedUpdateCallInfo(): boolean {
    return this.turn.callDataChanged;
  }

  /** Whether to mark the discards that leave the user ready. */
  checkShowTing(): boolean {
    const isFree = !this.hasActionPermission(Action.ACTION_TYPE_WIN) && !this.isResultStage() && !this.isSelfCalled();
    return isFree && this.mayChooseTing();
  }

  /** The user is to discard, and some discard leaves him ready. */
  protected mayChooseTing(): boolean {
    return this.getSelfPlayerInfo()?.mustDiscard() === true && this.callData.getCanCallTiles().length > 0;
  }

  /** The user waits for a tile. */
  isSelfTing(): boolean {
    return this.isSelfCalled() || this.isWaiting();
  }

  protected isWaiting(): boolean {
    return this.getSelfPlayerInfo()?.mustDiscard() === false && this.callData.getMyHuTiles() !== undefined;
  }

  /** The user has declared ting. */
  isSelfCalled(): boolean {
    return this.getSelfPlayerInfo()?.isCalled() ?? false;
  }

  getOthersWinTiles(): ReadonlySet<number> {
    const others = this.playerInfoMap.filter(player => player.seat !== this.selfSeat);
    return new Set(others.flatMap(player => player.getWinInfo().map(win => win.winTileId)));
  }

  isSelfTrust(): boolean {
    return (this.getSelfPlayerInfo()?.getTrustType() ?? OfflineType.UNTRUST) !== OfflineType.UNTRUST;
  }

  /** What the last draw did for the user's hand. */
  checkLuckyDraw(): LuckyDraw {
    const player = this.getSelfPlayerInfo();
    const drawn = player?.getDrawTile();
    if (!player || !drawn) return [0, []];
    return judgeDraw({
      hand: player.getHand(),
      drawn,
      isBuilding: !player.isCalled() && !player.isWin(),
      mayGang: this.hasActionPermission(Action.ACTION_TYPE_GANG),
      mayWin: this.hasActionPermission(Action.ACTION_TYPE_WIN),
      waits: this.callData.getHuTilesByTingId(drawn.id) ?? [],
    });
  }

  /** What is special about the user's dealt hand. */
  isInitialGoodTile(): GoodStart {
    if (!this.getSelfPlayerInfo()) return [Initial.NO_INITIAL_GOOD_TILE, []];
    const [flags, highlights] = findSets(this.countAvailibleTiles());
    return [this.isSelfTing() || this.checkShowTing() ? flags | Initial.INITIAL_TIANTING : flags, highlights];
  }

  /** Copies of the tiles in the user's hand, as far as they count for a good start. */
  countAvailibleTiles(): TileCounts {
    return this.getSelfPlayerInfo()?.getCurTilesIdCount() ?? {};
  }

  setMinpaiType(type: number): void {
    this.peekType = type;
  }

  getMinpaiType(): number {
    return this.peekType;
  }

  // --- what games answer differently

  /** The table plays back a recorded hand. */
  isRecordMode(): boolean {
    return false;
  }

  getIsShowSmallTileView(): boolean {
    return true;
  }

  /** A win ends the waiting. */
  shouldResetTingInfoOnHu(): boolean {
    return true;
  }

  /** No ting marks while a win is on offer. */
  hasWinNoShowTing(): boolean {
    return true;
  }

  isShowJipaiqi(): boolean {
    return true;
  }

  /** Further tiles for the tile counter. */
  getJipaiqiMoreCard(): readonly number[] {
    return [];
  }

  protected getOwnKongs(player: P): Meld[] {
    const hand = player.getHand();
    return ownKongOffers(hand, {
      only: player.isCalled() ? (player.getDrawTile()?.id ?? HIDDEN_TILE) : undefined,
      isUsable: tile => !tile.isLai(),
      wilds: hand.getTiles().filter(tile => tile.isLai()).length,
    });
  }
}
