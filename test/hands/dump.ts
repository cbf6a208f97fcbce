/** When something came, and what the player's card shows, is no part of the hand. */
const BESIDE = new Set(['requestTime', 'offlineSince', 'items']);

/** A table's whole state as text. */
export function dump(table: object): string {
  const plain = (key: string, value: unknown) => {
    if (BESIDE.has(key)) return undefined;
    return value instanceof Map ? [...value] : value;
  };
  return JSON.stringify(table, plain, 1);
}
