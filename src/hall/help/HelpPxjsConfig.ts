import { GameType } from '../../services/def/GameDef';

export interface HelpImage {
  /** File name of the picture. */
  asset: string;
  width: number;
  height: number;
}

/** Heights of a hand with its tiles, and of a line without any. */
export const HELP_ROWS = { hand: 128, line: 94 } as const;

const pages = (name: string, ...rows: readonly [hands: number, lines: number][]): HelpImage[] =>
  rows.map(([hands, lines], i) => ({
    asset: `help_pxjs_${name}_0${i + 1}.webp`,
    width: 764,
    height: hands * HELP_ROWS.hand + lines * HELP_ROWS.line,
  }));

/** Harbin has no page of hands: these stand among its rules. */
const [ready, ways] = pages('haeb', [1, 0], [4, 0]);
export const HARBIN_EXAMPLES = { ready, ways };

/** Pages that show the winning hands, from top to bottom. */
const IMAGES: Partial<Record<GameType, readonly HelpImage[]>> = {
  [GameType.MJDZ]: pages('dz', [4, 1]),
  [GameType.MJXZ]: pages('xz', [8, 0], [8, 0], [4, 7]),
  [GameType.MJXL]: pages('xl', [8, 0], [7, 0], [0, 6]),
  [GameType.MJHZXL]: pages('hzxl', [8, 0], [8, 0], [8, 0], [8, 0], [8, 0], [0, 7]),
  [GameType.MJTDH]: pages('tdh', [8, 1]),
};

export const HelpPxjsConfig = {
  getImages: (gameType: GameType): readonly HelpImage[] | null => IMAGES[gameType] ?? null,
  hasPxjs: (gameType: GameType): boolean => gameType in IMAGES,
};
