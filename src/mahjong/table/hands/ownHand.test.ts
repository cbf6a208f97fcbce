import { expect, it, vi } from 'vitest';
import { director } from '../../../engine';
import { advance, tap, touch } from '../../../engine/testing';
import { StorageUtil } from '../../../framework/utils/StorageUtil';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongClientReqDef as Request, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { MahjongStorageKey } from '../../model/def/MahjongStorageKey';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { tell } from '../../model/msg/TableMessages';
import { tile, tiles } from '../../model/testing/redDragonTable';
import { MahjongLayoutDef } from '../MahjongLayoutDef';
import {
  dealBeforeEach,
  fingerOn,
  game,
  marked,
  ONE_TAP,
  ownTiles,
  playView,
  say,
  TAP,
  tapTile,
  tellWait,
  TWO_TAPS,
} from '../testing/dealtHand';

const { REQUEST_TYPE_DISCARD_TILE: DISCARD } = MahjongDef;

dealBeforeEach();

const pass = (ms: number) => {
  for (let left = ms; left > 0; left -= 10) {
    game.client.wait(10);
    advance(0.01);
  }
};

it.each([
  ['one tap only lifts a tile', TWO_TAPS, TAP, ''],
  ['a second tap throws it', TWO_TAPS, [...TAP, ...TAP], '8b'],
  ['a drag out of the hand throws it', TWO_TAPS, ['start', 'out', 'end'], '8b'],
  ['a drag that passes over the next tile throws the one it began on', TWO_TAPS, ['start', 'aslant', 'out', 'end'], '8b'],
  ['a drag back into the hand keeps it', TWO_TAPS, ['start', 'out', 'back', 'end'], ''],
  ['one tap throws it for who has chosen so', ONE_TAP, TAP, '8b'],
])('own hand: %s', (_case, taps, finger, thrown) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, taps);
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  advance(2);
  const place = fingerOn(0);
  let at = place;
  for (const phase of finger) {
    if (phase === 'out') touch('move', (at = { x: place.x, y: place.y + 300 }));
    else if (phase === 'aslant') touch('move', (at = { x: place.x - 70, y: place.y + 90 }));
    else if (phase === 'back') touch('move', (at = place));
    else touch(phase as 'start' | 'end', at);
    // the tile is under the finger that carries it
    if (phase === 'out') expect(fingerOn(0).y).toBeCloseTo(at.y);
  }
  expect(game.river(0)).toEqual(tiles(thrown));
});

it('tells a player who throws by two taps once that one can do', () => {
  const { DoubleClick, ChangeDoubleClickTips } = MahjongStorageKey;
  StorageUtil.setLocalData(DoubleClick, TWO_TAPS);
  StorageUtil.setLocalData(ChangeDoubleClickTips, '');
  for (const drawn of ['8b', '9w']) {
    game.offer(DISCARD);
    game.client.run(2);
    for (let i = 0; i < 2; i++) tapTile(tile(drawn));
    say('pbmj.MJDiscardAck', { seat: 0, tile: tile(drawn) });
    say('pbmj.MJDrawAck', { seat: 0, tile: tile('9w') });
  }
  expect([game.river(0), game.client.toasts]).toEqual([tiles('8b 9w'), [expect.stringContaining('想点一下就出牌')]]);
});

it('tells a player who throws by one tap once how he can see what he would wait for', () => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, ONE_TAP);
  StorageUtil.setLocalData(MahjongStorageKey.HoldTips, '');
  tellWait();
  for (const id of [5, 6]) game.offer(DISCARD, id);
  expect(game.client.toasts).toEqual(['长按牌查看听牌']);
});

it('takes the thrown tile out of the own hand at the tap, however much a frame has to draw', () => {
  const { own } = playView.mahjongBoard_;
  game.offer(DISCARD);
  director.renderer = { render() {}, prepare() {}, drawCalls: 0, textures: 0 };
  tell(Event.GAME_REQUEST_DISCARD, { tileId: tile('8b') });
  expect(own.tileViewList_.map(view => view.getTileId())).not.toContain(tile('8b'));
});

