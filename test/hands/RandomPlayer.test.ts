import { expect, it } from 'vitest';
import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import { redDragonTable, tile } from '../../src/mahjong/model/testing/redDragonTable';
import { RandomPlayer } from './RandomPlayer';

it('is asked nothing more once it has let a kong pass with its discard', () => {
  const { game, table, deal, offer, say } = redDragonTable();
  deal('8b 1111w 234t 567t 99b 3b');
  offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE | MahjongDef.REQUEST_TYPE_GANG);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  expect(table.getSelfGangMelds()).toHaveLength(1);
  const player = new RandomPlayer(game, () => 0);
  player.playOn(0);
  expect(player.isStuck).toBe(false);
});
