/** For device storage that throws when it is full, broken or refused: the game goes on without the value then. */
export function attempt<T>(action: () => T, otherwise: T): T {
  try {
    return action();
  } catch (error) {
    console.warn('The storage failed:', error);
    return otherwise;
  }
}
