/*
 * Keeps one array of entries per event name and calls them through `guarded`. `on` and `remove`
 * put a new array into the map, and every way of unsubscribing ends in `remove`. The `removed`
 * flag links the two sides: a running emit walks the array it began with and skips what was
 * flagged since.
 */
import { guarded } from './guard';

export type Listener = (...args: any[]) => void;

interface Entry {
  type: string;
  fn: Listener;
  target: unknown;
  once: boolean;
  removed: boolean;
}

/** Listeners by event name, called in order of subscription. A listener that throws doesn't stop the next. */
export class EventEmitter {
  private readonly entries = new Map<string, Entry[]>();

  constructor(private readonly describe: () => string = () => 'event') {}

  on(type: string, fn: Listener, target?: unknown, once = false): void {
    const list = this.entries.get(type) ?? [];
    // A known pair of function and target is ignored, so `once` after `on` leaves the lasting
    // subscription.
    if (list.some(e => e.fn === fn && e.target === target)) return;
    // Lists are replaced, never changed, so that a running emit keeps its own.
    this.entries.set(type, [...list, { type, fn, target, once, removed: false }]);
  }

  off(type: string, fn?: Listener, target?: unknown): void {
    this.remove(this.entries.get(type), e => !fn || (e.fn === fn && (target === undefined || e.target === target)));
  }

  targetOff(target: unknown): void {
    for (const list of this.entries.values()) this.remove(list, e => e.target === target);
  }

  clear(): void {
    for (const list of this.entries.values()) this.remove(list, () => true);
  }

  has(type: string): boolean {
    return this.entries.has(type);
  }

  emit(type: string, ...args: unknown[]): void {
    for (const entry of this.entries.get(type) ?? []) {
      if (entry.removed) continue;
      // Removed before the call, so a listener that emits the same event again isn't called twice.
      if (entry.once) this.remove([entry], () => true);
      guarded(
        () => `${this.describe()}: listener of '${type}'`,
        () => entry.fn.apply(entry.target, args),
      );
    }
  }

  /** Number of listeners, for leak checks. */
  get size(): number {
    let total = 0;
    for (const list of this.entries.values()) total += list.length;
    return total;
  }

  private remove(list: Entry[] | undefined, matches: (e: Entry) => boolean): void {
    if (!list?.length) return;
    for (const entry of list) if (matches(entry)) entry.removed = true;
    const { type } = list[0];
    // Filters the map's current array, since `list` may be older or, from `emit`, a single entry.
    const left = (this.entries.get(type) ?? []).filter(e => !e.removed);
    // No empty array is stored; `has` relies on that.
    if (left.length) this.entries.set(type, left);
    else this.entries.delete(type);
  }
}
