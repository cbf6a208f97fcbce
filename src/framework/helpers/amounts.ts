const WAN = 1e4;
const YI = 1e8;

/** An amount in 万 or 亿 from `from` on, written out below. */
function shorten(amount: number, from: number, write: (size: number) => string): string {
  const size = Math.abs(amount);
  if (size < from) return String(amount);
  return (amount < 0 ? '-' : '') + write(size);
}

const oneDecimal = (value: number): string => String(Number(value.toFixed(1)));

/** Written out below ten thousand, then such as "1.2万", rounded. */
export const formatGold2 = (amount: number): string =>
  shorten(amount, WAN, size => (size < YI ? oneDecimal(size / WAN) + '万' : oneDecimal(size / YI) + '亿'));

/** At most two decimals, cut and not rounded: nobody is shown more than he has. */
const cut = (value: number): string => String(Math.trunc(value * 100) / 100);

const separate = (digits: string): string => digits.replace(/\d(?=(\d{3})+$)/g, '$&,');

/** Coins wherever there is room for them: such as "128,400", from a hundred million on "12.34亿". */
export const formatCoins = (amount: number): string => separate(shorten(amount, YI, size => cut(size / YI) + '亿'));

const COINS = /(金币|元宝)(x|不足)\d+|\d+(?=[～\d万]*(金币|元宝|龙珠|米粒))/g;

/** One way to write coins and prices in all texts, the server's too: "12,500金币", "6元". */
export const spellAmounts = (text: string): string => text.replace(COINS, separate).replace(/¥(\d+)/g, '$1元');
