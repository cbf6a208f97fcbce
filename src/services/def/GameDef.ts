/** Numeric id of a game. On the wire a game is named by its text form, see `GameTypeString`. */
export enum GameType {
  UNKNOWN = 0,
  MJDZ = 1,
  MJHZXL = 2,
  MJXZ = 3,
  MJXL = 4,
  MJHAEB = 5,
  MJTDH = 6,
}

/** The games by their text form, each with its number and name. */
const GAMES = {
  mjdz: [GameType.MJDZ, '大众麻将'],
  mjhzxl: [GameType.MJHZXL, '红中血流'],
  mjsc: [GameType.MJXZ, '血战麻将'],
  mjxl: [GameType.MJXL, '血流麻将'],
  mjhaeb: [GameType.MJHAEB, '哈尔滨麻将'],
  mjtdh: [GameType.MJTDH, '推倒胡'],
} as const satisfies Record<string, readonly [GameType, string]>;

export type GameTypeString = keyof typeof GAMES;
/** In the order of the match ids. */
export const GAME_TEXTS = Object.keys(GAMES) as GameTypeString[];
export const GameTypeDesc: Record<string, string> = Object.fromEntries(GAME_TEXTS.map(text => [text, GAMES[text][1]]));
export const GameString2GameType: Record<string, GameType | undefined> = Object.fromEntries(GAME_TEXTS.map(text => [text, GAMES[text][0]]));

export enum MatchType {
  UNKNOWN = 0,
  /** Friend room. */
  FDTABLE = 1,
  /** Coin match. */
  ISLAND = 2,
  WHEEL = 3,
  /** Tournament at a fixed time. */
  SCHEDULE = 4,
  /** Tournament set up by a player. */
  DIY = 5,
  BUS = 6,
}

/** Text form of a match kind: the value on the wire and the service part of its route. */
export enum MatchTypeString {
  fdtable = 'fdtable',
  island = 'island',
  wheel = 'wheel',
  schedule = 'schedule',
  diy = 'diy',
  bus = 'bus',
}

export const RouteSuffix = '.player.message';

/** Where the messages of a game's tables go. */
export const gameRoute = (game: string): string => game + RouteSuffix;

export enum Route {
  proxy = 'proxy.player.message',
  account = 'account.player.message',
  tourney = 'tourney.player.message',
  fdtable = 'fdtable.player.message',
  island = 'island.player.message',
  wheel = 'wheel.player.message',
  schedule = 'schedule.player.message',
  sign = 'sign.player.message',
  activity = 'activity.player.message',
  bonus = 'bonus.player.message',
  pay = 'pay.player.message',
}

/** State of a player in a friend room. */
export enum RoomPlayerState {
  STATE_SIT_DOWM = 1,
  STATE_STAND_UP = 2,
  /** Left the room. */
  STATE_LEVEL = 3,
  STATE_VISIT = 4,
  STATE_EXIT = 5,
}

/** What players call it. */
export const RoomPlayerStateName: Record<RoomPlayerState, string> = {
  [RoomPlayerState.STATE_SIT_DOWM]: '坐下',
  [RoomPlayerState.STATE_STAND_UP]: '站起',
  [RoomPlayerState.STATE_LEVEL]: '离开',
  [RoomPlayerState.STATE_VISIT]: '旁观',
  [RoomPlayerState.STATE_EXIT]: '退出',
};

const gameTypes = new Map<string, GameType>(Object.entries(GameString2GameType) as [string, GameType][]);
const gameTexts = new Map([...gameTypes].map(([text, type]) => [type, text as GameTypeString]));

const matchTypes = new Map<string, MatchType>([
  ['fdtable', MatchType.FDTABLE],
  ['island', MatchType.ISLAND],
  ['wheel', MatchType.WHEEL],
  ['schedule', MatchType.SCHEDULE],
  ['diy', MatchType.DIY],
  ['bus', MatchType.BUS],
]);
const matchTexts = new Map([...matchTypes].map(([text, type]) => [type, text as MatchTypeString]));

/** Converts between the numeric and the text forms of games, match kinds and their routes. */
export class GameUtil {
  static MathTypeString2Type(matchType: string): MatchType {
    return matchTypes.get(matchType) ?? MatchType.UNKNOWN;
  }

  static MathType2MathTypeString(matchType: MatchType): MatchTypeString | null {
    return matchTexts.get(matchType) ?? null;
  }

  static GameTypeString2Type(gameType: string): GameType {
    return gameTypes.get(gameType) ?? GameType.UNKNOWN;
  }

  static GameTypeType2String(gameType: GameType): GameTypeString | undefined {
    return gameTexts.get(gameType);
  }

  static GameTypeType2Route(gameType: GameType): string | undefined {
    const text = gameTexts.get(gameType);
    return text && gameRoute(text);
  }

  static MatchTypeString2Route(matchType: string): string {
    return matchType + RouteSuffix;
  }

  static MatchType2Route(matchType: MatchType): string {
    const text = GameUtil.MathType2MathTypeString(matchType);
    return text === null ? Route.island : GameUtil.MatchTypeString2Route(text);
  }
}
