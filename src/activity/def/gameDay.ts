/** The activities' days and hours are those of Beijing, wherever server and device stand. */
const OFFSET = 8 * 3_600_000;
const HOUR = 3_600_000;
const DAY = 24 * HOUR;

/** Days since 1 January 1970. Times are in ms since the epoch. */
export const dayOf = (time: number): number => Math.floor((time + OFFSET) / DAY);

export const startOfDay = (day: number): number => day * DAY - OFFSET;

/** Weeks begin on Monday; the first day of the count was a Thursday. */
export const weekOf = (day: number): number => Math.floor((day + 3) / 7);

/** 1 for Monday to 7 for Sunday. */
export const weekdayOf = (day: number): number => ((day + 3) % 7) + 1;

export type MealPeriod = 'lunch' | 'dinner' | 'none';

/** Hours from the first to before the second. */
export const MEAL_HOURS = { lunch: [11, 14], dinner: [19, 22] } as const;

/** What checking in for a meal pays. */
export const MEAL_COINS = 200;

export function mealPeriodAt(time: number): MealPeriod {
  const hour = (time - startOfDay(dayOf(time))) / HOUR;
  for (const meal of ['lunch', 'dinner'] as const) if (hour >= MEAL_HOURS[meal][0] && hour < MEAL_HOURS[meal][1]) return meal;
  return 'none';
}

export const isMealOver = (meal: keyof typeof MEAL_HOURS, time: number): boolean =>
  time >= startOfDay(dayOf(time)) + MEAL_HOURS[meal][1] * HOUR;

/** Hour at which the day's next meal begins; undefined after the last one has begun. */
export const nextMealHour = (time: number): number | undefined =>
  [MEAL_HOURS.lunch[0], MEAL_HOURS.dinner[0]].find(hour => startOfDay(dayOf(time)) + hour * HOUR > time);

/** The next moment at which an activity changes by itself: a new day, or a meal that begins or ends. */
export function nextTurn(time: number): number {
  const midnight = startOfDay(dayOf(time));
  const hours = [...MEAL_HOURS.lunch, ...MEAL_HOURS.dinner, 24];
  return hours.map(hour => midnight + hour * HOUR).find(turn => turn > time)!;
}