it.each([
  ['asks again', () => say('pbmj.MJRequestAck', { seat: 0, request_type: DISCARD, requestid: 6 })],
  ['ends the hand', () => say('pbmj.MJResultAck', { player_results: [] })],
  ['refuses it', () => say('pbmj.MJDiscardAck', { seat: 0, tile: -1 })],
])('gives a thrown tile back to the hand when the server %s instead of taking it', (_case, answer) => {
  const { own } = playView.mahjongBoard_;
  game.offer(DISCARD);
  tell(Event.GAME_REQUEST_DISCARD, { tileId: tile('8b') });
  answer();
  expect([own.tileViewList_.length, own.discardProxy_.getTileViews().length]).toEqual([14, 0]);
});

it('throws a tile that was tapped ahead of the request as soon as that comes, unless there is a win to decide on', () => {
  const send = vi.spyOn(mahjongReq, 'sendMahjongRequest').mockClear();
  const tapAhead = () => {
    const { own } = playView.mahjongBoard_;
    for (const step of ['onTileDown', 'onTileUp', 'onTileDown', 'onTileUp'] as const) own[step](own.tileViewList_[0]);
  };
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, TWO_TAPS);
  tapAhead();
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE | MahjongDef.REQUEST_TYPE_WIN, 6);
  expect(send).not.toHaveBeenCalled();
  game.table.resetRequest();
  tapAhead();
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE, 7);
  expect(send.mock.calls).toEqual([[0, 7, MahjongDef.REQUEST_TYPE_DISCARD_TILE, tile('8b')]]);
});

it.each([
  ['throws the first of it for who throws by one tap', ONE_TAP, '6w'],
  ['tells so who taps another one', TWO_TAPS, ''],
])('marks tiles of the missing suit, lets nothing else go while there are any, and %s', (_case, setting, thrown) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, setting);
  say('pbmj.MJDingQueResultAck', { colors: [0, 1, 1, 1] });
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('z') });
  game.offer(DISCARD);
  advance(2);
  expect([marked('cornerMark'), ownTiles(view => view.isTouchEnable())]).toEqual([tiles('611w'), tiles('611w')]);
  tapTile(tile('5b'));
  expect([game.client.toasts.at(-1), game.river(0)]).toEqual(['请先打定缺牌', tiles('8b' + thrown)]);
});

it.each([
  ['nothing for a winner who is offered a kong and another win', true, '8b'],
  ['a tile for who has won nothing yet and lets both pass', false, '8b 1t'],
])('throws %s', (_case, hasWon, thrown) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, TWO_TAPS);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  if (hasWon) say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1t'), hu_data: [{ seat: 0, hu_types: [20], multi: 1 }] });
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('1t') });
  game.offer(DISCARD | MahjongDef.REQUEST_TYPE_GANG | MahjongDef.REQUEST_TYPE_WIN);
  game.client.run(3);
  for (let i = 0; i < 2; i++) tapTile(tile('1t'));
  expect([game.client.toasts.includes('只能选择胡牌或杠牌哦'), game.river(0)]).toEqual([hasWon, tiles(thrown)]);
});

it('shows what the hand would wait for while a tile is lifted, until the finger touches beside the hand', () => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, TWO_TAPS);
  tellWait();
  game.offer(DISCARD);
  advance(2);
  const shown = [fingerOn(0), { x: 0, y: 0 }].map(place => {
    tap(place);
    return [playView.node.findChild('tingView')!.active, ownTiles(view => view.isUpper())];
  });
  expect(shown).toEqual([
    [true, [tile('8b')]],
    [false, []],
  ]);
});

it.each([
  ['whose discard leaves him ready', 0, false],
  ['of another kind', 3, false],
  ['before the server asks', 0, true],
])('keeps a tile %s that a single-tapping player holds to see what he would wait for, and throws by the button', (_case, held, isAhead) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, ONE_TAP);
  tellWait();
  const ask = () => game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  if (!isAhead) ask();
  advance(2);
  touch('start', fingerOn(held));
  if (isAhead) ask();
  game.client.wait(600);
  touch('end', fingerOn(held));
  // the other tiles wait until he has chosen
  for (const phase of ['start', 'end'] as const) touch(phase, fingerOn(3));
  const isShown = playView.node.findChild('tingView')!.active;
  expect([isShown, game.river(0)]).toEqual([true, []]);
  tell(Event.GAME_REQUEST_DISCARD, undefined);
  expect(game.river(0)).toEqual(tiles('8b'));
});

