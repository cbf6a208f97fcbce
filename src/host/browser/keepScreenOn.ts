/** So long a player may only watch, in ms. What was left lying or running may go dark. */
const PATIENCE = 600_000;

/**
 * Players often only watch or wait for others. A phone that goes dark meanwhile loses its line, and they lose their turns, or their seat
 * at a friend's table. Each touch holds the screen for a time of its own. Only pages with a certificate can ask for it.
 */
export function keepScreenOn(): void {
  if (!('wakeLock' in navigator)) return;
  const hold = () =>
    navigator.wakeLock.request('screen').then(
      lock => setTimeout(() => lock.release(), PATIENCE),
      () => {},
    );
  void hold();
  // a page that was hidden has lost it, and some browsers give it only at a touch
  for (const event of ['visibilitychange', 'pointerup']) document.addEventListener(event, hold);
}
