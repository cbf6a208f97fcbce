import { afterEach, beforeEach, expect, it } from 'vitest';
import { director, instantiate, type Node } from '../../engine';
import { advance, touch } from '../../engine/testing';
import { installSpriteLoading } from '../../framework/asset/spriteLoading';
import { sdkconst } from '../../framework/sdkconst';
import { StorageUtil } from '../../framework/utils/StorageUtil';
import { MatchInfo } from '../../services/data/MatchInfo';
import { MahjongDef } from '../model/def/MahjongDef';
import { MahjongStorageKey } from '../model/def/MahjongStorageKey';
import { redDragonTable, tile, tiles } from '../model/testing/redDragonTable';
import scenePrefab from '../variants/hzxl/table/mahjonghzxlScene.prefab';
import { MahjongCommonScene } from './MahjongCommonScene';
import type { MahjongPlayView } from './MahjongPlayView';

let game: ReturnType<typeof redDragonTable>;
let root: Node;
let playView: MahjongPlayView;

/** The server speaks, and everything that moves comes to rest. */
function say(name: string, fields: object): void {
  game.say(name, fields);
  for (let i = 0; i < 20; i++) game.client.wait(100);
}

beforeEach(() => {
  installSpriteLoading();
  game = redDragonTable();
  const match = Object.assign(new MatchInfo(), {
    matchId: 1,
    tableid: 5,
    gameTypeString: 'mjhzxl',
    matchTypeString: 'island',
    isPlaying: true,
  });
  sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = match;
  root = instantiate(scenePrefab);
  director.canvas.addChild(root);
  ({ playView } = root.getComponent(MahjongCommonScene)!);
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  game.client.wait(1000);
  game.client.wait(1000);
});
afterEach(() => root.destroy());

it('lights the own tiles that a meld on offer would take, until it is answered', () => {
  const lit = () => {
    const { tileViewList_ } = playView.mahjongBoard_.own;
    return tileViewList_.filter(({ node }) => node.getChildByName('mask')?.active).map(view => view.getTileId());
  };
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  game.offer(MahjongDef.REQUEST_TYPE_PENG | MahjongDef.REQUEST_TYPE_GIVEUP);
  expect(lit()).toEqual([tile('1w'), tile('1w')]);
  say('pbmj.MJDrawAck', { seat: 2, tile: -1 });
  expect(lit()).toEqual([]);
});

it('offers a bankrupt player another table, also when the hand is shown anew', () => {
  const isOffered = () => sdkconst.uiManager.getUIDataByName('halfLandResult.prefab') !== null;
  say('pbbase.BankruptAck', { seat: 0, score: 1000 });
  expect(isOffered()).toBe(true);
  playView.refreshView();
  expect(isOffered()).toBe(true);
});

const TAP = ['start', 'end'];
const { ValueOpen: TWO_TAPS, ValueClose: ONE_TAP } = MahjongStorageKey;

it.each([
  ['one tap only lifts a tile', TWO_TAPS, TAP, ''],
  ['a second tap throws it', TWO_TAPS, [...TAP, ...TAP], '8b'],
  ['a drag out of the hand throws it', TWO_TAPS, ['start', 'out', 'end'], '8b'],
  ['a drag back into the hand keeps it', TWO_TAPS, ['start', 'out', 'back', 'end'], ''],
  ['one tap throws it for who has chosen so', ONE_TAP, TAP, '8b'],
])('own hand: %s', (_case, taps, finger, thrown) => {
  StorageUtil.setLocalData(MahjongStorageKey.DoubleClick, taps);
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  advance(2);
  const { node } = playView.mahjongBoard_.own.tileViewList_[0];
  const place = node.convertToWorldSpaceAR({ x: 0, y: 0 });
  let at = place;
  for (const phase of finger) {
    if (phase === 'out') touch('move', (at = { x: place.x, y: place.y + 300 }));
    else if (phase === 'back') touch('move', (at = place));
    else touch(phase as 'start' | 'end', at);
  }
  expect(game.river(0)).toEqual(tiles(thrown));
});