it.each([
  ['drops its tile where one tap would throw it', ONE_TAP, []],
  ['leaves its tile lifted where it takes two', TWO_TAPS, tiles('1w')],
])('a finger that slides out of the hand %s', (_case, setting, lifted) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, setting);
  touch('start', fingerOn(ownTiles(() => true).indexOf(tile('1w'))));
  touch('end', { x: 0, y: 0 });
  expect([ownTiles(view => view.isUpper()), game.river(0)]).toEqual([lifted, []]);
});

it('lights the open tiles of a kind only while the player has lifted one', () => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, TWO_TAPS);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('5b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('8b') });
  const { handViews_ } = playView.mahjongBoard_;
  const [open] = handViews_[game.table.getSideBySeat(1)].discardProxy_.getTileViews();
  const isLit = () => open.node.getChildByName('mask')?.active ?? false;
  const lift = () => {
    advance(2);
    tapTile(tile('8b'));
  };
  const goBack = () => {
    for (const requestId of [Request.MJE_REQ_CHECK_TING, Request.MJE_REQ_CANCEL]) tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId });
  };
  const draw = () => {
    say('pbmj.MJDrawAck', { seat: 0, tile: tile('1t') });
    game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  };
  const lit = [lift, draw, lift, goBack].map(step => {
    step();
    return isLit();
  });
  expect(lit).toEqual([true, false, true, false]);
});

it.each([
  ['a tap', 'a win', ONE_TAP, TAP, MahjongDef.REQUEST_TYPE_WIN, 2500],
  ['two taps', 'a win', TWO_TAPS, [...TAP, ...TAP], MahjongDef.REQUEST_TYPE_WIN, 2500],
  ['a drag', 'a win', TWO_TAPS, ['start', 'move', 'end'], MahjongDef.REQUEST_TYPE_WIN, 2500],
  ['a tap', 'to declare', ONE_TAP, TAP, MahjongDef.REQUEST_TYPE_TING, 250],
])('throws nothing by %s that began before the player could see that he is offered %s', (_case, _offer, setting, finger, type, pause) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, setting);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  const { client } = game;
  client.sayAtTable('pbmj.MJDrawAck', { seat: 0, tile: tile('9b') });
  client.sayAtTable('pbmj.MJRequestAck', { seat: 0, request_type: DISCARD | type, requestid: 6 });
  // he has seen the tile, and his finger lets in what the server offers
  pass(280);
  const play = () => {
    const { x, y } = fingerOn(0);
    for (const phase of finger as ('start' | 'move' | 'end')[]) {
      touch(phase, { x, y: y + (finger.includes('move') && phase !== 'start' ? 300 : 0) });
      pass(50);
    }
  };
  play();
  expect([game.table.getActionRequestId(), game.river(0)]).toEqual([6, tiles('8b')]);
  pass(pause);
  play();
  expect(game.river(0)).toEqual(tiles('8b 9b'));
});

const claim = () => game.client.sayAtTable('pbmj.MJPonAck', { seat: 0, from: 3, tile: tile('1w') });

it.each([
  ['drawn', ONE_TAP, () => game.client.sayAtTable('pbmj.MJDrawAck', { seat: 0, tile: tile('9w') })],
  ['claimed', ONE_TAP, claim],
  ['claimed, where two taps throw', TWO_TAPS, claim],
  [
    'taken his seat back',
    ONE_TAP,
    () => {
      say('pbmj.MJDrawAck', { seat: 0, tile: tile('9w') });
      say('pbbase.TrustAck', { seat: 0, trust: true });
      game.client.sayAtTable('pbbase.TrustAck', { seat: 0, trust: false });
    },
  ],
])('throws nothing for a finger that was on its way before the player could see that he has %s', (_case, setting, happen) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, setting);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 3, tile: tile('1w') });
  const { client } = game;
  const play = () => {
    const at = fingerOn(4);
    for (const phase of setting === ONE_TAP ? TAP : [...TAP, ...TAP]) {
      touch(phase as 'start' | 'end', at);
      pass(110);
    }
  };
  pass(1000);
  happen();
  client.sayAtTable('pbmj.MJRequestAck', { seat: 0, request_type: DISCARD, requestid: 6 });
  pass(50);
  play();
  expect(game.river(0)).toEqual(tiles('8b'));
  pass(300);
  play();
  expect(game.river(0)).toHaveLength(2);
});

