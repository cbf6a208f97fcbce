import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Node } from '../../engine';
import { sdkconst } from '../sdkconst';
import { settings } from '../settings';
import { UIUtil } from './UIUtil';
import { formatCoins, formatGold, formatGold2, formatGold3, formatGold4, spellAmounts } from './amounts';
import { mapHeadId, resolveAvatarPublicUrl } from './avatars';
import { checkTodayCanOpen } from './dailyGate';
import { onShareEnter } from './launchQuery';
import { getFormatNickName, getPlayerNickName } from './names';
import { filterEmoji, formatNickname, formatString, getStringWidth, isNumericString, strClamp, strEncryp } from './texts';
import { getType, isEmptyObject, jsonToStrkeyMap, safeObject, strkeyMapToJson } from './values';

afterEach(() => vi.useRealTimers());

describe('texts', () => {
  it.each<[string, unknown, unknown]>([
    ['keeps 12 narrow letters', strClamp('abcdefghijkl'), 'abcdefghijkl'],
    ['cuts 12 wide ones', strClamp('一二三四五六七八九十百千'), '一二三四五六七八九十百...'],
    ['keeps signs whole', strClamp('一二三四五六七八九十😀百', 11), '一二三四五六七八九十😀...'],
    ['fits eight capitals', formatNickname('ABCDEFGH', 6), 'ABCDEFGH'],
    ['cuts the ninth', formatNickname('ABCDEFGHI', 6), 'ABCDEFGH...'],
    ['cuts six Chinese signs', formatNickname('一二三四五六', 6), '一二三四五...'],
    ['cuts earlier where letters are wide', strClamp('abc123456789', 6, '…', false), 'abc123456…'],
    ['drops emoji', filterEmoji('好😀1️⃣™牌'), '好牌'],
    ['drops characters for private use, but no emoji', safeObject({ name: 'a\ue000b😀\ufe0f' }), { name: 'ab😀' }],
    ['measures Chinese signs as two letters', getStringWidth('中文'), 4],
    ['fills places', formatString('{0} vs {1}, {0}', 'A', '$&'), 'A vs $&, A'],
    ['leaves places without a value', formatString('{2}', 'A'), '{2}'],
    ['comes to an end where a value holds its own place', formatString('{0}', '{0}'), '{0}'],
    ['hides the middle of a number', strEncryp('13812345678'), '138******78'],
    ['knows plain numbers', [' -12.5 ', '1e5', '', '.5', 5].map(isNumericString), [true, false, false, false, false]],
  ])('%s', (_what, actual, expected) => expect(actual).toEqual(expected));
});

describe('amounts', () => {
  it.each<[string, string]>([
    [formatGold(12_345_678), '1235万'],
    [formatGold(123_456_789), '1.23亿'],
    [formatGold(-5_000_000), '-5000000'],
    [formatGold3(1_299_999), '129万'],
    [formatGold3(-123_456_789), '-12345万'],
    [formatGold4(99_999), '99999'],
    [formatGold4(150_000_000), '1.5亿'],
    [formatGold2(12_345), '1.2万'],
    [formatGold2(20_400), '2万'],
    [formatGold2(19_999), '2万'],
    [formatGold2(-12_345), '-1.2万'],
    [formatCoins(360), '360'],
    [formatCoins(-98_765_432), '-98,765,432'],
    [formatCoins(98_765_432_109), '987.65亿'],
    [formatCoins(115_000_000), '1.15亿'],
    [spellAmounts('12500金币，即1000～5万金币或金币x8000'), '12,500金币，即1,000～5万金币或金币x8,000'],
    [spellAmounts('游客100482支付¥12，金币不足2000'), '游客100482支付12元，金币不足2,000'],
    [spellAmounts('下一桌需要20,000金币，已有1.5万金币'), '下一桌需要20,000金币，已有1.5万金币'],
  ])('%s', (actual, expected) => expect(actual).toBe(expected));
});

it('tells kinds of values, and turns maps into JSON and back', () => {
  expect([null, undefined, 'a', [], new Map(), {}].map(getType)).toEqual(['null', 'undefined', 'string', 'array', 'map', 'object']);
  expect([{}, { a: 1 }, [], null].map(isEmptyObject)).toEqual([true, false, false, false]);
  const json = strkeyMapToJson(jsonToStrkeyMap('{"a":1,"__proto__":{"b":2}}'));
  expect(json).toBe('{"a":1,"__proto__":{"b":2}}');
  vi.spyOn(console, 'warn').mockImplementationOnce(() => {});
  expect(jsonToStrkeyMap('null').size).toBe(0);
});

it('calls a player by his own name, cut to its place', () => {
  Object.assign(sdkconst, { userinfo: { userId: '57', nickName: '阿榕' } });
  const names = [getFormatNickName(57, '旧名'), getFormatNickName(58, '小明'), getPlayerNickName('座位', { name: '一二三四' }, 3, '…')];
  expect([...names, getPlayerNickName('座位', null)]).toEqual(['阿榕', '小明', '一二三…', '座位']);
});

it('gives every player one of the 83 built-in heads', () => {
  expect([84, 85, 83, 0, -5, 168, '12', null].map(mapHeadId)).toEqual([1, 1, 83, 1, 1, 1, 12, 1]);
});

it('knows where others find a player’s picture', () => {
  settings.avatarHost = 'https://heads.example/';
  const urls = ['', ' https://x.example/a ', 'x', '5'].map(resolveAvatarPublicUrl);
  expect(urls).toEqual(['', 'https://x.example/a', 'x', 'https://heads.example/head_5.png']);
  settings.avatarHost = '';
});

it('lets something open so many times a day', () => {
  vi.useFakeTimers({ now: new Date(2026, 2, 7, 12) });
  const ask = (times: number, save = true) => checkTodayCanOpen('popup', save, times);
  expect([ask(1, false), ask(1), ask(1), ask(2, false), ask(2), ask(2)]).toEqual([true, true, false, true, true, false]);
  vi.setSystemTime(new Date(2026, 2, 8, 0, 1));
  expect([ask(0), ask(1), ask(2), ask(2)]).toEqual([false, true, true, false]);
});

it('reads what a share says, however badly it is encoded', () => {
  const read = (query: Record<string, string>) => [...onShareEnter({ query, scene: 0 })];
  const q = encodeURIComponent('https://x.example/?c=100%&a=4?&d');
  expect(read({ scene: 'a=1&b=2&a=3', q })).toEqual([
    ['a', ['1', '3', '4?']],
    ['b', '2'],
    ['c', '100%'],
    ['d', ''],
  ]);
  expect(read({ scene: 'a%3D%E4%B8%AD' })).toEqual([['a', '中']]);
  expect(read({ q: 'https://x.example/a=1' })).toEqual([]);
});

describe('shared popups', () => {
  const closed: string[] = [];

  beforeEach(() => {
    closed.length = 0;
    Object.assign(sdkconst, {
      uiManager: {
        hideByName: (name: string) => closed.push(name),
      },
      userMatch: { startMatchinfo: null },
    });
  });

  it('keeps the result of a hand while the next match has no table', () => {
    UIUtil.closeAllGamePages();
    expect(closed).toContain('landResult.prefab');
    closed.length = 0;
    Object.assign(sdkconst.userMatch, { startMatchinfo: { tableid: 0 } });
    UIUtil.closeAllGamePages();
    expect(closed).toEqual(expect.arrayContaining(['trustView.prefab', 'restView.prefab', 'wheelResultView.prefab']));
    expect(closed).not.toContain('landResult.prefab');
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
