import type { Node } from '../../../engine';
import { closeWindows } from '../../../framework/helpers/openWindow';
import { Statistic } from '../../../framework/log/Statistic';
import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import type { MahjongData } from '../../model/state/MahjongData';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEffectDef } from '../../model/def/MahjongEffectDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { FLOWER_PIG } from '../../model/def/TableNumbers';
import type { ScoreChangeAnswer } from '../../model/state/records';
import type { SeatWidget } from '../widgets';
import { hold, letGo, pauseDelayResumeMsg } from './holds';
import { PlayPart } from './PlayPart';
import { openAtTable } from './windows';

const { HOLD_BIT_NOT_READY, HOLD_BIT_SCORE_CHANGE } = MahjongDef.HoldMsg;
const SIDES = [0, 1, 2, 3];
/** Seconds for which the players who pay are pointed out. */
const NOT_READY_SHOWN = 1.6;
/** What took the last coins is seen before the window covers it, in ms. */
const LOSS_SEEN = 1800;
/** Press on the cloth until the tile counter opens, in ms. */
const TILE_COUNTER_DELAY = 500;

/** Money at the table: what flies to whom, what the seats show, and who has none left. */
export class Scores extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_SCORE_CHANGE, this.onScoreChange);
    this.listen(Event.MJE_PLAYER_REFRESH_SCORE, this.refreshPlayerScore);
    this.listen(Event.MJE_BANKRUPT_RESULT, this.onBankrupt);
    this.listen(Event.MJE_SHOW_TOTAL_SCORE, this.onShowTotalScore);
    this.listen(Event.GAME_JIPAIQI_STATE, this.onJipaiqiState);
    this.listen(Event.UPDATE_HEAD, () => this.forSeats(seat => seat.refreshAvatar()));
    this.listen(convertMsg2ViewMsg('cproto.HisEndAck'), this.refreshPlayerScore);
  }

  // --- changes

  private onScoreChange(answer: ScoreChangeAnswer): void {
    this.showNotReady(answer, () => this.doScoreAction(answer.scores));
  }

  /** At a hand's end players pay who aren't ready; that is told first. */
  private showNotReady({ score_reason, scores }: ScoreChangeAnswer, next: () => void): void {
    const table = currentTable();
    const { effectManager } = this.play.widgets;
    if (!table || !effectManager || score_reason !== MahjongDef.FLOW_TYPE_CHAJIAO) return next();
    const payers = table.playerInfoMap.filter(
      player =>
        scores[player.seat] < 0 &&
        !player.isWin() &&
        !player.isBankrupt() &&
        player.getFlows().some(flow => flow.score_reason === MahjongDef.FLOW_TYPE_CHAJIAO && flow.score < 0),
    );
    if (payers.length === 0) return next();
    for (const player of payers) {
      const isPig = player.getFanType() === FLOWER_PIG;
      effectManager.playEffectBySide(isPig ? FLOWER_PIG : MahjongEffectDef.EFFECT_WEITING, player.getSide());
    }
    const hand = table.progress;
    // the player may have been away, and see the hand's result by now, or the next hand
    const isDue = () => currentTable()?.progress === hand && !hand.isResultDataStage();
    pauseDelayResumeMsg(HOLD_BIT_NOT_READY, NOT_READY_SHOWN, () => isDue() && next(), this);
  }

  /** `scores` by seat. */
  private doScoreAction(scores: readonly number[]): void {
    const { scoreAction } = this.play.widgets;
    const bySide = this.bySide(seat => scores[seat] ?? 0);
    if (!scoreAction || bySide.every(score => score === 0)) return;
    scoreAction.node.active = true;
    scoreAction.addScoreLabel(bySide);
    hold(HOLD_BIT_SCORE_CHANGE);
    scoreAction.startAction(() => letGo(HOLD_BIT_SCORE_CHANGE));
  }

  private bySide(scoreOf: (seat: number) => number): number[] {
    const table = currentTable()!;
    return SIDES.map(side => {
      const seat = table.getSeatBySide(side);
      return seat === -1 ? 0 : Number(scoreOf(seat)) || 0;
    });
  }

  private refreshPlayerScore(): void {
    const table = currentTable();
    this.forSeats((seat, side) => {
      const score = table?.getPlayerInfoBySide(side)?.getScore();
      if (score !== undefined) seat.setScore(score);
    });
    for (const side of SIDES) if (!this.isOut(side)) this.stamp(side).active = false;
  }

  private forSeats(act: (seat: SeatWidget, side: number) => void): void {
    for (const side of SIDES) {
      const seat = this.play.widgets.characterInfo?.characterInfoMap_[side];
      if (seat) act(seat, side);
    }
  }

  // --- no coins left

  private onBankrupt({ seat }: { seat: number }): void {
    this.refreshBankRuptState(LOSS_SEEN);
    const table = currentTable();
    if (table && seat === table.selfSeat && this.playsOnWithoutUser(table)) this.recordBankruptcy(table);
  }

  /** The user has lost his last coins. Where nobody plays on, the hand's own result tells it. */
  private playsOnWithoutUser(table: MahjongData): boolean {
    return !table.isResultStage() && !table.isDecided() && table.getSelfPlayerInfo()?.isBankruptStage() === true;
  }

  private isOut(side: number): boolean {
    return currentTable()?.getPlayerInfoBySide(side)?.isBankruptStage() ?? false;
  }

  private stamp(side: number): Node {
    return this.node.getChildByName('bankrupt')!.getChildByName(String(side))!;
  }

  /** Stamps the players who are out. The user may go on at another table, and is told so after `delay` ms. */
  refreshBankRuptState(delay = 0): void {
    const table = currentTable();
    for (const side of SIDES) this.stamp(side).active = this.isOut(side);
    if (!table || !this.playsOnWithoutUser(table)) return;
    sdkconst.timer.clear(this, this.tellBroke);
    if (table.isLandMatch() && delay > 0) sdkconst.timer.once(delay, this, this.tellBroke);
    else if (table.isLandMatch()) this.tellBroke();
    this.play.widgets.tingInfoLayer?.reset();
    closeWindows('helpPanel', 'trustView', 'flowView');
  }

  private recordBankruptcy(table: MahjongData): void {
    const player = table.getSelfPlayerInfo()!;
    const lost = (player.getScore() ?? 0) - player.getInitScore();
    Statistic.record('pochan_fuhuo_end', table.productId, undefined, 0, `${table.matchId}`, lost / 100);
  }

  /** An open window is left alone: opened again, it would cover the shop that he has gone to from it. */
  private tellBroke(): void {
    const table = currentTable();
    const isTold = sdkconst.uiManager.getUIDataByName('halfLandResult.prefab') !== null;
    if (table && !isTold && this.playsOnWithoutUser(table)) openAtTable('halfLandResult.prefab', { broke: true });
  }

  hideBankRupt(): void {
    sdkconst.timer.clear(this, this.tellBroke);
    for (const side of SIDES) this.stamp(side).active = false;
  }

  // --- a finger on the cloth

  /** Everybody's total, while the finger stays. */
  private onShowTotalScore({ show }: { show: boolean }): void {
    const table = currentTable();
    const match = sdkconst.userMatch.matchinfo;
    if (!table?.isResultStage() || !table.isResultDataStage() || !match?.isZyzMatch() || match.isPlaying) return;
    const result = sdkconst.uiManager.getNodeByName('landResult.prefab');
    // it stays active, and with it the touch that hides it
    if (result) result.opacity = show ? 0 : 255;
    const { scoreAction } = this.play.widgets;
    if (!scoreAction) return;
    scoreAction.reset();
    scoreAction.node.active = show;
    if (show) scoreAction.showTotals(this.bySide(seat => table.getPlayerInfo(seat)?.getnCurScore() ?? 0));
  }

  private onJipaiqiState(isPressed: boolean): void {
    const table = currentTable();
    sdkconst.timer.clear(this, this.openTileCounter);
    if (table?.isResultStage()) {
      if (table.needSwitchResult) this.play.resultHideProxy.switchResult(isPressed);
      return;
    }
    if (!isPressed) return closeWindows('jipaiqiView');
    this.play.widgets.characterInfo?.clean();
    if (table?.isShowJipaiqi()) sdkconst.timer.once(TILE_COUNTER_DELAY, this, this.openTileCounter);
  }

  private openTileCounter(): void {
    if (!currentTable()?.isResultStage()) openAtTable('jipaiqiView.prefab');
  }
}
