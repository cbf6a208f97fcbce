import type { Answers } from '../../../network/def/answers';
import { FdSystem } from '../../../services/fdroom/FdSystem';
import { MahjongDef, MahjongStateDef } from '../def/MahjongDef';
import { KonType } from '../def/TableNumbers';
import { HAND_SIZE, type MahjongData } from '../state/MahjongData';
import type { MahjongPlayerInfo } from '../state/MahjongPlayerInfo';
import { parseCallData, type WireCallData } from '../state/MyCallData';
import type { ActionPermissionMap } from '../state/parts/Turn';
import type { Meld } from '../tiles/Meld';
import { HIDDEN_TILE } from '../tiles/Tile';
import { TileGenerator } from '../tiles/TileGenerator';
import { revealHand } from './revealHand';

const { Action, OfflineType } = MahjongDef;
const ABSENT_PLAYER = '已离开';

/** What each bit of an offer allows. */
const PERMISSIONS: readonly (readonly [bit: number, action: number])[] = [
  [MahjongDef.REQUEST_TYPE_DISCARD_TILE, Action.ACTION_TYPE_DISCARD],
  [MahjongDef.REQUEST_TYPE_PENG, Action.ACTION_TYPE_PENG],
  [MahjongDef.REQUEST_TYPE_GANG, Action.ACTION_TYPE_GANG],
  [MahjongDef.REQUEST_TYPE_WIN, Action.ACTION_TYPE_WIN],
  [MahjongDef.REQUEST_TYPE_CHI, Action.ACTION_TYPE_CHI],
  [MahjongDef.REQUEST_TYPE_TING, Action.ACTION_TYPE_CALL],
  [MahjongDef.REQUEST_TYPE_CHITING, Action.ACTION_TYPE_CHITING],
  [MahjongDef.REQUEST_TYPE_PENGTING, Action.ACTION_TYPE_PENGTING],
];

const permissionsOf = (requestType: number): ActionPermissionMap =>
  Object.fromEntries(PERMISSIONS.filter(([bit]) => requestType & bit).map(([, action]) => [action, true]));

/**
 * Brings the table's state up to date with each answer of the server. Live messages, a hand's history and messages that piled up
 * all pass through here and leave the same state. A seat without a player changes nothing.
 */
export class MahjongAckDao<D extends MahjongData = MahjongData> {
  handleGameBeginData(data: D, { banker, tile_count, scores, property }: Answers['pbmj.MJGameStartAck']): void {
    data.setLeftTileCount(tile_count);
    data.setRulerInfoEX(property);
    data.setGameStatusFlag(MahjongStateDef.STATUS_GAMEBEGIN, true);
    for (let seat = 0; seat < data.getEenterCnt(); seat++) {
      const player = data.getPlayerInfo(seat) ?? data.setPlayerInfo({ seat, nickname: ABSENT_PLAYER });
      player.setSide(data.getSideBySeat(seat));
      if (scores[seat] === undefined) continue;
      // as text where the server counts further than JSON's numbers
      const coins = Number(scores[seat]);
      player.setInitScore(coins);
      player.setScore(coins);
    }
    data.setDealerSeat(banker);
    data.setWind(banker, data.getPlayerCnt());
    data.getPlayerInfo(banker)?.setDealer(true);
    data.setGameStatusFlag(MahjongStateDef.STATUS_CONFIRM_DEALER, data.getPlayerInfo(banker) !== undefined);
  }

  /** The user gets his tiles; the others' are hidden, also where the server tells of each seat's deal. */
  handleOpenDoorData(data: D, { seat, tiles, call_data }: Answers['pbmj.MJOpenDoorAck']): void {
    if (seat !== data.selfSeat) return;
    const dealer = data.getDealerSeat();
    data.takeDealFromWall();
    if (dealer !== data.selfSeat) data.setActiveSeat(dealer);
    for (const player of data.playerInfoMap) {
      const isSelf = player.seat === seat;
      const dealt = isSelf ? tiles.map(id => TileGenerator.newTileByID(id)) : player.seat === dealer ? HAND_SIZE + 1 : HAND_SIZE;
      player.getHand().setHunTileId(data.getHunTileId());
      player.setHandTiles(dealt);
      player.setHandReal(isSelf);
      player.setShowHandTile(isSelf);
      if (typeof dealt === 'number' || seat !== dealer) continue;
      player.setDrawTile(dealt[0]);
      data.setLastPossibleTile(dealt[0].id);
    }
    data.setGameStatusFlag(MahjongStateDef.STATUS_OPENDOOR, true);
    this.setCallData(data, call_data);
  }

