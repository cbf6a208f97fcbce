import { GameType, type GameTypeString, GameUtil } from '../def/GameDef';

declare module '../../framework/sdkconst' {
  interface Services {
    game: Game;
  }
}

/** The game the player is choosing or playing. */
export class Game {
  GameType: GameType = GameType.MJHZXL;

  get GameTypeString(): GameTypeString {
    return GameUtil.GameTypeType2String(this.GameType)!;
  }

  get GameRoute(): string {
    return GameUtil.GameTypeType2Route(this.GameType)!;
  }
}
