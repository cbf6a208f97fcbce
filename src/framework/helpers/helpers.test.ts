import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Node } from '../../engine';
import { sdkconst } from '../sdkconst';
import { onShareEnter } from './launchQuery';
import { UIUtil } from './UIUtil';
import { ZorvUtil } from './ZorvUtil';

describe('texts', () => {
  it.each<[string, unknown, unknown]>([
    ['keeps 12 narrow letters', ZorvUtil.strClamp('abcdefghijkl'), 'abcdefghijkl'],
    ['cuts 12 wide ones', ZorvUtil.strClamp('一二三四五六七八九十百千'), '一二三四五六七八九十百...'],
    ['keeps signs whole', ZorvUtil.strClamp('一二三四五六七八九十😀百', 11), '一二三四五六七八九十😀...'],
    ['fits eight capitals', ZorvUtil.formatNickname('ABCDEFGH', 6), 'ABCDEFGH'],
    ['cuts the ninth', ZorvUtil.formatNickname('ABCDEFGHI', 6), 'ABCDEFGH...'],
    ['cuts six Chinese signs', ZorvUtil.formatNickname('一二三四五六', 6), '一二三四五...'],
    ['orders versions', ZorvUtil.compareVersion('1.3.17.6', '1.3.16.9'), 1],
    ['takes a short version for older', ZorvUtil.compareVersion('1.3.17', '1.3.17.0'), -1],
    ['drops emoji', ZorvUtil.filterEmoji('好😀1️⃣™牌'), '好牌'],
  ])('%s', (_what, actual, expected) => expect(actual).toEqual(expected));
});

describe('amounts', () => {
  it.each<[string, string]>([
    [ZorvUtil.formatGold(12_345_678), '1235万'],
    [ZorvUtil.formatGold(123_456_789), '1.23亿'],
    [ZorvUtil.formatGold(-5_000_000), '-5000000'],
    [ZorvUtil.formatGold2(12_345), '1.2万'],
    [ZorvUtil.formatGold2(20_400), '2万'],
    [ZorvUtil.formatGold2(19_999), '2万'],
    [ZorvUtil.formatGold2(-12_345), '-1.2万'],
  ])('%s', (actual, expected) => expect(actual).toBe(expected));
});

it('gives every player one of the 83 built-in heads', () => {
  expect([84, 85, 83, 0, -5, 168, '12', null].map(ZorvUtil.mapHeadId)).toEqual([1, 1, 83, 1, 1, 1, 12, 1]);
});

it('reads the parameters of a share, however badly they are encoded', () => {
  const read = onShareEnter({ query: { scene: 'a=1&b=2&a=3', q: encodeURIComponent('https://x.example/?c=100%&__proto__=4') } });
  expect([read.a, read.b, read.c, Object.keys(read)]).toEqual([['1', '3'], '2', '100%', ['a', 'b', 'c', '__proto__']]);
  expect(onShareEnter(undefined)).toEqual({});
});

describe('shared popups', () => {
  const stored = new Map<string, string>();
  const opened: unknown[] = [];
  const closed: string[] = [];

  beforeEach(() => {
    vi.useFakeTimers({ now: new Date(2026, 2, 7, 12) });
    for (const list of [opened, closed]) list.length = 0;
    stored.clear();
    const login = {
      getStorageSync: (key: string) => stored.get(key) ?? '',
      setStorage: (key: string, text: string) => stored.set(key, text),
    };
    Object.assign(sdkconst, {
      uiManager: {
        showInRootAsync: ({ name, data }: { name: string; data: unknown }) => opened.push([name, data]),
        hideByName: (name: string) => closed.push(name),
      },
      sdkMgr: { channel: { getLogin: () => login } },
      userMatch: { startMatchinfo: null },
    });
  });
  afterEach(() => void vi.useRealTimers());

  it('lets a popup open so many times a day', () => {
    const ask = () => UIUtil.checkTodayCanOpen('popup', true, 2);
    expect([ask(), ask(), ask(), stored.get('popup')]).toEqual([true, true, false, '2026-3-7,2']);
    vi.setSystemTime(new Date(2026, 2, 8, 0, 1));
    expect([UIUtil.checkTodayCanOpen('popup', false), UIUtil.checkTodayCanOpen('popup', false), ask()]).toEqual([true, true, true]);
    expect([stored.get('popup'), UIUtil.checkTodayCanOpen('popup', true, 0)]).toEqual(['2026-3-8,1', false]);
  });

  it('fills in what a tip on the table leaves out', () => {
    UIUtil.showGameLabelTips('x', null, 0, 0, 0);
    expect(opened).toEqual([['toastView.prefab', { tips: 'x', y: -300, delay: 1, scale: 1 }]]);
  });

  it('keeps the result of a hand while the next match has no table', () => {
    UIUtil.closeAllGamePages();
    expect(closed).toContain('landResult.prefab');
    closed.length = 0;
    Object.assign(sdkconst.userMatch, { startMatchinfo: { tableid: 0 } });
    UIUtil.closeAllGamePages();
    expect([closed.length, closed.includes('landResult.prefab')]).toEqual([7, false]);
  });

  it('spreads nodes around a centre', () => {
    const nodes = [new Node(), new Node(), new Node()];
    UIUtil.reLayoutNodes(nodes, { x: 0, y: 5 }, 100);
    expect(nodes.map(({ x, y }) => [x, y])).toEqual([
      [-100, 5],
      [0, 5],
      [100, 5],
    ]);
  });
});