  /** What others draw stays hidden, however the server leaves it out. */
  handleDrawTileData(data: D, { seat, tile: id, call_data }: Answers['pbmj.MJDrawAck']): void {
    const player = data.getPlayerInfo(seat);
    if (!player) return;
    data.resetRequest();
    data.setMustDeclareTing(false);
    data.takeExpectedDiscard(seat, HIDDEN_TILE);
    const tile = TileGenerator.newTileByID(seat === data.selfSeat ? id : HIDDEN_TILE);
    player.addTile(tile);
    player.setDrawTile(tile);
    data.decreaseLeftTileCount(1);
    data.setActiveSeat(seat);
    if (seat !== data.selfSeat) return;
    data.setLastPossibleTile(id);
    if (!data.isSelfCalled()) this.setCallData(data, call_data);
    const isFree = !data.isSelfCalled() && data.getSelfWinCount() === 0;
    data.setNeedUpdateCallInfo(isFree && data.getMyCallData().getCanCallTiles().length > 0);
  }

  /** An answer without a tile takes back what the user's hand has thrown too early. */
  handleDiscardTileData(data: D, { seat, tile: id }: Answers['pbmj.MJDiscardAck']): void {
    const player = data.getPlayerInfo(seat);
    if (!player) return;
    const isSelf = seat === data.selfSeat;
    const isShown = isSelf && data.settleTakeOutTile(id);
    if (id === HIDDEN_TILE) return;
    if (!isShown) {
      player.discardTile(id);
      data.addToVisualTilePool(id);
    }
    if (isSelf) {
      if (!player.isCalled()) data.getMyCallData().updateCallInfo(id);
      data.updateLastGangMelds();
    } else data.setLastPossibleTile(id);
    this.endDiscard(data, player, id);
  }

  /** A discard that declares its seat ready. */
  handleCallTileData(data: D, answer: Answers['pbmj.MJTingAck']): void {
    const player = data.getPlayerInfo(answer.seat);
    if (!player) return;
    this.handleDiscardTileData(data, answer);
    player.getHand().getDiscardTileList().at(-1)?.setDiscardCall(true);
    player.setCalled(true);
  }

  /** What the user may do now. An offer without any action takes back the one before. */
  handleActionData(data: D, { seat, request_type, requestid, start_time, hu_multi, tings }: Answers['pbmj.MJRequestAck']): void {
    const { REQUEST_TYPE_TING: TING, REQUEST_TYPE_DISCARD_TILE: DISCARD } = MahjongDef;
    // declaring is a discard, too; who is asked for nothing else has no way back
    const mustDeclare = request_type === TING;
    data.settleTakeOutTile(HIDDEN_TILE);
    data.setActionRequest(requestid, permissionsOf(mustDeclare ? TING | DISCARD : request_type));
    data.setTings(tings);
    data.setDeclaringTing(false);
    if (mustDeclare) data.setMustDeclareTing(true);
    data.calculateRequestMeld();
    data.setActiveSeat(seat);
    data.setRequestStartTime(start_time);
    if (data.hasActionPermission(Action.ACTION_TYPE_WIN)) data.setHuTimes(hu_multi);
  }

  handleChiData(data: D, { seat, from, tile, left_tile, ting, call_data }: Answers['pbmj.MJChowAck']): void {
    const meld = TileGenerator.newChiMeld(left_tile, tile);
    const own = meld.getTiles().filter(each => !each.isChi());
    const isMade = this.claim(
      data,
      seat,
      from,
      meld,
      own.map(each => each.id),
    );
    if (isMade && seat === data.selfSeat) this.beginTurnAfterClaim(data, call_data, ting);
  }

