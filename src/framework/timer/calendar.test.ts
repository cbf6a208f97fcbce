import { expect, it } from 'vitest';
import { getAfterTime, getMondayOfWeek, getPassedDays, isSameWeek, toMillisTime } from './calendar';

const at = (text: string) => new Date(text).getTime();

it('counts days from the hour they begin at', () => {
  const [from, to] = [at('2025-03-07T05:00'), at('2025-03-08T07:00')];
  expect([getPassedDays(from, to, 6), getPassedDays(from, to), getPassedDays(from / 1000, to / 1000)]).toEqual([2, 1, 1]);
});

it('begins weeks on Monday', () => {
  const [saturday, sunday, monday] = [at('2025-03-08T12:00'), at('2025-03-09T12:00'), at('2025-03-10T12:00')];
  expect([isSameWeek(saturday, sunday), isSameWeek(sunday, monday), isSameWeek(saturday, saturday + 7 * 86_400_000)]).toEqual([
    true,
    false,
    false,
  ]);
  expect(getMondayOfWeek(sunday).getTime()).toBe(at('2025-03-03T12:00'));
});

it('finds the next morning and a time written as a number', () => {
  const noon = at('2025-03-31T12:00');
  expect([getAfterTime(noon, 1, 6), getAfterTime(noon, 1, 12)]).toEqual([at('2025-04-01T06:00'), at('2025-03-31T06:00')]);
  expect(toMillisTime(202503070905)).toBe(at('2025-03-07T09:05'));
});
