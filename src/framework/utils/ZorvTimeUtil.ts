const SECOND = 1000;
const HOUR = 3600 * SECOND;
const DAY = 24 * HOUR;

/** years, months, days, hours, minutes, seconds */
type TimeParts = readonly number[];

/** Which parts a text may show: one hexadecimal digit a unit, years first. */
const HOURS_MINUTES_SECONDS = 0x111;
const ALL_UNITS = 0x111111;
const DAYS_HOURS = 0x1100;
const HOURS_MINUTES = 0x110;
const SECONDS = 0x1;
const MONTHS = 0x10000;

/** Words behind days, hours, minutes and seconds; null for a unit that the style leaves out. */
const UNIT_WORDS: Record<number, readonly (string | null)[]> = {
  4: ['天', '小时', null, null],
  5: ['天', '小时', '分钟', null],
  7: ['天', '时', '分', '秒'],
  9: ['天', '时', '分', '秒'],
};
const LONG_WORDS = ['天', '小时', '分钟', '秒'];

const pad = (value: number, length = 2) => String(value).padStart(length, '0');

/** Times of ten digits are seconds, longer ones milliseconds. */
const toMillis = (time: number) => (String(time).length === 10 ? time * SECOND : time);

const midnight = (time: number) => new Date(time).setHours(0, 0, 0, 0);

const partsOfDate = (date: Date): TimeParts => [
  date.getFullYear(),
  date.getMonth() + 1,
  date.getDate(),
  date.getHours(),
  date.getMinutes(),
  date.getSeconds(),
];

/** A month counts 30 days, a year 12 months; without months the days go on counting. */
function partsOfDuration(ms: number, hasMonths: boolean): TimeParts {
  const seconds = Math.floor(Math.max(0, ms) / SECOND);
  const days = Math.floor(seconds / 86_400);
  const months = hasMonths ? Math.floor(days / 30) : 0;
  return [
    Math.floor(months / 12),
    months % 12,
    days - months * 30,
    Math.floor(seconds / 3600) % 24,
    Math.floor(seconds / 60) % 60,
    seconds % 60,
  ];
}

/** Texts for dates, remaining times and durations. */
export class ZorvTimeUtil {
  /** ms that the local clock is ahead of the server's */
  static offset__ = 0;

  static setServerTime(seconds: number): void {
    ZorvTimeUtil.offset__ = Date.now() - seconds * SECOND;
  }

  static getCurrentServerTime(): number {
    return Date.now() - ZorvTimeUtil.offset__;
  }

  static getCurrentSecond(): number {
    return Math.floor(ZorvTimeUtil.getCurrentServerTime() / SECOND);
  }

  static getCurrentMillis(): number {
    return Date.now();
  }

  /** Style 0 "2025年3月7日", style 1 "2025.03.07". */
  static formatDateStringChinese(seconds: number, style = 0): string {
    const [year, month, day] = partsOfDate(new Date(seconds * SECOND));
    if (style === 0) return `${year}年${month}月${day}日`;
    return style === 1 ? `${year}.${pad(month)}.${pad(day)}` : '';
  }

  static formatDateToString(seconds: number): string {
    return ZorvTimeUtil.format(new Date(seconds * SECOND), 'yyyy-MM-dd');
  }

  static formatDateToString2(ms: number): string {
    return ZorvTimeUtil.format(new Date(ms), 'yyyy-MM-dd  hh:mm:ss');
  }

  /** 06:00, `days` days on when `hour` is before the given time's hour, else a day earlier. */
  static getAfterTime(ms: number, days: number, hour: number): number {
    const date = new Date(ms);
    const ahead = hour < date.getHours() ? days : days - 1;
    return new Date(date.getFullYear(), date.getMonth(), date.getDate() + ahead, 6).getTime();
  }

  /** ms of a local time written as the number YYYYMMDDhhmm. */
  static toMillisTime(time: number): number {
    const [, year, month, day, hour, minute] = /^(\d{4})(\d\d)(\d\d)(\d\d)(\d\d)$/.exec(String(time)) ?? [];
    return new Date(+year, +month - 1, +day, +hour, +minute).getTime();
  }

  static getTimeStr(ms: number, style = 3, mask = HOURS_MINUTES_SECONDS, showZero = false, padTwo = true): string {
    const hasMonths = style >= 1 && style <= 3 && (mask & MONTHS) !== 0;
    return ZorvTimeUtil.toTimeFormat(mask, style, showZero, partsOfDuration(ms, hasMonths), padTwo);
  }

  static getDateStr(ms: number, style = 3, mask = HOURS_MINUTES_SECONDS, showZero = true, padTwo = true): string {
    return ZorvTimeUtil.toTimeFormatData(new Date(ms), style, mask, showZero, padTwo);
  }

  static toTimeFormatData(date: Date, style = 3, mask = HOURS_MINUTES_SECONDS, showZero = true, padTwo = true): string {
    return ZorvTimeUtil.toTimeFormat(mask, style, showZero, partsOfDate(date), padTwo);
  }

