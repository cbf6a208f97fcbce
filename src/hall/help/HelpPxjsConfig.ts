import { GameType } from '../../services/def/GameDef';

export interface HelpImage {
  /** File name of the picture. */
  asset: string;
  width: number;
  height: number;
}

const pages = (name: string, width: number, heights: readonly number[]): HelpImage[] =>
  heights.map((height, i) => ({ asset: `help_pxjs_${name}_0${i + 1}.png`, width, height }));

const SICHUAN = pages('xz', 770, [970, 467]);

/** Pages that show the winning hands, from top to bottom. Harbin has none. */
const IMAGES: Partial<Record<GameType, readonly HelpImage[]>> = {
  [GameType.MJDZ]: pages('dz', 681, [619]),
  [GameType.MJXZ]: SICHUAN,
  [GameType.MJXL]: SICHUAN,
  [GameType.MJHZXL]: pages('hzxl', 764, [1024, 1024, 1024, 1024, 1024, 751]),
  [GameType.MJTDH]: pages('tdh', 764, [1024]),
};

export const HelpPxjsConfig = {
  getImages: (gameType: GameType): readonly HelpImage[] | null => IMAGES[gameType] ?? null,
  hasPxjs: (gameType: GameType): boolean => gameType in IMAGES,
};
