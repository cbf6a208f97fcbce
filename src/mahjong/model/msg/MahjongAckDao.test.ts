import { beforeEach, describe, expect, it } from 'vitest';
import { sdkconst } from '../../../framework/sdkconst';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { MahjongDef } from '../def/MahjongDef';
import { MahjongEventDef } from '../def/MahjongEventDef';
import { KonType, TableTip } from '../def/TableNumbers';
import { redDragonTable, tile, tiles } from '../testing/redDragonTable';
import { TileGenerator } from '../tiles/TileGenerator';

const DEALT = '9b 123456789w 55t 7t z';
const { REQUEST_TYPE_DISCARD_TILE: DISCARD } = MahjongDef;

let t: ReturnType<typeof redDragonTable>;
beforeEach(() => {
  t = redDragonTable();
  t.deal(DEALT);
});

const without = (hand: string, gone: string) => {
  const left = tiles(hand);
  for (const id of tiles(gone)) left.splice(left.indexOf(id), 1);
  return left.sort((a, b) => a - b);
};

describe("the user's discard", () => {
  beforeEach(() => t.offer(DISCARD));
  const answer = (id: number) => t.say('pbmj.MJDiscardAck', { seat: 0, tile: id });

  it.each([
    ['not shown yet', null, '7t', '7t', undefined],
    ['shown early', '7t', '7t', '7t', '7t'],
    ['shown early, but the server threw another', '7t', '9b', '9b', '7t'],
    ['shown early and refused', '7t', null, '', '7t'],
  ])('%s', (_case, early, answered, river, shown) => {
    const heard = t.client.hear(MahjongEventDef.MJE_ACTION_DISCARD);
    if (early) expect(t.table.takeOutTile(tile(early))).toBe(true);
    answer(answered ? tile(answered) : -1);
    expect([t.river(0), t.hand()]).toEqual([tiles(river), without(DEALT, river)]);
    expect(['7t', '9b'].map(name => t.table.getOutTileNum(tile(name)))).toEqual(['7t', '9b'].map(name => (name === river ? 1 : 0)));
    expect(heard).toEqual([{ seat: 0, tileId: answered ? tile(answered) : -1, takenOutTileId: shown && tile(shown) }]);
  });

  it('is thrown once, however often the tile is tapped', () => {
    expect([t.table.takeOutTile(tile('7t')), t.table.takeOutTile(tile('7t')), t.table.takeOutTile(tile('9b'))]).toEqual([
      true,
      false,
      false,
    ]);
  });

  it('comes back when the server asks again', () => {
    t.table.takeOutTile(tile('9b'));
    t.offer(DISCARD, 6);
    expect([t.hand(), t.player(0).getDrawTile()?.id, t.table.getSelfTakeOutTile()]).toEqual([without(DEALT, ''), tile('9b'), undefined]);
  });
});

describe('a discard that was won', () => {
  const discard = () => t.say('pbmj.MJDiscardAck', { seat: 2, tile: 33 });
  const win = (...seats: number[]) =>
    t.say('pbmj.MJHuAck', { pao_seat: 2, tile: 33, hu_data: seats.map(seat => ({ seat, hu_types: [1] })) });
  const draw = (seat: number) => t.say('pbmj.MJDrawAck', { seat, tile: -1 });

  it.each([
    ['before its win', [discard, () => win(1, 3)]],
    ['after its win', [() => win(1, 3), discard]],
  ])('leaves the river when it comes %s, and a later one stays', (_case, steps) => {
    discard();
    draw(3);
    for (const step of steps) step();
    expect([t.river(2), t.player(1).getWinCount(), t.player(3).getWinCount()]).toEqual([[33], 1, 1]);
    draw(0);
    discard();
    t.say('pbmj.MJResultAck', { player_results: [{ seat: 2, tiles: tiles('1w') }] });
    expect(t.river(2)).toEqual([33, 33]);
  });

  it('is taken out of the kong when it was robbed', () => {
    discard();
    t.say('pbmj.MJPonAck', { seat: 1, from: 2, tile: 33 });
    t.say('pbmj.MJKonAck', { seat: 1, from: 1, tile: 33, kon_type: KonType.BU });
    const [kong] = t.player(1).getHand().getMeldList();
    expect([kong.isGang(), kong.isPengHouGang(), t.table.getLastPossibleTile()]).toEqual([true, true, 33]);
    t.say('pbmj.MJHuAck', { pao_seat: 1, tile: 33, hu_data: [{ seat: 0, hu_types: [5] }] });
    // the triplet points to who threw its tile again
    expect([kong.isPeng(), kong.getSize(), kong.fromSide, t.river(2)]).toEqual([true, 3, t.table.getSideBySeat(2), []]);
  });
});

