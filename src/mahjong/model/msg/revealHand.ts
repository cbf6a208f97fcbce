import { MahjongDef } from '../def/MahjongDef';
import type { MahjongPlayerInfo } from '../state/MahjongPlayerInfo';
import { MahjongCommonHand } from '../tiles/MahjongCommonHand';
import { TileGenerator } from '../tiles/TileGenerator';

/** Makes another player's hand known: at its end, or when its winner lets others look. The tile it was won with lies apart and isn't among them. */
export function revealHand(player: MahjongPlayerInfo, ids: readonly number[], winningId: number): void {
  const standing = ids.length % 3 === 2 ? ids.slice(0, -1) : ids;
  player.setHandReal(true);
  player.setHandTiles(standing.map(id => TileGenerator.newTileByID(id)));
  const hand = player.getHand();
  const side = player.getSide();
  if (side === MahjongDef.Side.SIDE_BOTTOM || !(hand instanceof MahjongCommonHand)) return;
  hand.setSortSuitByCount();
  if (player.isWin()) hand.moveSuitToEnd(TileGenerator.newTileByID(winningId).getSuit());
  if (side === MahjongDef.Side.SIDE_OPPOSITE) hand.mirror();
}
