import { sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';
import { MahjongDef } from '../../mahjong/model/def/MahjongDef';
import { sampleRoom } from '../testing/sampleTable';

/** Every rule that a room can have. */
const RULES =
  '16局,4人,2门,不封顶,自摸加番,点杠花(自摸),换三张,天地胡,幺九将对,门清中张,一条龙,夹心五,卡边张,呼叫转移,查大叫,退雨,海底捞月,死叫不算叫,擦挂,绝张加番';

export default {
  prepare: () => void sampleRoom(),
  states: {
    alone: {
      prepare() {
        sampleRoom({ friends: 1 }).gameData!.roomData!.sitPlayerList[0]!.ready = true;
        sdkconst.userMatch.matchinfo!.desn = RULES;
      },
    },
    away: {
      prepare() {
        const { gameData } = sampleRoom({ friends: 4 });
        gameData!.roomData!.sitPlayerList.forEach((player, seat) => (player.ready = seat !== 2));
        gameData!.getPlayerInfo(2)!.setTrustType(MahjongDef.OfflineType.OFFLINE);
      },
    },
  },
} satisfies Sample;
