import { director } from '../../engine';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { ZorvUtil } from '../../framework/helpers/ZorvUtil';
import { Statistic } from '../../framework/log/Statistic';
import { sdkconst } from '../../framework/sdkconst';
import { time } from '../../framework/timer/ZorvTime';
import { ZORV_COMMON_UI } from '../../framework/ui/UIEnum';
import { StorageUtil } from '../../framework/utils/StorageUtil';
import type { Answers } from '../../network/def/answers';
import type { Answer } from '../../network/def/MsgEnvelope';
import type { GameType } from '../../services/def/GameDef';
import { BaseGameSystem, type EnterGameParams, type OpenPrefabFunc } from '../../services/system/BaseGameSystem';
import { AIDiscardMgr } from './AIDiscardMgr';
import { type DiscardPayload, MahjongEventDef as Event } from './def/MahjongEventDef';
import { MahjongMsgDef } from './def/MahjongMsgDef';
import { MahjongUIEvent } from './def/MahjongUIEvent';
import { ProjectDef } from './games/ProjectDef';
import type { MahjongBaseMsgController } from './msg/MahjongBaseMsgController';
import type { MahjongReq } from './msg/MahjongReq';
import type { MahjongData } from './state/MahjongData';
import { TileGenerator } from './tiles/TileGenerator';

/** Time at which the player entered his table; 0 in the hall. */
const TIME_IN_GAME = 'match_gaming_now_time';

const tell = (event: string, payload?: unknown) => sdkconst.msgCenter.notify(event, payload);

/** What a kind of answer means to the views. */
type Announcements<D> = { readonly [N in keyof Answers]?: (answer: Answers[N], data: D) => void };

const ANNOUNCEMENTS: Announcements<MahjongData> = {
  'pbmj.MJGameStartAck'(_, data) {
    tell(Event.MJE_GAME_BEGIN);
    if (data.hasConfirmDealer()) tell(Event.MJE_INIT_DEALER);
  },
  'pbmj.MJOpenDoorAck': ({ tiles }) => tell(Event.MJE_TIDY_TILES, { tiles }),
  'pbmj.MJDrawAck': ({ seat, tile }) => tell(Event.MJE_ACTION_DRAWING, { seat, tileId: tile }),
  'pbmj.MJDiscardAck'({ seat, tile }, data) {
    const payload: DiscardPayload = { seat, tileId: tile, takenOutTileId: data.getAnsweredTakeOutTile(seat) };
    tell(Event.MJE_ACTION_DISCARD, payload);
  },
  'pbmj.MJChowAck': ({ seat, ting }) => tell(Event.MJE_ACTION_CHI, { seat, ting }),
  'pbmj.MJPonAck': ({ seat, from, tile, ting }) => tell(Event.MJE_ACTION_PENG, { seat, discardSeat: from, tileid: tile, ting }),
  'pbmj.MJKonAck': ({ seat, tile, kon_type }) => tell(Event.MJE_ACTION_GANG, { seat, tileid: tile, gangType: kon_type }),
  'pbmj.MJTingAck': ({ seat, tile }) => tell(Event.MJE_ACTION_TING, { seat, tileId: tile }),
  'pbmj.MJHuAck': answer => tell(Event.MJE_ACTION_WIN, answer),
  'pbmj.MJRequestAck': () => tell(Event.MJE_SERVER_REQUEST_ACTION),
  'pbmj.MJScoreChangeAck'(answer) {
    tell(Event.MJE_SCORE_CHANGE, answer);
    tell(Event.MJE_PLAYER_REFRESH_SCORE);
  },
  'pbbase.TrustAck': ({ seat, trust }, data) => tell(Event.MJE_TRUST_PLAY, { userId: data.getPlayerInfo(seat)?.userId, trust }),
  'pbmj.MJResultAck': answer => tell(Event.MJE_RESULT, answer),
  'pbbase.BankruptAck': answer => tell(Event.MJE_BANKRUPT_RESULT, answer),
  'pbmj.MJCallDataAck': () => tell(Event.MJE_CALLDATA_NOTIFY),
  'pbmj.MJRcmdFanAck': () => tell(Event.REFRESH_SUGGEST_FAN),

  'pbmj.MJSwapTilesAck': () => tell(Event.MJE_EXCHANGE_SELECTE),
  'pbmj.MJSwapFinishAck': ({ seat }) => tell(Event.MJE_EXCHANGE_SELECTE_OVER, { seat }),
  'pbmj.MJSwapTilesResultAck': ({ swap_type }) => tell(Event.MJE_EXCHANGE_RESULT, { exchangetype: swap_type }),
  'pbmj.MJDingQueAck': () => tell(Event.MJE_FIXMISSING),
  'pbmj.MJDingQueResultAck': () => tell(Event.MJE_FIXMISSING_RESULT),
};

