import { closeWindows } from '../../framework/helpers/openWindow';
import { NotifyEvent } from '../../framework/event/NotifyEvent';
import { sdkconst } from '../../framework/sdkconst';
import { currentHonorRoundToken, notifyHonorSettlementScoreEnd } from '../effects/honour/honourRound';
import { MahjongLocalEffectIds } from '../effects/def/MahjongLocalEffectIds';
import { MahjongSoundProxy } from '../effects/MahjongSoundProxy';
import { MahjongDef } from '../model/def/MahjongDef';
import { MahjongEffectDef } from '../model/def/MahjongEffectDef';
import { type ClientRequestPayload, MahjongClientReqDef as Request, MahjongEventDef as Event } from '../model/def/MahjongEventDef';
import type { MahjongEventPayloads } from '../model/def/MahjongEventPayloads';
import { MahjongSoundDef as Sound } from '../model/def/MahjongSoundDef';
import { mahjongReq } from '../model/msg/MahjongReq';
import { tell } from '../model/msg/TableMessages';
import type { MahjongPlayerInfo } from '../model/state/MahjongPlayerInfo';
import type { HuData } from '../model/state/records';
import TileJudge, { eTypeFanXing } from '../model/tiles/TileJudge';
import { MahjongPlayView } from './MahjongPlayView';
import { hold, holdForWin, letGo } from './play/holds';
import { openAtTable } from './play/windows';

const { Action, HoldMsg } = MahjongDef;
type Payload<E extends keyof MahjongEventPayloads> = MahjongEventPayloads[E];

const SELF_DRAWN = -1;
/** Held while the missing suits are shown. */
const HOLD_BIT_UNIVERSAL = 1 << 15;

// all in ms
const MISSING_SUITS_SHOWN = 1200;
const EVERYBODY_KEEPS_HIS_HAND = 1500;
const EXCHANGE_STRIP_DELAY = 1000;
const HANDS_SHOWN = 1300;
const HANDS_SHOWN_AFTER_DRAW = 2000;
const SCORES_SHOWN = 1500;

