import { director } from '../../engine';
import { closeWindows } from '../../framework/helpers/openWindow';
import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseComponent, Living } from '../../framework/ui/BaseView';
import { StorageUtil } from '../../framework/utils/StorageUtil';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId } from '../../network/def/EventDef';
import type { MatchInfo } from '../../services/data/MatchInfo';
import { MsgProcessForStackFinish } from '../../services/queue/MsgQueue';
import { currentMatch } from '../../services/data/UserMatch';
import { currentTable } from '../model/currentTable';
import { MahjongLocalEffectIds } from '../effects/def/MahjongLocalEffectIds';
import { MahjongSoundProxy } from '../effects/MahjongSoundProxy';
import { MahjongDef } from '../model/def/MahjongDef';
import { MahjongEffectDef } from '../model/def/MahjongEffectDef';
import {
  type DiscardPayload,
  type DiscardRequestPayload,
  MahjongClientReqDef as Request,
  MahjongEventDef as Event,
  MahjongHintDef,
} from '../model/def/MahjongEventDef';
import type { MahjongEventPayloads } from '../model/def/MahjongEventPayloads';
import { MahjongSoundDef as Sound } from '../model/def/MahjongSoundDef';
import { MahjongStorageKey } from '../model/def/MahjongStorageKey';
import { mahjongReq } from '../model/msg/MahjongReq';
import { tell } from '../model/msg/TableMessages';
import type { MahjongData } from '../model/state/MahjongData';
import type { TableSetup } from './TableSetup';
import { MahjongBord } from './MahjongBord';
import { FriendTable } from './play/FriendTable';
import { hold, letGo, pauseScores, resumeScores } from './play/holds';
import { Emotes } from './play/Emotes';
import { Honour } from './play/Honour';
import { MatchEvents } from './play/MatchEvents';
import type { PlayPart } from './play/PlayPart';
import { ReadyMarks } from './play/ReadyMarks';
import { Replies } from './play/Replies';
import { ResultHideProxy } from './play/ResultHideProxy';
import { Scores } from './play/Scores';
import { playsHimself, Trust } from './play/Trust';
import { openAtTable } from './play/windows';
import { TileViewGenerator } from './tiles/TileViewGenerator';
import { type ExtraWidget, PLACES, type TableWidget, type TableWidgets } from './widgets';

const { Action, GangType, HoldMsg } = MahjongDef;
const { SIDE_BOTTOM, SIDE_UNKNOW } = MahjongDef.Side;
type Payload<E extends keyof MahjongEventPayloads> = MahjongEventPayloads[E];

/** The clock shows so much when nobody says how long. */
const DEFAULT_SECONDS = 8;
/** The user's own melds wait until his tap has been seen, in ms. */
const OWN_MELD_DELAY = 160;
/** So long it takes to say what tile was thrown, in ms. */
const TILE_NAMED = 450;
/** How long a player looks at an empty table before he gets the menu, in ms. */
const MENU_DELAY = 10_000;

/**
 * Leads a table: hears what has happened and has the board and the widgets show it. It keeps no state of its own; whatever it
 * decides it reads from the table's state. Its parts do what not every table needs, and what goes on beside the tiles.
 */
export class MahjongPlayView extends BaseComponent {
  /** What the game has of its own. */
  game!: TableSetup;
  /** What this table has, by its place. */
  widgets: Partial<TableWidgets> = {};
  /** The game's widgets that only hear events. */
  private extras: ExtraWidget[] = [];
  private parts_: PlayPart[] = [];
  mahjongBoard_!: MahjongBord;
  readonly resultHideProxy = new ResultHideProxy();
  private scores: Scores | null = null;
  /** The last claim was one with ting. */
  private hasSaidTing = false;

  private get table(): MahjongData | null {
    return currentTable();
  }

  /** The match being played, else the one that the player was sent to. */
  private get match(): MatchInfo | null {
    return currentMatch();
  }

  // --- life

