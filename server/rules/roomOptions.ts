import type { RuleOptionTable } from '../../src/mahjong/model/games/RuleOptions';
import type { RoomOptions } from './GameRules';

/** The rules of a room by their names: what its maker chose, for the rest what the game's table has chosen already. */
export function withDefaults(table: RuleOptionTable, chosen: RoomOptions): Record<string, number> {
  const options: Record<string, number> = {};
  for (const group of Object.values(table)) {
    if (typeof group !== 'object') continue;
    const { name, value, items } = group;
    if (name && typeof value === 'number') options[name] = value;
    for (const item of items) if (item.name) options[item.name] = Array.isArray(value) && value.includes(item.value) ? 1 : 0;
  }
  for (const [name, value] of Object.entries(chosen)) if (value !== undefined) options[name] = value;
  return options;
}
