import type { MahjongData } from '../../model/state/MahjongData';
import type { SeatWinInfo } from '../../model/state/records';
import { MahjongLayoutDef } from '../MahjongLayoutDef';
import { BOTTOM } from '../tableGeometry';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';
import type { MahjongContainer } from './MahjongContainer';
import { TileRow } from './TileRow';

/** The tiles that a seat has won with, each with a sign of where it came from. The user's only one lies where he would have drawn it. */
export class HuTileProxy {
  private readonly row: TileRow;

  constructor(
    container: MahjongContainer,
    private readonly side: number,
  ) {
    this.row = new TileRow(container);
  }

  refreshTiles(wins: readonly SeatWinInfo[], table: MahjongData): void {
    const { side } = this;
    const isOnly = side === BOTTOM && !table.winnersPlayOn;
    this.row.show(
      wins.map(({ winTileId: id, paoSeat, winSeats }, index) => ({
        id,
        side,
        index,
        state: isOnly ? MahjongLayoutDef.TILE_STATE_WON : MahjongLayoutDef.TILE_STATE_HU,
        isDrawStage: isOnly,
        isWild: id === table.getHunTileId(),
        isShared: winSeats.length > 1,
        fromSide: paoSeat === -1 ? side : table.getSideBySeat(paoSeat),
      })),
    );
  }

  getHuTileViews(): readonly MahjongTileNode[] {
    return this.row.views;
  }

  resetUI(): void {
    this.row.clear();
  }
}
