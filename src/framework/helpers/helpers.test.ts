import { beforeEach, describe, expect, it } from 'vitest';
import { Node } from '../../engine';
import { sdkconst } from '../sdkconst';
import { UIUtil } from './UIUtil';
import { formatCoins, formatGold2, spellAmounts } from './amounts';
import { mapHeadId } from './avatars';
import { filterEmoji, formatNickname, strClamp } from './texts';

describe('texts', () => {
  it.each<[string, unknown, unknown]>([
    ['keeps 12 narrow letters', strClamp('abcdefghijkl'), 'abcdefghijkl'],
    ['cuts 12 wide ones', strClamp('一二三四五六七八九十百千'), '一二三四五六七八九十百...'],
    ['keeps signs whole', strClamp('一二三四五六七八九十😀百', 11), '一二三四五六七八九十😀...'],
    ['fits eight capitals', formatNickname('ABCDEFGH', 6), 'ABCDEFGH'],
    ['cuts the ninth', formatNickname('ABCDEFGHI', 6), 'ABCDEFGH...'],
    ['cuts six Chinese signs', formatNickname('一二三四五六', 6), '一二三四五...'],
    ['drops emoji', filterEmoji('好😀1️⃣™牌'), '好牌'],
  ])('%s', (_what, actual, expected) => expect(actual).toEqual(expected));
});

describe('amounts', () => {
  it.each<[string, string]>([
    [formatGold2(12_345), '1.2万'],
    [formatGold2(20_400), '2万'],
    [formatGold2(19_999), '2万'],
    [formatGold2(-12_345), '-1.2万'],
    [formatCoins(360), '360'],
    [formatCoins(-98_765_432), '-98,765,432'],
    [formatCoins(98_765_432_109), '987.65亿'],
    [spellAmounts('12500金币，即1000～5万金币或金币x8000'), '12,500金币，即1,000～5万金币或金币x8,000'],
    [spellAmounts('游客100482支付¥12，金币不足2000'), '游客100482支付12元，金币不足2,000'],
    [spellAmounts('下一桌需要20,000金币，已有1.5万金币'), '下一桌需要20,000金币，已有1.5万金币'],
  ])('%s', (actual, expected) => expect(actual).toBe(expected));
});

it('gives every player one of the 83 built-in heads', () => {
  expect([84, 85, 83, 0, -5, 168, '12', null].map(mapHeadId)).toEqual([1, 1, 83, 1, 1, 1, 12, 1]);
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
    expect(closed).toContain('trustView.prefab');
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