  /** An answer without `ting` comes from games in which nobody declares it with a claim. */
  handlePengData(
    data: D,
    { seat, from, tile, ting = false, call_data }: Omit<Answers['pbmj.MJPonAck'], '@type' | 'ting'> & { ting?: boolean },
  ): void {
    const isMade = this.claim(data, seat, from, TileGenerator.newPengMeld(tile), [tile, tile]);
    if (isMade && seat === data.selfSeat) this.beginTurnAfterClaim(data, call_data, ting);
  }

  /** The user has to discard; with `ting` that declares his hand ready. */
  private beginTurnAfterClaim(data: D, callData: WireCallData, ting: boolean): void {
    this.setCallData(data, callData);
    data.setMustDeclareTing(ting);
  }

  handleGangData(data: D, { seat, from, tile, kon_type }: Answers['pbmj.MJKonAck']): void {
    const player = data.getPlayerInfo(seat);
    if (!player) return;
    const onPeng = player.getHand().hasPengMeld(tile);
    const meld = TileGenerator.newGangMeld(tile, kon_type as KonType);
    meld.setIsPengHouGang(onPeng);
    if (kon_type === KonType.ZHI) {
      this.claim(data, seat, from, meld, onPeng ? [tile] : [tile, tile, tile]);
      return;
    }
    const isConcealed = kon_type === KonType.AN;
    data.resetRequest();
    this.makeMeld(data, player, player.getSide(), meld, isConcealed ? [tile, tile, tile, tile] : [tile]);
    if (isConcealed) return;
    if (seat !== data.selfSeat) data.setLastPossibleTile(tile);
    else if (data.isNeedUpdateCallInfo()) data.getMyCallData().updateCallInfo(tile);
  }

  handleWinData(data: D, answer: Answers['pbmj.MJHuAck']): void {
    const { pao_seat: paoSeat, tile, hu_data } = answer;
    const isOnDiscard = data.getCurDiscardSeat() === paoSeat;
    data.handleHuAck(answer);
    data.resetRequest();
    data.setCurDiscardSeat(-1);
    data.setLastPossibleTile(HIDDEN_TILE);
    const winSeats = hu_data.map(win => win.seat);
    for (const huData of hu_data) data.getPlayerInfo(huData.seat)?.setWinInfo({ winTileId: tile, paoSeat, winSeats, huData });
    if (paoSeat === -1) {
      if (winSeats[0] !== data.selfSeat) data.addToVisualTilePool(tile);
      return;
    }
    const hand = data.getPlayerInfo(paoSeat)?.getHand();
    if (hu_data.some(win => data.look.fans.isRobbedKong(win.hu_types))) hand?.loseGangTile(tile);
    else if (isOnDiscard && hand?.getCurDiscardTileId() === tile) hand.popOneDiscardTile();
    else data.expectWonDiscard(paoSeat, tile);
  }

  handleScoreChangeData(data: D, answer: Answers['pbmj.MJScoreChangeAck']): void {
    const isLand = data.isLandMatch();
    const lowest = isLand ? 0 : -Infinity;
    const scores = answer.scores.map((score, seat) => {
      const coins = data.getPlayerInfo(seat)?.getScore();
      // whoever is asked for more than he has pays what he has; 0 may stand for coins that nobody told
      return isLand && coins ? Math.max(Number(score), -coins) : Number(score);
    });
    for (const player of data.playerInfoMap) {
      const change = scores[player.seat] ?? 0;
      player.setScore(Math.max(lowest, (player.getScore() ?? 0) + change));
      // kong money comes back at the hand's end, also to who has lost his last coins
      if (change > 0) player.setBankruptStage(false);
    }
    data.dealFlow({ ...answer, scores });
  }

