import { expect, it } from 'vitest';
import { tap } from '../../../engine/testing';
import { tile } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import type { GameName } from './games';
import { openScene } from './openScene';

/** The user waits for 4t, at Harbin for the bao 5t, too, and draws a tile. */
function draw(name: GameName, match: string, drawn: string) {
  const { client, table, deal, say, root } = openScene(name, match);
  deal('9b 123w 456w 777w 11b 56t');
  client.run(2);
  const call_tiles = { [tile('4t')]: { multi: 1, hu_types: [1] } };
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('9b')]: { call_tiles } } });
  // only a declared hand wins there
  say(name === 'mjhaeb' ? 'pbmj.MJTingAck' : 'pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
  client.run(5);
  Object.assign(table, { baoTileID: tile('5t') });
  say('pbmj.MJDrawAck', { seat: 0, tile: tile(drawn), call_data: { [tile(drawn)]: { call_tiles } } });
  const { own } = root.getComponent(MahjongCommonScene)!.playView.mahjongBoard_;
  return { client, cover: root.findChild('cover')!, own, drawn: own.tileViewList_[0].node };
}

it.each<[GameName, match: string, drawn: string, isCovered: boolean]>([
  ['mjsc', 'fdtable', '4t', true],
  ['mjsc', 'fdtable', '8b', false],
  ['mjsc', 'island', '4t', false],
  ['mjhaeb', 'fdtable', '4t', true],
  ['mjhaeb', 'fdtable', '5t', true],
  ['mjhaeb', 'fdtable', '8b', false],
])('%s (%s): who waits for 4t and draws %s peeks at it: %s', (name, match, tileName, isCovered) => {
  const { cover, drawn } = draw(name, match, tileName);
  expect([cover.active, drawn.opacity]).toEqual([isCovered, isCovered ? 0 : 255]);
});

it('pushes the cover up from the tile that the player peeks at, and takes it away before he may touch his hand', () => {
  const { client, cover, own, drawn } = draw('mjsc', 'fdtable', '4t');
  const place = () => {
    const [over, under] = [cover, drawn].map(node => node.convertToWorldSpaceAR());
    return [over.x - under.x, Math.sign(over.y - under.y), drawn.opacity, cover.active];
  };
  const isLiftedByTap = () => {
    tap(drawn.convertToWorldSpaceAR());
    return own.getSelectedTileId() !== undefined;
  };
  client.run(0.3);
  const places = [place()];
  client.run(0.6);
  places.push(place());
  expect(isLiftedByTap()).toBe(false);
  client.run(0.5);
  expect([...places, cover.active, isLiftedByTap()]).toEqual([[0, 0, 255, true], [0, 1, 255, true], false, true]);
});
