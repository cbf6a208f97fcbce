import type { Sample } from '../../framework/ui/Sample';
import { sdkconst } from '../../framework/sdkconst';
import { sampleRoom } from '../../results/testing/sampleTable';
import { GameType } from '../../services/def/GameDef';

const room = (gameType: GameType, match: { desn: string; curGameCount: number; gameCount: number }) => ({
  prepare() {
    Object.assign(sampleRoom({ hands: match.curGameCount }).gameData!, { gameType });
    // between two hands the way to the next one would lie over it
    Object.assign(sdkconst.userMatch.matchinfo!, match, { isPlaying: true });
  },
});
const EVERY_RULE =
  '16局,3人,2门,不封顶,自摸加底,点杠花(自摸),换三张,天地胡,幺九将对,门清中张,一条龙,夹心五,卡边张,呼叫转移,查大叫,退雨,海底捞月,死叫不算叫,擦挂,绝张加番';

export default {
  ...room(GameType.MJXL, { desn: '8局,16倍,点杠花(自摸),换三张,门清,断幺九', curGameCount: 3, gameCount: 8 }),
  states: {
    long: room(GameType.MJXZ, { desn: EVERY_RULE, curGameCount: 11, gameCount: 16 }),
    mjhaeb: room(GameType.MJHAEB, { desn: '4局,64倍,摸宝,宝中宝,刮大风', curGameCount: 4, gameCount: 4 }),
    mjtdh: room(GameType.MJTDH, { desn: '8局,底分5,买6马,荒庄连庄', curGameCount: 2, gameCount: 8 }),
    mjdz: room(GameType.MJDZ, { desn: '16局,底分1', curGameCount: 1, gameCount: 16 }),
  },
} satisfies Sample;
