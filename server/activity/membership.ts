import { dayOf } from '../../src/activity/def/gameDay';
import { EnumItem } from '../../src/services/def/ItemDef';
import { VIP_LEVEL_POINTS, VIP_POINTS_PER_YUAN, VipDef } from '../../src/services/def/VipDef';
import type { Player } from '../lobby/Player';
import { type Items, nothingToClaim } from './Activity';

const DAY = 86_400_000;
const coins = (count: number): Items => ({ [EnumItem.COIN]: count });

/** Month, quarter and year; the type is the place in the list, from 1. */
const CARDS = [
  { product: 'member_1_30', price: 30, days: 30, bonus: coins(15_000), daily: coins(500) },
  { product: 'member_2_78', price: 78, days: 90, bonus: coins(45_000), daily: coins(600) },
  { product: 'member_3_298', price: 298, days: 365, bonus: coins(150_000), daily: coins(800) },
];

const current = ({ membership }: Player, now: number) => (membership && membership.until > now ? membership : undefined);

export function memberInfo(player: Player, now: number) {
  const { type = 0, until = 0 } = current(player, now) ?? {};
  return {
    type,
    expire_time: Math.floor(until / 1000),
    types: CARDS.map(({ price, bonus, daily }, index) => ({ type: index + 1, price, purchase_bonus: bonus, daily_reward: daily })),
  };
}

/** What a client that follows a payment asks for: whether the card is there, and what came with it. */
export function memberPanel(player: Player, now: number) {
  const card = CARDS[(current(player, now)?.type ?? 0) - 1];
  return { purchased: card !== undefined, vals: card?.bonus ?? {} };
}

export function memberProduct(player: Player, type: number, now: number): string {
  const card = CARDS[type - 1];
  if (!card) throw nothingToClaim('没有这种会员卡');
  if (current(player, now)) throw nothingToClaim('您已经是超级会员');
  return card.product;
}

export const isMemberProduct = (product: string): boolean => CARDS.some(card => card.product === product);

/** A card that was paid for twice lasts for both times, and the better one counts. The daily reward begins on the next day. */
export function becomeMember(player: Player, product: string, now: number): Items {
  const place = CARDS.findIndex(card => card.product === product);
  const { type = 0, until = now, rewardedDay = dayOf(now) } = current(player, now) ?? {};
  player.membership = { type: Math.max(type, place + 1), until: until + CARDS[place]!.days * DAY, rewardedDay };
  return CARDS[place]!.bonus;
}

/** What a member gets on the first visit of a day. */
export function dailyMemberReward(player: Player, now: number): Items {
  const membership = current(player, now);
  const today = dayOf(now);
  // a clock that was days ahead for a while doesn't close them all
  if (membership && membership.rewardedDay > today + 1) membership.rewardedDay = today;
  if (!membership || membership.rewardedDay >= today) return {};
  membership.rewardedDay = today;
  return CARDS[membership.type - 1]!.daily;
}

/** By level, from 0. */
const VIP_REWARDS: Items[] = [
  {},
  { ...coins(2000), [EnumItem.DECO_1]: 1 },
  { ...coins(5000), [EnumItem.DECO_2]: 1 },
  { ...coins(10_000), [EnumItem.DECO_6]: 1 },
  { ...coins(20_000), [EnumItem.DECO_3]: 1 },
  { ...coins(50_000), [EnumItem.DECO_5]: 1 },
  { ...coins(80_000), [EnumItem.DECO_4]: 1 },
  { ...coins(150_000), [EnumItem.DRAGONBALL]: 10 },
  { ...coins(300_000), [EnumItem.DRAGONBALL]: 20 },
  { ...coins(600_000), [EnumItem.DRAGONBALL]: 50 },
  { ...coins(1_200_000), [EnumItem.DRAGONBALL]: 100 },
];

export const VIP_LEVELS = VIP_REWARDS.map((vals, level) => ({
  level,
  vals,
  condition: { [EnumItem.VIP]: [0, ...VIP_LEVEL_POINTS][level]! },
}));

export function addVipPoints(player: Player, yuan: number): void {
  player.items[EnumItem.VIP] = (player.items[EnumItem.VIP] ?? 0) + yuan * VIP_POINTS_PER_YUAN;
}

export function claimVipReward(player: Player, level: number): Items {
  const marks = player.items[EnumItem.VIP_MARK] ?? 0;
  if (
    !Number.isInteger(level) ||
    !VIP_REWARDS[level] ||
    !VipDef.canClaim(level, VipDef.getVipLevel(player.items[EnumItem.VIP] ?? 0), marks)
  )
    throw nothingToClaim(VipDef.isClaimed(level, marks) ? '该等级奖励已领取' : 'VIP等级不足');
  player.items[EnumItem.VIP_MARK] = marks | VipDef.markOf(level);
  return VIP_REWARDS[level]!;
}
