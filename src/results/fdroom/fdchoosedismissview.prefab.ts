import { node } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { clockText } from '../../framework/timer/timeTexts';
import { momentOf } from '../../framework/timer/ZorvTime';
import { BaseView, BaseWindow } from '../../framework/ui/BaseView';
import { button, dim, picture, sheet, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { UILayerType } from '../../framework/ui/UIEnum';
import { alive, screen, view } from '../../framework/ui/view';
import { countdown } from '../../framework/ui/widgets/countdown';
import { row } from '../../framework/ui/widgets/line';
import { isOwnUser } from '../../framework/utils/users';
import { currentTable } from '../../mahjong/model/currentTable';
import type { MahjongPlayerInfo } from '../../mahjong/model/state/MahjongPlayerInfo';
import { showFigure } from '../../mahjong/table/seats/CharacterInfo';
import { FriendRoomSystem } from '../../services/fdroom/FriendRoomSystem';
import { showEach } from '../parts/showEach';

const entryTree = () =>
  node('entry', { size: [150, 190] }, [
    sprite('head', { sizeMode: 'custom', round: true }, { size: [92, 92], y: 38 }),
    picture('self', 'self_mark.png', { x: -38, y: 72 }),
    sprite('vote', {}, { x: 38, y: 4 }),
    text('who', '', { bold: true, color: palette.ink, size: [146, 28], shrink: true, y: -28 }),
    text('said', '', { color: palette.inkSoft, y: -58 }),
  ]);

/** The two minutes that the window speaks of, in ms. */
const VOTE_TIME = 120_000;

interface Entry {
  player: MahjongPlayerInfo;
  isProposer: boolean;
  hasAgreed: boolean;
}

class FdChooseDismissInfo extends BaseView<typeof entryTree, Entry> {
  override show({ player, isProposer, hasAgreed }: Entry): void {
    const { head, self, vote, who, said } = this.parts;
    self.node.active = isOwnUser(player.userId);
    showFigure(player, head);
    vote.file = hasAgreed ? 'vote_yes.png' : 'vote_wait.png';
    who.string = player.nickName;
    said.string = isProposer ? '申请解散' : hasAgreed ? '已同意' : '未选择';
  }
}

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [760, 520], title: '解散房间', close: false }, [
      row('players', { y: 54, gap: 14 }, []),
      countdown('left', {
        format: seconds => clockText(seconds).slice(3),
        y: -78,
        bold: true,
        fontSize: fontSize.lead,
        color: palette.redDeep,
      }),
      text('tip', '超过两分钟未做选择，则默认同意解散。', { y: -116, color: palette.inkSoft }),
      button('refuseBtn', '拒绝', { kind: 'quiet', x: -140, y: -188 }),
      button('agreeBtn', '同意', { kind: 'red', x: 140, y: -188 }),
      text('waiting', '等待其他玩家选择…', { y: -188, fontSize: fontSize.lead, color: palette.inkSoft }),
    ]),
  ]);

/** The players of a room vote on closing it. */
export class FdChooseDismissView extends BaseWindow<typeof tree, void> {
  /** What the hand has asked its players lies under the vote. */
  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_3;
  }

  override addEvent(): void {
    super.addEvent();
    this.spend(this.parts.refuseBtn, () => FriendRoomSystem.Instance.sendDissolve(false));
    this.spend(this.parts.agreeBtn, () => FriendRoomSystem.Instance.sendDissolve(true));
  }

  override show(): void {
    const table = currentTable();
    const vote = table?.dissolveInfo;
    if (!vote) return;
    const { players, left, refuseBtn, agreeBtn, waiting } = this.parts;
    const entries = table.playerInfoMap.map(player => ({
      player,
      isProposer: player.seat === vote.seat,
      hasAgreed: player.seat in vote.agreed,
    }));
    showEach(players, entries, FdChooseDismissInfo, () => alive(FdChooseDismissInfo, entryTree()));
    left.until(momentOf(vote.endtime));
    // in case nobody tells how it ends. Not at the moment shown: on a device whose clock is wrong that may have passed already
    sdkconst.timer.once(VOTE_TIME, this, this.hide);
    const hasVoted = table.selfSeat in vote.agreed;
    refuseBtn.node.active = agreeBtn.node.active = !hasVoted;
    waiting.node.active = hasVoted;
  }
}

export default view('fdchoosedismissview', FdChooseDismissView, tree);
