const WAN = 1e4;
const YI = 1e8;

/** An amount in 万 or 亿 from `from` on, written out below. */
function shorten(amount: number, from: number, write: (size: number) => string): string {
  const size = Math.abs(amount);
  if (size < from) return String(amount);
  return (amount < 0 ? '-' : '') + write(size);
}

/** Rounded to so many decimals; without any it is cut. */
export const formatNum = (value: number, digits = 1): number => (digits === 0 ? Math.floor(value) : Number(value.toFixed(digits)));

const inWanOrYi = (size: number): string => (size < YI ? `${formatNum(size / WAN)}万` : `${formatNum(size / YI)}亿`);

/** Written out below ten million, then such as "1235万" and "1.23亿", rounded. */
export const formatGold = (amount: number): string =>
  shorten(amount, 1e7, size => (size < YI ? `${Math.round(size / WAN)}万` : `${formatNum(size / YI, 2)}亿`));

/** Written out below ten thousand, then such as "1.2万", rounded. */
export const formatGold2 = (amount: number): string => shorten(amount, WAN, inWanOrYi);

/** Written out below a million, then whole 万 at any size, cut. */
export const formatGold3 = (amount: number): string => shorten(amount, 1e6, size => `${formatNum(size / WAN, 0)}万`);

/** Like `formatGold2`, but written out below a hundred thousand. */
export const formatGold4 = (amount: number): string => shorten(amount, 1e5, inWanOrYi);

/** At most two decimals, cut and not rounded: nobody is shown more than he has. Nor less: 1.15 times 100 would come out below 115. */
const inYi = (size: number): string => `${Math.trunc(size / (YI / 100)) / 100}亿`;

/** "2500" as "2,500"; "1.2万" stays as it is. */
export const separate = (digits: string): string => digits.replace(/\d(?=(\d{3})+$)/g, '$&,');

/** Coins wherever there is room for them: such as "128,400", from a hundred million on "12.34亿". */
export const formatCoins = (amount: number): string => separate(shorten(amount, YI, inYi));

/** A gain or a loss. */
export const signed = (score: number): string => (score > 0 ? '+' : '') + formatCoins(score);

const COINS = /(金币|元宝)(x|不足)\d+|\d+(?=[～\d万]*(金币|元宝|龙珠|米粒))/g;

/** One way to write coins and prices in all texts, the server's too: "12,500金币", "6元". */
export const spellAmounts = (text: string): string => text.replace(COINS, separate).replace(/¥(\d+)/g, '$1元');
