import { tiles } from '../../../../server/testing/tiles';
import { startClient } from '../../../../test/support/client';
import { sdkconst } from '../../../framework/sdkconst';
import { HZXL } from '../../variants/hzxl/HZXL';
import type { MahjongAckDao } from '../msg/MahjongAckDao';
import { type MahjongGame, MahjongSystem } from '../MahjongSystem';
import type { MahjongData } from '../state/MahjongData';

export { tile, tiles } from '../../../../server/testing/tiles';

class Game<D extends MahjongData, Dao extends MahjongAckDao<D>> extends MahjongSystem<D, Dao> {
  protected override openTableScene(): void {}
}

/** Four players at a table of any game, the user at seat 0; `say` lets the server speak. */
export function openTable<D extends MahjongData, Dao extends MahjongAckDao<D>>(played: MahjongGame<D, Dao>) {
  const client = startClient();
  const game = new Game(played);
  sdkconst.gameSystemMgr.addGameSystemMap(played.type, game);
  sdkconst.gameSystemMgr.setCurGameSystem(played.type);
  game.enterGame({ matchId: 1, gameType: played.type, tourneyId: 1, productId: 7 });
  const table = game.gameData!;
  for (const seat of [0, 1, 2, 3]) table.setPlayerInfo({ uid: seat + 1, seat });
  table.selfSeat = 0;

  const ids = (list: readonly { id: number }[]) => list.map(({ id }) => id);
  const say = (name: string, fields: object = {}) => {
    client.sayAtTable(name, { ...fields });
    client.frames();
  };
  return {
    client,
    game,
    table,
    say,
    player: (seat: number) => table.getPlayerInfo(seat) as D extends MahjongData<infer P> ? P : never,
    hand: (seat = 0) => ids(table.getPlayerInfo(seat)!.getHand().getTiles()).sort((a, b) => a - b),
    river: (seat: number) => ids(table.getPlayerInfo(seat)!.getHand().getDiscardTileList()),
    /** Seat 0 deals and holds these 14 tiles, of which the first is the drawn one. */
    deal(own: string): void {
      say('pbmj.MJGameStartAck', { banker: 0, tile_count: 114, scores: [1000, 1000, 1000, 1000], property: '15,10,0,3,0,512' });
      say('pbmj.MJOpenDoorAck', { seat: 0, tiles: tiles(own) });
    },
    offer: (request_type: number, requestid = 5) => say('pbmj.MJRequestAck', { seat: 0, request_type, requestid }),
  };
}

export const redDragonTable = () => openTable(HZXL);
