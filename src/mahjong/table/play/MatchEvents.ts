import { director } from '../../../engine';
import { formatCoins } from '../../../framework/helpers/amounts';
import { closeWindows, openWindow } from '../../../framework/helpers/openWindow';
import { isTournamentMatchType } from '../../../framework/helpers/data';
import { showToast } from '../../../framework/helpers/toast';
import { UIUtil } from '../../../framework/helpers/UIUtil';
import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import type { Answers } from '../../../network/def/answers';
import { EventId } from '../../../network/def/EventDef';
import { GameState } from '../../../services/data/GameData';
import { getStageFormat } from '../../../services/data/StageResult';
import { Standing } from '../../../services/def/Standing';
import { matchAtTable } from '../../../services/data/UserMatch';
import { OwnMatches } from '../../../services/match/OwnMatches';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import { hold, letGo } from './holds';
import { PlayPart } from './PlayPart';
import { openAtTable } from './windows';

const { HOLD_BIT_MATCH_BEGIN } = MahjongDef.HoldMsg;
// in ms
const STAGE_TOAST_DELAY = 2000;
const DIPLOMA_DELAY = 3000;
const READING_CHECK = 500;

type StageOver = Answers['cproto.StageOverAck'];

const STAGE_NAMES: Readonly<Record<string, string | undefined>> = { swiss: '瑞士移位', fix_score: '定局积分', knockout: '打立出局' };

/** What goes on around the hands: the rest between two tables, a tournament's stages, and leaving. */
export class MatchEvents extends PlayPart {
  private toldFormat = '';
  /** Round of the match's last hand, -1 before the first. */
  private begunRound = -1;

  private get match() {
    return matchAtTable();
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(convertMsg2ViewMsg(EventId.REST_ACK), this.onRest);
    this.listen(convertMsg2ViewMsg('cproto.GameOverAck'), this.gameOverAck);
    this.listen(convertMsg2ViewMsg('cproto.StageResultAck'), this.onStageResultAck);
    this.listen(convertMsg2ViewMsg('cproto.StageOverAck'), this.onStageOverAck);
    this.listen(convertMsg2ViewMsg('cproto.StageProgressAck'), ({ state }) => state === 1 && this.tellStage('你本轮轮空'));
    this.listen(convertMsg2ViewMsg('cproto.KnockoutCutoffAck'), () => this.tellStage('比赛已到达截止人数，本局结束以后将确定是否晋级'));
    this.listen(convertMsg2ViewMsg('cproto.GameBeginAck'), this.onGameBeginAck);
    this.listen(convertMsg2ViewMsg('cproto.ExitMatchAck'), () =>
      sdkconst.gameSystemMgr.curGameSystem?.exitToHallFromGame(false, null, false),
    );
    this.listen(EventId.MATCH_CHANGED, this.onMatchChanged);
    this.listen(EventId.START_CLIENT_ACK, this.onStartClientAck);
    this.listen(Event.GAME_LAND_RESULT_OPEN, this.doOnLandResultOpen);
  }

  override onEnable(): void {
    super.onEnable();
    // the hall may have asked for one while the player was on his way here
    closeWindows('tournamentResultNew');
    if (this.match?.tableid === 0) this.onRest();
    this.showStageInfoToast();
  }

  /** What is told of stages at any other table is of a tournament that goes on without the player. */
  private get isTournament(): boolean {
    return this.match !== null && isTournamentMatchType(this.match.matchType);
  }

  private tellStage(text: string): void {
    if (this.isTournament) showToast(text);
  }

  /** The coin match pauses: its result asks whether to go on. Who waits for the next round of a tournament may leave meanwhile. */
  private onRest(): void {
    if (this.isTournament) this.play.widgets.gameInfo?.setVisible(true);
    else this.endWith('landResult.prefab');
  }

  private gameOverAck(): void {
    if (!currentTable() || !this.match?.isWheelMatch()) return;
    this.endWith('wheelResultView.prefab');
  }

  private endWith(result: 'landResult.prefab' | 'wheelResultView.prefab'): void {
    director.inTurn(
      () => this.endTable(),
      () => this.isValid && openWindow(result, undefined, { notUseLoading: true }),
    );
  }

  private endTable(): void {
    const table = currentTable();
    const { matchinfo, startMatchinfo } = sdkconst.userMatch;
    closeWindows('halfLandResult', 'flowView', 'helpPanel');
    if (table) {
      table.gameState = GameState.MatchOver;
      table.setResultStage(true);
    }
    for (const match of [matchinfo, startMatchinfo]) if (match) match.isPlaying = false;
    this.play.showEnd();
  }

  private doOnLandResultOpen(): void {
    this.play.doResultCleanJob();
    UIUtil.hideZuzhuoView();
    this.play.widgets.gameInfo?.setVisible(false);
  }

  /** The next match opens with its own words. */
  private onMatchChanged(): void {
    this.toldFormat = '';
    this.begunRound = -1;
  }

  /** The player was sent to another table. */
  private onStartClientAck(): void {
    closeWindows('promoteResultWaitNew', 'promoteResultWait', 'matchRankView');
    tell(Event.CUSTOM_MATCH_CLEAR);
    if (sdkconst.userMatch.startMatchinfo?.tableid === 0) this.onRest();
    this.play.widgets.gameInfo?.setPlayerCount();
    this.showStageInfoToast();
  }

  // --- a tournament's stages

