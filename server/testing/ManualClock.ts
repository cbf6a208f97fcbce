import type { Clock } from '../clock';

interface Task {
  at: number;
  run: () => void;
}

/** A clock that stands still until it is told to move. */
export class ManualClock implements Clock {
  /** Soonest first; equal times in the order they were set. */
  private readonly tasks: Task[] = [];

  /** ms since the epoch */
  constructor(private time = 0) {}

  now(): number {
    return this.time;
  }

  after(ms: number, run: () => void): () => void {
    const task = { at: this.time + ms, run };
    const later = this.tasks.findIndex(other => other.at > task.at);
    this.tasks.splice(later < 0 ? this.tasks.length : later, 0, task);
    return () => {
      const index = this.tasks.indexOf(task);
      if (index >= 0) this.tasks.splice(index, 1);
    };
  }

  /** Runs everything that falls due within the next `ms`. */
  advance(ms: number): void {
    const end = this.time + ms;
    while (this.tasks[0] && this.tasks[0].at <= end) this.runNext();
    this.time = end;
  }

  /** Jumps to the next task and runs it; false when there is none. */
  runNext(): boolean {
    const task = this.tasks.shift();
    if (!task) return false;
    this.time = task.at;
    task.run();
    return true;
  }
}
