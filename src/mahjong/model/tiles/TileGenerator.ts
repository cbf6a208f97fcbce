import type { KonType } from '../def/TableNumbers';
import { Meld } from './Meld';
import { Tile } from './Tile';

/** From a tile's id to that of the next rank. */
export const RUN_STEP = 16;

/** Makes all tiles and melds of the running table. */
export class TileGenerator {
  private static template: new () => Tile = Tile;

  /** Class of the tiles made from now on; a game sets its own when it opens a table. */
  static setTemplate(template: new () => Tile): void {
    TileGenerator.template = template;
  }

  /** -1 makes a hidden tile. */
  static newTileByID(id: number): Tile {
    return TileGenerator.make(id);
  }

  /** The run that begins with `leftId`; `claimedId` is the tile that came from the river. */
  static newChiMeld(leftId: number, claimedId: number): Meld {
    const ids = [leftId, leftId + RUN_STEP, leftId + 2 * RUN_STEP];
    return new Meld(
      'chi',
      ids.map(id => TileGenerator.make(id, id === claimedId)),
    );
  }

  static newPengMeld(id: number, ids: readonly number[] = [id, id, id]): Meld {
    return new Meld(
      'peng',
      ids.map(each => TileGenerator.make(each)),
    );
  }

  static newGangMeld(id: number, kind: KonType, ids: readonly number[] = [id, id, id, id]): Meld {
    return new Meld(
      'gang',
      ids.map(each => TileGenerator.make(each)),
      kind,
    );
  }

  private static make(id: number, claimed = false): Tile {
    const tile = new TileGenerator.template();
    tile.Init(id, false, claimed);
    return tile;
  }
}
