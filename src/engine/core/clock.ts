/** The one time source: `director.tick` moves it, everything else reads it. */
export const clock = {
  /** Number of the running frame; 0 before the first. */
  frame: 0,
  /** Seconds since the start. */
  time: 0,
};
