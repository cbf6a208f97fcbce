import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { HeadlessHost, setHost, host as runningHost } from '../../host';
import { GameConfig } from '../GameConfig';
import { settings } from '../settings';
import { Inject } from './Inject';

const channels = ['log', 'info', 'warn', 'error'] as const;
const original = { ...console };
const before = runningHost;
let printed: unknown[][];
let reports: string[];
let host: HeadlessHost;

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-12-25T09:05:03') });
  vi.setSystemTime(Date.now() + 120_000);
  printed = [];
  reports = [];
  for (const channel of channels) console[channel] = (...args: unknown[]) => void printed.push([channel, ...args]);
  host = new HeadlessHost();
  host.httpPost = async (_url, body) => {
    reports.push(JSON.parse(body).content.text);
    return { status: 200, text: '' };
  };
  setHost(host);
  settings.errorReportHook = 'https://example.com/hook';
});
afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
  Object.assign(console, original);
  Object.assign(GameConfig, { OpenLog: true, ReportErrorToFeishu: false });
  settings.errorReportHook = '';
  setHost(before);
});

it('puts the time in front of every line and marks all but plain ones', () => {
  const call = vi.fn();
  host.native = { os: 'android', call };
  Inject.init();
  console.log('Tag', 1);
  console.warn('Tag', { a: 1 });
  expect(printed).toEqual([
    ['log', '09:07:03', 'Tag', 1],
    ['warn', '09:07:03', '【Tag】', { a: 1 }],
  ]);
  expect(call.mock.calls.map(([type, method, , level, text]) => [type, method, level, text])).toEqual([
    ['JsLogBridge', 'log', 'i', '09:07:03 Tag 1'],
    ['JsLogBridge', 'log', 'w', '09:07:03 【Tag】 {"a":1}'],
  ]);
  expect(reports).toEqual([]);
});

it('is silent when logging is off', () => {
  GameConfig.OpenLog = false;
  Inject.init();
  for (const channel of channels) console[channel]('x');
  expect(printed).toEqual([]);
});

it('reports errors alone, at most 20 a minute, each cut', () => {
  Object.assign(GameConfig, { OpenLog: false, ReportErrorToFeishu: true });
  Inject.init();
  console.warn('silent');
  expect(reports[0].split('\n')).toEqual([
    '[KeloMahjong][console.error]',
    'Time: 2026-12-25 09:07:03',
    'Env: headless / other / ver=1.3.17.6 / env=env_product',
    'Message: [Inject] | feishu error report on (OpenLog=off)',
  ]);
  for (let i = 0; i < 25; i++) console.error('x'.repeat(5000));
  expect(reports).toHaveLength(20);
  expect(reports[1].split('Message: ')[1]).toBe('x'.repeat(3500) + '...(truncated)');
  expect(printed).toHaveLength(26);
  vi.setSystemTime(Date.now() + 60_001);
  // lost with the line
  for (let i = 0; i < 25; i++) console.error('head_7.png could not be loaded: Failed to fetch');
  console.error('[Main] openUI(LoginScene) 失败, 第1次', new Error('loginScene.prefab was closed while it was loading'));
  console.error(new TypeError('broken'));
  // or missing in the release
  console.error('hallScene.prefab could not be loaded: Failed to fetch dynamically imported module: https://example.com/code/hall.js');
  expect(reports).toHaveLength(22);
  expect(reports[20]).toMatch(/Message: TypeError: broken\n.*at /s);
});

it.each([
  ['with', 'https://example.com/hook', 1],
  ['without', '', 0],
])('reports errors of a build %s a webhook', async (_case, hook, count) => {
  vi.stubEnv('VITE_ERROR_REPORT_HOOK', hook);
  vi.resetModules();
  const [built, device] = await Promise.all([import('./Inject'), import('../../host')]);
  device.setHost(host);
  built.Inject.init();
  console.error('broken');
  expect(reports).toHaveLength(count);
});
