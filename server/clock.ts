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
