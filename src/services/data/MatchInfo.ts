import { GameType, GameUtil, MatchType } from '../def/GameDef';

/** One match and the table the player was given in it. */
export class MatchInfo {
  matchId = 0;
  /** Table id of the start answer. */
  productId = 0;
  tounrneyId = -1;
  matchName = '';
  scoreBase = 0;
  selfSeat = -1;
  /** Server that runs the match. */
  server_id = '';
  /** A hand is being played. */
  isPlaying = false;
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

  isFdTableMatch(): boolean {
    return this.matchType === MatchType.FDTABLE;
  }

  isZyzMatch(): boolean {
    return this.matchType === MatchType.ISLAND;
  }

  /** A coin match without a table: the player has yet to go on to one. */
  get isResting(): boolean {
    return this.isZyzMatch() && this.tableid === 0;
  }

  isWheelMatch(): boolean {
    return this.matchType === MatchType.WHEEL;
  }
}
