/** What a frame may take beyond the usual, in ms. */
const SPARE = 8;
/** The same as a share of the time from frame to frame, where that is more. */
const SHARE = 1 / 4;
/** The quickest of so many frames counts as usual. */
const REMEMBERED = 6;
/** Where a frame takes more than so many ms, hardly two are alike, and the quickest of fewer counts. */
const SLOW = 50;
const REMEMBERED_IF_SLOW = 3;

/** Of the last frames' times, the shortest. */
class Usual {
  private readonly recent = [0];

  get ms(): number {
    return Math.min(...this.recent);
  }

  add(ms: number): void {
    this.recent.push(ms);
    const remembered = ms > SLOW ? REMEMBERED_IF_SLOW : REMEMBERED;
    while (this.recent.length > remembered) this.recent.shift();
  }
}

/**
 * How much of the running frame's time is used up, by the device's own clock. A device whose every frame is long still has time to
 * spare in each, so nothing waits for more than a few frames; one that shows few frames does more in each, so that nothing takes long.
 */
class FrameBudget {
  private begunAt = 0;
  private readonly duties = new Usual();
  private readonly interval = new Usual();

  begin(): void {
    const now = performance.now();
    this.interval.add(now - this.begunAt);
    this.begunAt = now;
  }

  /** The frame has done all that can't wait. */
  endDuties(): void {
    this.duties.add(this.spent);
  }

  /** How much more than on a quick device belongs into one frame. */
  get portion(): number {
    return this.spare / SPARE;
  }

  /** Before the picture is drawn, which takes most of the usual time. */
  get hasTimeToBuild(): boolean {
    return this.spent <= this.spare;
  }

  /** After it. */
  get isFull(): boolean {
    return this.spent > this.duties.ms + this.spare;
  }

  private get spare(): number {
    return Math.max(SPARE, this.interval.ms * SHARE);
  }

  private get spent(): number {
    return performance.now() - this.begunAt;
  }
}

export const frameBudget = new FrameBudget();
