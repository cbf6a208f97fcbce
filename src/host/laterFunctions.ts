/*
 * Functions that came to the language later than the oldest engines that the game runs on, those of phones that were never
 * updated. An entry imports them ahead of all else. Whoever uses a newer one adds it here.
 */

type Functions = Record<string, (...args: any[]) => unknown>;
type Callback = (item: unknown, index: number, all: unknown[]) => unknown;

function add(owner: object, functions: Functions): void {
  for (const name of Object.keys(functions))
    if (!(owner as Functions)[name]) Object.defineProperty(owner, name, { value: functions[name], writable: true, configurable: true });
}

add(globalThis, {
  queueMicrotask: (task: () => void) => void Promise.resolve().then(task),
});

add(Object, {
  fromEntries(entries: Iterable<[PropertyKey, unknown]>) {
    const made: Record<PropertyKey, unknown> = {};
    for (const [key, value] of entries) made[key] = value;
    return made;
  },
  hasOwn: (owner: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(owner, key),
});

add(Array.prototype, {
  flat(this: unknown[], depth = 1): unknown[] {
    return this.reduce<unknown[]>((all, item) => all.concat(Array.isArray(item) && depth > 1 ? item.flat(depth - 1) : item), []);
  },
  flatMap(this: unknown[], change: Callback) {
    return this.map(change).flat();
  },
  at(this: unknown[], index: number) {
    return this[index < 0 ? this.length + index : index];
  },
  findLast(this: unknown[], isIt: Callback) {
    return this[this.findLastIndex(isIt)];
  },
  findLastIndex(this: unknown[], isIt: Callback) {
    let index = this.length - 1;
    while (index >= 0 && !isIt(this[index], index, this)) index--;
    return index;
  },
});

add(String.prototype, {
  matchAll(this: string, pattern: RegExp) {
    const copy = new RegExp(pattern);
    const found: RegExpExecArray[] = [];
    for (let match = copy.exec(this); match; match = copy.exec(this)) {
      found.push(match);
      if (!match[0]) copy.lastIndex++;
    }
    return found;
  },
  replaceAll(this: string, part: string, other: string) {
    return this.split(part).join(other);
  },
});
