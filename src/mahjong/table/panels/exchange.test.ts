import { expect, it, vi } from 'vitest';
import { Sprite } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { Spine } from '../../../framework/spine/Spine';
import { GameMsgEvents } from '../../model/def/GameMsgEvents';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { SwapType } from '../../model/def/TableNumbers';
import { tiles } from '../../model/testing/redDragonTable';
import { HZXL_TABLE } from '../../variants/hzxl/table/mahjonghzxlScene.prefab';
import { game, open, pass, root, sitDownBeforeEach } from '../testing/openPanel';
import exchangeAnim from './exchangeAnim.prefab';
import { SmallTile } from './SmallTile';

const { SIDE_BOTTOM } = MahjongDef.Side;

sitDownBeforeEach();

it.each([
  ['everybody, clockwise', SwapType.CLOCKWISE, [0, 1, 2, 3]],
  ['everybody, across', SwapType.OPPOSITE, [0, 1, 2, 3]],
  ['a neighbour keeps his hand', SwapType.ANTICLOCKWISE, [0, 2, 3]],
  ['only two, side by side', SwapType.CLOCKWISE, [0, 1]],
  ['nobody', SwapType.CLOCKWISE, []],
  ['a way that nobody knows', 9, [0, 1, 2, 3]],
])('ends once and lets the messages go on: %s', (_case, exchangetype, seats) => {
  const anim = open(exchangeAnim);
  const ends = game.client.hear(Event.MJE_VIEW_EXCHANGE_ANIM_END);
  const released = game.client.hear(GameMsgEvents.GAME_UNLOCK_MSG);
  for (const seat of seats) game.player(seat).setExchangeSelectOver(3);
  sdkconst.msgCenter.notify(Event.MJE_EXCHANGE_RESULT, { exchangetype });
  for (let i = 0; i < 20; i++) pass(100);
  anim.hideAllTiles();
  expect([ends.length, released.length]).toEqual([1, 1]);
});

it.each([
  ['clockwise', SwapType.CLOCKWISE, [0, 1, 2, 3], [-1, 0]],
  ['anticlockwise', SwapType.ANTICLOCKWISE, [0, 1, 2, 3], [1, 0]],
  ['past a neighbour who keeps his hand', SwapType.ANTICLOCKWISE, [0, 2, 3], [0, 1]],
  ['across', SwapType.OPPOSITE, [0, 1, 2, 3], [0, 1]],
])("carries the user's tiles to who gets them: %s", (_case, exchangetype, seats, place) => {
  open(exchangeAnim);
  for (const seat of seats) {
    game.player(seat).setExchangeSelectOver(3);
    sdkconst.msgCenter.notify(Event.MJE_EXCHANGE_SELECTE_OVER, { seat });
  }
  sdkconst.msgCenter.notify(Event.MJE_EXCHANGE_RESULT, { exchangetype });
  for (let i = 0; i < 8; i++) pass(100);
  const { x, y } = root.findChild(`stack${SIDE_BOTTOM}`)!;
  expect([x, y].map(way => Math.sign(Math.round(way)) + 0)).toEqual(place);
});

it.each([
  [3, 'face_1_huanpai_1.png'],
  [4, 'face_1_huanpai_6.png'],
])('lays a stack of %i tiles before who has put them aside', (count, picture) => {
  open(exchangeAnim);
  game.table.setExchangeCount(count);
  sdkconst.msgCenter.notify(Event.MJE_EXCHANGE_SELECTE_OVER, { seat: 0 });
  const stack = root.findChild(`stack${SIDE_BOTTOM}`)!;
  expect([stack.active, stack.getComponent(Sprite)!.file]).toEqual([true, picture]);
});

it('turns the way the tiles go, and shows the player his new ones', () => {
  open(exchangeAnim);
  const turn = vi.spyOn(Spine.prototype, 'playAnimation');
  for (const seat of [0, 1, 2, 3]) game.player(seat).setExchangeSelectOver(3);
  game.table.setExchangeNewTileIds(tiles('55t 9b'));
  const turns = [SwapType.CLOCKWISE, SwapType.ANTICLOCKWISE].map(exchangetype => {
    sdkconst.msgCenter.notify(Event.MJE_EXCHANGE_RESULT, { exchangetype });
    return turn.mock.lastCall?.[1];
  });
  for (let i = 0; i < 11; i++) pass(100);
  const shown = root.getComponentsInChildren(SmallTile).filter(({ node }) => node.active);
  expect([turns, shown.map(({ tileId }) => tileId)]).toEqual([['shun', 'ni'], tiles('55t 9b')]);
});

it('stays in the corner: what was given away, and which of it has shown up since', () => {
  const info = open(HZXL_TABLE.widgets.gameInfo);
  game.deal('112w 234t 567t 99b 8b 3b 6w');
  const given = tiles('115w');
  game.table.setExchangeTileIds(given);
  game.table.setExchangeType(SwapType.CLOCKWISE);
  game.table.setGameStatusFlag(1 << 9, true);
  game.table.exchange.loseExchangeOutAliveTile(given[0]);
  info.showExchange();
  const strip = root.findChild('exchangeTileViews')!;
  const dims = strip.children.map(child => child.children[0].color.toHex() !== '#ffffff');
  expect([strip.active, dims]).toEqual([true, [false, true, false]]);
});

it.each([
  ['clockwise', SwapType.CLOCKWISE, [], 'clockwise'],
  ['anticlockwise', SwapType.ANTICLOCKWISE, [], 'anticloclwise'],
  ['across, past a neighbour who keeps his hand', SwapType.CLOCKWISE, [3], 'oppose'],
])('has left an arrow in the corner: %s', (_case, direction, exempt, arrow) => {
  const info = open(HZXL_TABLE.widgets.gameInfo);
  for (const seat of exempt) game.player(seat).setHaoPaiBuHuan(true);
  game.table.setExchangeType(direction);
  game.table.setGameStatusFlag(1 << 9, true);
  info.showExchange();
  expect(root.findChild('exchangeArrow')!.getComponent(Sprite)!.file).toBe(`mahjong_scene_exchange_${arrow}_clickable.png`);
});
