import { openWindow, untilOpen } from '../../framework/helpers/openWindow';
import { director } from '../../engine';
import { noteTimeInGame } from '../../framework/helpers/timeInGame';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { Statistic } from '../../framework/log/Statistic';
import { sdkconst } from '../../framework/sdkconst';
import { EventId } from '../../network/def/EventDef';
import type { Answer } from '../../network/def/MsgEnvelope';
import type { GameType } from '../../services/def/GameDef';
import { BaseGameSystem, type EnterGameParams, type OpenPrefabFunc } from '../../services/system/BaseGameSystem';
import { AIDiscardMgr } from './AIDiscardMgr';
import { MahjongUIEvent } from './def/MahjongUIEvent';
import type { GameLook } from './games/GameLook';
import { ProjectDef } from './games/ProjectDef';
import type { MahjongAckDao } from './msg/MahjongAckDao';
import { MahjongBaseMsgController } from './msg/MahjongBaseMsgController';
import { type TableMessage, type TableMessages, tell } from './msg/TableMessages';
import type { MahjongData } from './state/MahjongData';
import type { MahjongPlayerInfo } from './state/MahjongPlayerInfo';
import { TileGenerator } from './tiles/TileGenerator';
import { chooseVoice } from './voices';

/** Lies over a new table until all players have come. */
export const FORMING_VIEW = 'zuZhuo.prefab';

const HALL = 'hallScene.prefab';

/** One game at the table. Everything that differs by more than a value stands in the classes that it names. */
export interface MahjongGame<D extends MahjongData = MahjongData, Dao extends MahjongAckDao<D> = MahjongAckDao<D>> {
  readonly type: GameType;
  readonly scene: string;
  readonly look: GameLook;
  readonly table: new (matchId: number, gameType: GameType) => D;
  readonly player: new () => MahjongPlayerInfo;
  /** What the server's answers mean at this game's table, and who applies them. */
  readonly messages: TableMessages<D, Dao>;
  readonly ackDao: Dao;
  /** Windows that the first moments of a hand need. */
  readonly windows?: readonly string[];
}

/** Owns a mahjong table from entering to leaving and tells its views what has happened. Each game has a single instance. */
export class MahjongSystem<D extends MahjongData = MahjongData, Dao extends MahjongAckDao<D> = MahjongAckDao<D>> extends BaseGameSystem {
  declare gameData: D | null;
  declare msgController: MahjongBaseMsgController<D, Dao> | null;
  private isLeaving = false;

  constructor(readonly game: MahjongGame<D, Dao>) {
    super();
  }

  createGameData(matchId: number, gameType: GameType): D {
    const table = new this.game.table(matchId, gameType);
    table.look = this.game.look;
    return table;
  }

  createPlayerInfo(): MahjongPlayerInfo {
    return new this.game.player();
  }

  override getDepsPrefabs(): string[] {
    return [...super.getDepsPrefabs(), ...(this.game.windows ?? []).filter(name => sdkconst.assetManager.has(name))];
  }

  override getTableFiles(): string[] {
    return [this.game.scene, ...super.getTableFiles(), FORMING_VIEW, 'matchBegin.prefab'];
  }

  override enterGame(params: EnterGameParams): void {
    super.enterGame(params);
    this.isLeaving = false;
    Statistic.record('mahjong_enterGame');
    noteTimeInGame(true);
    chooseVoice();
    TileGenerator.setTemplate(ProjectDef.getTile(params.gameType));
    this.msgController = new MahjongBaseMsgController(this.game.messages, this.game.ackDao);
    this.msgController.init();
    AIDiscardMgr.Instance.init();
    director.on('show', this._onSwitchFront, this);
    this.openTableScene(this.game.scene);
  }

  /** The table is closed for good. */
  override ExitGame(): void {
    super.ExitGame();
    // another table was quicker than the hall, which would close it
    if (sdkconst.uiManager.getWaitAsyncUnitByName(HALL)) sdkconst.uiManager.hideByName(HALL);
    sdkconst.timer.clear(this, this.openHall);
    director.off('show', this._onSwitchFront, this);
    AIDiscardMgr.Instance.stopAutoDiscard();
  }

  /** A scene that is still on its way would open without a table, and nothing would lead away from it. */
  override clear(): void {
    super.clear();
    if (this.isSceneComing) sdkconst.uiManager.hideByName(this.game.scene);
  }

  private get isSceneComing(): boolean {
    return sdkconst.uiManager.getWaitAsyncUnitByName(this.game.scene) !== null;
  }

  /** Opens the hall, which closes the table's scene. Without a function of the caller's the hall shows the game's matches. */
  override exitToHallFromGame(isFdTable = false, openPrefabFunc: OpenPrefabFunc = null, flag = true): void {
    // a question of the table may still stand over the login scene, from which only a sign-in leads to the hall
    if (this.isLeaving || sdkconst.networkMgr.isLoginScene()) return;
    this.isLeaving = true;
    super.exitToHallFromGame(isFdTable, openPrefabFunc, flag);
    noteTimeInGame(false);
    // there is no scene yet that would do it when it closes
    if (this.isSceneComing) {
      this.ExitGame();
      this.clear();
      sdkconst.msgCenter.notify(EventId.TABLE_GIVEN_UP);
    }
    const toMatches = !openPrefabFunc && !isFdTable;
    if (toMatches) tell(MahjongUIEvent.EVENT_ENTER_MATCHVIEW, { value: true });
    tell(MahjongUIEvent.EVENT_FROM_GAME);
    this.openHall(toMatches ? () => UIUtil.showProductView(this.game.type) : openPrefabFunc);
  }

  /** The table goes on without the player, and nothing else leads away from it. */
  private openHall(next: OpenPrefabFunc): void {
    openWindow(HALL, next ? { openPrefabFunc: next } : undefined, { finishCb: untilOpen(this, this.openHall, next) });
  }

  override handleMsg(name: string, answer: Answer): void {
    const message = this.game.messages[name as keyof TableMessages] as TableMessage<Answer, D, Dao> | undefined;
    if (this.gameData) message?.tell?.(answer, this.gameData);
  }

  /** What piled up in the background is applied at once; the views then rebuild themselves. */
  override _onSwitchFront(): void {
    if (this.gameData) sdkconst.msgQueue.msgProcessForStack();
  }
}
