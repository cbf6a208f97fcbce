/** Time as the server sees it: the real clock in the program, a hand-driven one in tests. */
export interface Clock {
  /** Milliseconds since the epoch. */
  now(): number;
  /** Runs `task` once after `ms`; the result cancels it. */
  after(ms: number, task: () => void): () => void;
}

/** The same clock, but a task that throws is only told of: nothing that was put off can end the process. */
export function withoutThrows(clock: Clock, onFault: (error: Error) => void): Clock {
  return {
    now: () => clock.now(),
    after(ms, task) {
      return clock.after(ms, () => {
        try {
          task();
        } catch (error) {
          onFault(error as Error);
        }
      });
    },
  };
}

export const systemClock: Clock = {
  now: () => Date.now(),
  after(ms, task) {
    const handle = setTimeout(task, ms);
    return () => clearTimeout(handle);
  },
};

interface HeldTask {
  due: number;
  run: () => void;
  cancel: () => void;
}

/** A clock that can be stopped: its timers wait, and go on with the time that was left. */
export class StoppableClock implements Clock {
  private readonly tasks = new Set<HeldTask>();
  private stoppedAt?: number;
  /** How long it has stood still, in ms. */
  private lost = 0;

  constructor(private readonly clock: Clock) {}

  now(): number {
    return (this.stoppedAt ?? this.clock.now()) - this.lost;
  }

  /** The moment on the clock behind this one from which, counted there, as much time has passed as here since `moment`. */
  outside(moment: number): number {
    return moment + this.clock.now() - this.now();
  }

  after(ms: number, run: () => void): () => void {
    const task: HeldTask = { due: this.now() + ms, run, cancel: () => {} };
    this.tasks.add(task);
    if (this.stoppedAt === undefined) this.start(task);
    return () => {
      task.cancel();
      this.tasks.delete(task);
    };
  }

  stop(): void {
    if (this.stoppedAt !== undefined) return;
    this.stoppedAt = this.clock.now();
    for (const task of this.tasks) task.cancel();
  }

  goOn(): void {
    if (this.stoppedAt === undefined) return;
    this.lost += this.clock.now() - this.stoppedAt;
    this.stoppedAt = undefined;
    for (const task of this.tasks) this.start(task);
  }

  private start(task: HeldTask): void {
    task.cancel = this.clock.after(Math.max(0, task.due - this.now()), () => {
      this.tasks.delete(task);
      task.run();
    });
  }
}

/** Timers of one owner, who can stop them all. */
export class Timers {
  private readonly running = new Set<() => void>();

  constructor(private readonly clock: Clock) {}

  /** Runs `task` once after `ms`; the result cancels it. */
  after(ms: number, task: () => void): () => void {
    const cancel = this.clock.after(ms, () => {
      this.running.delete(stop);
      task();
    });
    const stop = () => {
      this.running.delete(stop);
      cancel();
    };
    this.running.add(stop);
    return stop;
  }

  stop(): void {
    for (const stop of this.running) stop();
  }
}
