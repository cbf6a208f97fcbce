import type { GameTypeString } from '../../../services/def/GameDef';
import { CDXL } from '../cdxl/CDXL';
import mahjongcdxlScene from '../cdxl/mahjongcdxlScene.prefab';
import { CDXZ } from '../cdxz/CDXZ';
import mahjongcdxzScene from '../cdxz/mahjongcdxzScene.prefab';
import { DZ } from '../dz/DZ';
import mahjongDZScene from '../dz/mahjongDZScene.prefab';
import { HAEB } from '../haeb/HAEB';
import mahjonghaebScene from '../haeb/mahjonghaebScene.prefab';
import { HZXL } from '../hzxl/HZXL';
import mahjonghzxlScene from '../hzxl/table/mahjonghzxlScene.prefab';
import mahjongtdhScene from '../tdh/mahjongtdhScene.prefab';
import { TDH } from '../tdh/TDH';

/** Every game with its table's scene, for tests that play one of them. */
export const games = {
  mjhzxl: { game: HZXL, scene: mahjonghzxlScene },
  mjxl: { game: CDXL, scene: mahjongcdxlScene },
  mjsc: { game: CDXZ, scene: mahjongcdxzScene },
  mjtdh: { game: TDH, scene: mahjongtdhScene },
  mjdz: { game: DZ, scene: mahjongDZScene },
  mjhaeb: { game: HAEB, scene: mahjonghaebScene },
} satisfies Record<GameTypeString, object>;
export type GameName = keyof typeof games;
