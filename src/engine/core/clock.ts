/** What takes longer than so many ms in a frame had better go on in the next one. */
const FULL = 8;

/** The one time source: `director.tick` moves it, everything else reads it. */
export const clock = {
  /** Number of the running frame; 0 before the first. */
  frame: 0,
  /** Seconds since the start. */
  time: 0,
  /** When the running frame's work began, on the device's own clock in ms. */
  begunAt: 0,
  get isFrameFull(): boolean {
    return performance.now() - this.begunAt > FULL;
  },
};
