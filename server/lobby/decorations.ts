import { AVATAR_FRAME_DISPLAY, DecoCategory, DecoState, MJ_TABLE_DISPLAY, MJ_TILE_BACK_DISPLAY } from '../../src/services/def/DecoDef';
import { EnumItem } from '../../src/services/def/ItemDef';
import { VipDef } from '../../src/services/def/VipDef';
import type { Player } from './Player';
import { Refusal, RefusalCode } from './Refusal';

const DECORATIONS: Record<number, readonly { id: number }[]> = {
  [DecoCategory.AVATAR_FRAME]: AVATAR_FRAME_DISPLAY,
  [DecoCategory.MJ_TABLE]: MJ_TABLE_DISPLAY,
  [DecoCategory.MJ_TILE_BACK]: MJ_TILE_BACK_DISPLAY,
};
/** The one decoration of each category that everybody owns. */
const DEFAULT_DECORATION = 1;
/** The frame of everybody who has a VIP level. */
const VIP_FRAME = 5;
const FOR_EVER = 0;
const DAY = 86_400_000;

/** Items that are a set of decorations: frame, table and tile back of one look. */
const SETS: Record<number, { decoration: number; days: number }> = {
  [EnumItem.DECO_1]: { decoration: 2, days: 3 },
  [EnumItem.DECO_2]: { decoration: 2, days: FOR_EVER },
  [EnumItem.DECO_3]: { decoration: 3, days: FOR_EVER },
  [EnumItem.DECO_4]: { decoration: 4, days: FOR_EVER },
  [EnumItem.DECO_5]: { decoration: 4, days: 3 },
  [EnumItem.DECO_6]: { decoration: 3, days: 3 },
  [EnumItem.DECO_7]: { decoration: 4, days: 3 },
};

const keyOf = (category: number, decoration: number) => `${category}/${decoration}`;

/** End of the ownership in ms, 0 for ever; undefined when the player doesn't own the decoration. */
function ownedUntil(player: Player, category: number, decoration: number, now: number): number | undefined {
  if (decoration === DEFAULT_DECORATION) return FOR_EVER;
  if (decoration === VIP_FRAME) return VipDef.getVipLevel(player.items[EnumItem.VIP] ?? 0) > 0 ? FOR_EVER : undefined;
  const end = player.decorations?.[keyOf(category, decoration)];
  return end === FOR_EVER || (end && end > now) ? end : undefined;
}

/** Gives a look in every category, on top of the days that are left; 0 days are for ever. */
export function giveDecorations(player: Player, decoration: number, days: number, now: number): void {
  const owned = (player.decorations ??= {});
  for (const category of Object.keys(DECORATIONS).map(Number)) {
    if (!DECORATIONS[category]!.some(({ id }) => id === decoration)) continue;
    const before = ownedUntil(player, category, decoration, now);
    if (before === FOR_EVER) continue;
    owned[keyOf(category, decoration)] = days === FOR_EVER ? FOR_EVER : (before ?? now) + days * DAY;
  }
}

/** Adds items to what the player owns. Decorations don't go to the backpack: they can be worn at once. */
export function giveItems(player: Player, items: Record<string, number>, now: number): void {
  for (const [id, count] of Object.entries(items)) {
    const set = SETS[Number(id)];
    if (set) giveDecorations(player, set.decoration, set.days * count, now);
    else player.items[id] = (player.items[id] ?? 0) + count;
  }
}

export function wear(player: Player, category: number, decoration: number, now: number): void {
  if (!DECORATIONS[category]?.some(({ id }) => id === decoration)) throw new Refusal(RefusalCode.badRequest, '没有这个装扮');
  if (ownedUntil(player, category, decoration, now) === undefined) throw new Refusal(RefusalCode.badRequest, '尚未拥有该装扮');
  player.equipped[category] = decoration;
}

export const takeOff = (player: Player, category: number, now: number): void => wear(player, category, DEFAULT_DECORATION, now);

/** Takes off what the player no longer owns. True when there was something. */
export function dropExpired(player: Player, now: number): boolean {
  const expired = Object.entries(player.equipped).filter(([category, id]) => ownedUntil(player, Number(category), id, now) === undefined);
  for (const [category] of expired) player.equipped[category] = DEFAULT_DECORATION;
  return expired.length > 0;
}

export function listDecorations(player: Player, category: number, now: number) {
  return (DECORATIONS[category] ?? []).map(({ id }, sort) => {
    const end = ownedUntil(player, category, id, now);
    const state = end === undefined ? DecoState.LOCKED : player.equipped[category] === id ? DecoState.EQUIPPED : DecoState.UNLOCKED;
    return { id, category, is_default: id === DEFAULT_DECORATION, sort, state, expire_at: Math.floor((end ?? 0) / 1000) };
  });
}
