import { sdkconst } from '../../framework/sdkconst';
import type { MahjongData } from './state/MahjongData';

/** The table that the player sits at; null in the hall. A game's own views name its class. */
export const currentTable = <D extends MahjongData = MahjongData>(): D | null =>
  (sdkconst.gameSystemMgr.curGameSystem?.gameData as unknown as D | undefined) ?? null;
