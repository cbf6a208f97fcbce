import type { Sample } from '../../framework/ui/Sample';
import { sdkconst } from '../../framework/sdkconst';
import { EventId } from '../../network/def/EventDef';
import { GameType } from '../../services/def/GameDef';
import { SignDataManager } from '../../services/match/SignDataManager';
import { TourneyManager } from '../../services/match/TourneyManager';
import signup from './signupView.sample';

const ROOMS: [name: string, online: number, min: number, max: number][] = [
  ['新手场', 128, 1000, 50_000],
  ['初级场', 96, 20_000, 300_000],
  ['中级场', 1204, 150_000, 1_500_000],
  ['高级场', 18, 800_000, 8_000_000],
  ['名字特别长的大师场', 1_234_567, 4_000_000, 40_000_000],
  ['宗师场', 0, 20_000_000, 0],
];
const game_type = 'mjhzxl';
const coins = (cond_type: string, amount: number) => ({ cond_type, cond_vals: { 1000: amount } });

function prepare(): void {
  sdkconst.game.GameType = GameType.MJHZXL;
  const contest = { id: 211, name: '快速晋级赛', game_type, match_type: 'schedule', serverid: 's', diamond: 0, online: 9, zone: '2' };
  const rooms = ROOMS.map(([name, online], i) => ({
    ...contest,
    id: 201 + i,
    name,
    match_type: 'island',
    online,
    zone: '1',
  }));
  const others = [
    { ...contest, id: 212, name: '满员淘汰赛', match_type: 'bus' },
    { ...contest, id: 213, name: '单局挑战赛', match_type: 'wheel' },
  ];
  TourneyManager.getInstance().setTourneys([...rooms, contest, ...others]);
  signup.prepare();
  const match_signs = ROOMS.map(([name, , min, max], i) => {
    const sign_conds = [{ name, conds: [coins('ge', min), ...(max > 0 ? [coins('le', max)] : [])] }];
    return { '@type': '', game_type, matchid: 201 + i, sign_conds, cont_conds: [], carry_max: max };
  });
  SignDataManager.instance.setSignLists({ match_signs });
  sdkconst.timer.frameOnce(5, {}, () => sdkconst.msgCenter.notify(EventId.SIGNUP_COND_ACK_MSG));
}

export default { prepare, states: { contests: { prepare, data: { zone: 'bsc' } } } } satisfies Sample;