/** Tables with a tile exchange and a missing suit, where a winner plays on. */
export abstract class BloodFlowPlayView extends MahjongPlayView {
  /** The way a hand was won, and the fan to show of it; none for a plain win. */
  protected abstract winModeOf(win: HuData): number | undefined;
  protected abstract fanOf(win: HuData): number | undefined;
  protected abstract priorityOf(fan: number): number;
  /** Win modes whose effect is shown at the winner, not at the discarder. */
  protected abstract readonly modesAtWinner: readonly number[];
  /** Heard with the fan of a win. */
  protected abstract readonly fanSound: string;
  /** Tells the user that he may keep his good hand. */
  protected announceKeptHand(): void {}
  /** Effect id of a win mode or a fan. */
  protected effectOf(fan: number): number {
    return fan;
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_EXCHANGE_SELECTE, this.onExchangeSelect);
    this.listen(Event.MJE_EXCHANGE_SELECTE_OVER, this.onExchangeSelectOver);
    this.listen(Event.MJE_EXCHANGE_RESULT, this.onExchangeResult);
    this.listen(Event.MJE_VIEW_EXCHANGE_ANIM_END, this.onExchangeAnimEnd);
    this.listen(Event.MJE_VIEW_UNSELECT_EXCHANGE, () => this.mahjongBoard_.own.onUnselectAllExchangeTile());
    this.listen(Event.MJE_FIXMISSING, this.onFixmissingAction);
    this.listen(Event.MJE_FIXMISSING_RESULT, this.onFixmissingResult);
    this.listen(Event.MJE_DISCARD_RESULT, () => this.mahjongBoard_.own.refreshMarks());
    this.listen(Event.GAME_HIGHLIGHT_GOOD_TILE_DZYS, () => this.widgets.effectManager?.playDZYSAnim?.());
  }

  // --- the tile exchange

  private get players(): MahjongPlayerInfo[] {
    return this.table?.playerInfoMap ?? [];
  }

  /** Players who keep their good hand. */
  private warnOfGoodHands(): number {
    const exempt = this.players.filter(player => player.isHaoPaiBuHuan());
    for (const player of exempt) this.widgets.effectManager?.playHaoPaiWarning?.(player.getSide());
    return exempt.length;
  }

  private onExchangeSelect(recovery?: { isRecovery: true }): void {
    const { table } = this;
    const player = table?.getSelfPlayerInfo();
    if (!table || !player) return;
    sdkconst.msgCenter.notify(NotifyEvent.HIDE_FANPAI_LAYER);
    const exempt = this.warnOfGoodHands();
    if (player.isHaoPaiBuHuan() && !recovery) this.announceKeptHand();
    if (!player.isHaoPaiBuHuan() && !player.isExchangeSelectOver() && exempt < 3) openAtTable('exchangeview.prefab');
    this.mahjongBoard_.own.onExchangeSelect();
    if (recovery) {
      for (const { seat } of this.players.filter(other => other.isExchangeSelectOver()))
        tell(Event.MJE_EXCHANGE_SELECTE_OVER, { seat, isRecovery: true });
    }
    this.changeActiveSeat(table.selfSeat, this.getExchangeTime());
  }

  /** Seconds for the choices before play. */
  private getExchangeTime(): number {
    return this.table!.getDiscardSeconds();
  }

  private onExchangeSelectOver({ seat, isRecovery }: Payload<typeof Event.MJE_EXCHANGE_SELECTE_OVER>): void {
    if (seat === this.table?.selfSeat) closeWindows('exchangeview');
    if (!isRecovery) this.mahjongBoard_.onExchangeSelectOver(seat);
  }

  private onExchangeResult(): void {
    const { table, widgets } = this;
    if (!table) return;
    const exempt = this.warnOfGoodHands();
    hold(HoldMsg.HOLD_BIT_EXCHANGE_RESULT);
    widgets.gameInfo?.refreshRemainTileCount();
    if (exempt < 3) {
      closeWindows('exchangeview');
      this.changeActiveSeat(table.selfSeat, 0);
    } else sdkconst.timer.once(EVERYBODY_KEEPS_HIS_HAND, this, () => letGo(HoldMsg.HOLD_BIT_EXCHANGE_RESULT));
    if (widgets.exchangeAnim) return;
    tell(Event.MJE_VIEW_EXCHANGE_ANIM_END);
    letGo(HoldMsg.HOLD_BIT_EXCHANGE_RESULT);
  }

  private onExchangeAnimEnd(): void {
    const player = this.table?.getSelfPlayerInfo();
    if (!player) return;
    this.mahjongBoard_.onExchangeAnimEnd();
    const delay = player.getExchangeCount() > 0 ? EXCHANGE_STRIP_DELAY : 0;
    sdkconst.timer.once(delay, this, () => this.widgets.gameInfo?.addExchangeTile?.());
  }

  // --- the missing suit

  private onFixmissingAction(): void {
    const { table } = this;
    if (!table) return;
    if (!table.getSelfPlayerInfo()?.isFixmissingConfirmed()) openAtTable('fixmissingview.prefab');
    this.changeActiveSeat(table.selfSeat, this.getExchangeTime());
  }

  private onFixmissingResult(): void {
    const { table } = this;
    if (!table) return;
    closeWindows('fixmissingview');
    this.mahjongBoard_.own.onFixmissingResult();
    this.widgets.characterInfo?.setMissingIcon?.();
    this.widgets.characterInfo?.playMissingIconAnimation?.();
    hold(HOLD_BIT_UNIVERSAL);
    sdkconst.timer.once(MISSING_SUITS_SHOWN, this, () => {
      tell(Event.GAME_INITIAL_GOOD_TILE);
      this.checkShowTingSign(true);
      this.checkShowTingBtn();
      const dealer = table.getDealerSeat();
      if (dealer !== table.selfSeat) this.changeActiveSeat(dealer, table.getDiscardSeconds());
      letGo(HOLD_BIT_UNIVERSAL);
    });
  }

  // --- the user's turn

  protected override onServerRequestAction(): void {
    super.onServerRequestAction();
    const { table } = this;
    if (!table || table.getActiveSeat() !== table.selfSeat) return;
    if (!table.isRecordMode()) this.checkShowTingBtn();
    if (table.hasActionPermission(Action.ACTION_TYPE_WIN)) this.widgets.actionPanel?.updateHuButton?.();
  }

  protected override onClientRequestAction(payload: ClientRequestPayload): void {
    const { requestId, tileId, gangId, color } = payload;
    this.mahjongBoard_.own.onClientRequestAction(payload);
    switch (requestId) {
      case Request.MJE_REQ_CHECK_TING:
        if (!payload.noAction && this.isChoosingTing()) this.widgets.actionPanel?.showDiscardOrCancel?.();
        break;
      case Request.MJE_REQ_HU:
        this.answer(requestId, MahjongDef.REQUEST_TYPE_WIN);
        break;
      case Request.MJE_REQ_PASS_ACTION:
        this.answer(requestId, MahjongDef.REQUEST_TYPE_GIVEUP);
        break;
      case Request.MJE_REQ_PENG:
        this.answer(requestId, MahjongDef.REQUEST_TYPE_PENG, tileId ?? this.table?.getCurDiscardTileId());
        break;
      case Request.MJE_REQ_GANG:
        this.answer(requestId, MahjongDef.REQUEST_TYPE_GANG, gangId);
        break;
      case Request.MJE_REQ_CLEAR_TILE_POOL:
        this.mahjongBoard_.clearTileHightlight();
        break;
      case Event.MJE_REQ_EXCHANGE_SELECT:
        this.sendExchange();
        break;
      case Event.MJE_REQ_FIX_MISSING:
        if (color !== undefined) mahjongReq.sendMahjongFixmissing(this.table!.requestid, color);
        break;
      default:
    }
    super.onClientRequestAction(payload);
  }

  /** The user looks through the discards that would leave him ready. */
  private isChoosingTing(): boolean {
    const { table } = this;
    const isOwnTurn = table?.getActiveSeat() === table?.selfSeat && table?.hasActionPermission(Action.ACTION_TYPE_DISCARD) === true;
    return isOwnTurn && !table!.isSelfTing();
  }

  private answer(requestId: string, type: number, tile?: number): void {
    const { table } = this;
    // an offer that has lapsed under the finger
    if (!table?.getActionRequestId()) return;
    mahjongReq.sendMahjongRequest(table.selfSeat, table.getActionRequestId(), type, tile);
    this.onRequestActionEnd(requestId);
  }

  private sendExchange(): void {
    const { table } = this;
    const tiles = table?.getExchangeTileIds() ?? [];
    if (!table || tiles.length !== table.getExchangeCount()) return;
    MahjongSoundProxy.Instance.playEffectByName(Sound.HUANPAIYX);
    mahjongReq.sendMahjongExchangeSelect(table.requestid, tiles);
    closeWindows('exchangeview');
  }

  // --- tiles come and go

  protected override onDrawTile(payload: Payload<typeof Event.MJE_ACTION_DRAWING>): void {
    super.onDrawTile(payload);
    const table = this.table!;
    if (payload.seat === table.selfSeat && table.isNeedUpdateCallInfo() && table.getSelfWinCount() > 0) tell(Event.REFRESH_TINGVIEW);
  }

  protected override onDiscardTile(payload: Payload<typeof Event.MJE_ACTION_DISCARD>): void {
    const table = this.table!;
    const { seat, tileId } = payload;
    // the server has refused the tile that the hand had thrown
    if (tileId < 0) return this.mahjongBoard_.own.initHandTiles();
    super.onDiscardTile(payload);
    tell(Event.REFRESH_TINGVIEW);
    if (seat === table.selfSeat && table.getLeftTileCount() > 0) this.showOneSuitLight();
    this.refreshExchangeStrip(seat);
  }

  /** Once a hand, when the user waits with tiles of one suit. */
  private showOneSuitLight(): void {
    const table = this.table!;
    const hand = table.getSelfPlayerInfo()!.getHand();
    if (table.isShowQYS || !table.isSelfTing() || TileJudge.getCallType(hand) !== eTypeFanXing.eQingyise) return;
    table.isShowQYS = true;
    this.widgets.effectManager?.playQysEffect();
  }

  /** The strip shows which of the tiles that the user gave away are still hidden. */
  private refreshExchangeStrip(seat: number): void {
    if (seat === this.table?.getSelfPlayerInfo()?.getExchangeOutSeat()) this.widgets.gameInfo?.refreshExchangeTile?.();
  }

  protected override onPengTile(payload: Payload<typeof Event.MJE_ACTION_PENG>): void {
    super.onPengTile(payload);
    this.refreshExchangeStrip(payload.seat);
    tell(Event.REFRESH_TINGVIEW);
  }

  protected override onGangTile(payload: Payload<typeof Event.MJE_ACTION_GANG>): void {
    super.onGangTile(payload);
    this.refreshExchangeStrip(payload.seat);
    tell(Event.REFRESH_TINGVIEW);
  }

  // --- wins

  protected override onHuAck(answer: Payload<typeof Event.MJE_ACTION_WIN>): void {
    super.onHuAck(answer);
    const { hu_data: wins, pao_seat: discarder } = answer;
    const release = holdForWin();
    if (wins.some(win => win.seat === this.table!.selfSeat)) tell(Event.SET_SUGGEST_FAN_VIS, false);
    if (wins.length > 1) this.showSeveralWinners(wins, discarder, release);
    else if (wins.length === 1) this.showWinner(wins[0], discarder, release);
    else release();
    this.doCleanHintJob();
    this.mahjongBoard_.doWinTile(answer);
    tell(Event.REFRESH_TINGVIEW);
  }

  private showSeveralWinners(wins: readonly HuData[], discarder: number, onDone: () => void): void {
    MahjongSoundProxy.Instance.playVoiceById(Sound.VOICE_YIPAODUOXIANG);
    this.playEffect(MahjongLocalEffectIds.EF_MODE_YiPaoDuoX, discarder, () => {
      const table = this.table;
      const { effectManager } = this.widgets;
      if (!table || !effectManager) return onDone();
      const items = wins.flatMap(win => {
        const fan = this.fanOf(win);
        if (fan === undefined || !table.getPlayerInfo(win.seat)) return [];
        const side = table.getSideBySeat(win.seat);
        return [{ effectId: this.effectOf(fan), side, priority: this.priorityOf(fan), isSelf: win.seat === table.selfSeat }];
      });
      MahjongSoundProxy.Instance.playEffectByName(this.fanSound);
      effectManager.playMultiWinFanEffects(items, onDone);
    });
  }

  /** First how the hand was won, then what it holds. */
  private showWinner(win: HuData, discarder: number, onDone: () => void): void {
    const mode = this.winModeOf(win);
    const showFan = () => {
      const fan = this.fanOf(win);
      if (fan === undefined || !this.table) return onDone();
      MahjongSoundProxy.Instance.playEffectByName(this.fanSound);
      this.playEffect(this.effectOf(fan), win.seat, onDone);
    };
    MahjongSoundProxy.Instance.playVoiceById(discarder === SELF_DRAWN ? Sound.VOICE_ZIMO : Sound.VOICE_HU);
    if (mode === undefined) return showFan();
    const isAtWinner = discarder === SELF_DRAWN || this.modesAtWinner.includes(mode);
    this.playEffect(this.effectOf(mode), isAtWinner ? win.seat : discarder, showFan);
  }

  // --- the hand is over

  protected override onResult(answer: Payload<typeof Event.MJE_RESULT>): void {
    super.onResult(answer);
    const { table, widgets } = this;
    if (!table) return;
    this.doResultCleanJob();
    hold(HoldMsg.HOLD_BIT_RESULT);
    const hasWinner = this.players.some(player => player.getWinCount() > 0);
    if (!hasWinner) widgets.effectManager?.playEffectBySide(MahjongEffectDef.EFFECT_LIU_JU, MahjongDef.Side.SIDE_UNKNOW);
    this.mahjongBoard_.renderResultTileViews();
    sdkconst.timer.once(hasWinner ? HANDS_SHOWN : HANDS_SHOWN_AFTER_DRAW, this, () => this.showResultView());
  }

  /** What everybody has won or lost floats over his seat. */
  private showResultView(): void {
    const { widgets } = this;
    widgets.resultView?.playResultView();
    for (const player of this.players) widgets.characterInfo?.setScoreBySide(player.getSide(), player.getScore() ?? 0);
    const hand = currentHonorRoundToken();
    sdkconst.timer.once(SCORES_SHOWN, this, () => {
      notifyHonorSettlementScoreEnd(hand);
      widgets.resultView?.hideResultView();
      letGo(HoldMsg.HOLD_BIT_RESULT);
    });
  }

  override doResultCleanJob(): void {
    super.doResultCleanJob();
    if (!this.table?.isResultStage()) return;
    closeWindows('halfLandResult');
    this.widgets.effectManager?.resetEffectManager();
  }

  // --- back at the table

  override refreshView(): void {
    super.refreshView();
    const { table } = this;
    if (!table || !(this.match?.isPlaying || table.isResultDataStage())) return;
    if (table.isExchangeStage()) tell(Event.MJE_EXCHANGE_SELECTE, { isRecovery: true });
    else if (table.isFixmissingStage()) tell(Event.MJE_FIXMISSING, { isRecovery: true });
    else closeWindows('exchangeview', 'fixmissingview');
    tell(Event.REFRESH_RELIVE_PANEL);
    const player = table.getSelfPlayerInfo();
    if (player) tell(Event.SET_SUGGEST_FAN_VIS, !player.isBankruptStage() && !player.isWin() && table.hasOpenDoor());
    if (table.isResultDataStage()) this.resultHideProxy.hide();
  }

  override reset(): void {
    super.reset();
    closeWindows('exchangeview', 'fixmissingview', 'halfLandResult', 'flowView');
    tell(Event.SET_SUGGEST_FAN_VIS, false);
  }

  protected override removeAllDialogView(): void {
    super.removeAllDialogView();
    this.widgets.exchangeAnim?.hideAllTiles();
  }
}
