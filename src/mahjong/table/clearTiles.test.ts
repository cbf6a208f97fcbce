import { beforeAll, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { director, instantiate, Node, type Rect } from '../../engine';
import { advance, resetScene } from '../../engine/testing';
import { installSpriteLoading } from '../../framework/asset/spriteLoading';
import type { Sample } from '../../framework/ui/Sample';
import { MahjongDef } from '../model/def/MahjongDef';
import { HIDDEN_TILE } from '../model/tiles/Tile';
import { games } from '../variants/testing/games';
import { MahjongContainer } from './hands/MahjongContainer';
import { MahjongLayoutDef } from './MahjongLayoutDef';
import { MahjongTileInfo } from './MahjongTileInfo';
import { BOTTOM, OWN } from './tableGeometry';
import { MahjongTileNode } from './tiles/MahjongTileNode';

const samples = import.meta.glob<{ default: Sample }>('../variants/**/*Scene.sample.ts', { eager: true });

/** Nodes that stand over the table, and those whose children do. */
const ABOVE = 'avatar plate tingBtn btn_auto_hu info strip conditions undeclared HaebBaoPai waysOn btn_menu phone'.split(' ');
const PARENTS = 'btns badges btn_suggest'.split(' ');
/** Around the middle of a face, in design units: so much of it is seen at least. */
const READABLE = 10;

function nodesAbove(node: Node): Node[] {
  if (!node.active) return [];
  const isAbove = ABOVE.includes(node.name) || PARENTS.includes(node.parent!.name);
  return [...(isAbove ? [node] : []), ...node.children.flatMap(nodesAbove)];
}

const shownTiles = (root: Node): MahjongTileNode[] =>
  root.getComponentsInChildren(MahjongTileNode).filter(tile => tile.node.activeInHierarchy && tile.getTileId() !== HIDDEN_TILE);

/** Tiles whose faces can't be read, with what covers them. */
function coveredTiles(root: Node): string[] {
  const above = nodesAbove(root).map(node => ({ name: node.name, ...node.getBoundingBoxToWorld() }));
  return shownTiles(root).flatMap(tile => {
    const face = tile.node.getChildByName('tileTexture')!.convertToWorldSpaceAR();
    const covers = (at: number, start: number, length: number) => at > start - READABLE && at < start + length + READABLE;
    const cover = above.find(({ x, y, width, height }) => covers(face.x, x, width) && covers(face.y, y, height));
    return cover ? [`${cover.name} covers tile ${tile.getIndex()} in state ${tile.getState()} of side ${tile.getSide()}`] : [];
  });
}

/** What lies over the own name and coins. */
function overOwnCoins(root: Node): string[] {
  const plate = root.findChild('character3')!.getChildByName('plate')!;
  const own = plate.getBoundingBoxToWorld();
  const isOver = ({ x, y, width, height }: Rect) =>
    Math.min(x + width, own.x + own.width) - Math.max(x, own.x) > 1 && Math.min(y + height, own.y + own.height) - Math.max(y, own.y) > 1;
  return nodesAbove(root).flatMap(node => (node !== plate && isOver(node.getBoundingBoxToWorld()) ? node.name : []));
}

const NOTCH = { left: 47, right: 47, top: 0, bottom: 21 };
const SCREENS = [
  { screen: '16:9', width: 1280, height: 720 },
  { screen: '20:9', width: 844, height: 390 },
  { screen: '20:9 with a notch', width: 844, height: 390, insets: NOTCH },
  { screen: '20:9 with a notch and a browser', width: 844, height: 340, insets: NOTCH },
];
const cases = Object.values(games).flatMap(({ game, scene }) =>
  SCREENS.flatMap(size => ['late', 'wins', 'offer', 'room'].map(state => ({ name: game.scene, scene, state, ...size }))),
);

beforeAll(installSpriteLoading);

it.each(cases)('$name leaves every tile readable at $screen: $state', ({ name, scene, state, width, height, insets }) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  resetScene();
  startClient();
  director.view.resize(width, height, 2, insets);
  const { default: sample } = Object.entries(samples).find(([file]) => file.endsWith(`/${name.replace('.prefab', '.sample.ts')}`))![1];
  const { prepare } = sample.states![state] ?? sample;
  prepare!();
  const root = instantiate(scene);
  director.canvas.addChild(root);
  advance(0.5);
  // nobody waits in these hands
  root.findChild('btn_auto_hu')!.active = true;
  expect(shownTiles(root).length).toBeGreaterThan(60);
  expect([...coveredTiles(root), ...overOwnCoins(root)]).toEqual([]);
});

it.each([
  ['an app', 390],
  ['a browser', 340],
])("stands the own tiles between the river with the won tiles and a phone's bar for going home in %s", (_where, height) => {
  resetScene();
  director.view.resize(844, height, 3, NOTCH);
  const container = new MahjongContainer(new Node());
  const [foot, top] = [-1, 1].map(end => container.own.convertToWorldSpaceAR({ x: 0, y: OWN.y + (end * OWN.height) / 2 }));
  container.dispose();
  const { TILE_STATE_DISCARD, TILE_STATE_HU, MAX_DISCARD_TILE_FACE } = MahjongLayoutDef;
  const nearest = { [TILE_STATE_DISCARD]: 2 * MAX_DISCARD_TILE_FACE, [TILE_STATE_HU]: 0 };
  for (const [state, index] of Object.entries(nearest)) {
    const { y } = MahjongTileInfo.getTileLayoutInfo(Number(state), BOTTOM, index, false)!;
    const face = MahjongTileInfo.getTileTextureInfo(Number(state), BOTTOM, index + 1, false)!;
    expect(top.y).toBeLessThan(y + face.offsetY - (face.scaleY * OWN.face.height) / 2);
  }
  expect(height - director.view.worldToFrame(foot).y).toBeGreaterThan(12);
});

it('lays on the third row what three rows of a river have no room for', () => {
  const place = (index: number) =>
    MahjongTileInfo.getTileLayoutInfo(MahjongLayoutDef.TILE_STATE_DISCARD, MahjongDef.Side.SIDE_LEFT, index, false)!;
  const [below, above] = [place(16), place(24)];
  expect(Math.abs(above.x - below.x)).toBeLessThan(10);
  expect([above.y > below.y, above.zorder > below.zorder]).toEqual([true, true]);
});
