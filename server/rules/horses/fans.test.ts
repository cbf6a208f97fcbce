import { expect, test } from 'vitest';
import { melds, type MeldText, tile, tiles } from '../../testing/tiles';
import { DAZHONG_FANS, judge, PUSH_DOWN_FANS, winsOf, type WonTile } from './fans';

interface Example extends MeldText, Omit<WonTile, 'tile'> {
  /** Standing tiles before the win. */
  hand: string;
  win: string;
  types: string;
  multi: number;
}

const holding = ({ hand, ...made }: MeldText & { hand: string }) => ({ standing: tiles(hand), melds: melds(made), missingSuit: -1 });

// prettier-ignore
const PUSH_DOWN: Example[] = [
  { hand: '234w 567w 345b 888b z', win: '1t', types: '2', multi: 2 },
  { hand: '234w 567w 345b 888b z', win: 'z', types: '2', multi: 2 },
  { hand: '234w 567w 345b 88b 9t z', win: '9t', types: '0', multi: 1 },
  { hand: '234w 567w 345b 888b 9t', win: '9t', types: '0 1', multi: 2 },
  { hand: '234w 567w 345b 888b 9t', win: 'z', types: '0', multi: 1 },
  { hand: '234w 567w 345w 888w 9w', win: '9w', types: '1 3', multi: 8 },
  { hand: '234w 567w 345w 88w 9w z', win: '9w', types: '3', multi: 4 },
  { hand: '22w 33w 55w 77b 88b 99t 1t', win: '1t', types: '1 4', multi: 8 },
  { hand: '22w 33w 55w 77b 88b 99t z', win: '1t', types: '2 4', multi: 8 },
  { hand: '222w 333w 9t', pengs: '8b', kongs: '7b', win: '9t', types: '1 5', multi: 8 },
  // pairs or triplets: the triplets count
  { hand: '22w 33w 55w 77b 8b zzzz', win: '8b', types: '2 5', multi: 8 },
  { hand: '234w 567w 345b 88b 9t z', win: '9t', afterKong: true, types: '0 6', multi: 2 },
  { hand: '234w 567w 345b 888b 9t', win: '9t', robbed: true, types: '0 1 7', multi: 4 },
  { hand: '9t', kongs: '1t 5b 7b', concealedKongs: '3w', win: '9t', types: '1 8', multi: 32 },
];

// prettier-ignore
const DAZHONG: Example[] = [
  { hand: '234w 567w 345b 888b 9t', win: '9t', types: '0', multi: 1 },
  { hand: '234w 567w 345b 888b z', win: '9t', types: '0', multi: 1 },
  { hand: '222w 333w 9t', pengs: '8b', kongs: '7b', win: '9t', types: '1', multi: 2 },
  { hand: '222w 333w 9t', pengs: '8b', runs: '7b', win: '9t', types: '0', multi: 1 },
  { hand: '234w 567w 99w 88w', runs: '3w', win: '9w', types: '2', multi: 4 },
  { hand: '22w 33w 55w 77b 88b 99t 1t', win: '1t', types: '3', multi: 4 },
  // here pairs are dearer than triplets
  { hand: '22w 33w 55w 77b 8b zzzz', win: '8b', types: '3', multi: 4 },
  { hand: '234w 567w 345b 888b 9t', win: '9t', robbed: true, types: '0 5', multi: 1 },
  { hand: '22w 33w 55w 77b 88b 99t 1t', win: '1t', declared: true, types: '3', multi: 8 },
];

test.each([
  ...PUSH_DOWN.map(example => ({ ...example, game: 'push-down-win', fans: PUSH_DOWN_FANS })),
  ...DAZHONG.map(example => ({ ...example, game: 'Dazhong', fans: DAZHONG_FANS })),
])('$game: $hand + $win: $types', ({ win, types, multi, fans, afterKong, robbed, declared, ...example }) => {
  const judged = judge(holding(example), { tile: tile(win), afterKong, robbed, declared }, fans);
  expect({ ...judged, types: judged?.types.join(' ') }).toMatchObject({ types, multi, gen: 0 });
});

test('a waiting hand names the wild tile as well, and all number tiles when any of them wins', () => {
  expect(winsOf(holding({ hand: '234w 567w 345b 888b 9t' }), PUSH_DOWN_FANS)).toEqual({
    [tile('9t')]: { multi: 2, hu_types: [0, 1] },
    [tile('z')]: { multi: 1, hu_types: [0] },
  });
  const any = winsOf(holding({ hand: '234w 567w 345b 9999b' }), PUSH_DOWN_FANS);
  expect(any).toBeUndefined();
  expect(Object.keys(winsOf(holding({ hand: '567w 345b 678b z', kongs: '9b' }), PUSH_DOWN_FANS)!)).toHaveLength(28);
});
