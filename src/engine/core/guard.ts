/** Runs one callback of many: what it throws is reported under `who` and stops nobody else. */
export function guarded(who: () => string, run: () => void): boolean {
  try {
    run();
    return true;
  } catch (error) {
    console.error(`${who()} failed:`, error);
    return false;
  }
}
