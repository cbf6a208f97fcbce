import type { Callback } from '../event/Handler';

/** What arming a timer gives back, to cancel that one. */
export interface TimerHandle {
  /** non-zero while the timer is armed */
  readonly key: number;
}

interface Armed extends TimerHandle {
  key: number;
  unit: 'ms' | 'frame';
  repeat: boolean;
  /** make up for intervals that passed without a tick */
  catchUp: boolean;
  delay: number;
  due: number;
  caller: unknown;
  method: Callback;
  args: unknown[];
}

/** Delayed and repeated calls. They run inside `tick`, which the main component calls once a frame. */
export class Timer {
  private readonly armed = new Map<number, Armed>();
  private nextKey = 1;
  private frame = 0;
  private now = Date.now();
  /** How far the device's clock was set back, in ms: here time goes on. */
  private setBack = 0;

  /** Time of the last tick, for spans in ms. It never goes back. */
  get currTimer(): number {
    return this.now;
  }

  /** With `replace`, an armed timer of the same caller and method is cancelled first. */
  once(ms: number, caller: unknown, method: Callback, args?: unknown[] | null, replace = true): TimerHandle {
    return this.arm('ms', ms, false, caller, method, args, replace);
  }

  /** The first call comes one interval after the start. */
  loop(ms: number, caller: unknown, method: Callback, args?: unknown[] | null, replace = true, catchUp = false): TimerHandle {
    const timer = this.arm('ms', ms, true, caller, method, args, replace);
    timer.catchUp = catchUp;
    return timer;
  }

  frameOnce(frames: number, caller: unknown, method: Callback, args?: unknown[] | null, replace = true): TimerHandle {
    return this.arm('frame', frames, false, caller, method, args, replace);
  }

  frameLoop(frames: number, caller: unknown, method: Callback, args?: unknown[] | null, replace = true): TimerHandle {
    return this.arm('frame', frames, true, caller, method, args, replace);
  }

  /** The call is still to come. */
  isArmed(caller: unknown, method: Callback): boolean {
    return [...this.armed.values()].some(timer => timer.caller === caller && timer.method === method);
  }

  clear(caller: unknown, method: Callback): void {
    this.clearWhere(timer => timer.caller === caller && timer.method === method);
  }

  clearAll(caller: unknown): void {
    this.clearWhere(timer => timer.caller === caller);
  }

  /** A handle that has run out or was cancelled is ignored. */
  clearHandler(handle: TimerHandle | null | undefined): void {
    if (handle) this.disarm(handle as Armed);
  }

  /** One frame: calls what has become due, earliest first. A timer armed in a tick is first due in a later one. */
  tick(): void {
    this.frame++;
    this.readClock();
    const due = [...this.armed.values()].filter(timer => this.isDue(timer)).sort((a, b) => a.due - b.due);
    for (const timer of due) {
      do this.fire(timer);
      while (timer.catchUp && timer.key && this.isDue(timer));
    }
  }

  private readClock(): void {
    this.setBack += Math.max(0, this.now - this.clock);
    this.now = this.clock;
  }

  private get clock(): number {
    return Date.now() + this.setBack;
  }

  private isDue(timer: Armed): boolean {
    return timer.due <= (timer.unit === 'ms' ? this.now : this.frame);
  }

  private arm(
    unit: 'ms' | 'frame',
    delay: number,
    repeat: boolean,
    caller: unknown,
    method: Callback,
    args: unknown[] | null | undefined,
    replace: boolean,
  ): Armed {
    if (replace) this.clear(caller, method);
    const key = this.nextKey++;
    // between two ticks the clock has moved on, so a delay counts from the real time
    const start = unit === 'ms' ? Math.max(this.now, this.clock) : this.frame;
    const due = unit === 'ms' ? start + delay : start + Math.max(1, delay);
    const timer: Armed = { key, unit, repeat, catchUp: false, delay, due, caller, method, args: args ?? [] };
    this.armed.set(key, timer);
    return timer;
  }

  private fire(timer: Armed): void {
    if (!timer.key) return;
    if (timer.repeat) this.rearm(timer);
    else this.disarm(timer);
    try {
      timer.method.apply(timer.caller, timer.args);
    } catch (error) {
      console.error('[Timer] callback failed', error);
    }
  }

  private rearm(timer: Armed): void {
    timer.due += Math.max(1, timer.delay);
    if (!timer.catchUp && this.isDue(timer)) timer.due = (timer.unit === 'ms' ? this.now : this.frame) + timer.delay;
  }

  private disarm(timer: Armed): void {
    this.armed.delete(timer.key);
    timer.key = 0;
  }

  private clearWhere(matches: (timer: Armed) => boolean): void {
    for (const timer of this.armed.values()) if (matches(timer)) this.disarm(timer);
  }
}
