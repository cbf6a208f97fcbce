import type { Action } from './Action';
import { clock } from '../core/clock';
import { guarded } from '../core/guard';

interface Running {
  action: Action;
  target: object;
  /** Frame in which it was started; that frame's time doesn't count. */
  startedIn: number;
  stopped: boolean;
}

/** What may stand still or die while an action runs on it: nodes and components. */
interface Mortal {
  isValid?: boolean;
  activeInHierarchy?: boolean;
}

/** Runs actions and tweens. They wait while their node is inactive and end when it is destroyed. */
class ActionManager {
  private readonly running = new Map<object, Running[]>();

  run(target: object, action: Action): void {
    if ((target as Mortal).isValid === false) return;
    action.start(target);
    const list = this.running.get(target) ?? [];
    this.running.set(target, [...list, { action, target, startedIn: clock.frame, stopped: false }]);
  }

  stop(target: object, matches: (a: Action) => boolean = () => true): void {
    const list = this.running.get(target);
    if (!list) return;
    for (const r of list) {
      if (r.stopped || !matches(r.action)) continue;
      r.stopped = true;
      r.action.cancel();
    }
    this.keepLive(target, list);
  }

  tick(dt: number): void {
    for (const [target, list] of Array.from(this.running)) {
      const { isValid, activeInHierarchy } = target as Mortal;
      if (isValid === false) this.running.delete(target);
      if (isValid === false || activeInHierarchy === false) continue;
      for (const r of list) if (!r.stopped) this.step(r, r.startedIn === clock.frame ? 0 : dt);
      this.keepLive(target, this.running.get(target) ?? []);
    }
  }

  clear(): void {
    for (const target of this.running.keys()) this.stop(target);
  }

  /** Number of running actions, for leak checks. */
  get size(): number {
    let total = 0;
    for (const list of this.running.values()) total += list.length;
    return total;
  }

  private step(running: Running, dt: number): void {
    const ok = guarded(
      () => 'Action',
      () => {
        if (running.action.advance(dt) >= 0) running.stopped = true;
      },
    );
    if (!ok) running.stopped = true;
  }

  private keepLive(target: object, list: Running[]): void {
    const left = list.filter(r => !r.stopped);
    if (left.length) this.running.set(target, left);
    else this.running.delete(target);
  }
}

export const actionManager = new ActionManager();
