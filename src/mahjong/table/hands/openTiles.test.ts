import { expect, it } from 'vitest';
import { Sprite } from '../../../engine';
import { tap } from '../../../engine/testing';
import { sdkconst } from '../../../framework/sdkconst';
import { StorageUtil } from '../../../framework/utils/StorageUtil';
import { DecoCategory } from '../../../services/def/DecoDef';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { MahjongStorageKey } from '../../model/def/MahjongStorageKey';
import { KonType } from '../../model/def/TableNumbers';
import { tell } from '../../model/msg/TableMessages';
import { tile, tiles } from '../../model/testing/redDragonTable';
import { FaceMgr } from '../FaceMgr';
import { MahjongLayoutDef } from '../MahjongLayoutDef';
import { SmallTile } from '../panels/SmallTile';
import type { CharacterInfo } from '../seats/CharacterInfo';
import { dealBeforeEach, game, marked, ownTiles, playView, root, say } from '../testing/dealtHand';

const { REQUEST_TYPE_DISCARD_TILE: DISCARD } = MahjongDef;

dealBeforeEach();

const markOn = (side: number, name: string) => {
  const meld = playView.mahjongBoard_.handViews_[side].meldViewProxy_.getMeldItems().at(-1)!;
  return meld.getTileViews().flatMap(({ node }) => node.findChild(name) ?? [])[0];
};

it.each([
  ['at once', () => {}],
  ['anew', () => playView.refreshView()],
])('shown %s, marks wild tiles, discards that leave the hand ready, and the suits that the players have given up', (_case, show) => {
  game.deal('8b 19w 234t 567t 89b 35b z');
  const swap_tiles = [{ from: 0, to: 1, tiles: tiles('19w') }, { from: 3, to: 0, tiles: tiles('11t') }]; // prettier-ignore
  say('pbmj.MJSwapTilesResultAck', { swap_type: 1, swap_tiles });
  say('pbmj.MJDingQueResultAck', { colors: [0, 1, 2, 0] });
  const waits = (multi: number) => ({ call_tiles: { [tile('4b')]: { multi, hu_types: [] } } });
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: waits(1), [tile('9b')]: waits(4) } });
  game.offer(DISCARD);
  show();
  game.client.run(1);
  const signs = ['common', 'recommend'].map(sign =>
    ownTiles(({ node }) => {
      const mark = node.findChild('tingSign');
      return mark?.active && mark.getComponent(Sprite)!.file.includes(sign);
    }),
  );
  expect([marked('lai'), marked('exchangePoint'), ...signs]).toEqual([tiles('z'), tiles('11t'), tiles('8b'), tiles('9b')]);
  const suits = playView.node.findChild('layermissing')!.children.map((icon, side) => {
    const seat = (playView.widgets.characterInfo!.characterInfoMap_ as Record<number, CharacterInfo>)[side];
    const [at, home] = [icon, seat.badges].map(node => node.convertToWorldSpaceAR());
    return icon.active && Math.hypot(at.x - home.x, at.y - home.y) < 1 && icon.getComponent(Sprite)!.file;
  });
  expect(suits).toEqual(['que_0.png', 'que_2.png', 'que_1.png', 'que_0.png']);
});

it('leaves the tiles that lie already as they are, when another seat draws and throws and when the match is over', () => {
  const { handViews_ } = playView.mahjongBoard_;
  const opposite = handViews_[MahjongDef.Side.SIDE_OPPOSITE];
  const standing = [...opposite.tileViewList_];
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDrawAck', { seat: 2, tile: -1 });
  const places = () => opposite.tileViewList_.map(view => standing.indexOf(view));
  expect(places()).toEqual([-1, ...standing.keys()]);
  const [drawn, first, second] = opposite.tileViewList_.map(({ node }) => node.x);
  expect(Math.abs(drawn - first)).toBeGreaterThan(Math.abs(first - second));
  say('pbmj.MJDiscardAck', { seat: 2, tile: tile('1w') });
  expect(places()).toEqual([...standing.keys()]);
  say('pbmj.MJResultAck', { player_results: [] });
  const tilesShown = () => handViews_.flatMap(hand => [...hand.tileViewList_, ...hand.discardProxy_.getTileViews()]);
  const before = tilesShown();
  sdkconst.userMatch.matchinfo!.isPlaying = false;
  playView.showEnd();
  expect(tilesShown().map(view => before.indexOf(view))).toEqual([...before.keys()]);
});

