import { sdkconst } from '../../../framework/sdkconst';
import type { Answers } from '../../../network/def/answers';
import { GameData } from '../../../services/data/GameData';
import type { GameType } from '../../../services/def/GameDef';
import { FdSystem } from '../../../services/fdroom/FdSystem';
import { MahjongDef, MahjongStateDef, tileSuit } from '../def/MahjongDef';
import { KonType } from '../def/TableNumbers';
import { gameLook } from '../games/GameLook';
import { owedFor, type Times } from '../games/payment';
import { RuleSlot } from '../games/ruleSlots';
import { traitsOf } from '../games/TableTraits';
import type { Meld } from '../tiles/Meld';
import { HIDDEN_TILE, type Tile } from '../tiles/Tile';
import { TileGenerator } from '../tiles/TileGenerator';
import { findExchangePartners } from './exchangePartners';
import { findSets, type GoodStart, type TileCounts } from './goodStart';
import { ownKongOffers } from './kongOffers';
import { HandTime } from './HandTime';
import { judgeDraw, type LuckyDraw } from './luckyDraw';
import type { MahjongPlayerInfo } from './MahjongPlayerInfo';
import { type CallTable, MyCallData } from './MyCallData';
import { answerFor, type Open } from './parts/answerFor';
import { Calling } from './parts/Calling';
import { Dissolution } from './parts/Dissolution';
import { EarlyDiscard } from './parts/EarlyDiscard';
import { Exchange } from './parts/Exchange';
import { Outcome } from './parts/Outcome';
import { Seating } from './parts/Seating';
import { SeenTiles } from './parts/SeenTiles';
import { DISCARD_SECONDS, HandProgress, WAIT_SECONDS } from './parts/HandProgress';
import { Turn } from './parts/Turn';
import type { HuData, ScoreChangeAnswer } from './records';
import { recordFlows } from './scoreFlows';

const { Action, Initial, OfflineType } = MahjongDef;
const CLAIMS = [
  Action.ACTION_TYPE_CHITING,
  Action.ACTION_TYPE_PENGTING,
  Action.ACTION_TYPE_CHI,
  Action.ACTION_TYPE_PENG,
  Action.ACTION_TYPE_GANG,
  Action.ACTION_TYPE_WIN,
];
/** Tiles dealt to a seat; the dealer gets one more. */
export const HAND_SIZE = 13;
/** The drawn tile is covered, and the user peeks at it. */
const PEEKS = 1;
/** More time to admire a good hand, in seconds. */
const GOOD_START_SECONDS = 2;

/** As much of a win as it takes to name it; `seat` is the winner, where there is one already. */
export type WinWords = Pick<HuData, 'hu_types'> & Partial<HuData>;

type Parts = Open<Seating> &
  Open<HandProgress> &
  Open<Turn> &
  Open<EarlyDiscard> &
  Open<Calling> &
  Open<SeenTiles> &
  Open<Exchange> &
  Open<Outcome> &
  Open<Dissolution>;

/** The common state of a game, promising what `answerFor` adds at the end of this file. */
const TableOfParts = GameData as new <P extends MahjongPlayerInfo>(matchId: number, gameType: GameType) => GameData<P> & Parts;

/**
 * The state of a mahjong table. Its parts keep what belongs together, and the table answers for them. Here stand the questions that
 * need several parts or the players; each game has a class of its own that answers some of them its own way.
 */
export class MahjongData<P extends MahjongPlayerInfo = MahjongPlayerInfo> extends TableOfParts<P> implements CallTable {
  readonly seating = new Seating();
  progress = new HandProgress();
  readonly handTime = new HandTime();
  turn = new Turn(this.handTime);
  earlyDiscard = new EarlyDiscard(this);
  calling = new Calling();
  seen = new SeenTiles();
  exchange = new Exchange();
  outcome = new Outcome();
  readonly dissolution = new Dissolution(this.handTime);
  protected readonly traits = traitsOf(this.gameType);
  /** The game's own, which its system hands over. */
  look = gameLook({});

