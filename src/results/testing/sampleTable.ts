import { sdkconst } from '../../framework/sdkconst';
import { MahjongSystem } from '../../mahjong/model/MahjongSystem';
import { HZXL } from '../../mahjong/variants/hzxl/HZXL';
import { FriendRoomSystem } from '../../services/fdroom/FriendRoomSystem';
import { MatchInfo } from '../../services/data/MatchInfo';
import type { StageInfo } from '../../services/data/StageResult';
import { GameType, MatchTypeString } from '../../services/def/GameDef';
import { SignDataManager } from '../../services/match/SignDataManager';

export const SAMPLE_MATCH = 201;

/** The player is at a table of a match, with nothing played yet. */
export function sampleMatch(type = MatchTypeString.island) {
  const system = new MahjongSystem(HZXL);
  sdkconst.gameSystemMgr.addGameSystemMap(GameType.MJHZXL, system);
  sdkconst.gameSystemMgr.setCurGameSystem(GameType.MJHZXL);
  system.gameData = system.createGameData(SAMPLE_MATCH, GameType.MJHZXL);
  const match = new MatchInfo();
  Object.assign(match, {
    matchId: SAMPLE_MATCH,
    server_id: 's1',
    tableid: 7,
    matchTypeString: type,
    gameTypeString: 'mjhzxl',
    fdproperty: { relief: 5000, relief_below: 1000 },
  });
  sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = match;
  sdkconst.userMatch.stageResult = null;
  return system;
}

/** The player has no coins left; the room of the sample match asks for some. */
export function loseAll(): void {
  sdkconst.userinfo.coin = 0;
  const conds = [{ cond_type: 'ge', cond_vals: { 1000: 1000 } }];
  const groups = [{ name: '', conds }];
  const sign = { '@type': '', game_type: 'mjhzxl', matchid: SAMPLE_MATCH, sign_conds: groups, cont_conds: groups, carry_max: 0 };
  SignDataManager.instance.setSignLists({ match_signs: [sign] });
}

/** The player stands somewhere in a tournament. */
export function sampleStage(stage: Partial<StageInfo> = {}): void {
  sampleMatch(MatchTypeString.schedule);
  sdkconst.userMatch.applyStartStageInfo({
    rank: 5,
    player_count: 64,
    round: 1,
    rounds: [64, 32, 16, 4].map(count => ({ format: 'swiss', count, games: 1 })),
    group: '',
    result: 1,
    remain_tables: 3,
    win_count: 2,
    lose_count: 1,
    name: '红中晋级赛',
    ...stage,
  });
}

const FRIENDS = ['阿榕', '雨巷', '不打七筒', '老白茶'];

/** The player sits in a friend room with some of his friends. */
export function sampleRoom({ friends = 3, hands = 0 } = {}): MahjongSystem {
  const system = sampleMatch(MatchTypeString.fdtable);
  const match = sdkconst.userMatch.matchinfo!;
  Object.assign(match, { tableid: 482913, gameCount: 8, curGameCount: hands, playerCount: 4 });
  Object.assign(match, { creator: '3001', desn: '8局,4人,2门,16倍,自摸加番,换三张,呼叫转移,查大叫,退雨' });
  const waits = { wait_friends: 10, wait_first_friend: 180, wait_seat: 60, wait_next_hand: 30 };
  match.fdproperty = { endtime: Date.now() / 1000 + 13_000, ...waits };
  for (let seat = 0; seat < friends; seat++) {
    const uid = seat === 0 ? sdkconst.userinfo.userId : String(3000 + seat);
    const ack = { uid, seat, nickname: FRIENDS[seat]!, avatar: String(12 + seat), ready: seat === 1, items: {}, equipped: {} };
    FriendRoomSystem.Instance.TablePlayerAck({ data: { ack } } as Parameters<FriendRoomSystem['TablePlayerAck']>[0]);
  }
  return system;
}
