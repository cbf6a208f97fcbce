/*
 * Functions that came to the language later than the oldest engines that the game runs on, those of phones that were never
 * updated. An entry imports them ahead of all else. Whoever uses a newer one adds it here, and to `tsconfig.oldest.json`.
 */

type Functions = Record<string, (...args: any[]) => unknown>;
type Callback = (item: unknown, index: number, all: unknown[]) => unknown;

/** The compiler knows these two only together with others. */
interface FromTheEnd<T> {
  findLast(isIt: (item: T, index: number, all: T[]) => unknown): T | undefined;
  findLastIndex(isIt: (item: T, index: number, all: T[]) => unknown): number;
}
declare global {
  interface Array<T> extends FromTheEnd<T> {}
  interface ReadonlyArray<T> extends FromTheEnd<T> {}
}
export {};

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

function at(this: ArrayLike<unknown>, index: number): unknown {
  return this[index < 0 ? this.length + index : index];
}

add(Array.prototype, {
  at,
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
  at,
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
