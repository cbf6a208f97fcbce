import { EnumItem } from '../../src/services/def/ItemDef';
import { GAME_TEXTS, MatchTypeString } from '../../src/services/def/GameDef';
import { rulesFor } from '../rules/games';
import { ELIMINATION, SCHEDULED, type TournamentPlan } from '../matches/plans';

/** Who is in the hall with fewer coins than the smallest room asks for gets this many, so that nobody is shut out of the tables. */
export const RELIEF = { below: 1000, coins: 5000 };

/** A match that players sign up for. Coins are whole numbers. */
export interface MatchConfig {
  id: number;
  name: string;
  game: string;
  type: string;
  serverId: string;
  zone: string;
  scoreBase: number;
  /** What every player pays for a hand. */
  tax: number;
  minCoins: number;
  /** 0: no upper bound. */
  maxCoins: number;
  /** Coins that a tournament or a wheel match takes when it begins. */
  fee: number;
  tournament?: TournamentPlan;
}

const ROOM_ZONE = '1';
const CONTEST_ZONE = '2';

/** The coin rooms of every game, from the cheapest to the dearest. A hand moves about 50 times this score base: games that move less multiply it by their `baseFactor`. */
const ROOMS: [name: string, scoreBase: number, tax: number, minCoins: number, maxCoins: number][] = [
  ['新手场', 50, 50, 1_000, 150_000],
  ['初级场', 200, 200, 20_000, 300_000],
  ['中级场', 1_000, 1_000, 150_000, 1_500_000],
  ['高级场', 5_000, 5_000, 800_000, 8_000_000],
  ['大师场', 20_000, 20_000, 4_000_000, 40_000_000],
  ['宗师场', 100_000, 100_000, 20_000_000, 0],
];

const GAMES: string[] = GAME_TEXTS;

/** Matches with points of their own, which only cost a fee. */
const CONTESTS: [id: number, name: string, type: MatchTypeString, fee: number, tournament?: TournamentPlan][] = [
  [11, '快速晋级赛', MatchTypeString.schedule, 0, SCHEDULED],
  [12, '满员淘汰赛', MatchTypeString.bus, 500, ELIMINATION],
  [13, '单局挑战赛', MatchTypeString.wheel, 1000],
];
const CONTEST_SCORE_BASE = 100;

/** Match ids are game × 100 + room, contests begin at 11, friend rooms take 90: an id says on sight what it is. */
export const MATCHES: readonly MatchConfig[] = GAMES.flatMap((game, index) => {
  const first = (index + 1) * 100;
  const { baseFactor } = rulesFor(game);
  const rooms = ROOMS.map(([name, scoreBase, tax, minCoins, maxCoins], room) => ({
    id: first + room + 1,
    name,
    game,
    type: MatchTypeString.island,
    serverId: `island-${game}`,
    zone: ROOM_ZONE,
    scoreBase: scoreBase * baseFactor,
    tax,
    minCoins,
    maxCoins,
    fee: 0,
  }));
  const contests = CONTESTS.map(([id, name, type, fee, tournament]) => ({
    id: first + id,
    name,
    game,
    type,
    serverId: `${type}-${game}`,
    zone: CONTEST_ZONE,
    scoreBase: CONTEST_SCORE_BASE * baseFactor,
    tax: 0,
    minCoins: 0,
    maxCoins: 0,
    fee,
    tournament,
  }));
  const friends = {
    ...rooms[0]!,
    id: first + 90,
    name: '好友房',
    type: MatchTypeString.fdtable,
    serverId: `fdtable-${game}`,
    zone: '',
    tax: 0,
    minCoins: 0,
    maxCoins: 0,
  };
  return [...rooms, ...contests, friends];
});

export const findMatch = (id: number | undefined, serverId: string | undefined) =>
  MATCHES.find(match => match.id === id && match.serverId === serverId);

/** The match as the tourney list shows it. */
export const tourneyEntry = (match: MatchConfig, online: number) => ({
  id: match.id,
  name: match.name,
  game_type: match.game,
  match_type: match.type,
  serverid: match.serverId,
  diamond: match.fee || match.tax,
  online,
  zone: match.zone,
});

/** What leads a player to a table of the match. */
export const startAnswer = ({ id, game, type, serverId }: MatchConfig, table_id: number, scoreBase: number, tax = 0) => ({
  match_type: type,
  game_type: game,
  server_id: serverId,
  match_id: id,
  table_id,
  score_base: String(scoreBase),
  tax: String(tax),
});

/** Enough for another hand at the same table, so that one lost hand sends nobody away. With less than the relief's bound he gets more in the hall. */
export const coinsToStay = ({ minCoins }: MatchConfig): number => (minCoins > 0 ? Math.max(RELIEF.below, minCoins / 2) : 0);

/** The conditions under which a player may sit down, and stay. */
export function signEntry(match: MatchConfig) {
  const coins = (amount: number) => ({ [EnumItem.COIN]: amount });
  const condsFrom = (least: number) => [
    ...(least > 0 ? [{ cond_type: 'ge', cond_vals: coins(least) }] : []),
    ...(match.maxCoins > 0 ? [{ cond_type: 'le', cond_vals: coins(match.maxCoins) }] : []),
    // a coin room takes its tax with every hand instead
    ...(match.type === MatchTypeString.island ? [] : [{ cond_type: 'fee', cond_vals: coins(match.fee) }]),
  ];
  const groupsFrom = (least: number) => [{ name: match.name, conds: condsFrom(least) }];
  return {
    game_type: match.game,
    matchid: match.id,
    sign_conds: groupsFrom(match.minCoins),
    cont_conds: groupsFrom(coinsToStay(match)),
    carry_max: match.maxCoins,
  };
}
