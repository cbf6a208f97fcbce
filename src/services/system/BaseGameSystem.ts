import { sdkconst } from '../../framework/sdkconst';
import type { Answer } from '../../network/def/MsgEnvelope';
import type { GameData } from '../data/GameData';
import type { GamePlayer } from '../data/GamePlayer';
import type { GameType } from '../def/GameDef';
import { giveUpTable } from '../match/giveUpTable';
import type { BaseMsgController } from './BaseMsgController';

export interface EnterGameParams {
  matchId: number;
  gameType: GameType;
  tourneyId: number;
  /** Table id. */
  productId: number;
}

/** What the hall does once it is open: a function to run, or a record it reads. */
interface HallOpenRecord {
  gameType?: GameType;
  extraParam?: unknown;
}
export type OpenPrefabFunc = (() => void) | HallOpenRecord | null;

/** Owns the running table of one game, from entering to leaving. Each game has a single instance. */
export abstract class BaseGameSystem {
  /** Null while no table is open. */
  gameData: GameData | null = null;
  msgController: BaseMsgController | null = null;
  /** The table shows a recorded hand. */
  isReplay = false;
  /** The table scene is closing and may clear up behind itself. */
  preclear = false;
  /** The server has said too late that this table goes on, or not at all: the player is on his way to the hall. */
  isLedAway = false;

  abstract createGameData(matchId: number, gameType: GameType): GameData;

  /** A new player record of this game's class. */
  abstract createPlayerInfo(): GamePlayer;

  /** The common first step of entering: ends the table before and creates the state of the new one. */
  enterGame(params: EnterGameParams): void {
    sdkconst.gameSystemMgr.changeTable(this);
    this.gameData = this.createGameData(params.matchId, params.gameType);
    this.gameData.tourneyId = params.tourneyId;
    this.gameData.productId = params.productId;
    this.preclear = this.isLedAway = false;
  }

  /** The common last step of entering: opens the table's scene. Without one the seat is given back and the player stays in the hall. */
  protected openTableScene(prefab: string): void {
    const finishCb = (error: Error | null) => error && this.gameData && giveUpTable('牌桌加载失败，请检查网络后重试');
    sdkconst.uiManager.showInRootAsync({ name: prefab, depsList: this.getDepsPrefabs(), finishCb });
  }

  /** The common first step of leaving for the hall. The last argument is the caller's note for the game's own steps. */
  exitToHallFromGame(_isFdTable = false, _openPrefabFunc: OpenPrefabFunc = null, _flag = true): void {
    sdkconst.gameSystem.clearContinueGameFlow();
  }

  /** After a table message has been applied, unless it was part of a replay. */
  handleMsg(_name: string, _answer: Answer): void {}

  /** Stops the table's messages. */
  ExitGame(): void {
    const controller = this.msgController;
    if (!controller) return;
    this.msgController = null;
    controller.Stop();
    controller.unRegisterMsgHandle();
    controller.removeEvent();
  }

  /** Drops the table's state; late answers then find no table. */
  clear(): void {
    this.gameData = null;
  }

  /** Prefabs the table scene needs. */
  getDepsPrefabs(): string[] {
    return [];
  }

  /** All that shows when a table opens, in that order. */
  getTableFiles(): string[] {
    return this.getDepsPrefabs();
  }

  /** The app came back to the foreground. */
  _onSwitchFront(): void {}
}
