import { beforeAll, expect, test } from 'vitest';
import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import type { GameRules } from '../rules/GameRules';
import { GAMES, rulesFor } from '../rules/games';
import { removeTile } from '../rules/tiles';
import { TestTable } from '../testing/TestTable';
import { tile, tiles } from '../testing/tiles';
import { NO_TILE } from './Seat';

const { REQUEST_TYPE_WIN: WIN } = MahjongDef;
const FLOWER = 1281;

/** Flowers are set aside when drawn, nobody draws the last four tiles, and every flower doubles the win. */
function flowerRules(): GameRules {
  const rules = rulesFor('mjdz');
  let flowers = 0;
  return {
    ...rules,
    reserved: 4,
    tiles: () => [...rules.tiles(), FLOWER, FLOWER, FLOWER, FLOWER],
    staysInHand: id => id !== FLOWER,
    afterDraw(hand, seat, next) {
      if (seat.drawn !== FLOWER) return next();
      flowers++;
      removeTile(seat.standing, FLOWER);
      seat.drawn = NO_TILE;
      hand.tools.announcer.tellAll(hand.state.seats, 'pbtdh.TDHBumaAck', { seat: seat.index });
      hand.whenShown(() => hand.draw(seat, 0));
    },
    beforePay(hand, _wins, _winning, next) {
      hand.tools.announcer.tellAll(hand.state.seats, 'pbtdh.TDHPaomaAck', { tiles: hand.state.wall.slice(-4) });
      hand.whenShown(next);
    },
    owes: (...asked) => rules.owes(...asked) * 2 ** flowers,
  };
}

beforeAll(() => void Object.assign(GAMES, { flowers: flowerRules }));

test('a game sets drawn tiles aside, keeps some in the wall and lets money wait for what it shows', () => {
  const hands = ['2468w 2468t 2468b 55b', '123456w 789t 11b 78b', '1379w 1379t 13579b', '1379w 2468t 13579w'].map(tiles);
  const table = new TestTable({ gameType: 'flowers', deal: { dealer: 0, hands, draws: [FLOWER, FLOWER, tile('9b')], wallCount: 7 } });
  table.discard(0, tile('5b'));
  expect(table.last(0, 'pbmj.MJDrawAck')).toMatchObject({ seat: 1, tile: NO_TILE });
  expect(table.last(1, 'pbmj.MJDrawAck')).toMatchObject({ seat: 1, tile: tile('9b') });
  table.seesAnimations = false;
  table.act(1, WIN);
  expect(table.last(0, 'pbtdh.TDHPaomaAck')?.tiles).toHaveLength(4);
  expect(table.last(0, 'pbmj.MJScoreChangeAck')).toBeUndefined();
  table.clock.advance(60_000);
  // plain, twice for each flower
  expect(table.last(0, 'pbmj.MJScoreChangeAck')?.scores).toEqual([-400, 1200, -400, -400]);
  expect(table.result?.drawn).toBe(false);
});

test('with only reserved tiles left the hand is drawn', () => {
  const table = new TestTable({ gameType: 'flowers', deal: { dealer: 0, hands: [tiles('2468w 2468t 2468b 55b')], wallCount: 4 } });
  table.discard(0, tile('5b'));
  table.clock.advance(60_000);
  expect(table.result?.drawn).toBe(true);
});