  /** The one-suit light has been shown in this hand. */
  isShowQYS = false;
  /** The user's own result is on show while the others play on. */
  isHeadWin = false;
  /** How the user peeks at his draws, 0 when he doesn't. */
  private peekType = 0;
  private readonly rules: number[] = [];
  private readonly callData: MyCallData = this.newMyCallData();

  newMyCallData(): MyCallData {
    return new MyCallData();
  }

  /** The player stays in the game: a reconnect in the middle of a hand relies on it. */
  override resetGame(): void {
    this.initData();
  }

  /** Forgets the hand before. */
  initData(): void {
    this.progress = new HandProgress();
    this.turn = new Turn(this.handTime);
    this.earlyDiscard = new EarlyDiscard(this);
    this.calling = new Calling();
    this.seen = new SeenTiles();
    this.exchange = new Exchange();
    this.outcome = new Outcome();
    this.dissolution.clearDissolve();
    this.isHeadWin = false;
    this.peekType = 0;
    this.bonusRewards = null;
    this.callData.init();
    this.resetPlayerInfo();
  }

  // --- seats

  override get selfSeat(): number {
    return super.selfSeat;
  }

  /** Turns the table so that the user sits at the bottom. */
  override set selfSeat(seat: number) {
    super.selfSeat = seat;
    if (seat !== -1) this.seating.turnTo(seat);
  }

  getSelfSeat(): number {
    return this.selfSeat;
  }

  getPlayerInfoBySide(side: number): P | undefined {
    return this.getPlayerInfo(this.getSeatBySide(side));
  }

  getDealerSide(): number {
    return this.getSideBySeat(this.getDealerSeat());
  }

  /** Every seat gets its tiles, the dealer one more. */
  takeDealFromWall(): void {
    this.decreaseLeftTileCount(HAND_SIZE * this.getEenterCnt() + 1);
  }

  // --- rules

  /** The rules of the hand that begins, as numbers joined by commas; an empty one stays as it was. */
  override setRulerInfoEX(text: string): void {
    super.setRulerInfoEX(text);
    text.split(',').forEach((rule, slot) => {
      if (rule.trim() !== '' && !Number.isNaN(Number(rule))) this.rules[slot] = Number(rule);
    });
    this.setDiscardSeconds(this.getRule(RuleSlot.RULE_DISCARDTIME) || DISCARD_SECONDS);
    this.setWaitSeconds(this.getRule(RuleSlot.RULE_WAITTIME) || WAIT_SECONDS);
    this.callData.setFanCapNum(this.getMaxFan());
  }

  /** By the slots of the game's rule text; `unsent` for a rule that the server has never sent. */
  getRule(slot: number, unsent = 0): number {
    return this.rules[slot] ?? unsent;
  }

  /** The highest multiple that a win counts, 0 without a bound. */
  getMaxFan(): number {
    return 0;
  }

  /** A coin match: nobody's score falls below 0. */
  isLandMatch(): boolean {
    const { matchinfo, startMatchinfo } = sdkconst.userMatch;
    return (matchinfo ?? startMatchinfo)?.isZyzMatch() ?? false;
  }

  // --- tiles seen and unseen

  getCurDiscardTileId(): number | undefined {
    return this.getPlayerInfo(this.getCurDiscardSeat())?.getCurDiscardTileId();
  }

  addToVisualTilePool(id: number, count = 1): void {
    this.setOutTileNum(id, Math.min(this.getOutTileNum(id) + count, this.getCopies(id)));
  }

  removeFromVisualTilePool(id: number): void {
    this.setOutTileNum(id, this.getOutTileNum(id) - 1);
  }

  /** Copies that the user has neither seen nor holds. */
  getRemainTileNum(id: number): number {
    const held = this.getSelfPlayerInfo()?.getCurTilesIdCount()[id] ?? 0;
    return Math.max(0, this.getCopies(id) - this.getOutTileNum(id) - held);
  }

  // --- the user's turn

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

