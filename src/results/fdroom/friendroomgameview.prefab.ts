import { ShareTypeDef } from '../../activity/def/ShareDef';
import { Layout, node } from '../../engine';
import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { button, picture, pictureButton, setCaption, setUsable, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive, screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { isOwnUser } from '../../framework/utils/users';
import { Mgr } from '../../hall/Mgr';
import { host } from '../../host';
import { currentTable } from '../../mahjong/model/currentTable';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import { showFigure } from '../../mahjong/table/seats/CharacterInfo';
import { MahjongDef } from '../../mahjong/model/def/MahjongDef';
import { MahjongEventDef } from '../../mahjong/model/def/MahjongEventDef';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { FriendRoomSystem } from '../../services/fdroom/FriendRoomSystem';
import type { RoomPlayerInfo } from '../../services/fdroom/RoomData';
import { readNumbers } from '../../services/fdroom/RoomResult';
import { MsgProcessForStackFinish } from '../../services/queue/MsgQueue';
import { showEach } from '../parts/showEach';

type Round = Answers['cproto.FDRoundResultAck'];

/** Letters for which a line of the rules has room. */
const LINE = 40;
const WORD_GAP = 2;
const BOARD: [number, number] = [880, 468];

const seatTree = () =>
  node('seat', { size: [190, 196] }, [
    pictureButton('free', 'room_empty_seat.png', { y: 40 }),
    sprite('head', { sizeMode: 'custom', round: true }, { size: [104, 104], y: 40 }),
    picture('owner', 'owner_mark.png', { x: -46, y: 82 }),
    picture('self', 'self_mark.png', { x: 46, y: 82 }),
    picture('away', 'offline_mark.png', { y: 40 }),
    picture('ready', 'room_ready.png', { y: -6 }),
    text('who', '', { bold: true, size: [180, 28], shrink: true, y: -44 }),
    text('score', '', { bold: true, fontSize: fontSize.lead, size: [180, 34], shrink: true, y: -76 }),
  ]);

interface Seat {
  /** Missing while the seat is free. */
  player?: RoomPlayerInfo;
  /** Of the last hand, where the server tells it, and of all, once one has been played. */
  change?: number;
  total?: number;
}

/** A friend in the room, or a place for one. */
class FriendPlayerInfo extends BaseView<typeof seatTree, Seat> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.free, inviteFriends);
  }

  override show({ player, change, total }: Seat): void {
    const { free, head, owner, self, away, ready, who, score } = this.parts;
    free.node.active = !player;
    head.node.active = player !== undefined;
    owner.node.active = player !== undefined && (currentTable()?.roomData?.isHost(player.uid) ?? false);
    self.node.active = player !== undefined && isOwnUser(player.uid);
    away.node.active = player !== undefined && isAway(player);
    head.node.opacity = away.node.active ? 120 : 255;
    ready.node.active = player?.ready ?? false;
    who.string = player ? (player.nickName ?? '') : '等待好友';
    who.node.color = player ? palette.white : palette.soft;
    const gain = change === undefined ? '' : `（${change > 0 ? '+' : ''}${change}）`;
    score.string = total === undefined ? '' : `${total}${gain}`;
    score.node.color = (change ?? 0) > 0 ? palette.gold : palette.soft;
    if (player) showFigure({ userId: player.uid, avatar: player.avatar, figureId: player.figureid }, head);
  }
}

const tree = () =>
  screen([
    picture('board', 'table_panel.png', { size: BOARD, y: 12 }, [
      text('title', '', { family: 'title', fontSize: fontSize.heading, color: palette.gold, y: 202 }),
      text('rules', '', { color: palette.soft, size: [820, 81], wrap: true, lineHeight: 27, y: 132 }),
      row('seats', { y: -14, gap: 14 }, []),
      text('note', '', { color: palette.soft, y: -120 }),
      row('buttons', { y: -178, gap: 22 }, [
        button('leaveBtn', '离开', { kind: 'quiet', size: [160, 68] }),
        button('copyBtn', '复制房号', { kind: 'jade', size: [190, 68] }),
        button('inviteBtn', '邀请好友', { kind: 'jade', size: [190, 68] }),
        button('readyBtn', '准备', { kind: 'red', size: [220, 76] }),
      ]),
    ]),
  ]);

/** Friends meet here before the first hand and between two of them. While a hand is played it is out of the way. */
export class FriendRoomGameView extends BaseView<typeof tree, void> {
  /** How the last hand ended, until the next one begins. */
  private get round(): Round | null {
    return currentTable()?.roomData?.round ?? null;
  }

  override get usePool(): boolean {
    return false;
  }

  override addEvent(): void {
    super.addEvent();
    const { leaveBtn, copyBtn, inviteBtn, readyBtn } = this.parts;
    this.spend(leaveBtn, () => FriendRoomSystem.Instance.askToLeave());
    this.tap(copyBtn, copyNumber);
    this.tap(inviteBtn, inviteFriends);
    this.tap(readyBtn, () => FriendRoomSystem.Instance.sendReady());
    const { TablePlayerAck, GameExitAck, GameReadyAck, GameBeginAck, GameOverAck, HisBeginAck, FDRoundResultAck } = ApiMsgEnum;
    const told = [TablePlayerAck, GameExitAck, GameReadyAck, GameBeginAck, GameOverAck, HisBeginAck, FDRoundResultAck];
    this.listen(told.map(convertMsg2ViewMsg) as never[], () => this.show());
    this.listen([MahjongEventDef.MJE_TRUST_PLAY, MsgProcessForStackFinish], () => this.show());
  }

