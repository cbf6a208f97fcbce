import { afterEach, describe, expect, it, vi } from 'vitest';
import { ZorvTimeUtil } from './ZorvTimeUtil';

const ALL = 0x111111;
const ms = (days: number, hours: number, minutes: number, seconds: number) => (((days * 24 + hours) * 60 + minutes) * 60 + seconds) * 1000;
const local = (text: string) => new Date(text).getTime();

afterEach(() => vi.useRealTimers());

describe('durations', () => {
  it.each([
    [3_725_000, '01:02:05'],
    [125_000, '02:05'],
    [5_000, '5'],
    [0, '0'],
    [-1, '0'],
    [ms(0, 1, 0, 5), '01:00:05'],
  ])('%i ms is %s', (duration, text) => expect(ZorvTimeUtil.getTimeStr(duration)).toBe(text));

  it.each([
    [1, '2日 03时04分05秒'],
    [2, '2日 03:04:05'],
    [3, '2 03:04:05'],
    [4, '2天03小时'],
    [5, '2天03小时04分钟'],
    [8, '2'],
    [9, '2天03时'],
  ])('style %i', (style, text) => expect(ZorvTimeUtil.getTimeStr(ms(2, 3, 4, 5), style, ALL)).toBe(text));

  it('tells how long until a match and how long an activity lasts', () => {
    expect([90_061, 45, 0].map(ZorvTimeUtil.getMatchTime)).toEqual(['1天1小时1分钟01秒', '45秒', '比赛即将开始']);
    const left = [ms(3, 4, 5, 0), 45_000, ms(0, 2, 5, 9), ms(0, 0, 59, 0), -1];
    expect(left.map(ZorvTimeUtil.actShowTime)).toEqual(['3天4小时', '45秒', '2小时5分钟', '59分钟', '']);
    expect([ZorvTimeUtil.actShowTime(ms(35, 4, 0, 0)), ZorvTimeUtil.getTimeStr(ms(35, 0, 0, 0), 1, ALL)]).toEqual([
      '35天4小时',
      '1月5日 0秒',
    ]);
  });

  it('tells the time left until a moment', () => {
    vi.useFakeTimers({ now: 1_000_000 });
    const texts = [90_061, 30, 7200, -5].map(seconds => ZorvTimeUtil.formatRemainingTime(1_000_000 + seconds * 1000));
    expect(texts).toEqual(['1天1小时1分', '0分', '2小时', '0分']);
  });
});

describe('dates', () => {
  it('writes a date in each form', () => {
    const time = local('2025-03-07T09:05:03');
    expect([0, 1, 2].map(style => ZorvTimeUtil.formatDateStringChinese(time / 1000, style))).toEqual(['2025年3月7日', '2025.03.07', '']);
    expect(ZorvTimeUtil.formatDateToString2(time)).toBe('2025-03-07  09:05:03');
    expect(ZorvTimeUtil.getDateStr(time, 3, ALL)).toBe('2025-3-7 09:05:03');
    expect(ZorvTimeUtil.format(new Date(time), 'yy/M/d q')).toBe('25/3/7 1');
    expect(ZorvTimeUtil.toMillisTime(202503070905)).toBe(local('2025-03-07T09:05:00'));
  });

  it('counts days from the hour they begin at', () => {
    const [a, b] = [local('2025-03-07T05:00'), local('2025-03-08T07:00')];
    expect([ZorvTimeUtil.getPassedDays(a, b, 6), ZorvTimeUtil.getPassedDays(a / 1000, b / 1000)]).toEqual([2, 1]);
  });

  it('begins weeks on Monday', () => {
    const [saturday, sunday, monday] = ['2025-03-08T12:00', '2025-03-09T12:00', '2025-03-10T12:00'].map(local);
    expect(ZorvTimeUtil.getDifferWeedk(sunday, monday)).toBe(true);
    expect(ZorvTimeUtil.getDifferWeedk(saturday, sunday)).toBe(false);
    expect(ZorvTimeUtil.getDifferWeedk(saturday + 7 * 86_400_000, saturday)).toBe(true);
  });
});
