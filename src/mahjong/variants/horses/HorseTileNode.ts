import { MahjongUtil } from '../../model/tiles/MahjongUtil';
import { MahjongTileNode } from '../../table/tiles/MahjongTileNode';
import { HORSE_TILE } from './horseTiles';

/** Horses look the same in every set of tiles. */
export class HorseTileNode extends MahjongTileNode {
  protected override composeMahjongTileFaceTexture(kind: number): string {
    return kind === MahjongUtil.tileId2Type(HORSE_TILE) ? `mahjong_${kind}.png` : super.composeMahjongTileFaceTexture(kind);
  }
}
