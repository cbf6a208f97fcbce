import { beforeEach, expect, it } from 'vitest';
import { startClient } from '../../../test/support/client';
import { tileId } from '../../mahjong/model/def/MahjongDef';
import { KonType } from '../../mahjong/model/def/TableNumbers';
import type { MahjongData } from '../../mahjong/model/state/MahjongData';
import { TileGenerator } from '../../mahjong/model/tiles/TileGenerator';
import { sampleHand } from '../testing/sampleHand';
import { currentTable } from '../../mahjong/model/currentTable';
import { winningHand } from './winningHand';

let table: MahjongData;
beforeEach(() => {
  startClient();
  sampleHand();
  table = currentTable()!;
});

const wan = (...ranks: number[]) => ranks.map(rank => tileId(0, rank - 1));
const flowOf = (seat: number, tile: number, tiles: number[] = []) => ({
  ...table.getSelfPlayerInfo()!.getFlows()[0]!,
  tile,
  hu_info: { seat, multi: 1, gen: 0, hu_types: [], tiles },
});

it.each([
  ['its standing tiles', []],
  ['all of it', [3, 3, 3]],
])('tells of an own win as it was, without a kong that came later, when the server tells %s', (_case, melds) => {
  const [won] = wan(9);
  const told = [...wan(...melds, 9, 2, 2, 2, 5, 5, 5, 8, 8, 8), won!];
  table
    .getSelfPlayerInfo()!
    .getHand()
    .addMeld(TileGenerator.newGangMeld(wan(2)[0]!, KonType.AN));
  expect(winningHand(flowOf(0, won!, told), table)).toEqual({ melds: [wan(3, 3, 3)], standing: wan(2, 2, 2, 5, 5, 5, 8, 8, 8, 9), won });
});

it('knows nothing of a hand that nobody has laid open', () => {
  table.getPlayerInfo(2)!.setHandTiles(13);
  expect(winningHand(flowOf(2, wan(1)[0]!), table)).toBeNull();
});
