import type { Component } from '../../engine';

/** How long a frame may work, in ms. */
const BUDGET = 2;

/**
 * Does pieces of work one after another, as many at once as are quick. Every second frame is left to drawing what they have built:
 * a slow phone then never does both for long.
 */
export class Turns {
  private tasks: (() => void)[] = [];
  private isResting = false;

  constructor(private readonly owner: Component) {}

  /** What is left of earlier work is dropped. */
  run(tasks: readonly (() => void)[]): void {
    this.owner.unschedule(this.work);
    this.tasks = [...tasks];
    this.isResting = false;
    this.owner.schedule(this.work);
  }

  private readonly work = (): void => {
    const start = performance.now();
    while (!this.isResting && this.tasks.length > 0 && performance.now() - start < BUDGET) this.tasks.shift()!();
    this.isResting = !this.isResting;
    if (this.tasks.length === 0) this.owner.unschedule(this.work);
  };
}
