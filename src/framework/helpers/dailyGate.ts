import { format } from '../timer/timeTexts';
import { time } from '../timer/ZorvTime';
import { StorageUtil } from '../utils/StorageUtil';

const today = (): string => format(new Date(time.getCurrentServerTime()), 'yyyy-M-d');

/**
 * Whether something may open once more today. The key holds the day when it opened last and, from the second time on, how often.
 * With `save` this time is counted.
 */
export function checkTodayCanOpen(key: string, save = true, times = 1): boolean {
  const [day, count = 1] = StorageUtil.getLocalData(key, '').split(',');
  const opened = day === today() ? Number(count) : 0;
  if (opened >= times) return false;
  if (save) StorageUtil.setLocalData(key, opened > 0 ? `${day},${opened + 1}` : today());
  return true;
}
