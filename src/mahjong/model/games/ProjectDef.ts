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
  /** Voice of the table; Putonghua when left out. */
  dialect?: string;
  /** Friend rooms can be opened for it. */
  isOpenFd: boolean;
  /** Page with its rules. */
  helpItem: string;
  ruleConfig: RuleOptionTable;
}

const { DIALECT_SICHUAN, DIALECT_HAEB } = MahjongSoundDef;

// prettier-ignore
const games: readonly GameEntryConfig[] = [
  { gameType: GameType.MJDZ, isOpenFd: true, helpItem: 'DZHelpView.prefab', ruleConfig: MahjongDZRuleConfig },
  { gameType: GameType.MJXZ, dialect: DIALECT_SICHUAN, isOpenFd: true, helpItem: 'CDXZHelpView.prefab', ruleConfig: MahjongCDXZRuleConfig },
  { gameType: GameType.MJXL, isOpenFd: true, helpItem: 'CDXLHelpView.prefab', ruleConfig: MahjongCDXLRuleConfig },
  { gameType: GameType.MJHZXL, isOpenFd: false, helpItem: 'HZXLHelpView.prefab', ruleConfig: MahjongHZXLRuleConfig },
  { gameType: GameType.MJHAEB, dialect: DIALECT_HAEB, isOpenFd: true, helpItem: 'HAEBHelpView.prefab', ruleConfig: MahjongHaebRuleConfig },
  { gameType: GameType.MJTDH, isOpenFd: true, helpItem: 'GDTDHHelpView.prefab', ruleConfig: MahjongTDHRuleConfig },
];

const find = (gameType: GameType) => games.find(game => game.gameType === gameType);

/** The games this client offers. */
export const ProjectDef = {
  games,

  /** Class of the game's tiles. Throws for a game that isn't in the catalogue. */
  getTile(gameType: GameType): new () => Tile {
    if (!find(gameType)) throw new Error('GameSys no exist');
    return Tile;
  },

  getGameName: (gameType: GameType): string => GameTypeDesc[GameUtil.GameTypeType2String(gameType) ?? ''] ?? '',
  /** Null is Putonghua. */
  getDialectDef: (gameType: GameType): string | null => find(gameType)?.dialect ?? null,
  getHelpPrefab: (gameType: GameType): string | null => find(gameType)?.helpItem ?? null,

  isOpenFd: (gameType: GameType): boolean => find(gameType)?.isOpenFd ?? false,
  /** The table itself: the dialog that opens a room keeps the player's choices in it. */
  getRuleConfig: (gameType: GameType): RuleOptionTable | null => find(gameType)?.ruleConfig ?? null,
};