/** Owns a mahjong table from entering to leaving and tells its views what has happened. Each game has a single instance. */
export abstract class MahjongSystem<D extends MahjongData = MahjongData> extends BaseGameSystem {
  declare gameData: D | null;
  declare msgController: MahjongBaseMsgController<D> | null;
  protected abstract readonly gameType: GameType;
  protected abstract readonly scenePrefab: string;
  private isLeaving = false;

  abstract override createGameData(matchId: number, gameType: GameType): D;

  protected abstract newMsgController(): MahjongBaseMsgController<D>;

  override enterGame(params: EnterGameParams): void {
    super.enterGame(params);
    this.isLeaving = false;
    Statistic.record('mahjong_enterGame');
    if (ZorvUtil.isSingUp) UIUtil.showZuzhuoView();
    ZorvUtil.isSingUp = false;
    UIUtil.setSex();
    UIUtil.setSoundDialect();
    TileGenerator.setTemplate(ProjectDef.getTile(params.gameType));
    this.coverCommonUIMap_[ZORV_COMMON_UI.UI_MatchBegin] = true;
    this.msgController = this.newMsgController();
    this.msgController.init(this.msgType, this);
    this.startSchedule();
    AIDiscardMgr.Instance.init();
    StorageUtil.setLocalData(TIME_IN_GAME, time.getCurrentMillis());
    director.on('show', this._onSwitchFront, this);
    this.openTableScene(this.scenePrefab);
  }

  /** The table is closed for good. */
  override ExitGame(): void {
    super.ExitGame();
    director.off('show', this._onSwitchFront, this);
    AIDiscardMgr.Instance.stopAutoDiscard();
    StorageUtil.setLocalData(TIME_IN_GAME, 0);
  }

  /** Opens the hall, which closes the table's scene. Without a function of the caller's the hall shows the game's matches. */
  override exitToHallFromGame(isFdTable = false, openPrefabFunc: OpenPrefabFunc = null, flag = true): void {
    if (this.isLeaving) return;
    this.isLeaving = true;
    super.exitToHallFromGame(isFdTable, openPrefabFunc, flag);
    const toMatches = !openPrefabFunc && !isFdTable;
    if (toMatches) tell(MahjongUIEvent.EVENT_ENTER_MATCHVIEW, { value: true });
    tell(MahjongUIEvent.EVENT_FROM_GAME);
    const next = toMatches ? () => UIUtil.showProductView(this.gameType) : openPrefabFunc;
    sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_HallScene, { data: next && { openPrefabFunc: next } });
  }

  override handleMsg(name: string, answer: Answer): void {
    const announce = ANNOUNCEMENTS[name as keyof Answers] as ((answer: Answer, data: MahjongData) => void) | undefined;
    if (this.gameData) announce?.(answer, this.gameData);
    if (name === MahjongMsgDef.QEL_MAHJONG_MESSAGE_ACK) tell(Event.MJE_MESSAGE_NOTIFY, answer.messagetype);
  }

  getMahjongReq(): MahjongReq | null {
    return this.msgController?.getGameReq() ?? null;
  }

  /** What piled up in the background is applied at once; the views then rebuild themselves. */
  override _onSwitchFront(): void {
    if (this.gameData) sdkconst.msgQueue.msgProcessForStack();
  }
}
