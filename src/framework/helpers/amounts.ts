const WAN = 1e4;
const YI = 1e8;

const isDot = (value: number): boolean => String(value).includes('.');

/** A number with at most `digits` decimals and no zeros at their end; without decimals it is rounded down. */
function formatNum(value: number, digits = 1): string {
  if (digits === 0) return String(Math.floor(value));
  return isDot(value) ? String(Number(value.toFixed(digits))) : String(value);
}

const signed = (amount: number, text: string): string => (amount < 0 ? '-' + text : text);

/** An amount in 万 or 亿 from `from` on, written out below. */
function shorten(amount: number, from: number, write: (size: number) => string): string {
  const size = Math.abs(amount);
  return size < from ? String(amount) : signed(amount, write(size));
}

const inWanOrYi = (size: number): string => (size < YI ? formatNum(size / WAN) + '万' : formatNum(size / YI) + '亿');

/** Written out below ten million, then whole 万, then 亿 with two decimals. */
export const formatGold = (amount: number): string =>
  shorten(amount, 1e7, size => (size < YI ? Math.round(size / WAN) + '万' : Math.round(size / 1e6) / 100 + '亿'));

/** Written out below ten thousand. */
export const formatGold2 = (amount: number): string => shorten(amount, WAN, inWanOrYi);

/** At most two decimals, cut and not rounded: nobody is shown more than he has. */
const cut = (value: number): string => String(Math.trunc(value * 100) / 100);

/** Written out below ten thousand, then such as "1.23万" or "4亿". */
export const formatGoldAmount = (amount: number): string =>
  shorten(amount, WAN, size => (size < YI ? cut(size / WAN) + '万' : cut(size / YI) + '亿'));
