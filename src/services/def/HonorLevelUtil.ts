import { EnumItem } from './ItemDef';

export const HONOR_RANK_KEYS = ['bronze', 'silver', 'gold', 'platinum', 'diamond', 'king', 'mahjong_saint'] as const;
export type HonorRankKey = (typeof HONOR_RANK_KEYS)[number];

export interface HonorLevel {
  name: string;
  /** Lowest and highest honour experience of the level, both belong to it. */
  min: number;
  max: number;
  /** Index in `HonorLevels`. */
  level: number;
  icon: string;
  tier: HonorRankKey;
  /** 1 to 5; 0 for the last tier, which has none. */
  star: number;
}

export interface HonorUpgrade {
  kind: 'star' | 'rank' | 'max';
  rank: HonorRankKey;
  stars: number;
  /** Null when only a star was gained. */
  fromRank: HonorRankKey | null;
  fromStars: number;
}

export interface HonorVisual {
  tier: HonorRankKey;
  star: number;
  badge: string;
  label: string;
  stars: string | null;
}

const STARS = 5;
const TIER_NAMES = ['青铜', '白银', '黄金', '铂金', '钻石', '王者'];
const TOP_NAME = '雀圣';

/** Highest experience of each star, one row a tier. */
const UPPER_BOUNDS = [
  [200, 400, 600, 800, 1000],
  [2000, 3000, 4000, 5000, 6000],
  [10000, 15000, 20000, 25000, 30000],
  [40000, 50000, 60000, 70000, 80000],
  [100000, 120000, 140000, 160000, 180000],
  [230000, 280000, 330000, 380000, 430000],
].flat();

export const HonorLevels: readonly HonorLevel[] = [...UPPER_BOUNDS, Infinity].map((max, level) => {
  const tier = Math.floor(level / STARS);
  const top = level === UPPER_BOUNDS.length;
  const star = top ? 0 : (level % STARS) + 1;
  return {
    name: top ? TOP_NAME : `${TIER_NAMES[tier]}${star}星`,
    min: level === 0 ? 0 : UPPER_BOUNDS[level - 1] + 1,
    max,
    level,
    icon: `honor_${level}.png`,
    tier: HONOR_RANK_KEYS[tier],
    star,
  };
});

export function GetHonorLevelByExp(exp: number): HonorLevel | null {
  return HonorLevels.find(level => level.min <= exp && exp <= level.max) ?? null;
}

/** Its name, as players read it. */
export const GetHonorLevel = (exp: number): string => GetHonorLevelByExp(exp)?.name ?? '新手';

const finite = (value: unknown) => {
  const number = Number(value);
  return Number.isFinite(number) ? number : 0;
};

export interface HonorPlayer {
  userId?: string | number;
  items?: Record<string | number, unknown> | Map<string | number, unknown> | null;
  exp?: unknown;
}

/** Honour experience to show for a seated player; the own amount is kept fresher than the seat's record. */
export function GetHonorExpFromPlayer(player: HonorPlayer | null | undefined, ownUserId: string | number, ownExp?: number): number {
  if (!player) return 0;
  if (String(player.userId) === String(ownUserId)) return finite(ownExp ?? 0);
  const { items } = player;
  const item = items instanceof Map ? (items.get(EnumItem.EXP) ?? items.get(String(EnumItem.EXP))) : items?.[EnumItem.EXP];
  return finite(item ?? player.exp ?? 0);
}

/** What was gained between two amounts of experience, or null when no level was. */
export function ResolveHonorUpgrade(oldExp: number, newExp: number): HonorUpgrade | null {
  const from = GetHonorLevelByExp(oldExp);
  const to = GetHonorLevelByExp(newExp);
  if (!from || !to || to.level <= from.level) return null;
  if (to.tier === 'mahjong_saint') return { kind: 'max', rank: to.tier, stars: 1, fromRank: from.tier, fromStars: from.star };
  const sameTier = to.tier === from.tier;
  return {
    kind: sameTier ? 'star' : 'rank',
    rank: to.tier,
    stars: to.star,
    fromRank: sameTier ? null : from.tier,
    fromStars: from.star,
  };
}

export function GetHonorVisualByLevel(level: HonorLevel | null | undefined): HonorVisual | null {
  if (!level) return null;
  const { tier, star } = level;
  return {
    tier,
    star,
    badge: `ui_honor_badge_${tier}.png`,
    label: `ui_honor_label_${tier}.png`,
    stars: star ? `ui_honor_stars_${tier}_${star}.png` : null,
  };
}

export function GetHonorVisualByExp(exp: number): HonorVisual | null {
  return GetHonorVisualByLevel(GetHonorLevelByExp(exp));
}
