import type { RuleOptionGroup, RuleOptionItem, RuleOptionTable } from '../../mahjong/model/games/RuleOptions';

/* The rules of a room as its maker sets them up: a game's table of options with his choices in it. */

/** Groups that stand in one row, under the caption of the first. */
export interface RuleRow {
  caption: string;
  groups: readonly RuleOptionGroup[];
}

const listOf = <T>(value: T | readonly T[]): readonly T[] => [value].flat() as T[];
const groupsOf = (rules: RuleOptionTable): [string, RuleOptionGroup][] =>
  Object.entries(rules).filter((entry): entry is [string, RuleOptionGroup] => typeof entry[1] === 'object');
const groupOf = (rules: RuleOptionTable, key: string) => rules[key] as RuleOptionGroup | undefined;

export const isChosen = ({ value }: RuleOptionGroup, wanted: number): boolean => listOf(value).includes(wanted);

function switchOff(group: RuleOptionGroup, ...values: readonly number[]): void {
  if (Array.isArray(group.value)) group.value = group.value.filter(value => !values.includes(value));
}

/** What the value rules out goes. */
function switchOn(group: RuleOptionGroup, value: number): void {
  if (!Array.isArray(group.value)) return void (group.value = value);
  if (!group.value.includes(value)) group.value = [...group.value, value];
  for (const [one, others] of Object.entries(group.mutex)) {
    if (Number(one) === value) switchOff(group, ...listOf(others));
    else if (listOf(others).includes(value)) switchOff(group, Number(one));
  }
}

/** The game's table with what the player chose last time. A table of a higher version begins anew. */
export function withSaved(table: RuleOptionTable, saved: Partial<RuleOptionTable> | null): RuleOptionTable {
  // mini-games have no `structuredClone`
  const rules = JSON.parse(JSON.stringify(table)) as RuleOptionTable;
  if (!saved || table.version > Number(saved.version)) return rules;
  for (const [key, group] of groupsOf(rules)) {
    const value = (saved[key] as Partial<RuleOptionGroup> | undefined)?.value;
    const isKnown = value !== undefined && listOf(value).every(each => group.items.some(item => item.value === each));
    if (isKnown && Array.isArray(value) === Array.isArray(group.value)) group.value = value;
  }
  return rules;
}

/** The player taps an option. */
export function choose(rules: RuleOptionTable, group: RuleOptionGroup, { value }: RuleOptionItem): void {
  if (Array.isArray(group.value) && group.value.includes(value)) switchOff(group, value);
  else switchOn(group, value);
  settle(rules, value);
}

/** Brings the options in line with each other; `changed` is the value that the player has just tapped. */
export function settle(rules: RuleOptionTable, changed?: number): void {
  const holds = (key: string, values: readonly number[]) => values.some(value => isChosen(groupOf(rules, key)!, value));
  for (const [, group] of groupsOf(rules)) {
    for (const item of group.items) {
      // where several groups have a say, the last one decides
      for (const [key, { value }] of Object.entries(item.dependencies ?? {})) item.visible = !holds(key, listOf(value));
      for (const [key, { value }] of Object.entries(item.interactable ?? {})) item.disable = !holds(key, listOf(value));
      if (item.visible === false || item.disable) switchOff(group, item.value);
      // 0 and nothing stand for "off": no lock and no need hangs on them
      if (changed) followLock(rules, group, item, changed);
    }
    if (changed) followNeeds(group, changed);
  }
}

function followLock(rules: RuleOptionTable, group: RuleOptionGroup, item: RuleOptionItem, changed: number): void {
  const locks = Object.entries(item.lock ?? {});
  if (changed === item.value && !isChosen(group, item.value)) {
    for (const [key, { value }] of locks) switchOff(groupOf(rules, key)!, ...listOf(value));
    return;
  }
  const last = locks.at(-1);
  if (last && listOf(last[1].value).includes(changed) && isChosen(groupOf(rules, last[0])!, changed)) switchOn(group, item.value);
}

function followNeeds(group: RuleOptionGroup, changed: number): void {
  for (const [value, needed] of Object.entries(group.dependencies)) {
    if (Number(value) === changed && isChosen(group, changed)) for (const each of listOf(needed)) switchOn(group, each);
  }
  for (const [value, needed] of Object.entries(group.dependencies)) {
    if (listOf(needed).includes(changed) && !isChosen(group, changed)) switchOff(group, Number(value));
  }
}

/** A group without a title joins the row before it. Rows with nothing to see are left out. */
export function rowsOf(rules: RuleOptionTable): RuleRow[] {
  const rows: { caption: string; groups: RuleOptionGroup[] }[] = [];
  for (const [, group] of groupsOf(rules).sort(([, a], [, b]) => a.index - b.index)) {
    if (group.title || rows.length === 0) rows.push({ caption: group.title, groups: [] });
    rows.at(-1)!.groups.push(group);
  }
  return rows.filter(({ groups }) => groups.some(({ items }) => items.some(item => item.visible !== false)));
}

/** What the game's own table ticks of a group. */
export const usualOf = (table: RuleOptionTable, { index }: RuleOptionGroup): readonly number[] =>
  groupsOf(table).flatMap(([, group]) => (group.index === index ? listOf(group.value) : []));

/** What the server is asked for: each rule by its name, and all of them in words. */
export function requestOf(rules: RuleOptionTable): { properties: Record<string, number>; desn: string } {
  const properties: Record<string, number> = {};
  const words: [place: number, text: string][] = [];
  for (const [, group] of groupsOf(rules)) {
    const { name, value: chosen, items, index, addName = '' } = group;
    if (!Array.isArray(chosen) && name) properties[name] = chosen;
    for (const [place, item] of items.entries()) {
      const isOn = isChosen(group, item.value);
      if (!Array.isArray(chosen)) {
        if (isOn && item.title !== '关') words.push([100 * index, (item.addName ?? addName) + item.title]);
        continue;
      }
      if (item.name) properties[item.name] = isOn ? 1 : 0;
      // what follows the last "#" is for the dialog alone
      if (isOn) words.push([100 * index + place, item.title.replace(/#[^#]*$/, '')]);
    }
  }
  // the server knows this rule by two names
  if ('jiangdui19' in properties) properties.jiangdui258 = properties.jiangdui19;
  return { properties, desn: words.sort(([a], [b]) => a - b).map(([, text]) => text).join(',') }; // prettier-ignore
}
