import { expect, it, vi } from 'vitest';
import { Label } from '../../../engine';
import { tap } from '../../../engine/testing';
import { openWindow } from '../../../framework/helpers/openWindow';
import { sdkconst } from '../../../framework/sdkconst';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongClientReqDef as Request, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { tell } from '../../model/msg/TableMessages';
import { tile, tiles } from '../../model/testing/redDragonTable';
import { ActionButton } from '../panels/actionButtons';
import type { ActionPanel } from '../panels/ActionPanel';
import { dealBeforeEach, game, isOpen, marked, ownTiles, playView, root, say, tellWait } from '../testing/dealtHand';

const { REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_TING: TING } = MahjongDef;

dealBeforeEach();

it('keeps the drawn tile apart, and clears the view on the hand when the player is asked something', () => {
  game.client.run(2);
  const [drawn, first, second] = playView.mahjongBoard_.own.tileViewList_.map(({ node }) => node.x);
  expect(drawn - first).toBeGreaterThan(first - second);
  const closeCards = vi.spyOn(playView.widgets.characterInfo!, 'clean');
  openWindow('MahjongButtonTools.prefab');
  game.offer(DISCARD);
  expect(closeCards).toHaveBeenCalled();
  expect(isOpen('MahjongButtonTools')).toBe(false);
});

it.each([
  ['8b 11w 234t 567t 99b 3b 5b 6w', MahjongDef.REQUEST_TYPE_PENG, '11w'],
  // there is a run to choose, too
  ['8b 1123w 234t 567t 99b 3b', MahjongDef.REQUEST_TYPE_PENG | MahjongDef.REQUEST_TYPE_CHI, ''],
])('lights of %s the tiles that the only meld on offer would take, until it is answered or declined', (own, offered, taken) => {
  game.deal(own);
  const lit = () => marked('mask');
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  game.offer(offered | MahjongDef.REQUEST_TYPE_GIVEUP);
  expect(lit()).toEqual(tiles(taken));
  say('pbmj.MJDrawAck', { seat: 2, tile: -1 });
  expect(lit()).toEqual([]);
  say('pbmj.MJDiscardAck', { seat: 2, tile: tile('1w') });
  game.offer(offered | MahjongDef.REQUEST_TYPE_GIVEUP);
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_PASS_ACTION });
  playView.refreshView();
  expect(lit()).toEqual([]);
});

it('keeps the tiles of a claim lit until it is made, and then lights none that is left', () => {
  game.deal('8b 111w 34t 567t 99b 3b 5b 6w');
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  game.offer(MahjongDef.REQUEST_TYPE_PENG | MahjongDef.REQUEST_TYPE_GIVEUP);
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_PENG });
  expect(marked('mask')).toEqual(tiles('11w'));
  say('pbmj.MJPonAck', { seat: 0, from: 1, tile: tile('1w') });
  expect(marked('mask')).toEqual([]);
});

it('takes buttons and lit tiles away with an offer that the server takes back', () => {
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  const shown = [MahjongDef.REQUEST_TYPE_PENG, 0].map(type => {
    game.offer(type, type);
    return [Object.keys((playView.widgets.actionPanel as ActionPanel).stateBtns_).length, marked('mask')];
  });
  expect(shown).toEqual([
    [2, tiles('11w')],
    [0, []],
  ]);
});

it.each([
  ['is over', () => game.client.wait(1500)],
  ['is cut short because the table is shown anew', () => playView.refreshView()],
])('asks the user nothing while he peeks at his draw, until that %s', (_case, end) => {
  const asked = vi.spyOn(playView.widgets.actionPanel!, 'showCurServerActionButton');
  const { msgQueue } = sdkconst;
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  currentTable()!.setMinpaiType(1);
  game.say('pbmj.MJDrawAck', { seat: 0, tile: tile('1w') });
  game.offer(DISCARD);
  const announced = game.client.hear(Event.MJE_SERVER_REQUEST_ACTION);
  game.client.wait(100);
  expect([asked.mock.calls.length, msgQueue['paused']]).toEqual([0, true]);
  end();
  game.client.wait(100);
  expect([asked.mock.calls.length > 0, announced.length]).toEqual([true, 1]);
  expect([currentTable()!.getMinpaiType(), msgQueue['paused']]).toEqual([0, false]);
});

