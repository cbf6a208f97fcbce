const pad = (value: number) => String(value).padStart(2, '0');

const FIELDS: Record<string, (date: Date) => string> = {
  YYYY: date => String(date.getFullYear()),
  mm: date => pad(date.getMonth() + 1),
  dd: date => pad(date.getDate()),
  HH: date => pad(date.getHours()),
  MM: date => pad(date.getMinutes()),
  SS: date => pad(date.getSeconds()),
};

export class Utils {
  /** Local time in a pattern such as "YYYY-mm-dd HH:MM:SS". */
  static dateFormat(pattern: string, date: Date): string {
    return pattern.replace(/YYYY|mm|dd|HH|MM|SS/g, field => FIELDS[field](date));
  }
}
