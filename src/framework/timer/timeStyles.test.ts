import { expect, it } from 'vitest';
import { actShowTime, getDateStr, getMatchTime, getTimeStr } from './timeStyles';

const ALL = 0x111111;
const span = (days: number, hours: number, minutes: number, seconds: number) =>
  (((days * 24 + hours) * 60 + minutes) * 60 + seconds) * 1000;
const LONG = span(2, 3, 4, 5);
const date = new Date('2025-03-07T09:05:03');

it.each<[string, string]>([
  [getTimeStr(125_000), '02:05'],
  [getTimeStr(5000), '5'],
  [getTimeStr(-1), '0'],
  [getTimeStr(span(0, 1, 0, 5)), '01:00:05'],
  [getTimeStr(span(0, 1, 2, 5), 3, 0x110), '01:02'],
  [getTimeStr(LONG, 1, ALL), '2日 03时04分05秒'],
  [getTimeStr(LONG, 2, ALL), '2日 03:04:05'],
  [getTimeStr(LONG, 3, ALL), '2 03:04:05'],
  [getTimeStr(LONG, 4, ALL), '2天03小时'],
  [getTimeStr(LONG, 5, ALL), '2天03小时04分钟'],
  [getTimeStr(LONG, 7, ALL), '2天03时04分05秒'],
  [getTimeStr(LONG, 8, ALL), '2'],
  [getTimeStr(span(0, 3, 4, 5), 8, ALL), ''],
  [getTimeStr(LONG, 9, ALL), '2天03时'],
  [getTimeStr(span(2, 0, 4, 5), 9, ALL), '2天'],
  [getTimeStr(span(400, 0, 0, 1), 1, ALL), '1年1月10日 1秒'],
  [getDateStr(date, 3, ALL), '2025-3-7 09:05:03'],
  [getDateStr(date.getTime()), '09:05:03'],
  [getMatchTime(90_061), '1天1小时1分钟01秒'],
  [getMatchTime(45), '45秒'],
  [getMatchTime(0), '比赛即将开始'],
  [actShowTime(span(35, 4, 5, 0)), '35天4小时'],
  [actShowTime(span(0, 2, 5, 9)), '2小时5分钟'],
  [actShowTime(span(0, 0, 59, 0)), '59分钟'],
  [actShowTime(45_000), '45秒'],
  [actShowTime(-1), ''],
])('%s', (text, expected) => expect(text).toBe(expected));
