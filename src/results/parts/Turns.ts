import type { Component } from '../../engine';

/** How long a frame may work, in ms. */
const BUDGET = 4;

/** Does pieces of work one after another, as many in a frame as are quick, so that a slow phone draws something between them. */
export class Turns {
  private tasks: (() => void)[] = [];

  constructor(private readonly owner: Component) {}

  /** What is left of earlier work is dropped. */
  run(tasks: readonly (() => void)[]): void {
    this.owner.unschedule(this.work);
    this.tasks = [...tasks];
    this.owner.schedule(this.work);
  }

  private readonly work = (): void => {
    const start = performance.now();
    while (this.tasks.length > 0 && performance.now() - start < BUDGET) this.tasks.shift()!();
    if (this.tasks.length === 0) this.owner.unschedule(this.work);
  };
}