  static toTimeFormat(mask: number, style: number, showZero: boolean, parts: TimeParts, padTwo: boolean): string {
    // the digit of the mask for part i; seconds show at zero too
    const isShown = parts.map((part, i) => (mask & (1 << (4 * (5 - i)))) !== 0 && (showZero || part !== 0 || i === 5));
    const texts = parts.map((part, i) => {
      const padded = i === 5 ? isShown[3] || isShown[4] : i >= 3 && padTwo;
      return padded ? pad(part) : String(part);
    });
    if (style === 8) return isShown[2] ? texts[2] : '';
    if (style <= 3 && style >= 1) return dateText(style, texts, isShown) + clockText(style, parts, texts, isShown);

    const words = UNIT_WORDS[style] ?? LONG_WORDS;
    const units = [2, 3, 4, 5].filter(i => isShown[i] && words[i - 2] !== null);
    const largest = units[0];
    return units
      .filter(i => style !== 9 || i <= largest + 1)
      .map(i => texts[i] + words[i - 2])
      .join('');
  }

  /** Seconds to the start of a match. */
  static getMatchTime(seconds: number): string {
    return seconds > 0 ? ZorvTimeUtil.getTimeStr(seconds * SECOND, 6, ALL_UNITS, false, false) : '比赛即将开始';
  }

  static calculateTimeDiffer(seconds: number): { days: number; hours: number; minutes: number; seconds: number } {
    return {
      days: Math.floor(seconds / 86_400),
      hours: Math.floor((seconds % 86_400) / 3600),
      minutes: Math.floor((seconds % 3600) / 60),
      seconds: Math.floor(seconds % 60),
    };
  }

  /** Days and hours, or hours and minutes, or seconds: whatever is left of an activity. */
  static actShowTime(ms: number): string {
    if (ms < 0) return '';
    const mask = ms >= DAY ? DAYS_HOURS : ms < 60 * SECOND ? SECONDS : HOURS_MINUTES;
    return ZorvTimeUtil.getTimeStr(ms, 6, mask, false, false);
  }

  /** Fills y, M, d, h, m, s, q (quarter) and S (ms) into a pattern; the length of a run is the number of digits. */
  static format(date: Date, pattern: string): string {
    const [year, month, day, hour, minute, second] = partsOfDate(date);
    const fields: [RegExp, number][] = [
      [/M+/, month],
      [/d+/, day],
      [/h+/, hour],
      [/m+/, minute],
      [/s+/, second],
      [/q+/, Math.floor((month + 2) / 3)],
      [/S/, date.getMilliseconds()],
    ];
    const dated = pattern.replace(/y+/i, run => String(year).slice(-Math.min(run.length, 4)));
    return fields.reduce((text, [field, value]) => text.replace(field, run => pad(value, run.length)), dated);
  }

  /** Days from one time to another, where a day begins at the hour `dayStart`. */
  static getPassedDays(from: number, to: number, dayStart = 0): number {
    const [a, b] = [toMillis(from), toMillis(to)];
    // rounded, because a day with a clock change has 23 or 25 hours
    const days = Math.round((midnight(b) - midnight(a)) / DAY);
    const isEarly = (time: number) => new Date(time).getHours() < dayStart;
    return days + Number(isEarly(a)) - Number(isEarly(b));
  }

  /** Whether the later of two times lies in a later week; weeks begin on Monday. */
  static getDifferWeedk(a: number, b: number): boolean {
    const [earlier, later] = [toMillis(a), toMillis(b)].sort((x, y) => x - y);
    return !ZorvTimeUtil.isSameWeek(earlier, later);
  }

  static getMondayOfWeek(ms: number): Date {
    const date = new Date(ms);
    date.setDate(date.getDate() - ((date.getDay() + 6) % 7));
    return date;
  }

  static isSameWeek(a: number, b: number): boolean {
    const monday = (time: number) => ZorvTimeUtil.getMondayOfWeek(toMillis(time)).toDateString();
    return monday(a) === monday(b);
  }

  /** Time left until a moment in ms, such as "1天2小时3分"; "0分" when it has passed. */
  static formatRemainingTime(target: number): string {
    const { days, hours, minutes } = ZorvTimeUtil.calculateTimeDiffer(Math.max(0, Math.floor((target - Date.now()) / SECOND)));
    const text = (days > 0 ? days + '天' : '') + (hours > 0 ? hours + '小时' : '');
    return minutes > 0 || text === '' ? text + minutes + '分' : text;
  }
}

function dateText(style: number, texts: string[], isShown: boolean[]): string {
  const [year, month, day] = texts;
  const marks = style === 3 ? ['-', '-', ''] : ['年', '月', '日'];
  const date = [year, month, day].map((text, i) => (isShown[i] ? text + marks[i] : '')).join('');
  return date && (isShown[2] || style !== 3 ? date + ' ' : date);
}

function clockText(style: number, parts: TimeParts, texts: string[], isShown: boolean[]): string {
  if (style === 1) return ['时', '分', '秒'].map((word, i) => (isShown[i + 3] ? texts[i + 3] + word : '')).join('');
  const clock = [3, 4, 5].filter(i => isShown[i]).map(i => texts[i]);
  // minutes of zero stay between hours and seconds, or 1:00:05 would read as 1:05
  if (isShown[3] && isShown[5] && !isShown[4]) clock.splice(1, 0, pad(parts[4]));
  return clock.join(':');
}
