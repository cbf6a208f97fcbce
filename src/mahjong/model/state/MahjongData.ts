import type { Answers } from '../../../network/def/answers';
import { MahjongDef } from '../def/MahjongDef';
import { HIDDEN_TILE } from '../tiles/Tile';
import { ExchangeData } from './ExchangeData';
import { type MahjongPlayerInfo, NOT_READY, NOT_WON } from './MahjongPlayerInfo';
import type { HuData, ScoreChangeAnswer } from './records';
import { flowsOf } from './scoreFlows';

type DissolveAnswer = Answers['cproto.GameDissolveAck'];

const newOutcome = () => ({
  winSeats: [] as number[],
  /** Seat that dealt in at the last win, -1 for a self-drawn one. */
  paoSeat: -1,
  winTile: 0,
  /** A win whose discard this client hasn't seen yet. */
  expectedDiscard: null as { seat: number; tileId: number } | null,
  isDrawn: false,
  suggestedFans: [] as number[],
  dissolveInfo: null as DissolveAnswer | null,
});

/** The state of a mahjong table. Each game has a class of its own, which answers the hooks at the end its own way. */
export class MahjongData<P extends MahjongPlayerInfo = MahjongPlayerInfo> extends ExchangeData<P> {
  /** A tap on the table switches between hand and result once the hand is over. */
  needSwitchResult = false;
  /** The user's own result is on show while the others play on. */
  isHeadWin = false;
  private outcome = newOutcome();

  override initData(): void {
    super.initData();
    this.outcome = newOutcome();
    this.isHeadWin = false;
  }

  // --- wins

  /** Keeps what views ask about the last win. */
  handleHuAck({ pao_seat, tile, hu_data }: Answers['pbmj.MJHuAck']): void {
    this.outcome.paoSeat = pao_seat;
    this.outcome.winTile = tile;
    for (const { seat } of hu_data) this.addWinSeat(seat);
  }

  protected addWinSeat(seat: number): void {
    if (!this.outcome.winSeats.includes(seat)) this.outcome.winSeats.push(seat);
  }

  /** Seats that have won in this hand, in order. */
  getWinSeats(): readonly number[] {
    return this.outcome.winSeats;
  }

  isSelfWin(): boolean {
    return this.outcome.winSeats.includes(this.selfSeat);
  }

  getSelfWinCount(): number {
    return this.getSelfPlayerInfo()?.getWinCount() ?? 0;
  }

  getPaoSeat(): number {
    return this.outcome.paoSeat;
  }

  getPaoTileId(): number {
    return this.outcome.winTile;
  }

  setPaoTileId(id: number): void {
    this.outcome.winTile = id;
  }

  /** The winning discard will come after its win; it must not stay in the river. */
  expectWonDiscard(seat: number, tileId: number): void {
    this.outcome.expectedDiscard = { seat, tileId };
  }

  /** Whether this discard has been won already. One win takes one tile. */
  takeExpectedDiscard(seat: number, tileId: number): boolean {
    const { expectedDiscard } = this.outcome;
    this.outcome.expectedDiscard = null;
    return expectedDiscard?.seat === seat && expectedDiscard.tileId === tileId;
  }

  /** Nobody won. */
  get liuju(): boolean {
    return this.outcome.isDrawn;
  }

  set liuju(isDrawn: boolean) {
    this.outcome.isDrawn = isDrawn;
  }

  /** Puts a score change into the lists of the seats it concerns. */
  dealFlow(answer: ScoreChangeAnswer): void {
    if (answer.scores.length !== this.getEenterCnt()) return;
    for (const player of this.playerInfoMap) {
      for (const flow of flowsOf(player.seat, answer, seat => this.getSideBySeat(seat))) {
        player.addFlow(flow);
        const isWin = flow.score_reason === MahjongDef.FLOW_TYPE_HU && flow.score > 0;
        if (isWin && flow.hu_info) player.setFanType(this.getResultShowFantype(player.getFanType(), flow.hu_info.hu_types));
        else if (flow.score_reason === MahjongDef.FLOW_TYPE_CHAJIAO && flow.score < 0 && player.getFanType() === NOT_WON)
          player.setFanType(NOT_READY);
      }
    }
  }

  /** Fans worth aiming for. */
  get suggestFan(): readonly number[] {
    return this.outcome.suggestedFans;
  }

  set suggestFan(fans: readonly number[]) {
    this.outcome.suggestedFans = [...fans];
  }

  // --- closing a friend room

  override setDissolveInfo(answer: DissolveAnswer | null): void {
    this.outcome.dissolveInfo = answer;
  }

  override clearDissolve(): void {
    this.setDissolveInfo(null);
  }

  /** The running vote. */
  get dissolveInfo(): DissolveAnswer | null {
    return this.outcome.dissolveInfo;
  }

  /** Seat that asked for the vote, -1 without one. */
  get initiateDissovleSeat(): number {
    return this.outcome.dissolveInfo?.seat ?? -1;
  }

  /** Somebody has agreed. */
  get dissolveState(): boolean {
    return Object.values(this.outcome.dissolveInfo?.agreed ?? {}).some(agrees => agrees);
  }

  // --- what games answer differently

  /** Highest fan that counts, 0 for none. */
  getMaxFan(): number {
    return 0;
  }

  /** A win in words. */
  getHuDesc(_win: HuData): string {
    return '';
  }

  /** The table's rules in words, as far as the cloth shows them. */
  getTableDesc(): string {
    return '';
  }

  /** Which of a seat's wins the result shows: the fan shown so far, or one of the new ones. */
  getResultShowFantype(current: number, _huTypes: readonly number[]): number {
    return current;
  }

  isSpecialCardByTileId(id: number): boolean {
    return id !== HIDDEN_TILE && id === this.getHunTileId();
  }

  /** The user may look at the covered hand of the winner at that side. */
  canViewHandTile(side: number): boolean {
    return this.getPlayerInfoBySide(side)?.canViewHandTile() ?? false;
  }

  isSelfMeldIncludeTile(id: number): boolean {
    return (
      this.getSelfPlayerInfo()
        ?.getHand()
        .getMeldList()
        .some(meld => meld.isContainTileId(id)) ?? false
    );
  }
}
