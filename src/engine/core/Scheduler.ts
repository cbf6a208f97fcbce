import type { Component } from './Component';
import { clock } from './clock';
import { guarded } from './guard';

interface Entry {
  owner: Component;
  fn: (dt: number) => void;
  interval: number;
  /** Calls left after the next one. */
  repeat: number;
  /** Seconds until the next call. */
  wait: number;
  /** Frame in which it was armed; that frame's time doesn't count. */
  armedIn: number;
  sinceLast: number;
  dead: boolean;
}

/** Sums of frame times miss round figures by a hair. */
const TOLERANCE = 1e-6;

/** Timed calls of components. Each falls due at most once a frame, also after a long one. */
class Scheduler {
  private entries: Entry[] = [];

  add(owner: Component, fn: (dt: number) => void, interval: number, repeat: number, delay: number): void {
    if (!owner.isValid) return;
    this.remove(owner, fn);
    const wait = delay || interval;
    // The list is replaced, never changed: a running tick keeps its own.
    this.entries = [...this.entries, { owner, fn, interval, repeat, wait, armedIn: clock.frame, sinceLast: 0, dead: false }];
  }

  remove(owner: Component, fn: (dt: number) => void): void {
    this.drop(e => e.owner === owner && e.fn === fn);
  }

  removeAll(owner: Component): void {
    this.drop(e => e.owner === owner);
  }

  tick(dt: number): void {
    for (const entry of this.entries) {
      if (entry.dead || entry.armedIn === clock.frame || !entry.owner.enabledInHierarchy) continue;
      entry.wait -= dt;
      entry.sinceLast += dt;
      if (entry.wait <= TOLERANCE) this.call(entry);
    }
  }

  clear(): void {
    this.drop(() => true);
  }

  get size(): number {
    return this.entries.length;
  }

  private call(entry: Entry): void {
    const elapsed = entry.sinceLast;
    entry.sinceLast = 0;
    if (entry.repeat <= 0) this.drop(e => e === entry);
    entry.repeat--;
    // Keeps the rhythm, and skips the calls that a long frame has missed.
    entry.wait = entry.interval > 0 ? entry.interval + (entry.wait % entry.interval) : 0;
    guarded(
      () => `${entry.owner.constructor.name}: scheduled call`,
      () => entry.fn.call(entry.owner, elapsed),
    );
  }

  private drop(matches: (e: Entry) => boolean): void {
    if (!this.entries.some(matches)) return;
    this.entries = this.entries.filter(e => {
      if (!matches(e)) return true;
      e.dead = true;
      return false;
    });
  }
}

export const componentScheduler = new Scheduler();
