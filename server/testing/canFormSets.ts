/**
 * The slow and plain answer to compare the judges with: whether tiles, counted by kind, make sets and perhaps a pair. It takes the
 * lowest tile and tries every set it can be part of; wild tiles fill what is missing.
 */
export function canFormSets(counts: readonly number[], wilds: number, { pair = true, runs = true } = {}): boolean {
  const kind = counts.findIndex(count => count > 0);
  if (kind < 0) return wilds % 3 === (pair ? 2 : 0);
  const uses = (kinds: number[], isPair = false) => {
    const rest = [...counts];
    let missing = 0;
    for (const used of kinds)
      if (rest[used]! > 0) rest[used]!--;
      else missing++;
    return missing <= wilds && canFormSets(rest, wilds - missing, { pair: pair && !isPair, runs });
  };
  const lowest = [kind - 2, kind - 1, kind].filter(first => first % 9 <= 6 && Math.floor(first / 9) === Math.floor(kind / 9));
  return (
    (pair && uses([kind, kind], true)) || uses([kind, kind, kind]) || (runs && lowest.some(first => uses([first, first + 1, first + 2])))
  );
}
