import { sdkconst } from '../../framework/sdkconst';
import { recordFlows } from '../../mahjong/model/state/scoreFlows';
import { MahjongSystem } from '../../mahjong/model/MahjongSystem';
import { HZXL } from '../../mahjong/variants/hzxl/HZXL';
import { FriendRoomSystem } from '../../services/fdroom/FriendRoomSystem';
import { MatchInfo } from '../../services/data/MatchInfo';
import type { StageInfo } from '../../services/data/StageResult';
import { GameType, MatchTypeString } from '../../services/def/GameDef';

export const SAMPLE_MATCH = 201;

interface SampleHand {
  names?: readonly string[];
  /** Multiplies every score. */
  base?: number;
  bonus?: Record<string, unknown> | null;
}

const win = (seat: number, multi: number, ...hu_types: number[]) => ({ seat, multi, gen: 0, hu_types, tiles: [] });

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
  });
  sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = match;
  sdkconst.userMatch.stageResult = null;
  return system;
}

/** A hand with several wins has just ended. */
export function sampleHand({ names = ['阿榕', '雨巷', '老白茶', '三万先生'], base = 100, bonus = null }: SampleHand = {}): void {
  const table = sampleMatch().gameData!;
  names.forEach((nickname, seat) => table.setPlayerInfo({ uid: seat === 0 ? sdkconst.userinfo.userId : 3000 + seat, seat, nickname }));
  table.selfSeat = 0;
  const scores = (...units: number[]) => units.map(unit => unit * base);
  const flows = [
    { score_reason: 0, scores: scores(24, -8, -8, -8), pao_seat: -1, hu_data: [win(0, 8, 2, 23)] },
    { score_reason: 0, scores: scores(-4, 0, 4, 0), pao_seat: 0, hu_data: [win(2, 4, 1, 22)] },
    { score_reason: 0, scores: scores(64, 0, 0, -64), pao_seat: 3, hu_data: [win(0, 64, 1, 21, 23, 57, 49)] },
    { score_reason: 1, scores: scores(6, -2, -2, -2), pao_seat: -1, hu_data: [] },
    { score_reason: 3, scores: scores(-2, 2, 0, 0), pao_seat: -1, hu_data: [] },
    { score_reason: 5, scores: scores(16, 0, 0, -16), pao_seat: -1, hu_data: [] },
  ];
  for (const flow of flows) recordFlows(table, { '@type': '', tile: 17, ...flow });
  for (const player of table.playerInfoMap) {
    player.setnCurScore(flows.reduce((sum, flow) => sum + flow.scores[player.seat]!, 0));
    for (const { hu_data, pao_seat } of flows) {
      const huData = hu_data.find(({ seat }) => seat === player.seat);
      if (huData) player.setWinInfo({ winTileId: 17, paoSeat: pao_seat, winSeats: [player.seat], huData });
    }
  }
  table.getPlayerInfo(3)!.setBankruptStage(true);
  table.setResultDataStage(true);
  table.bonusRewards = bonus;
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
  match.fdproperty = { endtime: Date.now() / 1000 + 13_000 };
  for (let seat = 0; seat < friends; seat++) {
    const uid = seat === 0 ? sdkconst.userinfo.userId : String(3000 + seat);
    const ack = { uid, seat, nickname: FRIENDS[seat]!, avatar: String(12 + seat), ready: seat === 1, items: {}, equipped: {} };
    FriendRoomSystem.Instance.TablePlayerAck({ data: { ack } } as Parameters<FriendRoomSystem['TablePlayerAck']>[0]);
  }
  return system;
}
