import type { Answers } from '../../../network/def/answers';
import type { MahjongData } from '../state/MahjongData';
import { ExchangeAckDao } from './ExchangeAckDao';
import { revealHand } from './revealHand';

/** Wins of a game in which the winner plays on: the tile he drew leaves his hand, the rest stays. */
export class BloodFlowAckDao<D extends MahjongData = MahjongData> extends ExchangeAckDao<D> {
  override handleWinData(data: D, answer: Answers['pbmj.MJHuAck']): void {
    super.handleWinData(data, answer);
    this.takeWonTile(data, answer);
    for (const { seat, tiles } of answer.hu_data) {
      const player = data.getPlayerInfo(seat);
      // the standing tiles, with the one that won or without; a longer list has his melds in it
      const isHand = player && [0, 1].includes(tiles.length - player.getTileSize());
      if (isHand && seat !== data.selfSeat) revealHand(player, tiles, answer.tile);
    }
  }

  private takeWonTile(data: D, answer: Answers['pbmj.MJHuAck']): void {
    const winner = data.getPlayerInfo(answer.hu_data[0]?.seat);
    if (answer.pao_seat !== -1 || !winner) return;
    winner.deleteTileById(answer.tile);
    winner.setDrawTile(null);
    if (winner.seat !== data.selfSeat) return;
    data.addToVisualTilePool(answer.tile);
    this.keepWaiting(data, answer.tile);
  }

  /** The hand now waits for what it waited for before the draw. */
  private keepWaiting(data: D, tile: number): void {
    const callData = data.getMyCallData();
    const wins = (id: number) => callData.getHuTilesByTingId(id)?.some(({ huId }) => huId === tile);
    const waitedFor = callData.isCanCallTile(tile) ? tile : callData.getCanCallTiles().find(wins);
    if (waitedFor !== undefined) callData.setMyCallTileId(waitedFor);
  }
}
