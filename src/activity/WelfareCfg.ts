import { time } from '../framework/timer/ZorvTime';
import { type MealPeriod, mealPeriodAt } from './def/gameDay';

export const WelfareCfg = {
  /** The meal that can be checked in now. */
  getCurrentMealPeriod: (): MealPeriod => mealPeriodAt(time.getCurrentServerTime()),
};