  /** Finds the melds that the pending request lets the user make. A game that allows others adds them with `offerSelfMelds`. */
  calculateRequestMeld(): void {
    this.clearSelfMelds();
    const hand = this.getSelfPlayerInfo()?.getHand();
    if (!hand) return;
    const offered = this.getCurDiscardTileId();
    const may = (...actions: number[]) => actions.some(action => this.hasActionPermission(action));
    if (offered !== undefined) {
      if (may(Action.ACTION_TYPE_CHI, Action.ACTION_TYPE_CHITING)) this.offerSelfMelds({ chi: hand.getChiMelds(offered) });
      if (may(Action.ACTION_TYPE_PENG, Action.ACTION_TYPE_PENGTING)) this.offerSelfMelds({ peng: hand.getPengMelds(offered) });
    }
    this.offerSelfMelds({ gang: this.getGangMelds() });
  }

  /** Runs on offer after which the user could declare his hand ready. */
  getSelfChiTingMelds(): Meld[] {
    if (!this.hasActionPermission(Action.ACTION_TYPE_CHITING)) return [];
    return this.getSelfChiMelds().filter(meld => this.mayDeclareAfterRun(meld.getSpecialTileId()));
  }

  getGangMelds(): Meld[] {
    const player = this.getSelfPlayerInfo();
    if (!player || !this.hasActionPermission(Action.ACTION_TYPE_GANG)) return [];
    if (this.hasActionPermission(Action.ACTION_TYPE_DISCARD) || player.mustDiscard()) return this.getOwnKongs(player);
    const offered = this.getCurDiscardTileId();
    return offered === undefined ? [] : [TileGenerator.newGangMeld(offered, KonType.ZHI)];
  }

  protected getOwnKongs(player: P): Meld[] {
    const hand = player.getHand();
    return ownKongOffers(hand, {
      only: player.isCalled() ? (player.getDrawTile()?.id ?? HIDDEN_TILE) : undefined,
      isUsable: tile => !tile.isLai(),
      wilds: hand.getTiles().filter(tile => tile.isLai()).length,
    });
  }

  isPengHouGang(seat: number, id: number): boolean {
    return this.getPlayerInfo(seat)?.isPengHouGang(id) ?? false;
  }

  /** Whether the user may throw this tile of his hand now. */
  mayDiscard(tileId: number): boolean {
    const player = this.getSelfPlayerInfo();
    if (
      !player?.getHand().getTileById(tileId) ||
      this.getSelfTakeOutTile() !== undefined ||
      !this.hasActionPermission(Action.ACTION_TYPE_DISCARD)
    )
      return false;
    if (player.isCalled() && tileId !== player.getDrawTile()?.id) return false;
    const declaring = this.isDeclaringTing() ? this.callData.getCanCallTiles() : [];
    if (declaring.length > 0 && !declaring.includes(tileId)) return false;
    const missingFirst = this.getFirstDiscardFix() && player.hasFixMissingTile();
    return !missingFirst || tileSuit(tileId) === player.getFixMissingColor();
  }

  // --- waiting for a win

  getMyCallData(): MyCallData {
    return this.callData;
  }

  /** Whether to mark the discards that leave the user ready. */
  checkShowTing(): boolean {
    const isFree = !this.hasActionPermission(Action.ACTION_TYPE_WIN) && !this.isResultStage() && !this.isSelfCalled();
    return isFree && this.mayChooseTing();
  }

