import { openWindow } from '../../framework/helpers/openWindow';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { isOwnUser, isUser, normalizeUid } from '../../framework/utils/users';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId, WssState } from '../../network/def/EventDef';
import type { OnRefused } from '../../network/ErrorSystem';
import type { MsgEnvelope } from '../../network/def/MsgEnvelope';
import { isLineOpen } from '../account/isSignedIn';
import type { GameData } from '../data/GameData';
import { IN_HAND } from '../RequestGate';
import { sendTableRequest } from '../requests';
import { BaseSystem } from '../system/BaseSystem';
import { FdSystem } from './FdSystem';
import { RoomData } from './RoomData';

const WAITING_VIEW = 'friendroomgameview.prefab';
/** Most fans that count in a blood-battle friend room. */
const SC_FAN_CAP = 16;
/** How long a wish to leave may go unanswered, in ms. */
const LONGEST_SILENCE = 5000;

/** Keeps the room around a table up to date and sends what its players decide together. */
export class FriendRoomSystem extends BaseSystem {
  private static _instance: FriendRoomSystem | null = null;

  static get Instance(): FriendRoomSystem {
    return (FriendRoomSystem._instance ??= new FriendRoomSystem());
  }

  /** Start-up calls it; another call changes nothing. */
  Init(): void {
    const { msgCenter } = sdkconst;
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.TablePlayerAck), this, this.TablePlayerAck);
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.GameExitAck), this, this.GameExitAck);
    msgCenter.on(convertMsg2ViewMsg(EventId.ENTER_MATCH_ACK), this, this.enterMatchAck);
    for (const answer of [ApiMsgEnum.GameDissolveAck, ApiMsgEnum.ErrorAck] as const) msgCenter.on(answer, this, this.onVoteAnswered);
    // at once, not with the views: the hall may load for a while
    msgCenter.on(ApiMsgEnum.GameExitAck, this, this.onLetGo);
    // over a new line the server says whether his seat is still there: who has left is led to the hall
    msgCenter.on(EventId.NET_STATE_CHANGE, this, ({ param }) => param === WssState.OPEN && this.stopAwaiting());
  }

  enterMatchAck(): void {
    this.stopAwaiting();
    // which friends sit here, and who is ready, is told anew: it may have changed while the line was down
    if (FdSystem.instance.isFdTable()) this.table?.roomData?.sitPlayerList.splice(0);
    const playerCount = sdkconst.userMatch.matchinfo?.playerCount;
    if (playerCount) this.table?.setPlayerCnt(playerCount);
  }

  /** A player has sat down. */
  TablePlayerAck({ data: { ack } }: MsgEnvelope<Answers['cproto.TablePlayerAck']>): void {
    const { table } = this;
    if (!table) return;
    table.roomData ??= createRoom(table);
    table.roomData.addPlayerInfo(ack);
    table.setPlayerInfo(ack);
    if (!isOwnUser(ack.uid)) return;
    table.selfSeat = ack.seat;
    if (FdSystem.instance.isFdTable() && !sdkconst.uiManager.getUIDataByName(WAITING_VIEW)) {
      openWindow(WAITING_VIEW);
    }
  }

  /** Another player has left. */
  GameExitAck({ data: { ack } }: MsgEnvelope<Answers['cproto.GameExitAck']>): void {
    const room = this.table?.roomData;
    if (!room) return;
    const name = room.getPlayerInfo(ack.uid)?.nickName || ack.uid;
    room.removePlayerInfo(ack);
    this.showToast(`有玩家${name}离开房间`);
  }

  /** All seats are taken and the room's first hand has begun. */
  checkFdHasOpen(): boolean {
    const { table } = this;
    if (!table?.roomData) return false;
    return table.gameStart && table.roomData.sitPlayerList.every(player => isUser(player.uid));
  }

  /** A blood-battle room that is played with two suits. */
  isLiangFang(): boolean {
    return sdkconst.userMatch.matchinfo?.fdproperty?.liangmen === 1;
  }

  isOpenEmotion(): boolean {
    return false;
  }

  isOpenChat(): boolean {
    return true;
  }

  hasJipaiqiRule(): boolean {
    return true;
  }

  getScFengDingFan(): number {
    return SC_FAN_CAP;
  }

  /** The room's rules in words. */
  getRoomRuleArray(): string[] {
    return (sdkconst.userMatch.matchinfo?.desn ?? '').split(',');
  }

  sendReady(): void {
    const match = sdkconst.userMatch.matchinfo;
    if (match) sendTableRequest(ApiMsgEnum.GameReadyReq, match, { ready: true });
  }

  /** A hand has been played and the room still stands: only a vote ends it. */
  get needsVote(): boolean {
    return this.checkFdHasOpen() && !this.table?.roomData?.fdWholeResult;
  }

  /** The room is over: whether the server still remembers it or not, the player sees the hall. */
  leaveFinished(): void {
    sdkconst.gameSystem.reqExitMatch();
    sdkconst.gameSystemMgr.curGameSystem?.exitToHallFromGame(true, null, false);
  }

  /** Before the first hand a player may just go, and with its maker goes the room. */
  askToLeave(): void {
    const room = this.table?.roomData;
    if (room?.fdWholeResult) return this.leaveFinished();
    // the answer to his last wish would lead him to the hall with the next question still open
    if (sdkconst.timer.isArmed(this, this.offerHall)) return this.showToast(IN_HAND);
    const isHost = room?.isHost(sdkconst.userinfo.userId);
    const awaitAnswer = () => {
      // without a line nothing was sent, and he has been told
      if (isLineOpen()) sdkconst.timer.once(LONGEST_SILENCE, this, this.offerHall, [this.table, this.needsVote]);
    };
    const leave = () => {
      sdkconst.gameSystem.reqExitMatch();
      awaitAnswer();
    };
    if (this.needsVote) {
      const words = '所有玩家同意后，房间解散，没打完的这局不计分。确定申请解散吗？';
      UIUtil.showNoticeWindow('解散房间', words, () => {
        this.sendDissolve(true);
        awaitAnswer();
      });
    } else if (isHost) UIUtil.showNoticeWindow('离开房间', '您是房主，离开后房间就解散了。确定离开吗？', leave);
    else leave();
  }

  /** The friends are being asked, or the server has said why not. */
  private onVoteAnswered(): void {
    if (this.needsVote) this.stopAwaiting();
  }

  private onLetGo({ data: { ack } }: MsgEnvelope<Answers['cproto.GameExitAck']>): void {
    if (isOwnUser(ack.uid)) this.stopAwaiting();
  }

  private stopAwaiting(): void {
    sdkconst.timer.clear(this, this.offerHall);
  }

  /** Nobody is kept in a room that the server has forgotten. One that has begun or ended since the wish to leave is still there. */
  private offerHall(table: GameData | null, neededVote: boolean): void {
    const isAlive = this.needsVote !== neededVote || sdkconst.msgQueue.has(ApiMsgEnum.FDResultAck);
    if (!table || this.table !== table || isAlive || !isLineOpen()) return;
    UIUtil.showNoticeWindow('返回大厅', '房间没有回应，要返回大厅吗？', () => this.leaveFinished());
  }

  /** The players of a room that has ended meet in another one with the same rules. False when the server couldn't be asked. */
  async sendOneMore(onRefused: OnRefused): Promise<boolean> {
    const match = sdkconst.userMatch.matchinfo;
    if (!match) return false;
    return sdkconst.matchSystem.reqJoinRoom(match.gameTypeString!, match.matchTypeString!, match.tableid!, onRefused);
  }

  /** The player's vote on closing the room. */
  sendDissolve(agree: boolean): void {
    const match = sdkconst.userMatch.matchinfo;
    if (match) sendTableRequest(ApiMsgEnum.GameDissolveReq, match, { agree });
  }

  private get table(): GameData | null {
    return sdkconst.gameSystemMgr.curGameSystem?.gameData ?? null;
  }
}

function createRoom(table: GameData): RoomData {
  const match = sdkconst.userMatch.matchinfo;
  const room = new RoomData();
  room.hostUid = normalizeUid(match?.creator);
  room.roomId = match?.tableid ?? 0;
  room.gameType = table.gameType;
  room.curGameCount = match?.curGameCount ?? 0;
  room.totalGameCount = match?.gameCount ?? 1;
  return room;
}
