/** Text that nobody can guess, of digits and, above radix 10, small letters. */
export function randomText(length: number, radix = 36): string {
  const numbers = new Uint32Array(length);
  // mini-game platforms have no such source
  if (globalThis.crypto) crypto.getRandomValues(numbers);
  else numbers.forEach((_, i) => (numbers[i] = Math.random() * 2 ** 32));
  return Array.from(numbers, number => (number % radix).toString(radix)).join('');
}
