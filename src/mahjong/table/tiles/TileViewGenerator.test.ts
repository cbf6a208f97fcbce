import { afterEach, expect, it } from 'vitest';
import { Node } from '../../../engine';
import { tile } from '../../model/testing/redDragonTable';
import { MahjongLayoutDef as Layout } from '../MahjongLayoutDef';
import { BOTTOM, LEFT, RIGHT } from '../tableGeometry';
import { MahjongTileNode } from './MahjongTileNode';
import { bodyOf } from './tileBody';
import { TileViewGenerator } from './TileViewGenerator';

afterEach(() => TileViewGenerator.clearPool());

const take = () => TileViewGenerator.newStandTileView(BOTTOM, 0, tile('1w'), false);

it('gives a tile out again as new, and none of the table before where that had others', () => {
  TileViewGenerator.initPool(MahjongTileNode);
  const used = take();
  new Node('hand').addChild(used.node);
  used.liftUp();
  used.node.opacity = 0; // as before it is dealt
  TileViewGenerator.returnTileView(used);
  expect([used.node.parent, take(), used.isUpper(), used.node.y, used.node.opacity]).toEqual([null, used, false, 0, 255]);
  TileViewGenerator.returnTileView(used);
  class HorseTile extends MahjongTileNode {}
  TileViewGenerator.initPool(HorseTile);
  expect(take()).toBeInstanceOf(HorseTile);
});

it.each([
  ['standing', Layout.TILE_STATE_STAND],
  ['lying', Layout.TILE_STATE_LAY],
  ['covered', Layout.TILE_STATE_COVERED],
  ['melded', Layout.TILE_STATE_SHOWGROUP],
  ['discarded', Layout.TILE_STATE_DISCARD],
])('mirrors on the right the %s tiles of the left', (_case, state) => {
  const isMirrored = [LEFT, RIGHT].map(side => bodyOf({ state, side, position: 2, isDrawStage: false, isBack: false })?.isMirrored);
  expect(isMirrored).toEqual([false, true]);
});