it.each([
  ['a run', Request.MJE_REQ_CHI, { chiId: 17 }, MahjongDef.REQUEST_TYPE_CHI, 17],
  ['a run with ting', Request.MJE_REQ_CHITING, { chiId: 17 }, MahjongDef.REQUEST_TYPE_CHITING, 17],
  ['a triplet', Request.MJE_REQ_PENG, {}, MahjongDef.REQUEST_TYPE_PENG, tile('1w')],
  ['a triplet with ting', Request.MJE_REQ_PENGTNG, {}, MahjongDef.REQUEST_TYPE_PENGTING, tile('1w')],
  ['a kong', Request.MJE_REQ_GANG, { gangId: 17 }, MahjongDef.REQUEST_TYPE_GANG, 17],
  ['a win', Request.MJE_REQ_HU, {}, MahjongDef.REQUEST_TYPE_WIN, undefined],
  ['nothing', Request.MJE_REQ_PASS_ACTION, {}, MahjongDef.REQUEST_TYPE_GIVEUP, undefined],
])('claims %s', (_case, requestId, payload, type, claimed) => {
  const send = vi.spyOn(mahjongReq, 'sendMahjongRequest');
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 3, tile: tile('1w') });
  game.offer(type | MahjongDef.REQUEST_TYPE_GIVEUP, 9);
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId, ...payload });
  expect(send.mock.lastCall).toEqual([0, 9, type, claimed]);
});

it('declares the hand ready with the discard after a claim with ting, and with no other', () => {
  const send = vi.spyOn(mahjongReq, 'sendMahjongRequest');
  const thrownAs = (id: string) => {
    game.offer(DISCARD);
    tell(Event.GAME_REQUEST_DISCARD, { tileId: tile(id) });
    say('pbmj.MJDiscardAck', { seat: 0, tile: tile(id) });
    return send.mock.lastCall?.[2];
  };
  expect(thrownAs('8b')).toBe(DISCARD);
  say('pbmj.MJDiscardAck', { seat: 3, tile: tile('1w') });
  say('pbmj.MJPonAck', { seat: 0, from: 3, tile: tile('1w'), ting: true });
  expect(thrownAs('3b')).toBe(TING);
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('8w') });
  expect(thrownAs('8w')).toBe(DISCARD);
});

it('has a button that shows what the hand would wait for as soon as the server tells it', () => {
  const isShown = [() => {}, tellWait].map(happen => {
    happen();
    return root.findChild('tingBtn')!.active;
  });
  expect(isShown).toEqual([false, true]);
});

it('counts what is left to wait for as others throw it', () => {
  const counted = () =>
    root
      .findChild('tingView')!
      .getComponentsInChildren(Label)
      .find(({ string }) => string.startsWith('听'))?.string;
  tellWait();
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  tap(root.findChild('tingBtn')!);
  const before = counted();
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('6w') });
  expect([before, counted()]).toEqual(['听 3 张', '听 2 张']);
});

it.each([
  ['goes back to what he is offered', Request.MJE_REQ_CANCEL],
  ['puts the lifted tile down', Request.MJE_REQ_CANCEL_CHECK_TING],
])('declares the hand ready only with a tile that leaves it ready, and with none once the player %s', (_case, requestId) => {
  const { table } = game;
  tellWait();
  game.offer(DISCARD | TING);
  const mayThrow = () => [tile('8b'), tile('3b')].map(id => table.mayDiscard(id));
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_CHECK_TING, isTing: true });
  expect([table.getDiscardType(), mayThrow()]).toEqual([TING, [true, false]]);
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId });
  expect([table.getDiscardType(), mayThrow()]).toEqual([DISCARD, [true, true]]);
});

const { BTN_CANCEL, BTN_DISCARD, BTN_TING } = ActionButton;
const buttons = () => Object.keys((playView.widgets.actionPanel as ActionPanel).stateBtns_).map(Number);

it.each([
  ['a fitting tile', '8b'],
  ['another tile', '3b'],
  ['nothing', 'z'],
])('leaves bright and touchable after the button for it only the tiles that declare the hand, after lifting %s', (_case, lifted) => {
  tellWait();
  game.offer(DISCARD | TING);
  const { own } = playView.mahjongBoard_;
  const view = own.tileViewList_.find(each => each.getTileId() === tile(lifted));
  if (view) own.onTileDown(view);
  const panel = playView.widgets.actionPanel as ActionPanel;
  panel.clickBtn(BTN_TING);
  const bright = ownTiles(({ node }) => !node.findChild('mask')?.active);
  const touchable = ownTiles(each => each.isTouchEnable());
  expect([bright, touchable, own.getSelectedTileId()]).toEqual([[tile('8b')], [tile('8b')], tile('8b')]);
  expect(buttons()).toEqual([BTN_CANCEL, BTN_DISCARD]);
  own.downHandTiles();
  const send = vi.spyOn(mahjongReq, 'sendMahjongRequest').mockClear();
  panel.clickBtn(BTN_DISCARD);
  expect(send.mock.calls.map(([, , ...sent]) => sent)).toEqual([[TING, tile('8b')]]);
});

it('leads the player who is asked for nothing but to declare straight to the tiles that do', () => {
  tellWait();
  const send = vi.spyOn(mahjongReq, 'sendMahjongRequest').mockClear();
  game.offer(TING);
  const touchable = ownTiles(each => each.isTouchEnable());
  expect(buttons()).toEqual([BTN_DISCARD]);
  tell(Event.GAME_REQUEST_DISCARD, undefined);
  expect([touchable, send.mock.lastCall?.slice(2)]).toEqual([[tile('8b')], [TING, tile('8b')]]);
});
