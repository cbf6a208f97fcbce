import { expect, it, vi } from 'vitest';
import { Sprite } from '../../../engine';
import { advance, tap } from '../../../engine/testing';
import { sdkconst } from '../../../framework/sdkconst';
import { mount } from '../../../framework/ui/testing/mount';
import { EffectManager } from '../../effects/EffectManager';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import { SwapType } from '../../model/def/TableNumbers';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { tell } from '../../model/msg/TableMessages';
import { tile, tiles } from '../../model/testing/redDragonTable';
import exchangeview from '../panels/exchangeview.prefab';
import fixmissingview from '../panels/fixmissingview.prefab';
import { dealBeforeEach, fingerOn, game, isOpen, marked, ownTiles, playView, root, tapTile, tellWait } from '../testing/dealtHand';

const { SIDE_BOTTOM, SIDE_RIGHT } = MahjongDef.Side;

dealBeforeEach();

it('points out a good start, and lets a tile down that a quick player had lifted before', () => {
  const { client } = game;
  game.deal('8b 111w 222t 567t 99b 3b 5b');
  client.run(5);
  const { own } = playView.mahjongBoard_;
  const heights = () => own.tileViewList_.map(({ node }) => node.y);
  const lying = heights();
  tapTile(tile('1w'));
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  client.run(0.1);
  expect(marked('mask')).toEqual(tiles('222t 111w'));
  tap(fingerOn(0));
  client.run(2);
  expect(heights().flatMap((y, index) => (y === lying[index] ? [] : index))).toEqual([0]);
});

it('goes on lighting a dealt kong on offer once it has pointed it out as a good start, and when the player has looked at his waits', () => {
  const { client } = game;
  game.deal('8b 1111w 222t 567t 99b 3b');
  client.run(5);
  tellWait();
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE | MahjongDef.REQUEST_TYPE_GANG);
  client.run(2);
  expect(marked('mask')).toEqual(tiles('1111w'));
  for (const lifted of ['8b', '3b']) tapTile(tile(lifted));
  expect(marked('mask')).toEqual(tiles('1111w'));
  tell(Event.GAME_CLEAN_HINT);
  expect(marked('mask')).toEqual([]);
});

it('asks for the exchange and for the missing suit until the player has chosen, also when the table is shown anew', () => {
  const open = () => ['exchangeview', 'fixmissingview'].filter(name => sdkconst.uiManager.getUIDataByName(`${name}.prefab`) !== null);
  const asked = (
    [
      ['pbmj.MJSwapTilesAck', { requestid: 4 }],
      ['pbmj.MJSwapFinishAck', { seat: 1 }],
      ['pbmj.MJSwapFinishAck', { seat: 0, tiles: tiles('234t') }],
      ['pbmj.MJSwapTilesResultAck', {}],
      ['pbmj.MJDingQueAck', { requestid: 5 }],
      ['pbmj.MJDingQueFinishAck', { seat: 1 }],
      ['pbmj.MJDingQueFinishAck', { seat: 0 }],
      ['pbmj.MJDingQueResultAck', { colors: [0, 1, 1, 1] }],
    ] as const
  ).map(([name, fields]) => {
    game.say(name, fields);
    const atOnce = open();
    playView.refreshView();
    return `${atOnce} ${open()}`;
  });
  const [exchange, suit] = ['exchangeview exchangeview', 'fixmissingview fixmissingview'];
  expect(asked).toEqual([exchange, exchange, ' ', ' ', suit, suit, 'fixmissingview ', ' ']);
});

it.each([
  ['is taken back by another tap', '2t 3t 2t', '3t'],
  ['stays lifted for who taps everything twice', '2t 2t 3t 3t', '3t 2t'],
  ['takes the place of another when there are enough', '2t 3t 4t 5t', '5t 3t 2t'],
  ['of another suit begins anew', '2t 3t 8b', '8b'],
  ['of a suit with too few tiles stays where it is', '2t 1w', '2t'],
])('a tile that the player lifts for the exchange %s', (_case, tapped, chosen) => {
  game.deal('8b 11w 234t 567t 99b 3b 5b z');
  game.client.run(2);
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  for (const id of tiles(tapped)) {
    tapTile(id);
    game.client.run(0.2);
  }
  expect([ownTiles(view => view.isUpper()), game.table.getExchangeTileIds()]).toEqual([tiles(chosen), tiles(chosen)]);
});

it('leaves the tiles lifted that the player has confirmed, whatever he taps until the server has answered', () => {
  game.deal('8b 11w 234t 567t 99b 3b 5b z');
  game.client.run(2);
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  for (const id of tiles('234t')) tapTile(id);
  tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Event.MJE_REQ_EXCHANGE_SELECT });
  tapTile(tile('5t'));
  expect(ownTiles(view => view.isUpper()).sort()).toEqual(tiles('234t').sort());
});