  override onInit(): void {
    for (const place of PLACES) {
      const widget = this.node.findChild(place)?.getComponent(Living);
      if (widget) (this.widgets as Record<string, unknown>)[place] = widget;
    }
    const extras = this.node.getChildByName('extras')!.children;
    this.extras = extras.map(extra => extra.getComponent(Living) as unknown as ExtraWidget);
    const { board = MahjongBord, ownHand, otherHand } = this.game;
    this.mahjongBoard_ = this.node.getChildByName('mahjongBord')!.addComponent(board);
    this.mahjongBoard_.onInit(ownHand, otherHand);
    for (const widget of this.allWidgets) widget.onInit?.();
    const { tableClock, gameInfo, tableBackground } = this.widgets;
    tableClock?.setOnCountDownListener({ onCountDownTimeOut: side => this.onCountDownTimeOut(side) });
    if (tableBackground) gameInfo?.setTableBackground(tableBackground);
    for (const view of this.mahjongBoard_.handViews_) this.resultHideProxy.push(view.discardProxy_);
    this.resultHideProxy.setNode(tableBackground?.getRemainNode());
  }

  /** With its parts it is complete. */
  addParts(): void {
    this.scores = this.addComponent(Scores, { play: this });
    this.parts_ = [Trust, Emotes, MatchEvents, Honour, Replies, ReadyMarks, FriendTable, ...this.game.parts].map(part =>
      this.addComponent(part, { play: this }),
    );
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_GAME_BEGIN, this.onGameBegin);
    this.listen(Event.MJE_INIT_DEALER, this.onInitDealer);
    this.listen(Event.MJE_TIDY_TILES, this.onTidyTiles);
    this.listen(Event.MJE_ACTION_DRAWING, this.onDrawTile);
    this.listen(Event.MJE_ACTION_DISCARD, this.onDiscardTile);
    this.listen(Event.MJE_ACTION_CHI, this.onChiTile);
    this.listen(Event.MJE_ACTION_PENG, this.onPengTile);
    this.listen(Event.MJE_ACTION_GANG, this.onGangTile);
    this.listen(Event.MJE_ACTION_TING, this.onTingTile);
    this.listen(Event.MJE_ACTION_WIN, this.refreshSeenTiles);
    this.listen(Event.MJE_SERVER_REQUEST_ACTION, () => this.onServerRequestAction());
    this.listen(Event.GAME_REQUEST_DISCARD, this.onRequestDiscardTile);
    this.listen(Event.REQUEST_ACTION_END, this.onRequestActionEnd);
    this.listen(Event.MJE_CALLDATA_NOTIFY, this.checkShowTingBtn);
    this.listen(Event.GAME_HINT_MSG, this.dealMessage);
    this.listen(Event.GAME_DEAL_MELD_OPERATION, offer => this.mahjongBoard_.own.markMeld(offer?.tiles ?? []));
    this.listen(Event.GAME_CLEAN_HINT, () => this.mahjongBoard_.own.markMeld([]));
    this.listen(Event.END_GAME_DOUBLECLICK_TIP, this.tellOfSingleTaps);
    this.listen(Event.GAME_TINGPAITIP_STATE, this.tellOfHolding);
    this.listen(Event.REFRESH_PLAYVIEW, this.onRefreshPlayView);
    this.listen(Event.REFRESH_MAHJONG_TILE, () => TileViewGenerator.updateFace());
    this.listen(Event.MJE_UPDATE_TABLE_BACKGROUND, () => this.widgets.tableBackground?.updateTableBackground());
    this.listen(Event.CLAEN_PLAYERCARD_NOTIFY, () => this.widgets.characterInfo?.clean());
    this.listen(Event.CUSTOM_MATCH_CLEAR, () => this.reset());
    this.listen(convertMsg2ViewMsg(EventId.HISTORY_END_ACK), this.onRecover);
    this.listen(MsgProcessForStackFinish, this.onRecover);
    // the player goes on from the result of a hand
    this.listen([EventId.CONTINUE_ACK, ApiMsgEnum.SignupAck].map(convertMsg2ViewMsg), this.awaitDeal);
  }

  override removeEvent(): void {
    super.removeEvent();
    sdkconst.timer.clearAll(this);
  }

  override onDisable(): void {
    super.onDisable();
    this.reset();
    sdkconst.timer.clearAll(this);
  }

  /** An empty table. Whatever was held or paused goes on. */
  override reset(): void {
    resumeScores();
    this.hasSaidTing = false;
    const { widgets } = this;
    for (const widget of this.allWidgets) widget.reset();
    if (widgets.tableClock) widgets.tableClock.node.active = false;
    widgets.gameInfo?.setVisible(false);
    this.awaitDeal();
    widgets.effectManager?.resetEffectManager();
    widgets.tableBackground?.clearRemainTiles();
    widgets.tableBackground?.updateIsHu(false);
    this.mahjongBoard_.reset();
    this.scores?.hideBankRupt();
    this.removeAllDialogView();
    closeWindows('halfLandResult', 'flowView');
  }

  /** The menu comes with the deal. Where none follows it comes by itself, since an empty table has no other way out. */
  private awaitDeal(): void {
    sdkconst.timer.once(MENU_DELAY, this, this.showMenu);
  }

  private showMenu(): void {
    // the result of a coin match has a way out of its own
    if (!sdkconst.uiManager.hasInView('landResult.prefab')) this.widgets.gameInfo?.setVisible(true);
  }

  private get allWidgets(): TableWidget[] {
    return [...Object.values(this.widgets), ...this.extras];
  }

  /** Shows the table as its state has it. */
  refreshView(): void {
    this.reset();
    this.showBoard();
    this.showRest();
  }

  /** The match pauses or is over. A table that shows the end of its hand already isn't built anew, which spares a slow device a long frame. */
  showEnd(): void {
    const isShown = this.isInUse && this.mahjongBoard_.own.tileViewList_.length > 0;
    if (!isShown) return this.refreshView();
    this.doResultCleanJob();
    this.resultHideProxy.hide();
  }

  /** Shows a new hand over several frames, while the table's messages wait. */
  showNewHand(): void {
    hold(HoldMsg.HOLD_BIT_GAME_START);
    director.inTurn(
      () => this.reset(),
      () => this.isValid && this.showBoard(),
      () => this.isValid && this.showRest(),
      () => letGo(HoldMsg.HOLD_BIT_GAME_START),
    );
  }

  /** The table has something to show: a hand that is played, or the end of one. */
  private get isInUse(): boolean {
    return this.table?.isResultDataStage() || this.match?.isPlaying || false;
  }

  private showBoard(): void {
    if (!this.table || !this.isInUse) return;
    this.widgets.tableBackground?.updateTableBackground();
    this.initTableClockData();
    this.mahjongBoard_.initData();
  }

  /** What lies around the tiles. */
  private showRest(): void {
    const { table, match, widgets, isInUse } = this;
    if (!table) return;
    if (isInUse) {
      this.initCharacterData();
      if (table.isSelfCalled() && table.getWinSeats().length === 0 && !table.isResultStage()) {
        widgets.tingInfoLayer?.refreshTingInfo();
        this.checkShowTingBtn();
      }
      this.scores?.refreshBankRuptState();
      this.initRequestActionBtn();
    }
    if (table.isResultStage()) this.doResultCleanJob();
    this.refreshRemainTileCount();
    if (match?.isPlaying) closeWindows('landResult', 'promoteResultWait');
    if (isInUse) for (const each of [...this.parts_, ...this.extras]) each.refresh?.();
  }

  private onRecover(): void {
    this.refreshView();
    if (this.match?.isPlaying) this.showInfo();
    // between two hands it is the only way out; the result of a coin match has one of its own
    else if (!this.table?.isLandMatch()) this.widgets.gameInfo?.setVisible(true);
  }

  private onRefreshPlayView(isFaceOnly: boolean): void {
    if (isFaceOnly) this.widgets.tableBackground?.updateTableBackground();
    else this.refreshView();
  }

  // --- seats, clock and info bar

  private initTableClockData(): void {
    const { table, widgets } = this;
    if (!widgets.tableClock || !table) return;
    widgets.tableClock.node.active = table.hasConfirmDealer();
    widgets.tableClock.setWindEast(table.getSideBySeat(table.getWindEast()));
  }

  private initCharacterData(): void {
    const { table, match } = this;
    const { characterInfo } = this.widgets;
    if (!match || !table || !characterInfo) return;
    characterInfo.initData();
    characterInfo.refreshDealer();
    // at a coin table nobody's coins are known before the hand begins
    characterInfo.setCharacterIsVisible(table.hasGameBegin() || !table.isLandMatch());
  }

  private refreshRemainTileCount(): void {
    this.widgets.gameInfo?.refreshRemainTileCount();
  }

  private showInfo(): void {
    const { gameInfo, tableBackground } = this.widgets;
    gameInfo?.refreshGameInfoView();
    tableBackground?.setRank();
    gameInfo?.setVisible(true);
    gameInfo?.setPlayerCount();
    gameInfo?.refreshRemainTileCount();
  }

  /** Whose turn it is, and for how long. */
  changeActiveSeat(seat: number, seconds: number): void {
    const { table, widgets } = this;
    if (!table || table.isRecordMode()) return;
    const side = table.getSideBySeat(seat);
    if (side === SIDE_UNKNOW) return;
    const { tableClock } = widgets;
    tableClock?.setCurrentSide(side);
    // the server waits a little longer than it says
    tableClock?.setClockStartCount(seconds > 0 ? Math.max(seconds - 1, 1) : DEFAULT_SECONDS);
    tableClock?.startCount();
    widgets.characterInfo?.refresDiscardSide(side);
    if (seat !== table.selfSeat && playsHimself() && !table.isSelfCalled()) widgets.tingInfoLayer?.showTingBtn(table.isSelfTing());
  }

  /** Seconds left for the pending request. */
  private getWaitSeconds(): number {
    const table = this.table!;
    const mayDiscard = table.hasActionPermission(Action.ACTION_TYPE_DISCARD);
    return this.secondsLeft(mayDiscard ? table.getDiscardSeconds() + table.getExtraWaitSeconds() : table.getWaitSeconds());
  }

  /** What is left of the seconds that the server gives for what it asks now; while it waits longer than it says, the last one. */
  secondsLeft(limit: number): number {
    const { handTime } = this.table!;
    const left = Math.ceil(limit - (handTime.now() - this.table!.getRequestStartTime()) / 1000);
    return Math.min(Math.max(left, 1), limit);
  }

  private onCountDownTimeOut(side: number): void {
    if (side !== SIDE_BOTTOM || !this.table) return;
    for (const part of this.parts_) part.timeIsOver();
  }

  // --- a hand begins

  private onGameBegin(): void {
    letGo(HoldMsg.HOLD_BIT_SCORE_CHANGE);
    resumeScores();
    this.initCharacterData();
    this.refreshRemainTileCount();
    closeWindows('landResult');
    sdkconst.bankruptGift?.resetRound();
    this.resultHideProxy.begin();
    this.widgets.scoreAction?.reset();
    this.table!.isShowQYS = false;
  }

  private onInitDealer(): void {
    this.initTableClockData();
    this.widgets.characterInfo?.setCharacterIsVisible(true);
    this.widgets.characterInfo?.refreshDealer();
  }

  /** The tiles come to the table. */
  private onTidyTiles({ tiles }: Payload<typeof Event.MJE_TIDY_TILES>): void {
    const table = this.table!;
    closeWindows('promoteResultWaitNew');
    hold(HoldMsg.HOLD_BIT_GAME_START);
    this.mahjongBoard_.deal(tiles, () => {
      letGo(HoldMsg.HOLD_BIT_GAME_START);
      if (table.isResultStage()) return;
      this.showInfo();
      const dealer = table.getDealerSeat();
      if (dealer !== table.selfSeat) this.changeActiveSeat(dealer, table.getDiscardSeconds());
    });
  }

  // --- tiles come and go

  private onDrawTile({ seat, tileId }: Payload<typeof Event.MJE_ACTION_DRAWING>): void {
    const table = this.table!;
    this.doCleanHintJob();
    this.mahjongBoard_.doDrawTile(seat, tileId);
    this.refreshRemainTileCount();
    this.changeActiveSeat(seat, table.getDiscardSeconds());
    if (!table.isNeedUpdateCallInfo()) return;
    if (table.isSelfCalled()) this.widgets.tingInfoLayer?.refreshTingInfo();
    if (seat === table.selfSeat && table.getSelfWinCount() > 0) tell(Event.REFRESH_TINGVIEW);
  }

  private onDiscardTile({ seat, tileId, takenOutTileId }: DiscardPayload): void {
    const table = this.table!;
    // the server has refused the tile that the hand had thrown
    if (tileId < 0) return this.mahjongBoard_.own.initHandTiles();
    const isSelf = seat === table.selfSeat;
    const isShown = isSelf && takenOutTileId === tileId;
    if (!isShown) this.playDiscardSounds(tileId);
    if (isSelf) {
      this.doCleanHintJob();
      this.doCleanOperationJob();
      this.widgets.tableClock?.setIsPlayWarning(false);
      this.mahjongBoard_.clearTileHightlight();
      if (takenOutTileId === undefined) this.mahjongBoard_.doDiscard(seat, tileId, true);
      else {
        if (!isShown) this.mahjongBoard_.own.initHandTiles();
        // it has lain there since he threw it, and is the newest only now
        this.mahjongBoard_.markNewest();
      }
    } else this.mahjongBoard_.doDiscard(seat, tileId, true);
    this.refreshSeenTiles();
    tell(Event.MJE_DISCARD_RESULT);
    tell(Event.REFRESH_TINGVIEW);
  }

  private playDiscardSounds(tileId: number): void {
    MahjongSoundProxy.Instance.playTileVoice(tileId);
    MahjongSoundProxy.Instance.playEffectByName(Sound.GAME_DISCARD);
  }

  private onChiTile({ seat, ting }: Payload<typeof Event.MJE_ACTION_CHI>): void {
    if (!ting) MahjongSoundProxy.Instance.playVoiceById(Sound.VOICE_CHI);
    this.claimTile(seat, ting, ting ? MahjongLocalEffectIds.EF_OP_ChiTing : MahjongEffectDef.EFFECT_CHI);
  }

  private onPengTile({ seat, ting }: Payload<typeof Event.MJE_ACTION_PENG>): void {
    if (!ting) {
      MahjongSoundProxy.Instance.playEffectByName(Sound.Effect_Peng);
      MahjongSoundProxy.Instance.playVoiceById(Sound.VOICE_PENG);
    }
    this.claimTile(seat, ting, ting ? MahjongLocalEffectIds.EF_OP_PengTing : MahjongEffectDef.EFFECT_PENG);
  }

  private claimTile(seat: number, ting: boolean, effect: number): void {
    const table = this.table!;
    this.hasSaidTing = ting;
    this.doCleanHintJob();
    if (seat !== table.selfSeat) this.changeActiveSeat(seat, table.getDiscardSeconds());
    const showScores = pauseScores();
    this.mahjongBoard_.doMeld(seat);
    this.playEffect(effect, seat, showScores);
    this.refreshSeenTiles();
    tell(Event.REFRESH_TINGVIEW);
  }

  private onGangTile({ seat, gangType }: Payload<typeof Event.MJE_ACTION_GANG>): void {
    const table = this.table!;
    this.doCleanHintJob();
    if (seat !== table.selfSeat) this.changeActiveSeat(seat, table.getDiscardSeconds());
    hold(HoldMsg.HOLD_BIT_GANG_TILE);
    this.soon(seat, () => {
      this.mahjongBoard_.doMeld(seat);
      const isConcealed = gangType === GangType.GANG_TYPE_AN;
      const voice = isConcealed ? Sound.VOICE_ANGANG : gangType === GangType.GANG_TYPE_BU ? Sound.VOICE_BUGANG : Sound.VOICE_GANG;
      MahjongSoundProxy.Instance.playEffectByName(isConcealed ? Sound.Effect_AnGang : Sound.Effect_Gang);
      MahjongSoundProxy.Instance.playVoiceById(voice);
      const effect = isConcealed ? MahjongEffectDef.EFFECT_ANGANG : MahjongEffectDef.EFFECT_GANG;
      this.playEffect(effect, seat, () => letGo(HoldMsg.HOLD_BIT_GANG_TILE));
    });
    this.refreshSeenTiles();
    if (table.isSelfCalled() && table.isNeedUpdateCallInfo()) this.widgets.tingInfoLayer?.refreshTingInfo();
    tell(Event.REFRESH_TINGVIEW);
  }

  /** A discard that declares its seat ready. Whoever said so with the claim before it doesn't say it again. */
  private onTingTile({ seat, tileId }: Payload<typeof Event.MJE_ACTION_TING>): void {
    const { hasSaidTing } = this;
    this.hasSaidTing = false;
    this.onDiscardTile({ seat, tileId, takenOutTileId: this.table!.getAnsweredTakeOutTile(seat) });
    if (seat === this.table!.selfSeat) {
      // his tile lies there since he has thrown it
      this.mahjongBoard_.own.refreshDiscards();
      this.checkShowTingBtn();
    }
    if (hasSaidTing) return;
    hold(HoldMsg.HOLD_BIT_CALL_TILE);
    sdkconst.timer.once(TILE_NAMED, this, () => {
      MahjongSoundProxy.Instance.playVoiceById(Sound.VOICE_TING);
      this.playEffect(MahjongEffectDef.EFFECT_TING, seat, () => letGo(HoldMsg.HOLD_BIT_CALL_TILE));
    });
  }

  /** At once for the others, a moment later for the user. */
  private soon(seat: number, act: () => void): void {
    if (seat === this.table!.selfSeat) sdkconst.timer.once(OWN_MELD_DELAY, this, act);
    else act();
  }

  /** Without effects on this table its end comes at once. */
  playEffect(effect: number, seat: number, onDone: () => void): void {
    const { effectManager } = this.widgets;
    if (effectManager) effectManager.playEffectBySide(effect, this.table!.getSideBySeat(seat), onDone);
    else onDone();
  }

  private refreshSeenTiles(): void {
    if (this.table!.isSelfCalled()) tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_REFRESH_VISUAL_TILE_POOL });
  }

  // --- what the user is asked

  private onServerRequestAction(): void {
    const { table, widgets } = this;
    // while he peeks at his draw he is asked nothing
    if (!table || table.selfSeat === -1 || table.getActiveSeat() !== table.selfSeat || table.getMinpaiType() !== 0) return;
    this.mahjongBoard_.own.takeBack();
    const mayDiscard = table.hasActionPermission(Action.ACTION_TYPE_DISCARD);
    const isFirstTurn = table.getDealerSeat() === table.selfSeat && table.getAllOutTileNum() === 0;
    const [goodStart, highlights] = table.isInitialGoodTile();
    const isOpening = isFirstTurn && mayDiscard && !table.isResultStage();
    if (isOpening && goodStart === MahjongDef.Initial.NO_INITIAL_GOOD_TILE)
      tell(Event.GAME_HINT_MSG, { hintType: MahjongHintDef.HINT_TYPE_BANKER });
    if (table.getSelfWinCount() === 0 || table.hasActionPermission(Action.ACTION_TYPE_GANG)) closeWindows('helpPanel');
    widgets.tingInfoLayer?.showTingBtn(false);
    tell(Event.GAME_JIPAIQI_STATE, false);
    if (table.getActionRequestId()) widgets.actionPanel?.showCurServerActionButton();
    // the server has taken its offer back, or the table is shown anew after his answer
    else this.doCleanHintJob();
    closeWindows('MahjongButtonTools', 'GameSettingView', 'friendinfoview');
    this.changeActiveSeat(table.selfSeat, this.getWaitSeconds());
    this.mahjongBoard_.own.ting.cancelCheckTing();
    this.checkShowTingSign();
    if (!table.isRecordMode()) this.checkShowTingBtn();
    const mayWin = table.hasActionPermission(Action.ACTION_TYPE_WIN);
    if (isOpening && !mayWin) {
      this.mahjongBoard_.own.showGoodStart(highlights.map(({ tileId }) => tileId));
      if (goodStart & MahjongDef.Initial.INITIAL_DZYS) MahjongSoundProxy.Instance.playVoiceByName(Sound.DUZHANYISE);
    }
    if (mayDiscard) this.mahjongBoard_.own.throwEarly();
  }

  /** What the user was asked before the table was rebuilt, and whose turn it is. */
  private initRequestActionBtn(): void {
    const table = this.table!;
    this.onServerRequestAction();
    const seat = table.getActiveSeat();
    if (seat !== -1 && seat !== table.selfSeat) this.changeActiveSeat(seat, table.getDiscardSeconds());
  }

  /** The user throws a tile: it leaves his hand in the same frame, before the server has agreed. */
  private onRequestDiscardTile(payload: DiscardRequestPayload | undefined): void {
    const { table } = this;
    const { own } = this.mahjongBoard_;
    const tileId = payload?.tileId ?? own.getSelectedTileId() ?? own.ting.chosenTileId;
    if (!table || tileId === undefined) return;
    const [offerId, type] = [table.getActionRequestId(), table.getDiscardType()];
    if (!table.takeOutTile(tileId)) return this.mahjongBoard_.own.initHandTiles();
    mahjongReq.sendMahjongRequest(table.selfSeat, offerId, type, tileId);
    this.playDiscardSounds(tileId);
    this.mahjongBoard_.doDiscard(table.selfSeat, tileId, true);
    this.onRequestActionEnd(Request.MJE_REQ_DISCARD);
  }

  /** The request has been answered. A claim keeps its hint until it is made. */
  onRequestActionEnd(requestId: string | number): void {
    const claims: readonly (string | number)[] = [
      Request.MJE_REQ_CHI,
      Request.MJE_REQ_PENG,
      Request.MJE_REQ_CHITING,
      Request.MJE_REQ_PENGTNG,
    ];
    this.doCleanHintJob(claims.includes(requestId));
    this.doCleanOperationJob();
    this.widgets.tableClock?.setIsPlayWarning(false);
    this.table?.resetRequest();
  }

  doCleanHintJob(keepsHint = false): void {
    this.widgets.actionPanel?.resetPanel();
    closeWindows('dealerview');
    if (!keepsHint) tell(Event.GAME_CLEAN_HINT);
  }

  private doCleanOperationJob(): void {
    this.mahjongBoard_.own.ting.onCleanOperation();
    tell(Event.GAME_CLEAN_OPERATION);
  }

  /** Marks the discards that leave the user ready. A winner sees them only when `isForced`. */
  checkShowTingSign(isForced = false): void {
    const { table } = this;
    if (!table || !playsHimself()) return;
    const mayWin = table.hasActionPermission(Action.ACTION_TYPE_WIN);
    this.mahjongBoard_.own.ting.showTingSign(!mayWin && table.checkShowTing() && (isForced || table.getSelfWinCount() === 0));
  }

  checkShowTingBtn(): void {
    if (this.table && playsHimself()) this.widgets.tingInfoLayer?.showTingBtn(this.table.needsWaitsButton());
  }

  private dealMessage({ hintType }: Payload<typeof Event.GAME_HINT_MSG>): void {
    if (hintType === MahjongHintDef.HINT_TYPE_BANKER) openAtTable('dealerview.prefab');
    if (hintType === MahjongHintDef.HINT_TYPE_GUOSHOUHU) showToast('刚放过胡，摸牌后才能再胡');
    if (hintType === MahjongHintDef.HINT_TYPE_GUOSHOUPENG) showToast('刚放过碰，摸牌后才能再碰');
  }

  /** Once, to a player who has thrown a tile by two taps. */
  private tellOfSingleTaps(): void {
    StorageUtil.setLocalData(MahjongStorageKey.ChangeDoubleClickTips, MahjongStorageKey.ValueOpen);
    showToast('想点一下就出牌？\n到右上角菜单的设置里\n关掉双击出牌');
  }

  /** Once, to a player whose first tap throws a tile, when there is something to look at. */
  private tellOfHolding(): void {
    if (StorageUtil.getLocalData(MahjongStorageKey.HoldTips)) return;
    StorageUtil.setLocalData(MahjongStorageKey.HoldTips, MahjongStorageKey.ValueOpen);
    showToast('长按牌查看听牌');
  }

  // --- the hand is over

  /** Only the table and its result stay. */
  doResultCleanJob(): void {
    if (!this.table?.isResultStage()) return;
    this.removeAllDialogView();
    this.widgets.tableClock?.cancel();
    this.mahjongBoard_.own.takeBack();
    this.mahjongBoard_.own.setHandTouchEnable(false);
    closeWindows('halfLandResult');
    this.widgets.effectManager?.resetEffectManager();
  }

  private removeAllDialogView(): void {
    this.doCleanHintJob();
    this.doCleanOperationJob();
    this.widgets.tingInfoLayer?.reset();
    this.widgets.characterInfo?.clean();
    closeWindows('GameSettingView', 'MahjongButtonTools', 'friendinfoview', 'helpPanel', 'jipaiqiView', 'trustView');
    closeWindows('exchangeview', 'fixmissingview');
    this.widgets.exchangeAnim?.hideAllTiles();
  }
}
