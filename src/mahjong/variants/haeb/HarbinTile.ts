import { MahjongTileNode } from '../../table/tiles/MahjongTileNode';

/** The bao's mark looks the same with every set of tiles. */
export class HarbinTile extends MahjongTileNode {
  protected override composeCornerMark(file: string): string {
    return file;
  }
}