it('lets a player keep a good hand, and tells everybody', () => {
  const warn = vi.spyOn(EffectManager.prototype, 'playSpineAnimation').mockReset();
  const said = vi.spyOn(sdkconst.audioMgr, 'playVoice').mockClear();
  for (const seat of [0, 1]) game.player(seat).setHaoPaiBuHuan(true);
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  const warnings = warn.mock.calls.map(([{ url }, side]) => [url, side]);
  expect(warnings).toEqual([['haopaibuhuan.json', SIDE_BOTTOM], ['skeleton.json', SIDE_RIGHT]]); // prettier-ignore
  expect([isOpen('exchangeview'), said.mock.calls.map(([file]) => file)]).toEqual([false, ['haopaibuhuan.mp3']]);
});

it('gives nothing away of a suit that has too few tiles', () => {
  game.deal('8b 1w 234t 567t 99b 3567b');
  game.client.run(2);
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  tapTile(tile('1w'));
  expect([marked('mask'), game.table.getExchangeTileIds()]).toEqual([tiles('1w'), []]);
});

it('gives away what was lifted, and the least useful tiles of that suit, when the time for the exchange is over', () => {
  const send = vi.spyOn(mahjongReq, 'sendMahjongExchangeSelect').mockClear();
  game.deal('8b 11w 15999t 9999b 3b 5b');
  game.client.run(2);
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  game.table.getExchangeTileIds().push(tile('1t'));
  for (let i = 0; i < 20; i++) game.client.wait(1000);
  advance(1);
  expect(send.mock.calls).toEqual([[4, tiles('159t')]]);
});

it('tells the server what the player gives away and which suit he does without, once each', () => {
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect');
  const swap = vi.spyOn(mahjongReq, 'sendMahjongExchangeSelect').mockClear();
  const giveUp = vi.spyOn(mahjongReq, 'sendMahjongFixmissing').mockClear();
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  game.table.getExchangeTileIds().push(...tiles('234t'));
  const exchange = mount(exchangeview);
  exchange.run(1);
  expect(exchange.parts.count.string).toBe('点“换牌”确认，也可以改选');
  exchange.click('okBtn');
  expect(heard).toHaveBeenCalledWith(MahjongSoundDef.HUANPAIYX);
  game.say('pbmj.MJDingQueAck', { requestid: 5 });
  const suits = mount(fixmissingview);
  suits.run(1);
  expect(suits.parts.hint.string).toBe('选一门不要的花色');
  const advised = ['suit0', 'suit1', 'suit2'].filter(suit => suits.node.findChild(suit)!.getChildByName('glow')!.active);
  suits.click('suit2');
  suits.run(1);
  const bright = ['suit0', 'suit1', 'suit2'].filter(suit => suits.node.findChild(suit)!.opacity === 255);
  suits.click('suit0');
  expect(suits.parts.hint.string).toBe('等待其他玩家选缺');
  expect([swap.mock.calls, advised, bright, giveUp.mock.calls]).toEqual([[[4, tiles('234t')]], ['suit0'], ['suit2'], [[5, 2]]]);
});

it('advises the player to do without the suit whose tiles go together least, where he has as few of another', () => {
  game.deal('5556w 1479t 123456b');
  game.say('pbmj.MJDingQueAck', { requestid: 5 });
  const { node } = mount(fixmissingview);
  expect([0, 1, 2].filter(suit => node.findChild(`suit${suit}`)!.getChildByName('glow')!.active)).toEqual([1]);
});

it('shows after a lost connection who has put his tiles aside for the exchange', () => {
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  game.say('pbmj.MJSwapFinishAck', { seat: 1 });
  playView.refreshView();
  expect([0, 1, 2, 3].filter(side => root.findChild(`stack${side}`)!.active)).toEqual([game.table.getSideBySeat(1)]);
});

it('marks what came with the exchange, and keeps in sight which of the given tiles are still hidden', () => {
  const swap_tiles = [
    { from: 0, to: 3, tiles: tiles('234t') },
    { from: 1, to: 0, tiles: tiles('789w') },
  ];
  game.say('pbmj.MJSwapTilesAck', { requestid: 4 });
  game.say('pbmj.MJSwapFinishAck', { seat: 0, tiles: tiles('234t') });
  expect(ownTiles(() => true)).toHaveLength(11);
  game.say('pbmj.MJSwapTilesResultAck', { swap_type: SwapType.CLOCKWISE, swap_tiles });
  game.client.run(3.2);
  expect(new Set(playView.mahjongBoard_.own.tileViewList_.map(({ node }) => node.y)).size).toBe(1);
  const hidden = () => root.findChild('exchangeTileViews')!.children.map(each => each.children[0].color.toHex() === '#ffffff');
  expect([marked('exchangePoint').sort((a, b) => a - b), hidden()]).toEqual([tiles('789w'), [true, true, true]]);
  expect(root.findChild('exchangeArrow')!.getComponent(Sprite)!.file).toContain('_clockwise_');
  game.say('pbmj.MJDiscardAck', { seat: 3, tile: tile('3t') });
  expect(hidden()).toEqual([true, false, true]);
});
