import type { Tile } from '../../tiles/Tile';
import type { MahjongData } from '../MahjongData';

/** The tile that the user's hand has thrown before the server agreed. */
export class EarlyDiscard {
  readonly #table: MahjongData;
  private thrown: { tileId: number; drawn: Tile | null } | null = null;
  private answered: number | undefined;

  constructor(table: MahjongData) {
    this.#table = table;
  }

  /** The user's tile goes to the river at once. False when he may not throw it. */
  takeOutTile(tileId: number): boolean {
    const player = this.#table.getSelfPlayerInfo();
    if (!player || !this.#table.mayDiscard(tileId)) return false;
    this.thrown = { tileId, drawn: player.getDrawTile() };
    player.discardTile(tileId);
    player.setDrawTile(null);
    this.#table.addToVisualTilePool(tileId);
    return true;
  }

  /** The tile in the river that the server hasn't answered for yet. */
  getSelfTakeOutTile(): number | undefined {
    return this.thrown?.tileId;
  }

  /** The server's word on it. True when the river shows that tile already; any other goes back into the hand. */
  settleTakeOutTile(discarded: number): boolean {
    const { thrown } = this;
    this.thrown = null;
    this.answered = thrown?.tileId;
    if (!thrown || thrown.tileId === discarded) return thrown !== null;
    const player = this.#table.getSelfPlayerInfo()!;
    player.discardTileRollback();
    player.setDrawTile(thrown.drawn);
    this.#table.removeFromVisualTilePool(thrown.tileId);
    return false;
  }

  /** What the seat's hand had thrown early when its last discard was answered. Only the user's does. */
  getAnsweredTakeOutTile(seat: number): number | undefined {
    return seat === this.#table.selfSeat ? this.answered : undefined;
  }
}
