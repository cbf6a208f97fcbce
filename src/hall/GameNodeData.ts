import { sdkconst } from '../framework/sdkconst';
import { GameString2GameType, GameType, type GameTypeString } from '../services/def/GameDef';
import { SignDataManager } from '../services/match/SignDataManager';
import { PICTURE_CODES } from './def/pictureCodes';

export const TILE_SLOTS = ['large', 'middle1', 'middle2', 'small1', 'small2', 'small3'] as const;
export type TileSlot = (typeof TILE_SLOTS)[number];
type TileSize = 'large' | 'middle' | 'small';

/** Which game each tile of the hall leads to, and the tile's picture. */
export type TileLayout = Record<TileSlot, GameType> & Record<`${TileSlot}Image`, string>;

const sizeOf = (slot: TileSlot) => slot.replace(/\d/, '') as TileSize;

function tileImage(game: string, size: TileSize): string {
  const code = game === 'mjhzxl' && size === 'large' ? 'hzxl' : PICTURE_CODES[game];
  return `hallscene_${code}_${size}.png`;
}

/** The games from the large tile to the last small one. */
function layoutOf(games: readonly string[]): TileLayout {
  const fields = TILE_SLOTS.flatMap((slot, i) => [
    [slot, GameString2GameType[games[i]!]],
    [`${slot}Image`, tileImage(games[i]!, sizeOf(slot))],
  ]);
  return Object.fromEntries(fields) as TileLayout;
}

/** The layouts by the player's main game. */
const GameNodeData: Record<string, TileLayout> = {
  mjhzxl: layoutOf(['mjhzxl', 'mjsc', 'mjtdh', 'mjdz', 'mjxl', 'mjhaeb']),
  mjxl: layoutOf(['mjxl', 'mjhzxl', 'mjtdh', 'mjdz', 'mjsc', 'mjhaeb']),
  mjtdh: layoutOf(['mjtdh', 'mjhzxl', 'mjxl', 'mjdz', 'mjsc', 'mjhaeb']),
  mjdz: layoutOf(['mjdz', 'mjhzxl', 'mjxl', 'mjtdh', 'mjsc', 'mjhaeb']),
  mjsc: layoutOf(['mjsc', 'mjhzxl', 'mjxl', 'mjtdh', 'mjdz', 'mjhaeb']),
  mjhaeb: layoutOf(['mjhaeb', 'mjhzxl', 'mjxl', 'mjtdh', 'mjsc', 'mjdz']),
} satisfies Record<GameTypeString, TileLayout>;

/** The server's own order: slot "1" to "6" to a game. Null unless it names a known game for every slot. */
export function buildGameNodeDataFromEntries(entries: Record<string, string> | null | undefined): TileLayout | null {
  const games = TILE_SLOTS.map((_, i) => entries?.[i + 1] ?? '');
  return games.every(game => Object.hasOwn(GameNodeData, game)) ? layoutOf(games) : null;
}

/** The layout for the signed-in player. */
export function chooseTileLayout(): TileLayout {
  const { mainGameType, entries } = sdkconst.userinfo;
  if (Object.hasOwn(GameNodeData, mainGameType)) return GameNodeData[mainGameType]!;
  return buildGameNodeDataFromEntries(entries) ?? GameNodeData.mjhzxl!;
}

/** The pictures of those tiles. */
export const tileImages = (): string[] => TILE_SLOTS.map(slot => chooseTileLayout()[`${slot}Image`]);

/** What quick play leads to: the game signed up for last, else the player's main game. */
export function nextGame(): GameType {
  const last = SignDataManager.instance.lastSignGameType;
  return last === GameType.UNKNOWN ? chooseTileLayout().large : last;
}
