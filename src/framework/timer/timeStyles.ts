import { calculateTimeDiffer } from './timeTexts';

/* Spans and dates whose parts are chosen by a mask, and what stands between them by the number of a style. */

/** Which parts a text may show: one hexadecimal digit a unit, years first. */
const ALL_UNITS = 0x111111;
const MONTHS = 0x10000;
const DAYS_HOURS = 0x1100;
const CLOCK = 0x111;
const HOURS_MINUTES = 0x110;
const SECONDS = 0x1;

/** What stands behind years, months, days, hours, minutes and seconds in each style. A part without a word is left out. */
const WORDS: Record<number, readonly (string | null)[]> = {
  1: ['年', '月', '日', '时', '分', '秒'],
  2: ['年', '月', '日', ':', ':', ''],
  3: ['-', '-', ' ', ':', ':', ''],
  4: [null, null, '天', '小时'],
  5: [null, null, '天', '小时', '分钟'],
  6: [null, null, '天', '小时', '分钟', '秒'],
  7: [null, null, '天', '时', '分', '秒'],
  8: [null, null, ''],
  9: [null, null, '天', '时', '分', '秒'],
};
const LARGEST_TWO = 9;

const [DAY, HOUR, MINUTE, SECOND] = [2, 3, 4, 5];

/** Writes years, months, days, hours, minutes and seconds in a style. Zeros are left out, except of the seconds or with `showZero`. */
export function toTimeFormat(mask: number, style: number, showZero: boolean, parts: readonly number[], padTwo: boolean): string {
  const words = WORDS[style] ?? WORDS[6];
  const shown = parts.map((part, i) => (mask & (1 << (4 * (SECOND - i)))) !== 0 && (showZero || part !== 0 || i === SECOND));
  // without its minutes, 1:00:05 would read as 1:05
  if (words[HOUR] === ':' && shown[HOUR] && shown[SECOND]) shown[MINUTE] = true;
  const texts = parts.map((part, i) => {
    if (!shown[i] || words[i] == null) return '';
    const isPadded = i === SECOND ? shown[HOUR] || shown[MINUTE] : i >= HOUR && padTwo;
    return String(part).padStart(isPadded ? 2 : 1, '0') + words[i];
  });
  const largest = texts.findIndex(Boolean);
  if (style === LARGEST_TWO) return texts.slice(largest, largest + 2).join('');
  const date = texts.slice(0, HOUR).join('');
  const time = texts.slice(HOUR).join('').replace(/:$/, '');
  return date + (date && words[DAY] === '日' ? ' ' : '') + time;
}

/** A span in ms, such as "01:02:05". A month counts 30 days, a year 12 months. */
export function getTimeStr(ms: number, style = 3, mask = CLOCK, showZero = false, padTwo = true): string {
  const { days, hours, minutes, seconds } = calculateTimeDiffer(ms / 1000);
  // where no months show, the days go on counting
  const months = WORDS[style]?.[1] && mask & MONTHS ? Math.floor(days / 30) : 0;
  const parts = [Math.floor(months / 12), months % 12, days - months * 30, hours, minutes, seconds];
  return toTimeFormat(mask, style, showZero, parts, padTwo);
}

/** A date, or a moment in ms, in the same styles. */
export function getDateStr(moment: Date | number, style = 3, mask = CLOCK, showZero = true, padTwo = true): string {
  const date = new Date(moment);
  const day = [date.getFullYear(), date.getMonth() + 1, date.getDate()];
  return toTimeFormat(mask, style, showZero, [...day, date.getHours(), date.getMinutes(), date.getSeconds()], padTwo);
}

/** The seconds to the start of a match, such as "1天1小时1分钟01秒". */
export const getMatchTime = (seconds: number): string =>
  seconds > 0 ? getTimeStr(seconds * 1000, 6, ALL_UNITS, false, false) : '比赛即将开始';

/** What is left of an activity in ms: days and hours, hours and minutes, or seconds. */
export function actShowTime(ms: number): string {
  if (ms < 0) return '';
  const { days, hours, minutes } = calculateTimeDiffer(ms / 1000);
  const mask = days > 0 ? DAYS_HOURS : hours + minutes > 0 ? HOURS_MINUTES : SECONDS;
  return getTimeStr(ms, 6, mask, false, false);
}
