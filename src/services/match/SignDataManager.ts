import { sdkconst } from '../../framework/sdkconst';
import { StorageUtil } from '../../framework/utils/StorageUtil';
import type { Answers } from '../../network/def/answers';
import { GameType, GameUtil, MatchTypeString } from '../def/GameDef';
import { EnumItem, getItemDisplayName } from '../def/ItemDef';
import { TourneyManager } from './TourneyManager';

type SignListAnswer = Answers['cproto.SignListAck'];
/** What a match asks of a player: one of its groups has to hold, and a group holds when all its conditions do. */
export type SignEntry = SignListAnswer['match_signs'][number];
type ConditionGroup = SignEntry['sign_conds'][number];
type Condition = ConditionGroup['conds'][number];

const LAST_GAME = 'last_sign_game_type';
const FEE = 'fee';
const FLOORS = ['gt', 'ge'];
const CEILINGS = ['lt', 'le'];

const BOUNDS: Record<string, (amount: number, bound: number) => boolean> = {
  gt: (amount, bound) => amount > bound,
  ge: (amount, bound) => amount >= bound,
  lt: (amount, bound) => amount < bound,
  le: (amount, bound) => amount <= bound,
  eq: (amount, bound) => amount === bound,
};

const toNumber = (value: unknown): number => {
  const number = Number(value);
  return Number.isFinite(number) ? number : 0;
};

/** The sign-up texts call experience by another name than the backpack does. */
const itemName = (id: string) => (Number(id) === EnumItem.EXP ? '荣誉值' : getItemDisplayName(Number(id)));

const conditionsOf = (entry: SignEntry): Condition[] => (entry.sign_conds ?? []).flatMap(group => group?.conds ?? []);

/** The conditions for signing up, as texts and as the choice of the match that suits the player's coins. */
export class SignDataManager {
  private static _instance: SignDataManager | null = null;
  private signLists: SignEntry[] | null = null;
  private lastGame = GameType.UNKNOWN;

  static get instance(): SignDataManager {
    return (SignDataManager._instance ??= new SignDataManager());
  }

  constructor() {
    this.lastSignGameType = toNumber(StorageUtil.getLocalData(LAST_GAME, GameType.UNKNOWN));
  }

  /** Game of the player's last sign-up, kept over restarts. */
  get lastSignGameType(): GameType {
    return this.lastGame;
  }

  set lastSignGameType(gameType: GameType) {
    this.lastGame = gameType;
    StorageUtil.setLocalData(LAST_GAME, gameType);
  }

  /** The entries of a game replace those it had; other games keep theirs. */
  setSignLists(answer: Partial<SignListAnswer>): void {
    const entries = answer.match_signs;
    if (!entries?.length) return;
    const games = new Set(entries.map(entry => entry.game_type).filter(Boolean));
    this.signLists = [...(this.signLists ?? []).filter(entry => !games.has(entry.game_type)), ...entries];
  }

  getSignLists(): readonly SignEntry[] | null {
    return this.signLists;
  }

  /** One text a group, such as "1000～30000金币 且 报名费：200金币". */
  getMatchCond(matchId: number): string[] {
    const entry = this.find(matchId);
    const texts = (entry?.sign_conds ?? []).map(group => groupText(entry!, group)).filter(Boolean);
    return texts.length > 0 ? texts : [''];
  }

  /** The fees alone, such as "200金币"; null when nothing is known of them. */
  getMatchFeeDisplay(matchId: number): string | null {
    const entry = this.find(matchId);
    const fees = entry ? conditionsOf(entry).filter(condition => condition.cond_type === FEE) : [];
    const texts = fees.flatMap(fee => Object.entries(fee.cond_vals ?? {}).map(([id, amount]) => toNumber(amount) + itemName(id)));
    return texts.length > 0 ? texts.join('、') : null;
  }

  /** The coin match that suits the player's coins best, 0 without any. */
  getSignableMatchId(gameType: GameType = GameType.UNKNOWN): number {
    const tourneys = TourneyManager.getInstance().GetTourneys(GameUtil.GameTypeType2String(gameType) ?? '', MatchTypeString.island);
    const ids = new Set(tourneys.map(tourney => Number(tourney.id)));
    const candidates = (this.signLists ?? []).filter(entry => ids.has(Number(entry.matchid)));
    if (candidates.length === 0) return 0;

    const coins = this.getPlayerItemCount(EnumItem.COIN);
    const floor = (entry: SignEntry) => this.getSignPriority(entry);
    const ceiling = (entry: SignEntry) => this.getSignMaxVal(entry);
    const open = candidates.filter(entry => isOpenTo(entry, coins));
    if (open.length > 0) {
      const holding = open.filter(entry => toNumber(entry.carry_max) <= 0 || toNumber(entry.carry_max) >= coins);
      return holding.length > 0 ? highest(holding, floor) : highest(open, ceiling);
    }
    const isTooPoor = coins < Math.min(...candidates.map(floor));
    return isTooPoor ? lowest(candidates, floor) : highest(candidates, ceiling);
  }

