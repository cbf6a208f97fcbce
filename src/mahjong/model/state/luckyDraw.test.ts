import { expect, it } from 'vitest';
import { MahjongDef } from '../def/MahjongDef';
import { redDragonTable, tile, tiles } from '../testing/redDragonTable';

const { REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_GANG: GANG, REQUEST_TYPE_WIN: WIN } = MahjongDef;
const { DRAW_KE: TRIPLET, DRAW_BIANJIA: RUN, DRAW_GANG: KONG } = MahjongDef.LuckyTile;

it('finds nothing new in a hand that has won', () => {
  const { say, offer, deal, table } = redDragonTable();
  deal('1w 77b 22w');
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('2w'), hu_data: [{ seat: 0, hu_types: [20] }] });
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('1w') });
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('7b') });
  offer(DISCARD);
  expect(table.checkLuckyDraw()).toEqual([0, []]);
});

it.each([
  ['the edge of a run', '3w 12w 5b', DISCARD, RUN, '12w 3w'],
  ['the middle of a run', '5t 46t 2b', DISCARD, RUN, '46t 5t'],
  ['a run that was open at both ends', '3w 124w', DISCARD, 0, ''],
  ['a triplet', '7b 77b 22w', DISCARD, TRIPLET, '777b'],
  ['a triplet that a run needs', '7b 77b 56b', DISCARD, 0, ''],
  ['a triplet that was waited for with another pair', '7b 77b 22w', DISCARD | WIN, 0, ''],
  ['a kong', '7b 777b 1w', DISCARD | GANG, KONG, '7777b'],
  ['a kong that may not be made', '7b 777b 1w', DISCARD, 0, ''],
])('notices that a draw makes %s: %s', (_case, hand, offered, flags, shown) => {
  const { say, offer, table } = redDragonTable();
  const [drawn, ...standing] = tiles(hand);
  const win = { multi: 1, hu_types: [] };
  say('pbmj.MJGameStartAck', { banker: 1 });
  say('pbmj.MJOpenDoorAck', { seat: 0, tiles: standing });
  say('pbmj.MJDrawAck', { seat: 0, tile: drawn, call_data: { [drawn]: { call_tiles: { [drawn]: win, [tile('2w')]: win } } } });
  offer(offered);
  const [found, marked] = table.checkLuckyDraw();
  expect([found, marked.map(({ id }) => id)]).toEqual([flags, tiles(shown)]);
});