it('lets a thrown tile fly on when its river is shown anew meanwhile', () => {
  const thrower = playView.mahjongBoard_.getHandView(MahjongDef.Side.SIDE_RIGHT)!;
  game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('2w') });
  const place = () => {
    const { x, y, scale } = thrower.discardProxy_.getCurrDiscardView()!.node;
    return { x, y, scale };
  };
  const inTheAir = place();
  thrower.refreshDiscards();
  const after = place();
  game.client.run(1);
  expect(after).toEqual(inTheAir);
  expect(place()).not.toEqual(inTheAir);
});

it('marks the discards that declared a hand ready, also one that the user had thrown before the server agreed', () => {
  const marks = (side: number) =>
    playView.mahjongBoard_.handViews_[side].discardProxy_.getTileViews().map(({ node }) => node.findChild('callMark')?.active ?? false);
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('2w') });
  game.offer(DISCARD);
  tell(Event.GAME_REQUEST_DISCARD, { tileId: tile('8b') });
  say('pbmj.MJTingAck', { seat: 0, tile: tile('8b') });
  // until that has been shown
  game.client.wait(4000);
  say('pbmj.MJTingAck', { seat: 1, tile: tile('1w') });
  expect([marks(MahjongDef.Side.SIDE_BOTTOM), marks(MahjongDef.Side.SIDE_RIGHT)]).toEqual([[true], [false, true]]);
  const seats = playView.widgets.characterInfo!.characterInfoMap_;
  expect([0, 1, 2, 3].filter(side => seats[side]!.badges.getChildByName('ready')?.active)).toEqual([2, 3]);
});

it('rings the tile that the user has thrown while others may still claim it', () => {
  const rung = () =>
    playView.mahjongBoard_.handViews_
      .flatMap(hand => hand.discardProxy_.getTileViews())
      .filter(({ node }) => node.getChildByName('discardArrow')?.active)
      .map(view => view.getTileId());
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('2w') });
  expect(rung()).toEqual([tile('2w')]);
  game.offer(DISCARD);
  tell(Event.GAME_REQUEST_DISCARD, { tileId: tile('8b') });
  game.client.wait(300);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  expect(rung()).toEqual([tile('8b')]);
});

it('shows another player’s discard once more in large, to who wants that', () => {
  const { BigDiscard, ValueOpen, ValueClose } = MahjongStorageKey;
  const big = root.findChild('bigDiscard')!;
  const shown = [ValueClose, ValueOpen].map((setting, i) => {
    StorageUtil.setLocalData(BigDiscard, setting);
    game.say('pbmj.MJDiscardAck', { seat: i + 1, tile: tile('1w') });
    game.client.wait(500);
    return big.active && big.getComponent(SmallTile)!.tileId;
  });
  expect(shown).toEqual([false, tile('1w')]);
});

it.each(['claimed', 'won'])('points from a %s tile to the player who threw it, however the tile lies', taken => {
  const ways: Readonly<Record<string, readonly [x: number, y: number]>> = { left: [-1, 0], up: [0, 1], right: [1, 0], down: [0, -1] };
  const towardSide = ['left', 'up', 'right', 'down'];
  for (const seat of [1, 2, 3])
    for (const from of [0, 1, 2, 3].filter(other => other !== seat)) {
      say('pbmj.MJDiscardAck', { seat: from, tile: tile(`${seat}w`) });
      if (taken === 'claimed') say('pbmj.MJPonAck', { seat, from, tile: tile(`${seat}w`) });
      else say('pbmj.MJHuAck', { pao_seat: from, tile: tile(`${seat}w`), hu_data: [{ seat, hu_types: [], multi: 1 }] });
      const side = game.table.getSideBySeat(seat);
      const won = playView.mahjongBoard_.handViews_[side].huProxy_.getHuTileViews().at(-1);
      const arrow = won?.node.findChild('tileArrow') ?? markOn(side, 'tileArrow');
      const [x, y] = ways[arrow.getComponent(Sprite)!.file.match(/hu_(\w+)\.png/)![1]];
      const [foot, tip] = [
        { x: 0, y: 0 },
        { x, y },
      ].map(point => arrow.convertToWorldSpaceAR(point));
      const [right, up] = ways[towardSide[game.table.getSideBySeat(from)]];
      const shown = { x: tip.x - foot.x, y: tip.y - foot.y };
      expect((shown.x * right + shown.y * up) / Math.hypot(shown.x, shown.y)).toBeGreaterThan(0.8);
    }
});