it.each([undefined, -1, 17])("keeps the size of another seat's hand, told %s as what it draws", drawn => {
  for (let i = 0; i < 20; i++) {
    t.say('pbmj.MJDrawAck', { seat: 2, tile: drawn });
    t.say('pbmj.MJDiscardAck', { seat: 2, tile: 33 });
  }
  expect(t.hand(2)).toHaveLength(13);
});

it('leaves the user what he is asked, and no more, when another seat is asked, told or dealt something', () => {
  t.offer(MahjongDef.REQUEST_TYPE_WIN);
  const heard = [MahjongEventDef.GAME_HINT_MSG, MahjongEventDef.MJE_SERVER_REQUEST_ACTION].map(event => t.client.hear(event));
  const hand = t.hand(0);
  for (const requestid of [5, 6]) t.say('pbmj.MJRequestAck', { seat: 2, request_type: DISCARD, requestid });
  t.say('pbmj.MJTipAck', { seat: 2, tip: TableTip.PASSED_WIN });
  t.say('pbmj.MJOpenDoorAck', { seat: 2, tiles: [] });
  expect([t.table.getActionRequestId(), t.table.mayDiscard(tile('9b')), heard, t.hand(0)]).toEqual([5, false, [[], []], hand]);
});

it.each([
  ['his standing tiles', '456789w 55t 7t z', true],
  ['his melds as well', '222w 456789w 55t 7t z', false],
])("knows a winner's hand when the server tells %s: %s", (_case, told, isKnown) => {
  t.say('pbmj.MJDiscardAck', { seat: 2, tile: tile('2w') });
  t.say('pbmj.MJPonAck', { seat: 1, from: 2, tile: tile('2w') });
  t.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('9b') });
  t.say('pbmj.MJHuAck', { pao_seat: 2, tile: tile('5t'), hu_data: [{ seat: 1, hu_types: [1], tiles: tiles(told) }] });
  expect([t.hand(1).length, t.player(1).isHandReal()]).toEqual([10, isKnown]);
});

