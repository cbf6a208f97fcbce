/** What a frame may take beyond the usual, in ms. */
const SPARE = 8;
/** The quickest of so many frames counts as usual. */
const REMEMBERED = 6;

/**
 * How much of the running frame's time is used up, by the device's own clock. A device whose every frame is long still has time to
 * spare in each, so nothing waits for more than a few frames.
 */
class FrameBudget {
  private begunAt = 0;
  private readonly recent = [0];

  begin(): void {
    this.begunAt = performance.now();
  }

  /** The frame has done all that can't wait. */
  endDuties(): void {
    this.recent.push(this.spent);
    if (this.recent.length > REMEMBERED) this.recent.shift();
  }

  /** Before the picture is drawn, which takes most of the usual time. */
  get hasTimeToBuild(): boolean {
    return this.spent <= SPARE;
  }

  /** After it. */
  get isFull(): boolean {
    return this.spent > Math.min(...this.recent) + SPARE;
  }

  private get spent(): number {
    return performance.now() - this.begunAt;
  }
}

export const frameBudget = new FrameBudget();
