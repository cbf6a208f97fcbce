import { sdkconst } from '../sdkconst';

const today = (): string => {
  const date = new Date();
  return `${date.getFullYear()}-${date.getMonth() + 1}-${date.getDate()}`;
};

/** The record under a key: the day of the last opening, and how many there were that day. */
function readGate(key: string): { day: string; count: number } {
  const record = sdkconst.sdkMgr.channel.getLogin()?.getStorageSync(key) || '';
  const comma = record.indexOf(',');
  return comma > 0 ? { day: record.slice(0, comma), count: Number(record.slice(comma + 1)) || 0 } : { day: record, count: 0 };
}

const writeGate = (key: string, record: string): void => sdkconst.sdkMgr.channel.getLogin()?.setStorage(key, record);

/** Whether a popup may open once more today. With `save` the opening is counted, else this only asks. */
export function checkTodayCanOpen(key: string, save = true, times = 1): boolean {
  if (times <= 0) return false;
  const { day, count } = readGate(key);
  const opened = day === today() ? count : 0;
  if (day === today() && opened >= times) return false;
  if (save) writeGate(key, `${today()},${opened + 1}`);
  return true;
}
