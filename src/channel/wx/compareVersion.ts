/** Compares dotted versions part by part: below 0, 0 or above 0. What is no number counts as 0. */
export function compareVersion(a: string, b: string): number {
  const [left, right] = [a, b].map(version => version.split('.').map(part => parseInt(part) || 0));
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const difference = (left[i] ?? 0) - (right[i] ?? 0);
    if (difference !== 0) return difference;
  }
  return 0;
}
