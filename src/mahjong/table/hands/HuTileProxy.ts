import type { SeatWinInfo } from '../../model/state/records';
import { MahjongLayoutDef } from '../MahjongLayoutDef';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';
import type { MahjongContainer } from './MahjongContainer';
import { TileRow } from './TileRow';

/** The tiles that a seat has won with, each with a sign of where it came from. */
export class HuTileProxy {
  private readonly row: TileRow;

  constructor(
    container: MahjongContainer,
    private readonly side: number,
  ) {
    this.row = new TileRow(container);
  }

  refreshTiles(wins: readonly SeatWinInfo[], wildId: number, sideOf: (seat: number) => number): void {
    const { side } = this;
    this.row.show(
      wins.map(({ winTileId: id, paoSeat }, index) => ({
        id,
        side,
        index,
        state: MahjongLayoutDef.TILE_STATE_HU,
        isWild: id === wildId,
        fromSide: paoSeat === -1 ? side : sideOf(paoSeat),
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