  handlePlayTrustData(data: D, { seat, trust }: Answers['pbbase.TrustAck']): void {
    const player = data.getPlayerInfo(seat);
    // in a friend room the server plays only for those who have lost their connection
    if (FdSystem.instance.isFdTable()) player?.setTrustType(trust ? OfflineType.OFFLINE : OfflineType.OFFLINE_BACK);
    else if (seat === data.selfSeat) player?.setTrustType(trust ? OfflineType.TRUST_OVERTIME : OfflineType.UNTRUST);
  }

  /** The hand is over: final scores, and all hands laid open. */
  handleResultData(data: D, { liuju, player_results }: Answers['pbmj.MJResultAck']): void {
    data.settleTakeOutTile(HIDDEN_TILE);
    data.setResultDataStage(true);
    data.liuju = liuju;
    for (const { seat, cur_score, win_score, tiles } of player_results) {
      const player = data.getPlayerInfo(seat);
      if (!player) continue;
      player.setnCurScore(Number(win_score));
      player.setScore(Number(cur_score));
      revealHand(player, tiles, data.getPaoTileId());
    }
    data.setResultStage(true);
    data.getSelfPlayerInfo()?.setTrustType(OfflineType.UNTRUST);
    data.resetRequest();
  }

  handBankRuptData(data: D, { seat, score }: Answers['pbbase.BankruptAck']): void {
    const player = data.getPlayerInfo(seat);
    player?.setBankruptStage(true);
    player?.setBankruptLoseGold(score);
  }

  /** New waiting tiles in the user's turn keep his choice out of it; those that come in between don't. */
  handleCallData(data: D, { seat, call_data }: Answers['pbmj.MJCallDataAck']): void {
    if (seat !== data.selfSeat) return;
    if (data.getSelfPlayerInfo()?.mustDiscard()) this.setCallData(data, call_data);
    else this.updateCallData(data, call_data);
  }

  setCallData(data: D, wire: WireCallData | undefined): void {
    const wins = parseCallData(wire);
    if (wins.size > 0) {
      data.getMyCallData().setCallTilesAndHuResult(wins);
      data.getMyCallData().checkRecommendCallTile(data);
      return;
    }
    if (!data.isSelfCalled()) data.getMyCallData().init();
    data.setNeedUpdateCallInfo(false);
  }

  updateCallData(data: D, wire: WireCallData | undefined): void {
    const wins = parseCallData(wire);
    data.getMyCallData().updateCallHuResult(wins);
    data.setNeedUpdateCallInfo(wins.size > 0);
  }

  private endDiscard(data: D, player: MahjongPlayerInfo, id: number): void {
    const { seat } = player;
    data.resetRequest();
    data.setMustDeclareTing(false);
    data.curDiscardId = id;
    data.updateExchangeOutAliveTiles(seat, id);
    player.setDrawTile(null);
    data.setActiveSeat(seat);
    data.setCurDiscardSeat(seat);
    if (data.takeExpectedDiscard(seat, id)) player.getHand().popOneDiscardTile();
  }

  /** Takes the discard on offer into a meld. */
  private claim(data: D, seat: number, from: number, meld: Meld, own: readonly number[]): boolean {
    const player = data.getPlayerInfo(seat);
    if (!player) return false;
    const discarder = data.getPlayerInfo(from);
    discarder?.getHand().popOneDiscardTile();
    data.resetRequest();
    data.setMustDeclareTing(false);
    this.makeMeld(data, player, discarder?.getSide() ?? data.getSideBySeat(from), meld, own);
    data.setCurDiscardSeat(-1);
    return true;
  }

  /** Lays a meld down with tiles of the player's own. */
  private makeMeld(data: D, player: MahjongPlayerInfo, fromSide: number, meld: Meld, own: readonly number[]): void {
    meld.setOwnerSide(player.getSide());
    meld.setFromSide(fromSide);
    for (const id of own) {
      player.deleteTileById(id);
      data.addToVisualTilePool(id);
      if (player.seat !== data.selfSeat) data.updateExchangeOutAliveTiles(player.seat, id);
    }
    player.getHand().addMeld(meld);
    player.setDrawTile(null);
    data.setActiveSeat(player.seat);
  }
}
