import { ZorvTimeUtil } from '../utils/ZorvTimeUtil';

const pad = (value: number) => String(value).padStart(2, '0');

const DAY = 86_400;
const HOUR = 3_600;
const MINUTE = 60;

/** The clock of hall and table, set by the server's where that tells its time. */
export const time = {
  /** ms since the epoch */
  getCurrentServerTime: (): number => ZorvTimeUtil.getCurrentServerTime(),

  /** whole seconds since the epoch */
  getCurrentSecond: (): number => ZorvTimeUtil.getCurrentSecond(),

  getCurrentMillis: (): number => Date.now(),

  /** A moment given in seconds, such as "12月25日 20:00". */
  getTimeString(seconds: number, _format?: null): string {
    const date = new Date(seconds * 1000);
    return `${date.getMonth() + 1}月${date.getDate()}日 ${pad(date.getHours())}:${pad(date.getMinutes())}`;
  },

  /** The time left before a match starts, such as "1天02:03:04" or "03:04". */
  getMatchStartPointPrompt(seconds: number): string {
    const left = Math.max(0, Math.floor(seconds));
    const days = Math.floor(left / DAY);
    const hours = Math.floor((left % DAY) / HOUR);
    const clock = `${pad(Math.floor((left % HOUR) / MINUTE))}:${pad(left % MINUTE)}`;
    if (days > 0) return `${days}天${pad(hours)}:${clock}`;
    return hours > 0 ? `${pad(hours)}:${clock}` : clock;
  },

  /** Whether a time in ms lies on the current calendar day. */
  isToday: (timestamp: number): boolean => new Date(timestamp).toDateString() === new Date().toDateString(),
};
