import { expect, test } from 'vitest';
import { melds, tiles } from '../../testing/tiles';
import { HORSE_TILE, horseHits } from '../../../src/mahjong/variants/horses/horseTiles';
import { heldHits, hitTilesOf, horsesOf } from './horses';

const wallOf = (length: number) => Array.from({ length }, () => tiles('2w')[0]!);

test('in push-down-win 1, 5, 9, red dragons and horse tiles hit for everybody', () => {
  expect(horseHits([...tiles('2w 1w 5t 3b 9b z 9b'), HORSE_TILE])).toEqual([...tiles('1w 5t 9b z 9b'), HORSE_TILE]);
  expect(horsesOf(tiles('123456789w'), 4, 1)).toEqual(tiles('12345w'));
  expect(horsesOf(wallOf(30), 6, 14)).toHaveLength(18);
  expect(horsesOf(wallOf(3), 4, 0)).toHaveLength(3);
});

test('in Dazhong a tile hits when the winner has its kind', () => {
  const winner = { standing: tiles('345w 99t z'), melds: melds({ runs: '6b', pengs: '1t', kongs: '2t' }), missingSuit: -1 };
  expect(heldHits(tiles('5w 6w 8b 9b 1t 2t 2t z'), winner)).toEqual(tiles('5w 8b 1t 2t 2t z'));
  expect(hitTilesOf(wallOf(30), winner)).toHaveLength(6);
  expect(hitTilesOf(wallOf(2), winner)).toHaveLength(2);
});