  /** Coins that the player lacks for a match; below zero, what he has beyond its limit; 0 when he may sign up by one of its groups. */
  getCoinGap(matchId: number): number {
    const coins = this.getPlayerItemCount(EnumItem.COIN);
    const gaps = (this.find(matchId)?.sign_conds ?? []).map(group => coinGap(group, coins));
    if (gaps.length === 0 || gaps.includes(0)) return 0;
    const lacking = gaps.filter(gap => gap > 0);
    return lacking.length > 0 ? Math.min(...lacking) : Math.max(...gaps);
  }

  /** Fewest coins with which the player may go on in a match that he is in. */
  getCoinsToContinue(matchId: number): number {
    const groups = this.find(matchId)?.cont_conds ?? [];
    return groups.length > 0 ? Math.min(...groups.map(group => highestCoinBound(group.conds, FLOORS))) : 0;
  }

  /** Most coins the match is meant for, 0 without a limit. */
  getSignMaxVal(entry: SignEntry): number {
    const max = toNumber(entry.carry_max);
    return max > 0 ? max : highestCoinBound(conditionsOf(entry), CEILINGS);
  }

  /** Fewest coins the match asks for. */
  getSignPriority(entry: SignEntry): number {
    return highestCoinBound(conditionsOf(entry), FLOORS);
  }

  getPlayerItemCount(itemId: number): number {
    const { coin, sycee, dragonball, blessing, vip, exp } = sdkconst.userinfo;
    const amounts: Record<number, number | undefined> = {
      [EnumItem.COIN]: toNumber(coin),
      [EnumItem.SYCEE]: sycee,
      [EnumItem.DRAGONBALL]: dragonball,
      [EnumItem.BLESSING]: blessing,
      [EnumItem.VIP]: vip,
      [EnumItem.EXP]: exp,
    };
    return amounts[itemId] ?? 0;
  }

  private find(matchId: number): SignEntry | undefined {
    return this.signLists?.find(entry => entry.matchid === matchId);
  }
}

function groupText(entry: SignEntry, group: ConditionGroup): string {
  const fees: string[] = [];
  const bounds = new Map<string, Record<string, number>>();
  for (const { cond_type, cond_vals } of group?.conds ?? []) {
    // item ids are whole numbers, so an object lists them in rising order
    for (const [id, value] of Object.entries(cond_vals ?? {})) {
      const amount = toNumber(value);
      if (cond_type === FEE) fees.push(amount === 0 ? '免费' : `报名费：${Math.abs(amount)}${itemName(id)}`);
      else if (Object.hasOwn(BOUNDS, cond_type)) bounds.set(id, { ...bounds.get(id), [cond_type]: amount });
    }
  }
  const ranges = [...bounds].sort(([a], [b]) => Number(a) - Number(b)).map(([id, bound]) => rangeText(entry, id, bound));
  return [...ranges, ...fees].join(' 且 ');
}

/** The upper end on show is the match's own limit for coins, where it has one. */
function rangeText(entry: SignEntry, id: string, { eq, ge, gt, le, lt }: Record<string, number | undefined>): string {
  if (eq !== undefined) return eq + itemName(id);
  const max = Number(id) === EnumItem.COIN ? toNumber(entry.carry_max) : (le ?? lt ?? 0);
  const min = ge ?? gt;
  if (min !== undefined && max <= 0) return `${min}${itemName(id)}以上`;
  return min === undefined ? `${max}${itemName(id)}以下` : `${min}～${max}${itemName(id)}`;
}

/** Only coins decide; a match asks for the rest when the player signs up. */
function isOpenTo(entry: SignEntry, coins: number): boolean {
  const groups = entry.sign_conds ?? [];
  return groups.length === 0 || groups.some(group => (group?.conds ?? []).every(condition => holds(condition, coins)));
}

function holds({ cond_type, cond_vals }: Condition, coins: number): boolean {
  const bound = cond_vals?.[EnumItem.COIN];
  return bound === undefined || !Object.hasOwn(BOUNDS, cond_type) || BOUNDS[cond_type](coins, toNumber(bound));
}

function highestCoinBound(conditions: Condition[], types: string[]): number {
  const bounds = conditions.filter(condition => types.includes(condition.cond_type));
  return Math.max(0, ...bounds.map(condition => toNumber(condition.cond_vals?.[EnumItem.COIN])));
}

function coinGap(group: ConditionGroup, coins: number): number {
  const floor = highestCoinBound(group.conds, [...FLOORS, FEE]);
  if (coins < floor) return floor - coins;
  const ceiling = highestCoinBound(group.conds, CEILINGS);
  return ceiling > 0 ? Math.min(0, ceiling - coins) : 0;
}

/** Id of the entry with the highest value; of equals the higher id. */
function highest(entries: SignEntry[], value: (entry: SignEntry) => number): number {
  return Number([...entries].sort((a, b) => value(b) - value(a) || Number(b.matchid) - Number(a.matchid))[0].matchid);
}

function lowest(entries: SignEntry[], value: (entry: SignEntry) => number): number {
  return Number([...entries].sort((a, b) => value(a) - value(b) || Number(a.matchid) - Number(b.matchid))[0].matchid);
}