describe('the exchange', () => {
  const given = tiles('123w');
  const received = tiles('55t 9b');
  const open = () => t.say('pbmj.MJSwapTilesAck', { requestid: 8 });
  const result = () =>
    t.say('pbmj.MJSwapTilesResultAck', {
      swap_type: MahjongDef.EXCHANGE_TYPE_CLOCKWISE,
      swap_tiles: [
        { from: 0, to: 3, tiles: given },
        { from: 1, to: 0, tiles: received },
      ],
    });

  it.each([
    ['with the tiles confirmed', [{ tiles: given }]],
    ['with an empty confirmation', [{ tiles: [] }]],
    ['without a confirmation', []],
  ])('leaves the right 14 tiles %s', (_case, confirmations) => {
    open();
    expect(t.table.requestid).toBe(8);
    t.say('pbbase.AnimationAck', { requestid: 9 });
    expect(t.table.requestid).toBe(8);
    for (const fields of confirmations) t.say('pbmj.MJSwapFinishAck', { seat: 0, ...fields });
    for (const seat of [1, 2, 3]) t.say('pbmj.MJSwapFinishAck', { seat });
    expect(t.hand(3)).toHaveLength(10);
    result();
    expect(t.hand()).toEqual([...without(DEALT, '123w'), ...received].sort((a, b) => a - b));
    const back = t.player(0).getHand().getTiles().filter(each => each.isExchangeBack()); // prettier-ignore
    expect([back.length, t.hand(3).length, t.player(0).getExchangeOutSeat(), t.player(0).getExchangeInSeat()]).toEqual([3, 13, 3, 1]);
  });

  it('knows which of the given tiles their new owner has shown', () => {
    result();
    t.say('pbmj.MJDiscardAck', { seat: 3, tile: given[1] });
    t.say('pbmj.MJDiscardAck', { seat: 1, tile: given[2] });
    expect(t.table.getExchangeOutAliveTileIds()).toEqual([given[0], given[2]]);
    t.say('pbmj.MJPonAck', { seat: 3, from: 1, tile: given[2] });
    expect(t.table.getExchangeOutAliveTileIds()).toEqual([given[0]]);
  });

  it.each([
    ['clockwise', MahjongDef.EXCHANGE_TYPE_CLOCKWISE, [], [3, 0, 1, 2]],
    ['anticlockwise', MahjongDef.EXCHANGE_TYPE_UNTI_CLOCKWISE, [], [1, 2, 3, 0]],
    ['across', MahjongDef.EXCHANGE_TYPE_OPPOSITE, [], [2, 3, 0, 1]],
    ['past a player who keeps his hand', MahjongDef.EXCHANGE_TYPE_CLOCKWISE, [2], [3, 0, 2, 1]],
    ['across a player who keeps his hand', MahjongDef.EXCHANGE_TYPE_OPPOSITE, [2], [0, 3, 2, 1]],
    ['between two, whatever was said', MahjongDef.EXCHANGE_TYPE_OPPOSITE, [1, 2], [3, 1, 2, 0]],
  ])('goes %s', (_case, direction, exempt, owners) => {
    for (const seat of exempt) t.player(seat).setHaoPaiBuHuan(true);
    t.table.setExchangeType(direction);
    t.table.parseExchangeSeat();
    expect([0, 1, 2, 3].map(seat => t.player(seat).getExchangeOutSeat())).toEqual(owners);
  });
});

it('keeps the hand in order from the left, the longest suit first, and what has to go beside the drawn tile', () => {
  t.deal('9b 12w 345t 1234567b z');
  const fromLeft = () => t.player(0).getHand().getTiles().map(({ id }) => id).reverse(); // prettier-ignore
  expect(fromLeft()).toEqual(tiles('z 12w 345t 1234567b 9b'));
  t.say('pbmj.MJDingQueResultAck', { colors: [1, 0, 0, 0] });
  expect(fromLeft()).toEqual(tiles('z 1234567b 12w 345t 9b'));
});

it('offers kongs of what the user may use, after a win only of what he drew', () => {
  const own = (hand: string, meld?: string) => {
    t.player(0).setHandTiles([]);
    t.deal(hand);
    if (meld)
      t.player(0)
        .getHand()
        .addMeld(TileGenerator.newPengMeld(tile(meld)));
    t.offer(MahjongDef.REQUEST_TYPE_GANG);
    return t.table.getSelfGangMelds().map(kong => [kong.getSpecialTileId(), kong.getMeldType()]);
  };
  t.player(0).setFixMissingColor(MahjongDef.TileSuit.TILE_SUIT_BING);
  const hand = '1w 2222w 3333b zzzz 5t';
  expect(own(hand)).toEqual([[tile('2w'), KonType.AN]]);
  expect(own('1w 2222w 555t zzzzzz', '5t')).toEqual([
    [tile('2w'), KonType.AN],
    [tile('5t'), KonType.BU],
  ]);
  expect(own('1w 2222w 678t zzzzzz', '5t')).toEqual([[tile('2w'), KonType.AN]]);
  t.say('pbmj.MJHuAck', { pao_seat: 2, tile: 1, hu_data: [{ seat: 0, hu_types: [1] }] });
  expect(own(hand)).toEqual([]);
  expect(own('2w 222w 1w 3333b zzzz 5t')).toEqual([[tile('2w'), KonType.AN]]);
});

