import { expect, test } from 'vitest';
import { HarbinWay as Way } from '../../../src/mahjong/variants/haeb/fanIds';
import { melds, type MeldText, tile, tiles } from '../../testing/tiles';
import { chooseBao } from './bao';
import { type HaebSettings, judge, winsOf } from './ways';

const SETTINGS: HaebSettings = { greatWind: true, baoInBao: true };
const holding = (hand: string, made: MeldText) => ({ standing: tiles(hand), melds: melds(made), missingSuit: -1 });

// prettier-ignore
test.each([
  { why: 'an open hand of three suits with a 1 and a triplet', hand: '123w 45b 99t', pengs: '8t', runs: '2b', waits: '3b 6b' },
  { why: 'a concealed kong opens the door', hand: '123w 345w 45b 99t', concealedKongs: '8t', waits: '3b 6b' },
  { why: 'a closed door', hand: '123w 345w 45b 99t 888t', waits: '' },
  { why: 'two suits', hand: '123w 45t 99t', pengs: '8t', runs: '2w', waits: '' },
  { why: 'a 1 that only the winning tile brings', hand: '567w 23b 55t', pengs: '8t', runs: '2w', waits: '1b' },
  { why: 'a 9 in a run on the table', hand: '567w 34b 55t', pengs: '8t', runs: '7w', waits: '2b 5b' },
  { why: 'a triplet that only the winning tile brings', hand: '123w 55b 99t', runs: '2b 4t', waits: '9t 5b' },
  { why: 'no triplet', hand: '123w 45b 99t', runs: '2b 4t', waits: '' },
  // as 222 345: a triplet that one reading alone has
  { why: 'a triplet in the hand', hand: '22234w 5w 1b', runs: '2b 4t', waits: '1b' },
])('$why: waits for "$waits"', ({ hand, waits, ...made }) => {
  expect(Object.keys(winsOf(holding(hand, made)) ?? {}).map(Number)).toEqual(tiles(waits));
});

const TWO_WAITS = holding('123w 45b 99t', { pengs: '8t', runs: '2b' });
const MIDDLE = holding('123w 46b 99t', { pengs: '8t', runs: '2b' });
const TRIPLET = holding('123w 777w 46b 99t', { runs: '2b' });

// prettier-ignore
test.each([
  { why: 'thrown', hand: TWO_WAITS, tile: '6b', types: [Way.PLAIN], multi: 1 },
  { why: 'thrown, but not waited for', hand: TWO_WAITS, tile: '9t' },
  { why: 'the middle, robbed', hand: MIDDLE, tile: '5b', robbed: true, types: [Way.PLAIN, Way.MIDDLE, 5], multi: 2 },
  { why: 'drawn', hand: MIDDLE, tile: '5b', selfDrawn: true, types: [Way.SELF_DRAWN, Way.MIDDLE], multi: 4 },
  { why: 'drawn, but not waited for', hand: TWO_WAITS, tile: '9b', selfDrawn: true },
  { why: 'the bao drawn', hand: TWO_WAITS, tile: '9b', selfDrawn: true, bao: '9b', types: [Way.BAO], multi: 4 },
  { why: 'the bao drawn and waited for', hand: TWO_WAITS, tile: '6b', selfDrawn: true, bao: '6b', types: [Way.BAO_IN_BAO], multi: 16 },
  { why: 'the bao thrown', hand: TWO_WAITS, tile: '9b', bao: '9b' },
  { why: 'the bao taken', hand: MIDDLE, tile: '5b', bao: '5b', taken: true, types: [Way.TAKEN_BAO, Way.MIDDLE], multi: 8 },
  { why: 'the fourth of a triplet drawn', hand: TRIPLET, tile: '7w', selfDrawn: true, types: [Way.GREAT_WIND, Way.MIDDLE], multi: 16 },
  { why: 'the fourth of a triplet thrown', hand: TRIPLET, tile: '7w' },
])('$why: $multi', ({ hand, tile: won, selfDrawn = false, robbed, bao, taken, types, multi }) => {
  const judged = judge(hand, { tile: tile(won), selfDrawn, robbed, taken, bao: bao ? tile(bao) : undefined }, SETTINGS);
  expect(judged && { types: judged.types, multi: judged.multi }).toEqual(types && { types, multi });
});

test('options that are off leave the plainer way', () => {
  const without = { ...SETTINGS, greatWind: false, baoInBao: false };
  expect(judge(TWO_WAITS, { tile: tile('6b'), selfDrawn: true, bao: tile('6b') }, without)?.types).toEqual([Way.BAO]);
  expect(judge(TRIPLET, { tile: tile('7w'), selfDrawn: true }, without)).toBeUndefined();
});

test('the bao is the last tile of the wall, and moves forward when its other copies lie open', () => {
  const wall = tiles('1w 2w 3w 4w');
  const shown = (text: string) => (id: number) => (tiles(text).includes(id) ? 3 : 0);
  const first = chooseBao(wall, shown(''))!;
  expect(first).toEqual({ tile: tile('4w'), reserved: 1 });
  expect(chooseBao(wall, shown('3w'), first)).toEqual(first);
  expect(chooseBao(wall, shown('34w'), first)).toEqual({ tile: tile('2w'), reserved: 3 });
  expect(chooseBao(wall.slice(3), shown('4w'), first)).toEqual(first);
  expect(chooseBao([], shown(''))).toBeUndefined();
});
