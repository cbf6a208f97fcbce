import { afterEach, expect, it, vi } from 'vitest';
import {
  clockText,
  dateFormat,
  format,
  formatDateStringChinese,
  formatDateToString,
  formatDateToString2,
  formatRemainingTime,
  getMatchStartPointPrompt,
  getTimeString,
} from './timeTexts';

afterEach(() => vi.useRealTimers());

it('tells the time left until a moment', () => {
  vi.useFakeTimers({ now: 1_000_000 });
  const texts = [90_061, 30, 7200, -5].map(seconds => formatRemainingTime(1_000_000 + seconds * 1000));
  expect(texts).toEqual(['1天1小时1分', '0分', '2小时', '0分']);
});

it('writes a date in each form', () => {
  const date = new Date('2025-03-07T09:05:03');
  const seconds = date.getTime() / 1000;
  expect([formatDateStringChinese(seconds), formatDateStringChinese(seconds, 1)]).toEqual(['2025年3月7日', '2025.03.07']);
  expect(getTimeString(seconds)).toBe('3月7日 09:05');
  expect([formatDateToString(seconds), formatDateToString2(seconds * 1000)]).toEqual(['2025-03-07', '2025-03-07  09:05:03']);
  expect(dateFormat('YYYY-mm-dd HH:MM:SS', date)).toBe('2025-03-07 09:05:03');
  expect(format(date, 'yy/M/d hh:m:ss S, q')).toBe('25/3/7 09:5:03 0, 1');
});

it('writes spans as a clock', () => {
  expect([7148, 93_784, -1].map(clockText)).toEqual(['01:59:08', '26:03:04', '00:00:00']);
  const prompts = [93_784, 86_584, 7384, 184, -1].map(getMatchStartPointPrompt);
  expect(prompts).toEqual(['1天02:03:04', '1天00:03:04', '02:03:04', '03:04', '00:00']);
});
