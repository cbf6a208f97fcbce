import type { GameType } from '../def/GameDef';
import type { BaseGameSystem } from './BaseGameSystem';

declare module '../../framework/sdkconst' {
  interface Services {
    gameSystemMgr: GameSystemManager;
  }
}

/** Knows the games that can be played and the one whose table is current. A game joins when its code has been loaded. */
export class GameSystemManager {
  private readonly flags = new Map<GameType, number>();
  private readonly systems = new Map<GameType, BaseGameSystem>();
  private owner: BaseGameSystem | null = null;
  private current: BaseGameSystem | null = null;

  /** Null before the first game, and while a game's code is still being loaded. */
  get curGameSystem(): BaseGameSystem | null {
    return this.current;
  }

  /** The game whose table was opened last. */
  get tableOwner(): BaseGameSystem | null {
    return this.owner;
  }

  addGameFlagMap(gameType: GameType, flag: number): void {
    this.flags.set(gameType, flag);
  }

  addGameSystemMap(gameType: GameType, system: BaseGameSystem): void {
    this.systems.set(gameType, system);
  }

  hasGameFlag(gameType: GameType): boolean {
    return this.flags.has(gameType);
  }

  hasGameSystem(gameType: GameType): boolean {
    return this.systems.has(gameType);
  }

  getGameSystem(gameType: GameType): BaseGameSystem | undefined {
    return this.systems.get(gameType);
  }

  setCurGameSystem(gameType: GameType): void {
    this.current = this.systems.get(gameType) ?? null;
  }

  /** A game opens a table: the one before must not go on hearing messages or holding the queue. */
  changeTable(next: BaseGameSystem): void {
    this.owner?.ExitGame();
    this.owner?.clear();
    this.owner = next;
  }
}
