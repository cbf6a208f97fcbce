import { closeWindows, openWindow } from '../../../framework/helpers/openWindow';
import { showToast } from '../../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import { time } from '../../../framework/timer/ZorvTime';
import { picture } from '../../../framework/ui/kit';
import { isUser } from '../../../framework/utils/users';
import type { Answers } from '../../../network/def/answers';
import { ApiMsgEnum } from '../../../network/def/ApiMsgEnum';
import { EventId } from '../../../network/def/EventDef';
import type { MsgEnvelope } from '../../../network/def/MsgEnvelope';
import { FdSystem } from '../../../services/fdroom/FdSystem';
import { FriendRoomSystem } from '../../../services/fdroom/FriendRoomSystem';
import { readNumbers, roomHistory, type RoomResult } from '../../../services/fdroom/RoomResult';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { PlayPart } from './PlayPart';
import { openAtTable } from './windows';

/** What friends see and decide together at their table: who is away, whether the room closes, and how it ends. */
export class FriendTable extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(convertMsg2ViewMsg(EventId.ENTER_MATCH_ACK), this.onEntered);
    // with a new hand others may sit there than before
    this.listen([MahjongEventDef.MJE_TRUST_PLAY, MahjongEventDef.MJE_GAME_BEGIN], () => this.refresh());
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.GameDissolveAck), this.onVote);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.GameDissolveResultAck), this.onVoteEnded);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.FDResultAck), this.onRoomEnded);
  }

  /** Until the first hand the room's own window shows who is there; the way out stays open. */
  private onEntered(): void {
    if (!FdSystem.instance.isFdTable()) return;
    // a vote may have ended and a friend come back while the line was down; the server tells again of what still holds
    closeWindows('fdchoosedismissview');
    for (const player of this.table?.playerInfoMap ?? []) player.setTrustType(MahjongDef.OfflineType.UNTRUST);
    const { gameInfo, characterInfo, tableBackground } = this.play.widgets;
    gameInfo?.setVisible(true);
    characterInfo?.setCharacterIsVisible(false);
    tableBackground?.setRank();
  }

  /** Whoever is away has a mark at his seat. */
  override refresh(): void {
    for (const player of this.table?.playerInfoMap ?? []) {
      const badges = this.play.widgets.characterInfo?.characterInfoMap_[player.getSide()]?.badges;
      const isAway = FdSystem.instance.isFdTable() && player.getTrustType() === MahjongDef.OfflineType.OFFLINE;
      const mark = badges?.getChildByName('away');
      if (mark) mark.active = isAway;
      else if (isAway) badges?.addChild(picture('away', 'offline_mark.png', { x: -38, y: -10 }));
    }
  }

  private onVote({ agreed }: Answers['cproto.GameDissolveAck']): void {
    const against = Object.keys(agreed).find(seat => !agreed[seat]);
    if (against === undefined) return openAtTable('fdchoosedismissview.prefab');
    closeWindows('fdchoosedismissview');
    showToast(`${this.table?.getPlayerInfo(Number(against))?.nickName ?? ''}拒绝解散，牌局继续！`);
  }

  private onVoteEnded(isDissolved: boolean): void {
    closeWindows('fdchoosedismissview');
    if (FriendRoomSystem.Instance.checkFdHasOpen()) return void (isDissolved && showToast('房间解散成功!'));
    if (isDissolved) showToast('房主提前解散了房间!');
    sdkconst.gameSystemMgr.curGameSystem?.exitToHallFromGame(true, null, false);
  }

  private onRoomEnded({ data: { ack } }: MsgEnvelope<Answers['cproto.FDResultAck']>): void {
    const told = this.read(ack);
    this.table!.roomData!.fdWholeResult = true;
    // cut off in its first hand, it has nothing to remember
    const result = told.hands > 0 ? roomHistory.add(told) : told;
    this.play.doResultCleanJob();
    closeWindows('friendroomgameview', 'friendinfoview', 'fdchoosedismissview');
    openWindow('fdTotalResult.prefab', { result, isLive: true }, { notUseLoading: true });
  }

  private read({ tableid, game_count, owner_id, scores, player_data }: Answers['cproto.FDResultAck']): RoomResult {
    const table = this.table!;
    const players = Object.entries(scores).map(([userId, score]) => {
      const { nickName, avatar = '', figureId = 0 } = table.getPlayerInfoById(userId) ?? {};
      return { userId, nickName: nickName || `玩家${userId}`, avatar, figureId, score, counts: readNumbers(player_data[userId]) };
    });
    return {
      tableId: tableid,
      gameType: table.gameType,
      hands: game_count,
      ownerId: isUser(owner_id) ? owner_id : table.roomData!.hostUid,
      endedAt: time.getCurrentServerTime(),
      players,
    };
  }
}
