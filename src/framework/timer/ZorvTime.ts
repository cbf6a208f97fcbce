/** ms that the local clock is ahead of the server's */
let ahead = 0;

/** The clock of hall and table, set by the server's where that tells its time. */
export const time = {
  setServerTime(seconds: number): void {
    ahead = Date.now() - seconds * 1000;
  },

  /** ms since the epoch */
  getCurrentServerTime: (): number => Date.now() - ahead,

  /** whole seconds since the epoch */
  getCurrentSecond: (): number => Math.floor(time.getCurrentServerTime() / 1000),

  /** The device's own clock, for spans that begin and end here. */
  getCurrentMillis: (): number => Date.now(),

  /** Whether a time in ms lies on the current calendar day. */
  isToday: (timestamp: number): boolean => new Date(timestamp).toDateString() === new Date(time.getCurrentServerTime()).toDateString(),
};

/** More seconds than any time to come has. */
const MILLISECONDS = 1e11;

/** A moment in ms, where servers may tell it in seconds or in ms. */
export const momentOf = (told: number): number => (told < MILLISECONDS ? told * 1000 : told);
