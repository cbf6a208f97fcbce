import { GameType } from '../../../services/def/GameDef';
import { MahjongDef } from '../def/MahjongDef';
import { RED_DRAGONS } from '../def/wildTiles';
import { HIDDEN_TILE } from '../tiles/Tile';

/** What games answer differently and never change, as far as a plain value tells it. The rest are methods of `MahjongData`. */
export interface TableTraits {
  /** The wild tile, -1 without one. */
  wild: number;
  /** Copies of the wild tile in the wall. */
  wildCopies: number;
  /** The tile counter shows the wild tile, too. */
  countsWild: boolean;
  /** Tiles of the missing suit must be discarded before any other. */
  throwsMissingSuitFirst: boolean;
  /** A winner plays on and may win again. */
  playsOn: boolean;
  /** Among friends a draw that wins is covered at first, and its owner peeks at it. */
  peeks: boolean;
  /** A win ends the waiting. */
  winEndsTing: boolean;
  /** The user may leave his ready hand to the program, which wins for him. */
  offersAutoWin: boolean;
  /** A tap on the table switches between hand and result once the hand is over. */
  switchesResult: boolean;
}

const RED_DRAGON = MahjongDef.HONGZHONGHUN_TILE_ID;

const COMMON: TableTraits = {
  wild: HIDDEN_TILE,
  wildCopies: 4,
  countsWild: false,
  throwsMissingSuitFirst: false,
  playsOn: false,
  peeks: false,
  winEndsTing: true,
  offersAutoWin: false,
  switchesResult: false,
};

// prettier-ignore
const GAMES: { readonly [T in GameType]?: Partial<TableTraits> } = {
  [GameType.MJHZXL]: { wild: RED_DRAGON, wildCopies: RED_DRAGONS, countsWild: true, throwsMissingSuitFirst: true, playsOn: true, winEndsTing: false, switchesResult: true },
  [GameType.MJXL]: { wild: RED_DRAGON, throwsMissingSuitFirst: true, playsOn: true, winEndsTing: false, switchesResult: true },
  [GameType.MJXZ]: { throwsMissingSuitFirst: true, peeks: true, offersAutoWin: true, switchesResult: true },
  [GameType.MJTDH]: { wild: RED_DRAGON, winEndsTing: false, offersAutoWin: true, switchesResult: true },
  [GameType.MJDZ]: { wild: RED_DRAGON, winEndsTing: false, offersAutoWin: true, switchesResult: true },
  [GameType.MJHAEB]: { peeks: true, offersAutoWin: true },
};

export const traitsOf = (gameType: GameType): TableTraits => ({ ...COMMON, ...GAMES[gameType] });
