/** Why a win is dearer for one of those who pay, and how often it then counts. */
export type Times = readonly [reason: string, factor: number];

/** Multiple that one seat owes for a win; `cap` is the most that anybody pays. */
export const owedFor = (multi: number, times: readonly Times[], cap = Infinity): number =>
  Math.min(
    cap,
    times.reduce((product, [, factor]) => product * factor, multi),
  );
