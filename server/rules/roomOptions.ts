import type { RuleOptionTable } from '../../src/mahjong/model/games/RuleOptions';
import type { RoomOptions } from './values';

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

/** Whether a room may be played like this: every option that the table knows has one of its values. */
export function isOnOffer(table: RuleOptionTable, chosen: RoomOptions): boolean {
  return Object.values(table).every(group => {
    if (typeof group !== 'object') return true;
    const isOneOf = (name: string | undefined, values: readonly number[]) =>
      name === undefined || chosen[name] === undefined || values.includes(chosen[name]);
    const boxes = group.items.every(({ name }) => isOneOf(name, [0, 1]));
    return boxes && isOneOf(group.name, group.items.map(({ value }) => value)); // prettier-ignore
  });
}
