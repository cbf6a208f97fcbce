const TEN_THOUSAND = 10_000;
const HUNDRED_MILLION = 100_000_000;

/** At most two decimals, cut and not rounded: nobody is shown more than he has. */
const shorten = (value: number) => String(Math.trunc(value * 100) / 100);

export const util = {
  /** 9999, "1.23万", "4亿" */
  formatGoldAmount(amount: number): string {
    const size = Math.abs(amount);
    if (size >= HUNDRED_MILLION) return shorten(amount / HUNDRED_MILLION) + '亿';
    if (size >= TEN_THOUSAND) return shorten(amount / TEN_THOUSAND) + '万';
    return String(amount);
  },
};
