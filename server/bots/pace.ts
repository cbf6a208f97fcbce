/** A person's time to act, in ms: mostly a second or so, now and then a longer thought. */
export function humanDelay(random: () => number): number {
  const thought = random() < 0.12 ? 1800 * random() : 0;
  return 500 + 900 * random() + thought;
}
