import { GameType, GameTypeDesc, GameUtil } from '../../../services/def/GameDef';
import { MahjongSoundDef } from '../def/MahjongSoundDef';
import { Tile } from '../tiles/Tile';
import {
  MahjongCDXLRuleConfig,
  MahjongCDXZRuleConfig,
  MahjongDZRuleConfig,
  MahjongHaebRuleConfig,
  MahjongHZXLRuleConfig,
  MahjongTDHRuleConfig,
  type RuleOptionTable,
} from './RuleOptions';

/** What a game looks like to the hall, the table and the result windows. */
interface GameEntryConfig {
  gameType: GameType;
  /** Its rank among the games. */
  order: number;
  /** Voice of the table; Putonghua when left out. */
  dialect?: string;
  /** Friend rooms can be opened for it. */
  isOpenFd: boolean;
  /** Product number of its friend rooms. */
  FDPID?: number;
  /** Games that belong with it; itself when left out. */
  zoneRelateGameIds?: readonly GameType[];
  /** Page with its rules. */
  helpItem: string;
  ruleConfig: RuleOptionTable;
}

const { MJDZ, MJXZ, MJXL, MJHZXL, MJHAEB, MJTDH } = GameType;
const { DIALECT_SICHUAN, DIALECT_HAEB } = MahjongSoundDef;

// prettier-ignore
const games: readonly GameEntryConfig[] = [
  { gameType: MJDZ, order: 4, isOpenFd: true, FDPID: 502214, helpItem: 'DZHelpView.prefab', ruleConfig: MahjongDZRuleConfig },
  { gameType: MJXZ, order: 5, dialect: DIALECT_SICHUAN, isOpenFd: true, FDPID: 502212, helpItem: 'CDXZHelpView.prefab', ruleConfig: MahjongCDXZRuleConfig },
  { gameType: MJXL, order: 5, isOpenFd: true, FDPID: 502212, zoneRelateGameIds: [MJXZ], helpItem: 'CDXLHelpView.prefab', ruleConfig: MahjongCDXLRuleConfig },
  { gameType: MJHZXL, order: 5, isOpenFd: false, FDPID: 502212, zoneRelateGameIds: [], helpItem: 'HZXLHelpView.prefab', ruleConfig: MahjongHZXLRuleConfig },
  { gameType: MJHAEB, order: 5, dialect: DIALECT_HAEB, isOpenFd: true, helpItem: 'HAEBHelpView.prefab', ruleConfig: MahjongHaebRuleConfig },
  { gameType: MJTDH, order: 6, isOpenFd: true, FDPID: 502213, zoneRelateGameIds: [MJXZ], helpItem: 'GDTDHHelpView.prefab', ruleConfig: MahjongTDHRuleConfig },
];

const getGameInfo = (gameType: GameType): GameEntryConfig | null => games.find(game => game.gameType === gameType) ?? null;

/** Looks a field up in a game's record; `missing` when it isn't there, or the game isn't. */
const lookUp =
  <Field extends keyof GameEntryConfig, Missing>(field: Field, missing: Missing) =>
  (gameType: GameType): NonNullable<GameEntryConfig[Field]> | Missing =>
    getGameInfo(gameType)?.[field] ?? missing;

/** The games this client offers. */
export const ProjectDef = {
  games,
  getGameInfo,

  /** Class of the game's tiles. Throws for a game that isn't in the catalogue. */
  getTile(gameType: GameType): new () => Tile {
    if (!getGameInfo(gameType)) throw new Error('GameSys no exist');
    return Tile;
  },

  getGameName: (gameType: GameType): string => GameTypeDesc[GameUtil.GameTypeType2String(gameType) ?? ''] ?? '',
  getOrder: lookUp('order', 0),
  /** Null is Putonghua. */
  getDialectDef: lookUp('dialect', null),
  getHelpPrefab: lookUp('helpItem', null),
  getZoneGameids: (gameType: GameType): readonly GameType[] => getGameInfo(gameType)?.zoneRelateGameIds ?? [gameType],

  isOpenFd: lookUp('isOpenFd', false),
  getFdGameTypes: (): GameType[] => games.filter(game => game.isOpenFd).map(game => game.gameType),
  getGameFdId: lookUp('FDPID', 0),
  /** The table itself: the dialog that opens a room keeps the player's choices in it. */
  getRuleConfig: lookUp('ruleConfig', null),
};
