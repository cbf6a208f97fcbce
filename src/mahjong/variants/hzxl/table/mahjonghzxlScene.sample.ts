import type { Node } from '../../../../engine';
import type { Sample } from '../../../../framework/ui/Sample';
import { GameType } from '../../../../services/def/GameDef';
import { MahjongDef, tileId } from '../../../model/def/MahjongDef';
import { ProjectDef } from '../../../model/games/ProjectDef';
import { shownTable } from '../../../model/testing/shownTable';
import { MahjongCommonScene } from '../../../table/MahjongCommonScene';

const ALL = [0, 1, 2].flatMap(suit => [1, 2, 3, 4, 5, 6, 7, 8, 9].map(rank => tileId(suit, rank)));
const OWN = [1, 2, 3, 4, 5, 6, 10, 10, 13, 14, 15, 16, 25, 25].map(index => ALL[index]!);
const { REQUEST_TYPE_PENG, REQUEST_TYPE_GANG, REQUEST_TYPE_WIN, REQUEST_TYPE_GIVEUP, REQUEST_TYPE_DISCARD_TILE } = MahjongDef;
const CLAIMS = REQUEST_TYPE_PENG | REQUEST_TYPE_GANG | REQUEST_TYPE_WIN | REQUEST_TYPE_GIVEUP;

const discarded = (id: number) => {
  const tile = new (ProjectDef.getTile(GameType.MJHZXL))();
  tile.Init(id);
  return tile;
};

/** A hand near its end: four rivers, melds, and `wins` that pile up at every seat. */
const late =
  (discards: number, wins: number, request: number = REQUEST_TYPE_DISCARD_TILE) =>
  () => {
    const { table, say } = shownTable(OWN);
    for (const seat of [1, 2, 3]) say('pbmj.MJDiscardAck', { seat, tile: ALL[seat] });
    say('pbmj.MJPonAck', { seat: 1, from: 0, tile: ALL[3] });
    say('pbmj.MJDiscardAck', { seat: 1, tile: ALL[9] });
    say('pbmj.MJPonAck', { seat: 2, from: 1, tile: ALL[9] });
    say('pbmj.MJPonAck', { seat: 3, from: 2, tile: ALL[20] });
    for (const seat of [0, 1, 2, 3]) {
      const player = table.getPlayerInfo(seat)!;
      const river = player.getHand().getDiscardTileList();
      while (river.length < discards) player.getHand().pushDiscardTile(discarded(ALL[(seat * 7 + river.length * 5) % ALL.length]!));
      for (let i = 0; i < wins; i++) {
        const huData = { seat, gen: 0, multi: 4, hu_types: [1], tiles: [] };
        const winTileId = ALL[(seat * 5 + i * 7) % ALL.length]!;
        player.setWinInfo({ winTileId, paoSeat: (seat + 1 + i) % 4, winSeats: [seat], huData });
      }
    }
    say('pbmj.MJRequestAck', { seat: 0, request_type: request, requestid: 5 });
  };

const play = (view: Node) => view.getComponent(MahjongCommonScene)!.playView.refreshView();

export default {
  prepare: late(24, 0),
  play,
  states: { wins: { prepare: late(16, 12), play }, offer: { prepare: late(16, 2, CLAIMS), play } },
} satisfies Sample;
