import { expect, test } from 'vitest';
import { WINNAMES } from '../../../src/mahjong/variants/hzxl/def/HZXLFanDef';
import { melds, type MeldText, tile, tiles } from '../../testing/tiles';
import { judge, sortHand, waitsOf } from './judge';

const CHARACTERS = 0;
const BAMBOOS = 1;
const DOTS = 2;

interface Example extends MeldText {
  /** Standing tiles before the win. */
  hand: string;
  /** The winning tile. */
  win: string;
  selfDrawn?: boolean;
  lastCopy?: boolean;
  earthly?: boolean;
  missing: number;
  /** Shown names, the highest first. */
  fans: string;
  worth: number;
}

// The rules: a fan's multiplier is added once; what a higher fan already says doesn't count beside it.
// prettier-ignore
const EXAMPLES: Example[] = [
  // nothing special: an open meld, a wild tile, several waits
  { hand: '234w 345t 78t 1w z', pengs: '9w', win: '9t', missing: DOTS, fans: '', worth: 1 },
  // small fans, one by one
  { hand: '123w 567w 34t 99t', pengs: '8t', win: '5t', missing: DOTS, fans: '素胡', worth: 4 },
  { hand: '123w 567w 34t 99t 678t', win: '5t', missing: DOTS, fans: '素胡 连六 门清', worth: 8 },
  { hand: '123w 567w 35t 99t', pengs: '8t', win: '4t', missing: DOTS, fans: '素胡 坎张', worth: 6 },
  { hand: '123w 567w 12t 99t', pengs: '8t', win: '3t', missing: DOTS, fans: '素胡 边张', worth: 6 },
  // a wild tile stands for the only one that the hand waited for
  { hand: '123w 567w 35t 99t', pengs: '8t', win: 'z', selfDrawn: true, missing: DOTS, fans: '坎张', worth: 2 },
  { hand: '123w 567w 12t 99t', pengs: '8t', win: 'z', selfDrawn: true, missing: DOTS, fans: '边张', worth: 2 },
  { hand: '123w 567w 34t 99t', pengs: '8t', win: '5t', lastCopy: true, missing: DOTS, fans: '素胡 绝张', worth: 6 },
  { hand: '234w 567w 34t 66t', pengs: '8t', win: '5t', missing: DOTS, fans: '素胡 断幺九 连六', worth: 8 },
  { hand: '123w 123w 34t 99t', pengs: '8t', win: '5t', missing: DOTS, fans: '素胡 一般高', worth: 6 },
  { hand: '123w 789w 34t 99t', pengs: '8t', win: '5t', missing: DOTS, fans: '素胡 老少副', worth: 6 },
  { hand: '123w 567w 34t 11t', pengs: '8t', win: '5t', selfDrawn: true, earthly: true, missing: DOTS, fans: '地胡 素胡', worth: 36 },
  { hand: '222w 88w 678t 99t', pengs: '2t', win: '9t', missing: DOTS, fans: '素胡 双同刻', worth: 6 },
  { hand: '222w 777w 34t 99t', pengs: '8t', win: '5t', missing: DOTS, fans: '素胡 双暗刻', worth: 6 },
  // triplets: one completed by a discard isn't concealed
  { hand: '222w 777w 55t 99t', pengs: '8t', win: '5t', missing: DOTS, fans: '素胡 双暗刻 碰碰胡', worth: 8 },
  { hand: '222w 777w 55t 99t', pengs: '8t', win: '5t', selfDrawn: true, missing: DOTS, fans: '三暗刻 素胡 碰碰胡', worth: 14 },
  { hand: '222w 777w 55t 99t 333t', win: '5t', selfDrawn: true, missing: DOTS, fans: '四暗刻 素胡', worth: 132 },
  { hand: '222w 777w 55t 99t 333t', win: '5t', missing: DOTS, fans: '三暗刻 素胡 碰碰胡 门清', worth: 16 },
  { hand: '222w 9t', pengs: '7w 4t 6t', win: '9t', missing: DOTS, fans: '素胡 碰碰胡', worth: 6 },
  { hand: '9t', pengs: '2w 7w 4t 6t', win: '9t', missing: DOTS, fans: '金钩钓 素胡', worth: 8 },
  { hand: '22w 99t 333t', pengs: '4t 7w', win: '9t', missing: DOTS, fans: '素胡 碰碰胡', worth: 6 },
  { hand: '222w 333w 99t 56t', pengs: '4w', win: '7t', missing: DOTS, fans: '三节高 素胡 双暗刻', worth: 22 },
  { hand: '222w 333w 55w 99t', pengs: '4w', win: '5w', missing: DOTS, fans: '四节高 素胡 双暗刻', worth: 70 },
  { hand: '123w 234w 34w 99t', pengs: '8t', win: '5w', missing: DOTS, fans: '三节高 素胡', worth: 20 },
  { hand: '123w 234w 345w 46w 99t', win: '5w', missing: DOTS, fans: '四节高 素胡 门清', worth: 70 },
  { hand: '9b', kongs: '1t 2b 4b', pengs: '5t', win: '9b', missing: CHARACTERS, fans: '十二金钗 金钩钓 素胡', worth: 72 },
  { hand: '8b', kongs: '9w 2w 4w 6b', win: '8b', missing: BAMBOOS, fans: '十八罗汉 素胡', worth: 516 },
  { hand: '8b', concealedKongs: '9w 2w 4w 6b', win: '8b', missing: BAMBOOS, fans: '十八罗汉 四暗刻 素胡', worth: 644 },
  // certain ranks only
  // the discarded 9 joins the pair, the wild tiles the triplet: that one stays concealed
  { hand: '111w 99t zz', pengs: '9w 1t', win: '9t', missing: DOTS, fans: '清幺九 双暗刻', worth: 258 },
  { hand: '222w 555w 22b 55b', pengs: '8w', win: '5b', missing: BAMBOOS, fans: '将对 素胡 双暗刻', worth: 38 },
  { hand: '12223w 12312t', pengs: '1w', win: '3t', missing: DOTS, fans: '全小 素胡 边张 一般高', worth: 24 },
  { hand: '456w 66w 456t 56t', pengs: '4w', win: '4t', missing: DOTS, fans: '全中 素胡 一般高', worth: 22 },
  { hand: '789w 77t 88t 99t 8t', pengs: '7w', win: '8t', missing: DOTS, fans: '全大 素胡 一般高', worth: 22 },
  { hand: '789w 999w 666t 78t 99t', win: '6t', missing: DOTS, fans: '大于五 素胡 双暗刻 门清', worth: 16 },
  { hand: '333w 123t 234t 4t', pengs: '1w', win: '4t', missing: DOTS, fans: '小于五 素胡', worth: 12 },
  { hand: '1b 555b', pengs: '1w 7w 9w', win: '1b', missing: BAMBOOS, fans: '全单 素胡 碰碰胡', worth: 14 },
  { hand: '4b', pengs: '2w 6w 8w 2b', win: '4b', missing: BAMBOOS, fans: '全双 金钩钓 素胡 双同刻', worth: 18 },
  { hand: '123w 789w 12t 99t', pengs: '1t', win: '3t', missing: DOTS, fans: '全带幺 素胡 边张 老少副', worth: 12 },
  { hand: '22t 234t 666t 88t', pengs: '4t', win: '8t', missing: DOTS, fans: '绿一色 素胡', worth: 260 },
  // one suit
  { hand: '123456t 78t 55t', pengs: '9t', win: '9t', missing: DOTS, fans: '清一色 一条龙 素胡', worth: 16 },
  { hand: '123w 456w 78w 55t', pengs: '9t', win: '9w', missing: DOTS, fans: '一条龙 素胡', worth: 8 },
  { hand: '1112345678999b', win: '5b', missing: BAMBOOS, fans: '九莲宝灯 素胡 双暗刻', worth: 518 },
  { hand: '111234567899b z', win: '1b', missing: BAMBOOS, fans: '九莲宝灯 一条龙', worth: 516 },
  // a fourth copy makes a triplet of its own with two wild tiles
  { hand: '5555w 666w zzz', pengs: '9t', win: '6w', missing: DOTS, fans: '三暗刻 碰碰胡', worth: 10 },
  // all 2s lie in the kong, which leaves 5 alone to wait for
  { hand: '3445688w', kongs: '2w', pengs: '9t', win: '5w', missing: DOTS, fans: '素胡 坎张', worth: 6 },
  // seven pairs
  { hand: '11335577w 7788b 9b', win: '9b', missing: BAMBOOS, fans: '七对 素胡', worth: 8 },
  { hand: '1111w 3377w 88w 66b 8b', win: '8b', missing: BAMBOOS, fans: '龙七对 素胡', worth: 36 },
  { hand: '1111w 3333w 55b 66b 8b', win: '8b', missing: BAMBOOS, fans: '双龙七对 素胡', worth: 68 },
  { hand: '1111w 3333w 555b 88b', win: '5b', missing: BAMBOOS, fans: '三龙七对 素胡', worth: 132 },
  { hand: '1122334455667w', win: '7w', missing: BAMBOOS, fans: '连七对 素胡', worth: 260 },
  { hand: '11335577w 77b 8b zz', win: '8b', missing: BAMBOOS, fans: '龙七对', worth: 32 },
];

test.each(EXAMPLES)('$hand + $win: $fans', example => {
  const made = melds(example);
  const before = tiles(example.hand);
  expect(before.length + 3 * made.length).toBe(13);
  const waits = waitsOf(sortHand(before, made, example.missing));
  const winning = {
    tile: tile(example.win),
    onDiscard: !example.selfDrawn,
    lastCopy: example.lastCopy ?? false,
    earthly: example.earthly ?? false,
    waits,
  };
  const { fans, worth } = judge(sortHand([...before, winning.tile], made, example.missing), winning);
  const names = fans.flatMap(fan => WINNAMES[fan] ?? []).join(' ');
  expect({ names, worth }).toEqual({ names: example.fans, worth: example.worth });
});
