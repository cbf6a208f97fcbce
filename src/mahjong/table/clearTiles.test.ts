import { beforeAll, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { director, instantiate, type Node } from '../../engine';
import { advance, resetScene } from '../../engine/testing';
import { installSpriteLoading } from '../../framework/asset/spriteLoading';
import { HIDDEN_TILE } from '../model/tiles/Tile';
import { type GameName, games } from '../variants/testing/games';
import { lateTable } from './testing/lateTable';
import { MahjongTileNode } from './tiles/MahjongTileNode';

/** What stands over the tiles, by the names of the nodes. */
const OVER_TILES = ['btns', 'tingBtn', 'seats', 'badges', 'info', 'strip', 'conditions', 'undeclared', 'waysOn', 'btn_menu', 'phone'];
/** Around the middle of a face, in design units: so much of it is seen at least. */
const READABLE = 10;

beforeAll(installSpriteLoading);

const shownIn = (root: Node, name: string): Node[] => {
  const node = root.findChild(name);
  const parts =
    name === 'btns' || name === 'badges'
      ? node?.children
      : name === 'seats'
        ? node?.children.flatMap(seat => [seat.getChildByName('avatar')!, seat.getChildByName('plate')!])
        : [node!];
  return (parts ?? []).filter(part => part?.activeInHierarchy);
};

/** Tiles whose faces can't be read, with what covers them. */
function coveredTiles(root: Node): string[] {
  const above = OVER_TILES.flatMap(name =>
    shownIn(root, name).map(node => ({ name: `${name} ${node.name}`, ...node.getBoundingBoxToWorld() })),
  );
  const faces = root
    .getComponentsInChildren(MahjongTileNode)
    .filter(tile => tile.node.activeInHierarchy && tile.getTileId() !== HIDDEN_TILE);
  return faces.flatMap(tile => {
    const { x, y } = tile.node.getChildByName('tileTexture')!.convertToWorldSpaceAR();
    const cover = above.find(
      over => x > over.x - READABLE && x < over.x + over.width + READABLE && y > over.y - READABLE && y < over.y + over.height + READABLE,
    );
    return cover ? [`${cover.name} covers tile ${tile.getIndex()} in state ${tile.getState()} of side ${tile.getSide()}`] : [];
  });
}

const SCREENS = { '16:9': [1280, 720], '20:9': [844, 390] } as const;
const STATES = ['late', 'wins', 'offer', 'room'];
const cases = Object.keys(games).flatMap(game =>
  Object.keys(SCREENS).flatMap(screen => STATES.map(state => [game as GameName, screen as keyof typeof SCREENS, state] as const)),
);

it.each(cases)('%s on %s leaves every tile readable: %s', (name, screen, state) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  resetScene();
  startClient();
  const [width, height] = SCREENS[screen];
  director.view.resize(width, height, 2);
  const { game, scene } = games[name];
  const sample = lateTable(game as never);
  const { prepare, play } = sample.states![state] ?? sample;
  prepare!();
  const root = instantiate(scene);
  director.canvas.addChild(root);
  play!(root);
  advance(0.5);
  expect(coveredTiles(root)).toEqual([]);
  root.destroy();
});
