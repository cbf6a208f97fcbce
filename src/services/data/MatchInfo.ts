import { GameType, GameUtil, MatchType } from '../def/GameDef';
import { type GamePlayer, rankOfSeat } from './GamePlayer';

/** One match and the table the player was given in it. */
export class MatchInfo {
  matchId = 0;
  /** Table id of the start answer. */
  productId = 0;
  tounrneyId = -1;
  matchName = '';
  scoreBase = 0;
  selfSeat = -1;
  zoonid = -1;
  finishCVWin = 0;
  winStreakCount = 0;
  topCvCaleRule = 0;
  playerInfoMap = new Map<number, GamePlayer>();
  matchStartTime = 0;
  /** Server that runs the match. */
  server_id = '';
  /** A hand is being played. */
  isPlaying = false;
  ticket: unknown;
  /** Game and match kind as the server names them. */
  gameTypeString: string | undefined;
  matchTypeString: string | undefined;
  /** 0 while no table is assigned. */
  tableid: number | undefined;
  gameCount: number | undefined;
  curGameCount: number | undefined;
  playerCount: number | undefined;
  property: string | undefined;
  /** User id of the friend room's host. */
  creator: string | undefined;
  /** The friend room's rules in words, joined by commas. */
  desn: string | undefined;
  fdproperty: Record<string, number> | undefined;

  /** Show the table-matching view before the table is entered. */
  _showZuZhuoFirst = false;
  /** Keep the table-matching view open. */
  _keepZuZhuo = false;
  /** The table scene shows the rest view and doesn't ask to enter. */
  _skipEnterReq = false;

  private taxText = '';
  private rules: string[] = [];
  private ruleText = '';

  /** Service fee of the table, as shown. */
  get tax(): string {
    return this.taxText;
  }

  set tax(value: string | number | null | undefined) {
    this.taxText = value == null ? '' : String(value);
  }

  get gameType(): GameType {
    return this.gameTypeString === undefined ? GameType.UNKNOWN : GameUtil.GameTypeString2Type(this.gameTypeString);
  }

  get matchType(): MatchType {
    return this.matchTypeString === undefined ? MatchType.UNKNOWN : GameUtil.MathTypeString2Type(this.matchTypeString);
  }

  get ruleConfigs(): readonly string[] {
    return this.rules;
  }

  get propertyEx(): string {
    return this.ruleText;
  }

  setRuleConfigs(text: string): void {
    this.ruleText = text;
    this.rules = text.split(',');
  }

  isFdTableMatch(): boolean {
    return this.matchType === MatchType.FDTABLE;
  }

  isZyzMatch(): boolean {
    return this.matchType === MatchType.ISLAND;
  }

  isWheelMatch(): boolean {
    return this.matchType === MatchType.WHEEL;
  }

  setPlayerInfo(seat: number, player: GamePlayer): void {
    this.playerInfoMap.set(seat, player);
  }

  getPlayerInfo(seat: number): GamePlayer | undefined {
    return this.playerInfoMap.get(seat);
  }

  getSelfPlayerInfo(): GamePlayer | undefined {
    return this.getPlayerInfo(this.selfSeat);
  }

  getPlayerCount(): number {
    return this.playerInfoMap.size;
  }

  clearPlayer(): void {
    this.playerInfoMap.clear();
  }

  resetPlayerInfo(): void {
    for (const player of this.playerInfoMap.values()) player.reset();
  }

  getPlayerRankBySeat(seat: number): number {
    return rankOfSeat([...this.playerInfoMap.values()], seat);
  }
}