it('knows whether the user has let every kong on offer pass before', () => {
  t.deal('9b 1111w 333t 55t 7t 46b z');
  const hasPassed = (thrown: string, drawn: string) => {
    t.offer(DISCARD | MahjongDef.REQUEST_TYPE_GANG);
    t.say('pbmj.MJDiscardAck', { seat: 0, tile: tile(thrown) });
    t.say('pbmj.MJDrawAck', { seat: 0, tile: tile(drawn) });
    t.offer(DISCARD | MahjongDef.REQUEST_TYPE_GANG);
    return t.table.checkMissGang();
  };
  expect([hasPassed('9b', '8b'), hasPassed('8b', '3t')]).toEqual([true, false]);
});

it.each([
  ['runs', MahjongDef.REQUEST_TYPE_CHI, 3, 0],
  ['runs that declare ting', MahjongDef.REQUEST_TYPE_CHITING, 3, 0],
  ['triplets', MahjongDef.REQUEST_TYPE_PENG, 0, 1],
  ['triplets that declare ting', MahjongDef.REQUEST_TYPE_PENGTING, 0, 1],
])('offers %s of a discard', (_case, request, runs, triplets) => {
  t.player(0).setHandTiles([]);
  t.deal('124455w 123456b 77t');
  const offers = () => [t.table.getSelfChiMelds().length, t.table.getSelfPengMelds().length];
  t.offer(request);
  expect(offers()).toEqual([0, 0]);
  t.say('pbmj.MJDiscardAck', { seat: 3, tile: tile('3w') });
  t.offer(request);
  expect(offers()).toEqual([runs, 0]);
  t.say('pbmj.MJDiscardAck', { seat: 3, tile: tile('7t') });
  t.offer(request);
  expect(offers()).toEqual([0, triplets]);
});

it('takes from nobody at a coin table more than he has, and lists no more', () => {
  sdkconst.userMatch.matchinfo = Object.assign(new MatchInfo(), { matchTypeString: 'island' });
  t.say('pbmj.MJGameStartAck', { scores: ['300', '1000', '1000', '1000'] });
  t.say('pbmj.MJScoreChangeAck', {
    scores: ['-500', '400', '100', '0'],
    pao_seat: 0,
    hu_data: [1, 2].map(seat => ({ seat, hu_types: [23] })),
  });
  const told = [0, 1, 2].map(seat => [t.player(seat).getScore(), ...t.player(seat).getFlows().map(({ score }) => score)]); // prettier-ignore
  expect(told).toEqual([
    [0, -240, -60],
    [1400, 400],
    [1100, 100],
  ]);
});

it('keeps what a score change means to every seat', () => {
  const hu_data = [1, 3].map(seat => ({ seat, hu_types: [23] }));
  t.say('pbmj.MJScoreChangeAck', { scores: [-300, 100, 0, 200], pao_seat: 0, hu_data });
  t.say('pbmj.MJScoreChangeAck', { scores: [-900, 300, 300, 300], score_reason: 5 });
  t.say('pbmj.MJScoreChangeAck', { scores: [1, -1, 0] });
  const flows = [0, 1, 2].map(seat => t.player(seat).getFlows().map(({ score, side }) => [score, side])); // prettier-ignore
  const { SIDE_BOTTOM, SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT } = MahjongDef.Side;
  expect(flows).toEqual([
    [
      [-100, [SIDE_RIGHT]],
      [-200, [SIDE_LEFT]],
      [-900, [SIDE_RIGHT, SIDE_OPPOSITE, SIDE_LEFT]],
    ],
    [
      [100, [SIDE_BOTTOM]],
      [300, [SIDE_BOTTOM]],
    ],
    [[300, [SIDE_BOTTOM]]],
  ]);
  expect([0, 1, 2].map(seat => t.player(seat).getFanType())).toEqual([-2, 23, -1]);
});
