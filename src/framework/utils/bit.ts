/** Operations on 32-bit two's-complement integers, for hold bits, request types and status sets. */
export const bit = {
  bor: (a: number, b: number): number => a | b,
  band: (a: number, b: number): number => a & b,
  bnot: (a: number): number => ~a,
  lshift: (a: number, n: number): number => a << n,
};