  private onStageResultAck(answer: Answers['cproto.StageResultAck']): void {
    const stage = sdkconst.userMatch.stageResult?.stage_info ?? answer.stage_info;
    const result = stage?.result ?? 0;
    const format = getStageFormat(stage);
    if (STAGE_NAMES[format] && !this.isTournament) return;
    this.play.widgets.gameInfo?.setPlayerCount();
    const isRanked = format === 'swiss' && result >= Standing.ADVANCES && result <= Standing.OUT;
    const isCut = format === 'knockout' && result !== Standing.NEXT_TABLE;
    if (result === Standing.BYE) showToast('你本轮轮空');
    if (isRanked || isCut) {
      this.play.reset();
      // the way out stays open while others play
      this.play.widgets.gameInfo?.setVisible(true);
      // an open one follows the news by itself: opened again it would lie over the ranking that is read
      if (!sdkconst.uiManager.getUIDataByName('promoteResultWaitNew.prefab')) UIUtil.showPromoteResultNewView({ statge_result: answer });
    } else if (result === Standing.PENDING) showToast('待定，请稍等......');
    else if (result === Standing.OUT && !STAGE_NAMES[format]) openWindow('landResult.prefab', undefined, { notUseLoading: true });
    else if (result !== Standing.ENDED && result !== Standing.BYE) {
      showToast('组桌中, 请稍等......');
      if (result === Standing.NEXT_TABLE) sdkconst.timer.once(STAGE_TOAST_DELAY, this, this.tellHand);
    }
  }

  /** What the last hand has changed for a player who goes on to the next table of the round. */
  private tellHand(): void {
    const gain = currentTable()?.getSelfPlayerInfo()?.getnCurScore();
    const stage = sdkconst.userMatch.stageResult?.stage_info;
    if (gain === undefined || !stage) return;
    const change = gain === 0 ? '打平' : `${gain > 0 ? '赢' : '输'}了${formatCoins(Math.abs(gain))}分`;
    showToast(`上一局${change}${stage.rank ? `，目前第${stage.rank}名` : ''}`);
  }

  private onStageOverAck({ data }: { data: { ack: StageOver } }): void {
    if (this.isTournament) sdkconst.timer.once(DIPLOMA_DELAY, this, this.showDiploma, [data.ack, this.match!.matchId]);
    else this.tellPlace(data.ack);
  }

  /** The diploma would lie over the hand, and its way out would lead away from the table. */
  private tellPlace(diploma: StageOver): void {
    const { name, rank } = diploma;
    sdkconst.userMatch.putDiplomaAway(diploma);
    showToast(`您报名的${name || '比赛'}已经结束${rank > 0 ? `，您是第${rank}名` : ''}`);
  }

  /** The diploma names no match. While the player's own goes on, it is that of another one, which has ended without him. */
  private goesOn(matchId: number): boolean {
    const result = sdkconst.userMatch.stageResult?.stage_info.result;
    return result !== Standing.OUT && result !== Standing.ENDED && OwnMatches.instance.isIn(matchId);
  }

  /** It closes all other windows: who reads the ranking may finish first. He may also have gone to the table of another match. */
  private showDiploma(result: StageOver, matchId: number): void {
    const isReading = sdkconst.uiManager.hasInView('matchRankView.prefab');
    if (this.match?.matchId !== matchId || this.goesOn(matchId)) this.tellPlace(result);
    else if (isReading) sdkconst.timer.once(READING_CHECK, this, this.showDiploma, [result, matchId]);
    else {
      // the diploma takes the place of the last round's news, but those that a slow line still brings would come over it
      if (!sdkconst.uiManager.hasInView('promoteResultWaitNew.prefab')) closeWindows('promoteResultWaitNew');
      UIUtil.showTournamentResultNewView({ result });
    }
  }

  private onGameBeginAck(): void {
    const { match } = this;
    const round = sdkconst.userMatch.stageResult?.stage_info.round ?? 0;
    if (this.isTournament && round !== this.begunRound) openWindow('matchBeginView.prefab');
    else if (match?.isZyzMatch() && this.begunRound < 0) this.openMatch();
    this.begunRound = round;
    const format = getStageFormat(sdkconst.userMatch.stageResult?.stage_info);
    if (!match || !this.isTournament || (format !== 'fix_score' && format !== 'knockout')) return;
    // in a knockout the server says which hand it is, and how high the base has become
    const text = format === 'knockout' ? match.desn : `第${match.curGameCount}局， 共${match.gameCount}局`;
    this.toastAfterOpening(text);
  }

  /** The tiles are dealt when the opening words stand. */
  private openMatch(): void {
    hold(HOLD_BIT_MATCH_BEGIN);
    openAtTable('matchBegin.prefab', { callback: () => letGo(HOLD_BIT_MATCH_BEGIN) });
  }

  /** Tells once how a stage is played. Who waits for his next table hears it there. */
  private showStageInfoToast(): void {
    const stage = sdkconst.userMatch.stageResult?.stage_info;
    const format = getStageFormat(stage);
    const name = STAGE_NAMES[format];
    if (!stage || !name || format === this.toldFormat || !this.isTournament || this.match?.tableid === 0) return;
    this.toldFormat = format;
    const text = `第${stage.round + 1}轮，共${stage.rounds.length}轮，${name}`;
    this.toastAfterOpening(text);
  }

  /** The words that open a round are left alone. */
  private toastAfterOpening(text: string | undefined, delay = STAGE_TOAST_DELAY): void {
    const tell = () => {
      if (sdkconst.uiManager.getUIDataByName('matchBeginView.prefab')) this.toastAfterOpening(text, READING_CHECK);
      else showToast(text);
    };
    sdkconst.timer.once(delay, this, tell, null, false);
  }
}
