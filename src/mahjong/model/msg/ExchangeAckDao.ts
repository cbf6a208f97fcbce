import type { Answers } from '../../../network/def/answers';
import { MahjongStateDef } from '../def/MahjongDef';
import type { MahjongData } from '../state/MahjongData';
import type { MahjongPlayerInfo } from '../state/MahjongPlayerInfo';
import { MahjongCommonHand } from '../tiles/MahjongCommonHand';
import { HIDDEN_TILE } from '../tiles/Tile';
import { TileGenerator } from '../tiles/TileGenerator';
import { MahjongAckDao } from './MahjongAckDao';

/** Adds the choices before play: the tile exchange and the missing suit. */
export class ExchangeAckDao<D extends MahjongData = MahjongData> extends MahjongAckDao<D> {
  /** The dealer, or the server for him, has chosen how many tiles are exchanged. */
  handleExchangeCountData(data: D, count: number): void {
    data.setExchangeCountStage(false);
    data.setExchangeCount(count);
  }

  handleExchangeSelectData(data: D, { requestid, start_time }: Answers['pbmj.MJSwapTilesAck']): void {
    data.requestid = requestid;
    data.setRequestStartTime(start_time);
    data.setSystemExchangeTiles([]);
    data.cleanExchangeTiles();
    data.setSelfSelectExchangeFlag(false);
    data.setExchangeStage(true);
  }

  /** A seat has put its tiles aside. */
  handleExchangeSelectOverData(data: D, { seat, tiles }: Answers['pbmj.MJSwapFinishAck']): void {
    const player = data.getPlayerInfo(seat);
    if (!player || player.isExchangeSelectOver()) return;
    if (seat !== data.selfSeat)
      this.giveAway(
        player,
        Array.from({ length: data.getExchangeCount() }, () => HIDDEN_TILE),
      );
    else if (tiles.length === 0) return;
    else {
      data.setExchangeTileIds(tiles);
      this.giveAway(player, tiles);
    }
  }

  /** Everybody has his new tiles. What the moves say of the user's own holds, whether his choice was confirmed before or not. */
  handleExchangeResultData(data: D, { swap_type, swap_tiles }: Answers['pbmj.MJSwapTilesResultAck']): void {
    const given = swap_tiles.findLast(move => move.from === data.selfSeat);
    const received = swap_tiles.findLast(move => move.to === data.selfSeat);
    data.setExchangeType(swap_type);
    data.setExchangeStage(false);
    if (given) data.setExchangeTileIds(given.tiles);
    if (received) data.setExchangeNewTileIds(received.tiles);
    for (const player of data.playerInfoMap) {
      const isSelf = player.seat === data.selfSeat;
      if (isSelf && given && !player.isExchangeSelectOver()) this.giveAway(player, given.tiles);
      const back = isSelf ? (received?.tiles ?? []) : Array.from({ length: player.getExchangeCount() }, () => HIDDEN_TILE);
      for (const id of back) {
        const tile = TileGenerator.newTileByID(id);
        tile.setExchangeBack(isSelf);
        player.addTile(tile);
      }
      if (isSelf) orderedHand(player)?.setSortSuitByCount();
    }
    data.parseExchangeSeat();
    if (given && received) data.getSelfPlayerInfo()?.setExchangeSeats(given.to, received.from);
    data.setGameStatusFlag(MahjongStateDef.STATUS_EXCHANGED_TILE, true);
  }

  handleFixMissingStart(data: D, { requestid, start_time }: Answers['pbmj.MJDingQueAck']): void {
    data.requestid = requestid;
    data.setRequestStartTime(start_time);
    data.setFixmissingStage(true);
  }

  handleFixMissingConfirmData(data: D, { seat }: Answers['pbmj.MJDingQueFinishAck']): void {
    if (seat === data.selfSeat) data.getSelfPlayerInfo()?.setFixmissingConfirmed(true);
  }

  /** Play begins with the dealer. What the user waits for comes with the next answer. */
  handleFixMissingResultData(data: D, { colors }: Answers['pbmj.MJDingQueResultAck']): void {
    for (const player of data.playerInfoMap) player.setFixMissingColor(colors[player.seat]);
    const self = data.getSelfPlayerInfo();
    const hand = self && orderedHand(self);
    hand?.setSortSuitByCount();
    hand?.moveSuitToEnd(self!.getFixMissingColor());
    data.setFixmissingStage(false);
    data.setActiveSeat(data.getDealerSeat());
    this.setCallData(data, undefined);
    data.setGameStatusFlag(MahjongStateDef.STATUS_FIXED_MISSING, true);
  }

  private giveAway(player: MahjongPlayerInfo, ids: readonly number[]): void {
    for (const id of ids) player.deleteTileById(id);
    player.setExchangeSelectOver(ids.length);
  }
}

function orderedHand(player: MahjongPlayerInfo): MahjongCommonHand | undefined {
  const hand = player.getHand();
  return hand instanceof MahjongCommonHand ? hand : undefined;
}