  override show(): void {
    const table = currentTable();
    const room = table?.roomData;
    const match = sdkconst.userMatch.matchinfo;
    if (!room || !match) return;
    const { parts, round } = this;
    const { gameCount = 1, curGameCount = 0, playerCount = 4 } = match;
    const hasBegun = table.gameStart || curGameCount > 0;
    // who comes back is told of the players first: the history of a hand that is played, or the room's result, waits in the queue
    const isMoreToCome = [ApiMsgEnum.HisBeginAck, ApiMsgEnum.FDResultAck].some(name => sdkconst.msgQueue.has(name));
    parts.board.node.active = room.isBetweenHands && !match.isPlaying && !isMoreToCome && !table.flagFdFinal;
    if (!parts.board.node.active) return;

    parts.title.string = round ? `第${round.cur_game_count}局结束，共${gameCount}局` : `房号：${room.roomId}`;
    parts.rules.string = hasBegun ? '' : inLines([ProjectDef.getGameName(table.gameType), ...FriendRoomSystem.Instance.getRoomRuleArray()]);
    this.showSeats(playerCount);
    const isReady = room.sitPlayerList.some(player => isOwnUser(player.uid) && player.ready);
    setUsable(parts.readyBtn, !isReady);
    setCaption(parts.readyBtn, isReady ? '已准备' : hasBegun ? '下一局' : '准备');
    const isFull = room.sitPlayerList.length === playerCount;
    parts.note.string = isReady ? awaited(room.sitPlayerList, isFull, hasBegun) : '';
    parts.leaveBtn.node.active = !hasBegun;
    parts.copyBtn.node.active = parts.inviteBtn.node.active = !hasBegun && !isFull;
    // a tap may follow before the next frame
    for (const line of [parts.seats, parts.buttons]) line.getComponent(Layout)!.updateLayout();
  }

  private showSeats(count: number): void {
    const room = currentTable()!.roomData!;
    const { seats } = this.parts;
    const changes = readNumbers(this.round?.round_data);
    const players = Array.from({ length: count }, (_, place) => {
      const player = room.getPlayerInfoBySeat(place) ?? undefined;
      const uid = player?.uid ?? '';
      return { player, change: changes[uid], total: this.round?.scores[uid] };
    });
    showEach(seats, players, FriendPlayerInfo, () => alive(FriendPlayerInfo, seatTree()));
  }
}

/** He has lost his line, or is at another table. */
const isAway = ({ uid }: RoomPlayerInfo): boolean =>
  currentTable()?.getPlayerInfoById(uid)?.getTrustType() === MahjongDef.OfflineType.OFFLINE;

/** What keeps a player waiting who is ready himself. */
function awaited(players: readonly RoomPlayerInfo[], isFull: boolean, hasBegun: boolean): string {
  const names = (of: readonly RoomPlayerInfo[]) => of.map(({ nickName }) => nickName).join('、');
  // how long the room waits, as far as the server has told
  const { wait_friends, wait_first_friend, wait_seat, wait_next_hand } = sdkconst.userMatch.matchinfo?.fdproperty ?? {};
  const late = players.filter(({ ready }) => !ready);
  const away = late.filter(isAway);
  if (late.length > away.length) return `等${names(late.filter(player => !away.includes(player)))}准备`;
  if (away.some(({ uid }) => currentTable()?.roomData?.isHost(uid)) && !hasBegun) return '房主离线了，等他回来';
  if (away.length > 0) {
    const limit = hasBegun ? wait_next_hand && `，最多等${wait_next_hand}秒` : wait_seat && `，${wait_seat}秒后让出座位`;
    return `${names(away)}离线了${limit || ''}`;
  }
  if (isFull) return '';
  if (players.length > 1) return wait_friends ? `都准备好了，空位再等好友${wait_friends}秒，然后由系统玩家补上` : '都准备好了，等好友入座';
  return `把房号发给好友吧！${wait_first_friend ? `最多等${wait_first_friend / 60}分钟，然后由系统玩家补上` : ''}`;
}

/** The fewest lines, of like length, each of whole words. */
function inLines(words: readonly string[]): string {
  const length = words.join('').length + WORD_GAP * words.length;
  const fair = length / Math.ceil(length / LINE);
  const lines = [''];
  for (const word of words) {
    const line = lines.at(-1)!;
    if (line.length >= fair || line.length + word.length > LINE) lines.push(word);
    else lines[lines.length - 1] = line ? line + ' '.repeat(WORD_GAP) + word : word;
  }
  return lines.join('\n');
}

function inviteFriends(): void {
  const table = currentTable();
  const tableid = table?.roomData?.roomId;
  if (!table || !tableid) return;
  const shareTitle = `${ProjectDef.getGameName(table.gameType)}三缺一！房号${tableid}，快来！`;
  Mgr.shareMgr.shareAppMessage(ShareTypeDef.SHARE_FRIEND_INVITE, { gameid: table.gameType, tableid, shareTitle });
}

function copyNumber(): void {
  host.copyText(String(currentTable()?.roomData?.roomId)).then(
    () => showToast('房号已复制'),
    () => showToast('复制失败，请记下房号告诉好友'),
  );
}

export default view('friendroomgameview', FriendRoomGameView, tree);
