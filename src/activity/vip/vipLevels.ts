import { EnumItem, getItemDisplayName } from '../../services/def/ItemDef';
import type { ItemMap } from '../def/panels';
import type { AwardTipReward } from '../rewards';

/** A level of the server's list, where it stands at the place of its number. */
export interface VipLevelConfig {
  level: number;
  vals: ItemMap;
  /** What it takes; the entry of `EnumItem.VIP` are points. */
  condition: ItemMap;
}

/** VIP points that a level needs. */
export const pointsOf = ({ condition }: Partial<VipLevelConfig>): number => Number(condition?.[EnumItem.VIP]) || 0;

/** Null for a text that holds no levels. */
export function readLevels(config: string): VipLevelConfig[] | null {
  try {
    const { vip_levels } = JSON.parse(config) as { vip_levels?: (VipLevelConfig | null)[] };
    // the place of no level may be empty
    return Array.isArray(vip_levels) ? vip_levels.map(level => level ?? { level: 0, vals: {}, condition: {} }) : null;
  } catch {
    return null;
  }
}

const COUNTED: readonly number[] = [EnumItem.COIN, EnumItem.DRAGONBALL];

/** Things without a number of their own say in their name what they are. */
export const describe = ({ dtId, cbMount }: AwardTipReward): string =>
  getItemDisplayName(dtId) + (COUNTED.includes(dtId) ? `x${cbMount}` : '');