it.each([
  ['just drawn', KonType.BU, 'face_1_arrow_bu.png'],
  ['kept from an earlier turn, for which nobody pays', KonType.AFTER_BU, 'face_1_arrow_Afterbu.png'],
])('marks a kong whose last tile was %s', (_case, kon_type, mark) => {
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  say('pbmj.MJPonAck', { seat: 0, from: 1, tile: tile('1w') });
  say('pbmj.MJKonAck', { seat: 0, from: 0, tile: tile('1w'), kon_type });
  const shown = () => markOn(MahjongDef.Side.SIDE_BOTTOM, 'buArrow').getComponent(Sprite)!.file;
  expect(shown()).toBe(mark);
  tell(Event.REFRESH_MAHJONG_TILE);
  expect(shown()).toBe(mark);
});

it('shows of a concealed kong only its last tile, and the sign of a tile that its winner drew himself', () => {
  game.deal('8b 1111w 234t 567t 99b 3b');
  say('pbmj.MJKonAck', { seat: 0, from: 0, tile: tile('1w'), kon_type: KonType.AN });
  const [kong] = playView.mahjongBoard_.own.meldViewProxy_.getMeldItems();
  expect(kong.getTileViews().map(({ node }) => node.getChildByName('tileTexture')!.active)).toEqual([false, false, false, true]);
  game.client.wait(4000);
  say('pbmj.MJHuAck', { pao_seat: -1, tile: tile('8b'), hu_data: [{ seat: 0, hu_types: [20], multi: 1 }] });
  const [won] = playView.mahjongBoard_.own.huProxy_.getHuTileViews();
  expect(won.node.findChild('tileArrow')!.getComponent(Sprite)!.file).toBe('face_1_hu_zimo.png');
});

it('covers the hand of another player who has won', () => {
  const states = () => [
    ...new Set(playView.mahjongBoard_.getHandView(MahjongDef.Side.SIDE_OPPOSITE)!.tileViewList_.map(view => view.getState())),
  ];
  const before = states();
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1t'), hu_data: [{ seat: 2, hu_types: [20], multi: 1 }] });
  expect([before, states()]).toEqual([[MahjongLayoutDef.TILE_STATE_STAND], [MahjongLayoutDef.TILE_STATE_COVERED]]);
});

it('opens a winner’s hand by a tap once he has won three times', () => {
  const { tileViewList_ } = playView.mahjongBoard_.getHandView(MahjongDef.Side.SIDE_OPPOSITE)!;
  const tapHand = () => {
    tap(tileViewList_[6].node.convertToWorldSpaceAR({ x: 0, y: 0 }));
    return tileViewList_.some(view => view.getTileId() > 0);
  };
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  const opened = ['', '', '123456789w 11t 2t z'].map(shown => {
    say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1t'), hu_data: [{ seat: 2, hu_types: [20], multi: 1, gen: 0, tiles: tiles(shown) }] });
    return tapHand();
  });
  expect(opened).toEqual([false, false, true]);
  expect(tileViewList_.flatMap(view => (view.node.findChild('lai')?.active ? view.getTileId() : []))).toEqual(tiles('z'));
});

it('changes cloth and tiles under the running hand when the player puts on others', () => {
  const files = () => {
    const body = playView.mahjongBoard_.own.tileViewList_[0].node.getChildByName('tileBase')!;
    return [root.findChild('play_bg_table')!, body].map(node => node.getComponent(Sprite)!.file);
  };
  FaceMgr.Instance.applyEquipped({ [DecoCategory.MJ_TABLE]: 3, [DecoCategory.MJ_TILE_BACK]: 2 });
  tell(Event.REFRESH_MAHJONG_TILE);
  const worn = files();
  FaceMgr.Instance.applyEquipped({});
  expect(worn).toEqual(['face_5_play_bg_table.jpg', 'face_4_bottom_stand.png']);
});
