/**
 * Cuts a text at `maxLen` wide characters, or twice as many narrow ones. Signs made of two units stay whole. Where letters are
 * wide, digits and punctuation alone are narrow.
 */
export function strClamp(text: string | null | undefined, maxLen = 11, suffix = '...', lettersNarrow = true): string {
  const whole = text ?? '';
  if (whole.length <= maxLen) return whole;
  const budget = 2 * maxLen;
  let width = 0;
  let end = 0;
  for (const char of whole) {
    if (char !== '\ufe0f') {
      width += char.codePointAt(0)! >= 128 || (!lettersNarrow && /[a-z]/i.test(char)) ? 2 : 1;
      if (width > budget && end > 0) return whole.slice(0, end) + suffix;
    }
    end += char.length;
  }
  return whole;
}

/** Width of one unit of a text, where a printable ASCII sign counts 1. */
const unitWidth = (unit: string): number => {
  if (unit >= 'A' && unit <= 'Z') return 1.3;
  return unit >= ' ' && unit <= '~' ? 1 : 1.8;
};

/** How wide a text is, where a Chinese sign counts 2. */
export const getStringWidth = (text: string): number => text.split('').reduce((width, unit) => width + unitWidth(unit), 0) / 0.9;

/** Cuts a name at the width of `maxUnits` Chinese characters. */
export function formatNickname(name: string, maxUnits: number): string {
  const budget = 1.8 * maxUnits;
  let width = 0;
  let end = 0;
  // whole signs, so that a cut never leaves half an emoji
  for (const sign of name ?? '') {
    for (const unit of sign.split('')) width += unitWidth(unit);
    if (Math.round(width) > budget) return name.slice(0, end) + '...';
    end += sign.length;
  }
  return name ?? '';
}

const pictographs = /[\u{1F300}-\u{1F64F}]/gu;
const otherSymbols =
  /[\u{1F000}-\u{1FBFF}](?:\u200d|\ufe0f)?|[0-9*#]\ufe0f\u20e3|[0-9#]\u20e3|[\u203c-\u3299]\ufe0f\u200d?|[\u2122-\u2b55]|[\u303d\u3030\u00a9\u00ae]/gu;

/** The text without emoji and pictographic symbols. */
export const filterEmoji = (text: string): string => text.replace(pictographs, '').replace(otherSymbols, '');

/** The text without its characters from U+E000 on: those for private use, and full-width punctuation with them. */
export const safeString = (text: string): string => text.replace(/[\ue000-\uffff]/g, '');

/** Values may hold places themselves: so many are filled at most. */
const MOST_PLACES = 11;

/** Puts the values in the places "{0}" to "{9}" of a text. */
export function formatString(format: string, ...values: unknown[]): string {
  if (values.length === 0) return '';
  let text = format;
  for (let filled = 0; filled < MOST_PLACES; filled++) {
    const [place, index] = /\{(\d)\}/.exec(text) ?? [];
    if (!place || Number(index) >= values.length) break;
    text = text.replace(place, () => String(values[Number(index)]));
  }
  return text;
}

/** Stars in place of all but the first `head` signs and the last `tail - 1`, such as "138******78". */
export const strEncryp = (text: string, head = 3, tail = 3): string =>
  text.replace(/[^]/g, (sign, at: number) => (at < head || at > text.length - tail ? sign : '*'));

/** Whether a text is a plain decimal number, perhaps between spaces. */
export const isNumericString = (value: unknown): boolean => typeof value === 'string' && /^\s*[+-]?\d+(\.\d+)?\s*$/.test(value);
