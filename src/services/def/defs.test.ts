import { describe, expect, it } from 'vitest';
import { getAllDecoIds, getAvatarFrameOffset, getAvatarFrameRes, getDecoDisplayConfig, getFaceKeyByDecoId } from './DecoDef';
import { GameType, GameTypeDesc, GameUtil, MatchType, Route } from './GameDef';
import { GetHonorExpFromPlayer, GetHonorLevel, GetHonorVisualByExp, ResolveHonorUpgrade } from './HonorLevelUtil';
import { canRedeemBagItem, getItemDisplayName, isBagDisplayItem } from './ItemDef';
import { WxProductInfoList } from './PayDef';

describe('game definitions', () => {
  it('knows only exact wire texts', () => {
    expect(['mjsc', '', 'MJDZ', 'mahjongdz', 'constructor'].map(GameUtil.GameTypeString2Type)).toEqual([GameType.MJXZ, 0, 0, 0, 0]);
    expect(GameUtil.GameTypeType2Route(GameType.MJXZ)).toBe('mjsc.player.message');
    expect([GameTypeDesc.mjsc, GameTypeDesc.mjxl]).toEqual(['血战麻将', '血流麻将']);
    expect(GameUtil.GameTypeType2Route(99 as GameType)).toBeUndefined();
    expect(GameUtil.MathTypeString2Type('Island')).toBe(MatchType.UNKNOWN);
    expect([0, 9, 6].map(GameUtil.MatchType2Route)).toEqual([Route.island, Route.island, 'bus.player.message']);
  });
});

describe('items and decorations', () => {
  it('names items and tells what the backpack shows', () => {
    expect([3006, 3007].map(getItemDisplayName)).toEqual(['道具3006', '财运亨通3日']);
    expect([0, 1000, 1005, 1006, 2000].map(isBagDisplayItem)).toEqual([false, false, false, true, true]);
    expect([1999, 2000].map(canRedeemBagItem)).toEqual([false, true]);
  });

  it('shows every decoration by a picture and a name of its own', () => {
    const shown = [1, 2, 3].flatMap(category => getAllDecoIds(category).map(id => ({ category, ...getDecoDisplayConfig(category, id) })));
    expect(new Set(shown.map(({ smallIcon }) => smallIcon)).size).toBe(13);
    expect(new Set(shown.map(({ category, name }) => category + name)).size).toBe(13);
  });

  it('falls back to the default decoration', () => {
    expect([getAllDecoIds(1), getAllDecoIds(4)]).toEqual([[1, 2, 3, 4, 5], []]);
    expect(getAvatarFrameRes(9)).toBe('txk_m_01.png');
    expect([getAvatarFrameOffset(1), getAvatarFrameOffset(9)]).toEqual([
      { x: -1, y: -2 },
      { x: 0, y: 0 },
    ]);
    expect(getDecoDisplayConfig(2, 7)).toMatchObject({ name: '装扮7', smallIcon: '', previewIcon: '' });
    expect([getFaceKeyByDecoId(3, 7), getFaceKeyByDecoId(2, 2)]).toEqual(['face_1_', 'face_3_']);
  });
});

it('sells each product for what its id says', () => {
  const wrong = WxProductInfoList.filter(({ productId, productPrice }) => !productId.endsWith(`_${productPrice}`));
  expect(wrong).toEqual([]);
});

describe('honour', () => {
  it('finds the level at its bounds', () => {
    expect([-1, 200.5, 200, 201, 6001, 430000, 430001, 1e9].map(GetHonorLevel)).toEqual([
      '新手',
      '新手',
      '青铜1星',
      '青铜2星',
      '黄金1星',
      '王者5星',
      '雀圣',
      '雀圣',
    ]);
    expect(GetHonorVisualByExp(1e9)).toMatchObject({ badge: 'ui_honor_badge_mahjong_saint.png', stars: null });
  });

  it('tells star, rank and final upgrades apart', () => {
    expect(ResolveHonorUpgrade(150, 350)).toEqual({ kind: 'star', rank: 'bronze', stars: 2, fromRank: null, fromStars: 1 });
    expect(ResolveHonorUpgrade(900, 1500)).toEqual({ kind: 'rank', rank: 'silver', stars: 1, fromRank: 'bronze', fromStars: 5 });
    expect(ResolveHonorUpgrade(400000, 500000)).toEqual({ kind: 'max', rank: 'mahjong_saint', stars: 1, fromRank: 'king', fromStars: 5 });
    expect([ResolveHonorUpgrade(10, 20), ResolveHonorUpgrade(900, 100)]).toEqual([null, null]);
  });

  it('prefers the own amount for the own seat', () => {
    expect(GetHonorExpFromPlayer({ userId: '57', items: { 1005: 10 } }, 57, 99)).toBe(99);
    expect(GetHonorExpFromPlayer({ userId: '58', items: { 1005: 10 }, exp: 3 }, 57, 99)).toBe(10);
    expect(GetHonorExpFromPlayer({ userId: '58', exp: 'x' }, 57)).toBe(0);
  });
});
