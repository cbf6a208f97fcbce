const SECOND = 1000;

const twoDigits = (value: number) => String(value).padStart(2, '0');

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
    const date = new Date(seconds * SECOND);
    const [year, month, day] = [date.getFullYear(), date.getMonth() + 1, date.getDate()];
    if (style === 0) return `${year}年${month}月${day}日`;
    return style === 1 ? `${year}.${twoDigits(month)}.${twoDigits(day)}` : '';
  }

  static calculateTimeDiffer(seconds: number): { days: number; hours: number; minutes: number; seconds: number } {
    return {
      days: Math.floor(seconds / 86_400),
      hours: Math.floor((seconds % 86_400) / 3600),
      minutes: Math.floor((seconds % 3600) / 60),
      seconds: Math.floor(seconds % 60),
    };
  }

  /** Time left until a moment in ms, such as "1天2小时3分"; "0分" when it has passed. */
  static formatRemainingTime(target: number): string {
    const { days, hours, minutes } = ZorvTimeUtil.calculateTimeDiffer(Math.max(0, Math.floor((target - Date.now()) / SECOND)));
    const text = (days > 0 ? days + '天' : '') + (hours > 0 ? hours + '小时' : '');
    return minutes > 0 || text === '' ? text + minutes + '分' : text;
  }
}
