import { Label, type Sprite } from '../../../engine';
import { strClamp } from '../../../framework/helpers/texts';
import { showToast } from '../../../framework/helpers/toast';
import { Statistic } from '../../../framework/log/Statistic';
import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import { time } from '../../../framework/timer/ZorvTime';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { isOwnUser } from '../../../framework/utils/users';
import { ApiMsgEnum } from '../../../network/def/ApiMsgEnum';
import { GetHonorExpFromPlayer, GetHonorVisualByExp } from '../../../services/def/HonorLevelUtil';
import { FdSystem } from '../../../services/fdroom/FdSystem';
import { FriendRoomSystem } from '../../../services/fdroom/FriendRoomSystem';
import { currentTable } from '../../model/currentTable';
import { CharacterEmotionDef as Emotion } from '../../model/def/CharacterEmotionDef';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import type { MahjongPlayerInfo } from '../../model/state/MahjongPlayerInfo';
import { showFigure } from './CharacterInfo';
import { EMOTION_BUTTONS, type playerCardTree } from './playerCardTree';

const THROWN_EMOTIONS = [
  Emotion.MAGIC_EMOTION_ID_KISS,
  Emotion.MAGIC_EMOTION_ID_SLING,
  Emotion.MAGIC_EMOTION_ID_CHEER,
  Emotion.PAYMENT_EMOTION_ID_BOXING,
];
/** Seconds between two emotions, on the own card and on another player's. */
const OWN_PAUSE = 5;
const OTHER_PAUSE = 8;
const NAME_LENGTH = 7;

const isFdTable = () => FdSystem.instance.isFdTable();
const canSend = (): boolean => isFdTable() || (sdkconst.userMatch.startMatchinfo?.isPlaying ?? false);

/** Who a player is. The user's own card lets him show what he feels, another's lets him throw something at that player. */
export class PlayerCard extends BaseComponent<typeof playerCardTree> {
  private player: MahjongPlayerInfo | null = null;
  /** Second of the last emotion sent from this card. It rests while the card is closed, too. */
  private sentAt = -Infinity;
  private shownSeconds = -1;

  get playInfo(): MahjongPlayerInfo | null {
    return this.player;
  }
  set playInfo(player: MahjongPlayerInfo | null) {
    this.player = player;
    if (this.node.activeInHierarchy) this.updateInfo();
  }

  override addEvent(): void {
    super.addEvent();
    const { emoji, emojiother } = this.parts;
    for (const group of [emoji, emojiother]) for (const n of EMOTION_BUTTONS) this.tap(group.children[n - 1], () => this.send(n));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.PlayerInfoAck), () => this.isOwn && this.updateInfo());
    this.updateInfo();
  }

  override update(): void {
    this.showPause();
  }

  private get isOwn(): boolean {
    return this.player !== null && isOwnUser(this.player.userId);
  }

  private get costs(): readonly number[] {
    const prices = currentTable()?.getEmotionCost(this.isOwn) ?? {};
    return this.emotions.map(id => Number(prices[id]) || 0);
  }

  private get emotions(): readonly number[] {
    return this.isOwn ? Emotion.EMOTION_IDS_CHAT0 : THROWN_EMOTIONS;
  }

  private updateInfo(): void {
    const { player, isOwn, parts } = this;
    if (!player) return;
    const { head, nick, emoji, emojiother, bg } = parts;
    showFigure(player, head);
    nick.string = strClamp(player.nickName, NAME_LENGTH);
    bg.file = player.vip > 0 ? 'VIP_zhuanyong.png' : 'table_panel.png';
    emoji.active = isOwn;
    emojiother.active = !isOwn;
    this.showHonour(player);
    this.costs.forEach((cost, i) => {
      const price = (isOwn ? emoji : emojiother).children[i].getChildByName('cost')!;
      price.active = cost > 0;
      price.getChildByName('num')!.getComponent(Label)!.string = cost;
    });
    this.shownSeconds = -1;
    this.showPause();
  }

  private showHonour(player: MahjongPlayerInfo): void {
    const { levelBadge, levelLabel, levelStars } = this.parts;
    const { userId, exp } = sdkconst.userinfo;
    const visual = GetHonorVisualByExp(GetHonorExpFromPlayer(player, userId, exp));
    const show = (sprite: Sprite, file: string | null | undefined) => {
      sprite.node.active = !!file;
      if (file) sprite.file = file;
    };
    show(levelBadge, visual?.badge);
    show(levelLabel, visual?.label);
    show(levelStars, visual?.stars);
  }

  /** The buttons are covered while nothing can be sent. */
  private showPause(): void {
    const { cover, wait, countdown } = this.parts;
    const isOpen = canSend();
    const left = isOpen ? Math.max(0, (this.isOwn ? OWN_PAUSE : OTHER_PAUSE) - (time.getCurrentSecond() - this.sentAt)) : 0;
    if (left === this.shownSeconds && wait.node.active === !isOpen) return;
    this.shownSeconds = left;
    cover.node.active = !isOpen || left > 0;
    wait.node.active = !isOpen;
    countdown.string = left > 0 ? `${left}s` : '';
  }

  private send(button: number): void {
    const { player, isOwn } = this;
    if (!canSend() || !player || this.shownSeconds > 0) return;
    if (isFdTable() && !FriendRoomSystem.Instance.isOpenEmotion()) return showToast('房主未开放表情功能');
    if (sdkconst.audioMgr.isDuanyuPause) return showToast('局内互动已关闭，您可在设置里打开');
    if (sdkconst.userinfo.coin < this.costs[button - 1]) return showToast('金币不足，发送失败');
    const emotion = this.emotions[button - 1];
    const table = currentTable();
    Statistic.record('sendGameSimpleActionReq', table?.matchId, table?.gameType, emotion);
    const target = isOwn ? -1 : Number(player.seat);
    if (!Number.isFinite(target)) return showToast('目标座位异常，发送失败');
    sdkconst.gameSystem.reqSendEmote(emotion, target);
    this.sentAt = time.getCurrentSecond();
    this.node.active = false;
    if (isOwn) tell(MahjongEventDef.GAME_SEND_EMOJI);
  }
}
