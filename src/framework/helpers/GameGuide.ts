import type { GameType } from '../../services/def/GameDef';

declare module '../sdkconst' {
  interface Services {
    /** There once the games are registered. */
    gameGuide?: GameGuide;
    /** There once the table's sounds are loaded. */
    tableVoices?: TableVoices;
  }
}

/** What the shared windows ask about a game. */
export interface GameGuide {
  /** Prefab with the game's rules. */
  getHelpPrefab(gameType: GameType): string | null;
  /** Pictures of the hand patterns; null for a game without that page. */
  getHelpImages(gameType: GameType): readonly { asset: string }[] | null;
  /** Dialect that the table's voices speak; null for Putonghua. */
  getDialect(gameType: GameType): string | null;
}

/** The player of the table's voices. */
export interface TableVoices {
  /** 1 female, 2 male. */
  setSex(sex: number): void;
  /** Null is Putonghua. */
  setDialect(dialect: string | null): void;
}
