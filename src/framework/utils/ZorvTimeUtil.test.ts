import { afterEach, expect, it, vi } from 'vitest';
import { ZorvTimeUtil } from './ZorvTimeUtil';

afterEach(() => vi.useRealTimers());

it('tells the time left until a moment', () => {
  vi.useFakeTimers({ now: 1_000_000 });
  const texts = [90_061, 30, 7200, -5].map(seconds => ZorvTimeUtil.formatRemainingTime(1_000_000 + seconds * 1000));
  expect(texts).toEqual(['1天1小时1分', '0分', '2小时', '0分']);
});

it('writes a date in each form', () => {
  const seconds = new Date('2025-03-07T09:05:03').getTime() / 1000;
  expect([0, 1, 2].map(style => ZorvTimeUtil.formatDateStringChinese(seconds, style))).toEqual(['2025年3月7日', '2025.03.07', '']);
});
