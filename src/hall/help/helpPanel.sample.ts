import type { Sample } from '../../framework/ui/Sample';
import { GameType } from '../../services/def/GameDef';

const of = (gameType: GameType) => ({ data: { gameType } });

export default {
  ...of(GameType.MJHZXL),
  states: {
    mjxl: of(GameType.MJXL),
    mjsc: of(GameType.MJXZ),
    mjtdh: of(GameType.MJTDH),
    mjdz: of(GameType.MJDZ),
    mjhaeb: of(GameType.MJHAEB),
  },
} satisfies Sample;