it.each([
  ['a flick throws nothing', 100, '8b'],
  ['a drag throws the tile that he sees in its grip', 300, '8b 7t'],
])('right after a claim has moved the tiles %s', (_case, ms, thrown) => {
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 3, tile: tile('1w') });
  pass(1000);
  claim();
  game.client.sayAtTable('pbmj.MJRequestAck', { seat: 0, request_type: DISCARD, requestid: 6 });
  pass(50);
  const { x, y } = fingerOn(4);
  touch('start', { x, y });
  for (const phase of ['move', 'end'] as const) {
    pass(ms / 2);
    touch(phase, { x, y: y + 300 });
  }
  expect(game.river(0)).toEqual(tiles(thrown));
});

it.each([
  ['two quick taps', TWO_TAPS, [...TAP, ...TAP], DISCARD, 50],
  ['two quick taps, with a kong that he has let pass before,', TWO_TAPS, [...TAP, ...TAP], DISCARD | MahjongDef.REQUEST_TYPE_GANG, 50],
  ['a quick drag', ONE_TAP, ['start', 'move', 'end'], DISCARD, 50],
  ['a drag within one frame of a slow device', TWO_TAPS, ['start', 'move', 'end'], DISCARD, 0],
  ['such a drag where one tap throws', ONE_TAP, ['start', 'move', 'end'], DISCARD, 0],
])('throws a tile by %s right after the draw: it lies where it lay before', (_case, setting, finger, request_type, step) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, setting);
  game.deal('8b 1111w 234t 567t 99b 3b');
  const { client } = game;
  const ask = (requestid: number) => client.sayAtTable('pbmj.MJRequestAck', { seat: 0, request_type, requestid });
  for (let i = 0; i < 3; i++) pass(1000);
  ask(5);
  pass(1000);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  pass(1000);
  client.sayAtTable('pbmj.MJDrawAck', { seat: 0, tile: tile('9w') });
  ask(6);
  const { x, y } = fingerOn(4);
  for (const phase of finger as ('start' | 'move' | 'end')[]) {
    pass(phase === 'start' ? 50 : step);
    touch(phase, { x, y: y + (finger.includes('move') && phase !== 'start' ? 300 : 0) });
  }
  pass(50);
  expect(game.river(0)).toHaveLength(2);
});

it('takes a claim right after a finger has left the hand, where it could throw nothing', () => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, ONE_TAP);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  const { client } = game;
  pass(1000);
  touch('start', fingerOn(4));
  say('pbmj.MJDiscardAck', { seat: 3, tile: tile('1w') });
  client.sayAtTable('pbmj.MJRequestAck', {
    seat: 0,
    request_type: MahjongDef.REQUEST_TYPE_WIN | MahjongDef.REQUEST_TYPE_GIVEUP,
    requestid: 6,
  });
  for (let shown = 0; shown < 2500; shown += 100) pass(100);
  touch('end', fingerOn(4));
  pass(70);
  const button = playView.widgets.actionPanel!.node.findChild('btns')!.getChildByName('3')!;
  tap(button.convertToWorldSpaceAR({ x: 0, y: 0 }));
  expect(game.table.getActionRequestId()).not.toBe(6);
});

it('lays the own hand open with the tiles that show already, so that it is never out of sight', () => {
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  const before = new Set(playView.mahjongBoard_.own.tileViewList_);
  say('pbmj.MJResultAck', { player_results: [{ seat: 0, tiles: tiles('11w 234t 567t 99b 3b 5b 6w') }] });
  const laidOpen = ownTiles(view => before.has(view) && view.getState() === MahjongLayoutDef.TILE_STATE_LAY);
  expect(laidOpen).toHaveLength(13);
});
