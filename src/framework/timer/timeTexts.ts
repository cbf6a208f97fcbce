import { time } from './ZorvTime';

const pad = (value: number) => String(value).padStart(2, '0');

const FIELDS: Record<string, (date: Date) => string> = {
  YYYY: date => String(date.getFullYear()),
  mm: date => pad(date.getMonth() + 1),
  dd: date => pad(date.getDate()),
  HH: date => pad(date.getHours()),
  MM: date => pad(date.getMinutes()),
  SS: date => pad(date.getSeconds()),
};

/** Local time in a pattern such as "YYYY-mm-dd HH:MM:SS". */
export const dateFormat = (pattern: string, date: Date): string => pattern.replace(/YYYY|mm|dd|HH|MM|SS/g, field => FIELDS[field](date));

/** The day of a moment given in seconds, such as "2025年3月7日". */
export function formatDateStringChinese(seconds: number): string {
  const date = new Date(seconds * 1000);
  return `${date.getFullYear()}年${date.getMonth() + 1}月${date.getDate()}日`;
}

/** A moment given in seconds, such as "12月25日 20:00". */
export function getTimeString(seconds: number): string {
  const date = new Date(seconds * 1000);
  return `${date.getMonth() + 1}月${date.getDate()}日 ${dateFormat('HH:MM', date)}`;
}

function split(span: number) {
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
  const { days, hours, minutes, seconds } = split(span);
  return [days * 24 + hours, minutes, seconds].map(pad).join(':');
}

/** The seconds left before a match starts, such as "1天02:03:04" or "03:04". */
export function getMatchStartPointPrompt(span: number): string {
  const { days, hours, minutes, seconds } = split(span);
  const clock = [...(days + hours > 0 ? [hours] : []), minutes, seconds].map(pad).join(':');
  return days > 0 ? `${days}天${clock}` : clock;
}

/** Time left until a moment in ms, such as "1天2小时3分"; "0分" when it has passed. */
export function formatRemainingTime(target: number): string {
  const { days, hours, minutes } = split((target - time.getCurrentServerTime()) / 1000);
  const text = (days > 0 ? days + '天' : '') + (hours > 0 ? hours + '小时' : '');
  return minutes > 0 || text === '' ? text + minutes + '分' : text;
}
