import { momentOf } from './ZorvTime';

const DAY = 86_400_000;

const midnight = (moment: number): number => new Date(moment).setHours(0, 0, 0, 0);

/** Days from one moment to another, each in seconds or in ms, where a day begins at the hour `dayStart`. */
export function getPassedDays(from: number, to: number, dayStart = 0): number {
  const [a, b] = [momentOf(from), momentOf(to)];
  const isEarly = (moment: number) => new Date(moment).getHours() < dayStart;
  // rounded, because a day with a change of the clock has 23 or 25 hours
  return Math.round((midnight(b) - midnight(a)) / DAY) + Number(isEarly(a)) - Number(isEarly(b));
}

/** The same time of day on the Monday of that week. */
export function getMondayOfWeek(moment: number): Date {
  const date = new Date(momentOf(moment));
  date.setDate(date.getDate() - ((date.getDay() + 6) % 7));
  return date;
}

/** Weeks begin on Monday. */
export const isSameWeek = (a: number, b: number): boolean => getMondayOfWeek(a).toDateString() === getMondayOfWeek(b).toDateString();

/** 06:00 on the day so many days on when `hour` is before the moment's own, else a day earlier. */
export function getAfterTime(ms: number, days: number, hour: number): number {
  const date = new Date(ms);
  date.setDate(date.getDate() + (hour < date.getHours() ? days : days - 1));
  return date.setHours(6, 0, 0, 0);
}

/** The moment, in ms, of a local time written as the number YYYYMMDDhhmm. */
export function toMillisTime(time: number): number {
  const [year, month, day, hour, minute] = String(time)
    .match(/^\d{4}|\d\d/g)!
    .map(Number);
  return new Date(year, month - 1, day, hour, minute).getTime();
}