  /** Whether the user needs a button that shows the waiting tiles. The one that declares shows them, too. */
  needsWaitsButton(): boolean {
    return this.isSelfTing() || (this.checkShowTing() && !this.hasActionPermission(Action.ACTION_TYPE_CALL));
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

  /** The program could win with the user's hand for him. */
  canAutoWin(): boolean {
    return this.traits.offersAutoWin && this.isSelfTing();
  }

  getOthersWinTiles(): ReadonlySet<number> {
    const others = this.playerInfoMap.filter(player => player.seat !== this.selfSeat);
    return new Set(others.flatMap(player => player.getWinInfo().map(win => win.winTileId)));
  }

  isSelfTrust(): boolean {
    return (this.getSelfPlayerInfo()?.getTrustType() ?? OfflineType.UNTRUST) !== OfflineType.UNTRUST;
  }

  /** A draw that wins begins a peek, at a friend-room table and in games that know it. */
  beginPeek(): void {
    if (this.traits.peeks && FdSystem.instance.isFdTable() && this.hasDrawnWin()) this.setMinpaiType(PEEKS);
  }

  /** The tile that the user has just drawn completes his hand. */
  protected hasDrawnWin(): boolean {
    return this.callData.checkCanHu();
  }

  setMinpaiType(type: number): void {
    this.peekType = type;
  }

  getMinpaiType(): number {
    return this.peekType;
  }

  // --- what is special about the user's tiles

  /** What is special about the user's dealt hand. */
  isInitialGoodTile(): GoodStart {
    if (!this.getSelfPlayerInfo()) return [Initial.NO_INITIAL_GOOD_TILE, []];
    const [flags, highlights] = findSets(this.countAvailibleTiles());
    return [this.isSelfTing() || this.checkShowTing() ? flags | Initial.INITIAL_TIANTING : flags, highlights];
  }

  /** What the tile just drawn is good for. */
  checkLuckyDraw(): LuckyDraw {
    return judgeDraw(this);
  }

  /** Copies of the tiles in the user's hand, as far as they count for a good start. */
  countAvailibleTiles(): TileCounts {
    return this.getSelfPlayerInfo()?.getCurTilesIdCount() ?? {};
  }

  isSelfMeldIncludeTile(id: number): boolean {
    const melds = this.getSelfPlayerInfo()?.getHand().getMeldList() ?? [];
    return melds.some(meld => meld.isContainTileId(id));
  }

  // --- exchange and missing suit

  hasExchangedTile(): boolean {
    return this.getGameStatusFlag(MahjongStateDef.STATUS_EXCHANGED_TILE);
  }

  hasFixedMissing(): boolean {
    return this.getGameStatusFlag(MahjongStateDef.STATUS_FIXED_MISSING);
  }

  /** Seconds for the choices before play. */
  getExchangeTime(): number {
    return this.getDiscardSeconds();
  }

  getFixmissTime(): number {
    return this.getDiscardSeconds();
  }

  /** A seat has shown a tile: if the user gave it that tile, one of them is gone. */
  updateExchangeOutAliveTiles(seat: number, id: number): void {
    if (this.getSelfPlayerInfo()?.getExchangeOutSeat() === seat) this.exchange.loseExchangeOutAliveTile(id);
  }

  /** `TILE_COLOR_UNKONWN` while there is none. */
  getSelfFixMissingColor(): number {
    return this.getSelfPlayerInfo()?.getFixMissingColor() ?? MahjongDef.TILE_COLOR_UNKONWN;
  }

  parseExchangeSeat(): void {
    findExchangePartners(this);
  }

  // --- wins

  /** Keeps what views ask about the last win. */
  handleHuAck({ pao_seat, tile, hu_data }: Answers['pbmj.MJHuAck']): void {
    this.outcome.setPaoSeat(pao_seat);
    this.setPaoTileId(tile);
    for (const { seat } of hu_data) this.addWinSeat(seat);
  }

  protected addWinSeat(seat: number): void {
    this.outcome.addToWinSeats(seat);
  }

  isSelfWin(): boolean {
    return this.getWinSeats().includes(this.selfSeat);
  }

  getSelfWinCount(): number {
    return this.getSelfPlayerInfo()?.getWinCount() ?? 0;
  }

  /** Whoever has won goes on playing, and may win again. */
  get winnersPlayOn(): boolean {
    return this.traits.playsOn;
  }

  /** The user has won, and the others go on without him. */
  isSelfThrough(): boolean {
    return !this.winnersPlayOn && this.getSelfWinCount() > 0;
  }

  /** Who may still win in this hand. The first win ends it, unless a game plays on. */
  protected getContenders(): P[] {
    const players = this.playerInfoMap;
    return players.some(player => player.isWin()) ? [] : players.filter(player => !player.isBankrupt());
  }

  /** Nobody goes on, and the hand's result follows. */
  isDecided(): boolean {
    return this.getLeftTileCount() === 0 || this.getContenders().length < 2;
  }

  /** What the win on offer is worth, 0 when it isn't known. */
  getHuTypeInfo(): { huFan: number } {
    const winning = this.getLastPossibleTile();
    const isSelfDrawn = this.hasActionPermission(Action.ACTION_TYPE_DISCARD) && this.getSelfWinCount() === 0;
    const wins = isSelfDrawn ? this.callData.getHuTilesByTingId(winning) : this.callData.getMyHuTiles();
    return { huFan: wins?.find(({ huId }) => huId === winning)?.fan ?? 0 };
  }

  /** Puts a score change into the lists of the seats it concerns. */
  dealFlow(answer: ScoreChangeAnswer): void {
    if (answer.scores.length === this.getEenterCnt()) recordFlows(this, answer);
  }

  /** The user may look at the covered hand of the winner at that side. */
  canViewHandTile(side: number): boolean {
    return this.getPlayerInfoBySide(side)?.canViewHandTile() ?? false;
  }

  // --- what games answer differently

  /** Picture in the corner of a tile in the user's hand: the sign of a suit that has to go. */
  getCornerMark(tile: Tile): string | null {
    const isMissing = !tile.isLai() && tile.getSuit() === this.getSelfFixMissingColor();
    return isMissing && !this.isResultStage() ? 'sign_dingque.png' : null;
  }

  getHunTileId(): number {
    return this.traits.wild;
  }

  isSpecialCardByTileId(id: number): boolean {
    return id !== HIDDEN_TILE && id === this.getHunTileId();
  }

  /** How often a tile exists. */
  getCopies(id: number): number {
    return id === this.traits.wild ? this.traits.wildCopies : 4;
  }

  /** Further tiles for the tile counter. */
  getJipaiqiMoreCard(): readonly number[] {
    return this.traits.countsWild ? [this.traits.wild] : [];
  }

  isShowJipaiqi(): boolean {
    return true;
  }

  get needSwitchResult(): boolean {
    return this.traits.switchesResult;
  }

  getFirstDiscardFix(): boolean {
    return this.traits.throwsMissingSuitFirst;
  }

  shouldResetTingInfoOnHu(): boolean {
    return this.traits.winEndsTing;
  }

  /** The table plays back a recorded hand. */
  isRecordMode(): boolean {
    return false;
  }

  getIsShowSmallTileView(): boolean {
    return true;
  }

  /** No ting marks while a win is on offer. */
  hasWinNoShowTing(): boolean {
    return true;
  }

  /** A win in words, joined by commas. */
  getHuDesc({ hu_types, gen = 0 }: WinWords): string {
    const { fans, rootFans } = this.look;
    const hasRoots = gen > 0 && rootFans !== undefined && !rootFans.some(fan => hu_types.includes(fan));
    return [fans.getHuDesc(hu_types), hasRoots && `${gen}根`].filter(Boolean).join(',');
  }

  /** What a tile that the user waits for is worth to him as things stand; the server tells it for a hand that isn't declared. */
  getWaitMulti(multi: number): number {
    return multi;
  }

  /** Multiple that all others together pay the user for a win on a discard. */
  getPaidMulti(multi: number): number {
    return multi;
  }

  /** What multiplies a win beside its own multiple for one of those who pay. `paoSeat` dealt in, -1 for a self-drawn win. */
  getTimes(_win: HuData, _payer: number, _paoSeat: number): readonly Times[] {
    return [];
  }

  /** Multiple that a seat owes for a win. */
  getOwed(win: HuData, payer: number, paoSeat: number): number {
    return owedFor(win.multi, this.getTimes(win, payer, paoSeat));
  }

  /** The table's rules in words, as far as the cloth shows them. */
  getTableDesc(): string {
    return '';
  }

  /** Which of a seat's wins the result shows: the fan shown so far, or one of the new ones. */
  getResultShowFantype(current: number, huTypes: readonly number[]): number {
    return this.look.fans.getResultShowFantype(current, huTypes);
  }
}

answerFor(MahjongData, 'seating', Seating);
answerFor(MahjongData, 'progress', HandProgress);
answerFor(MahjongData, 'turn', Turn);
answerFor(MahjongData, 'earlyDiscard', EarlyDiscard);
answerFor(MahjongData, 'calling', Calling);
answerFor(MahjongData, 'seen', SeenTiles);
answerFor(MahjongData, 'exchange', Exchange);
answerFor(MahjongData, 'outcome', Outcome);
answerFor(MahjongData, 'dissolution', Dissolution);
