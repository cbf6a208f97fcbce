import type { GameTypeString } from '../../services/def/GameDef';

/** How the pictures name the games. */
export const PICTURE_CODES: Record<string, string> = {
  mjhzxl: 'hzmj',
  mjxl: 'xlmj',
  mjtdh: 'tdhmj',
  mjdz: 'dzmj',
  mjsc: 'xzmj',
  mjhaeb: 'hebmj',
} satisfies Record<GameTypeString, string>;
