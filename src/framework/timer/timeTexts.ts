import { time } from './ZorvTime';

const pad = (value: number) => String(value).padStart(2, '0');

/** Local time in a pattern such as "yyyy-M-d hh:mm:ss": a run of letters is a number of so many digits. q is the quarter, S the ms. */
export function format(date: Date, pattern: string): string {
  const fields = {
    M: date.getMonth() + 1,
    d: date.getDate(),
    h: date.getHours(),
    m: date.getMinutes(),
    s: date.getSeconds(),
    q: Math.floor(date.getMonth() / 3) + 1,
    S: date.getMilliseconds(),
  };
  const dated = pattern.replace(/y+/i, run => String(date.getFullYear()).slice(-run.length));
  return Object.entries(fields).reduce(
    (text, [letter, value]) => text.replace(new RegExp(`${letter}+`), run => String(value).padStart(run.length, '0')),
    dated,
  );
}

/** What `dateFormat` writes otherwise than `format`. */
const LETTERS: Record<string, string> = { Y: 'y', m: 'M', H: 'h', M: 'm', S: 's' };

/** Local time in a pattern such as "YYYY-mm-dd HH:MM:SS". */
export function dateFormat(pattern: string, date: Date): string {
  const same = pattern.replace(/[YmHMS]/g, letter => LETTERS[letter]);
  return format(date, same);
}

/** The day of a moment in seconds, such as "2025-03-07". */
export const formatDateToString = (seconds: number): string => format(new Date(seconds * 1000), 'yyyy-MM-dd');

/** A moment in ms, such as "2025-03-07  09:05:03". */
export const formatDateToString2 = (ms: number): string => format(new Date(ms), 'yyyy-MM-dd  hh:mm:ss');

/** The day of a moment in seconds, such as "2025年3月7日", or "2025.03.07" in style 1. */
export const formatDateStringChinese = (seconds: number, style: 0 | 1 = 0): string =>
  format(new Date(seconds * 1000), style === 0 ? 'yyyy年M月d日' : 'yyyy.MM.dd');

/** A moment in seconds, such as "12月25日 20:00". */
export const getTimeString = (seconds: number): string => format(new Date(seconds * 1000), 'M月d日 hh:mm');

/** What a span in seconds is made of. */
export function calculateTimeDiffer(span: number): { days: number; hours: number; minutes: number; seconds: number } {
  const seconds = Math.max(0, Math.floor(span));
  return {
    days: Math.floor(seconds / 86_400),
    hours: Math.floor(seconds / 3600) % 24,
    minutes: Math.floor(seconds / 60) % 60,
    seconds: seconds % 60,
  };
}

/** A span in seconds, such as "01:59:08"; a day has 24 hours more. */
export function clockText(span: number): string {
  const { days, hours, minutes, seconds } = calculateTimeDiffer(span);
  return [days * 24 + hours, minutes, seconds].map(pad).join(':');
}

/** The seconds left before a match starts, such as "1天02:03:04" or "03:04". */
export function getMatchStartPointPrompt(span: number): string {
  const { days, hours, minutes, seconds } = calculateTimeDiffer(span);
  const clock = [...(days + hours > 0 ? [hours] : []), minutes, seconds].map(pad).join(':');
  return days > 0 ? `${days}天${clock}` : clock;
}

/** Time left until a moment in ms, such as "1天2小时3分"; "0分" when it has passed. */
export function formatRemainingTime(target: number): string {
  const { days, hours, minutes } = calculateTimeDiffer((target - time.getCurrentServerTime()) / 1000);
  const text = (days > 0 ? days + '天' : '') + (hours > 0 ? hours + '小时' : '');
  return minutes > 0 || text === '' ? text + minutes + '分' : text;
}
