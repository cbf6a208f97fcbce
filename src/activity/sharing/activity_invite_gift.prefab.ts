import { node, type Tree } from '../../engine';
import { openWindow } from '../../framework/helpers/openWindow';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { button, dim, picture, pictureButton, redDot, setUsable, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive, screen, view } from '../../framework/ui/view';
import { avatar } from '../../framework/ui/widgets/avatar';
import { Mgr } from '../../hall/Mgr';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ActivityId } from '../def/ActivityDef';
import type { InviteGiftPanel } from '../def/panels';
import { ShareTypeDef } from '../def/ShareDef';
import { prizeText, toRewards } from '../rewards';
import { RewardWindow } from '../RewardWindow';

type Friend = InviteGiftPanel['friends'][number];

const slotTree = () =>
  picture('friend', 'row_ivory.png', { size: [164, 210] }, [
    picture('nobody', 'round_white.png', { y: 34, scale: 1.4, color: palette.ivoryDeep }, [
      picture('plus', 'sign_person.png', { color: palette.inkSoft, opacity: 120 }),
    ]),
    avatar('head', { y: 34, scale: 0.9 }),
    text('player', '', { y: -44, size: [150, 28], shrink: true, color: palette.ink }),
    text('received', '', { y: -78, family: 'title', fontSize: fontSize.body }),
  ]);

/** A friend who came, or the place for one. */
class FriendSlot extends BaseView<typeof slotTree, Friend | undefined> {
  override show(friend: Friend | undefined): void {
    const { nobody, head, player, received } = this.parts;
    nobody.node.active = !friend;
    head.node.active = !!friend;
    if (friend) {
      head.updateUI(friend.uid);
      head.setFrameDecoId(null);
    }
    player.string = friend ? friend.nickname || '新玩家' : '等待好友';
    received.string = !friend ? '' : friend.received ? '已领取' : '可领取';
    received.node.color = friend?.received ? palette.jadeDeep : palette.gain;
  }

  fill(friend: Friend | undefined): void {
    this.setData(friend);
    this.show(friend);
  }
}

const slot = <const N extends string>(name: N, place: number) =>
  alive(FriendSlot, Object.assign(slotTree(), { name, x: (place - 2) * 178, y: 10 }) as Tree as Tree<N>);

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [960, 560], title: '邀请有礼' }, [
      text('promise', '', { y: 158, fontSize: fontSize.lead, color: palette.ink }),
      pictureButton('btn_tips', 'btn_round_jade.png', { x: 420, y: 160, scale: 0.6 }, [picture('sign', 'sign_help.png', { y: 4 })]),
      node('friends', {}, [slot('friend1', 0), slot('friend2', 1), slot('friend3', 2), slot('friend4', 3), slot('friend5', 4)]),
      button('btn_invite', '邀请好友', { size: [260, 80], fontSize: 34, x: -150, y: -176 }),
      button('btn_get', '领取奖励', { kind: 'red', size: [260, 80], fontSize: 34, x: 150, y: -176 }, [redDot({ x: 100, y: 24 })]),
    ]),
  ]);

/** Pays for friends who begin to play by the player's invitation. */
class InviteGiftView extends RewardWindow<typeof tree, InviteGiftPanel> {
  protected readonly activityId = ActivityId.INVITE_GIFT;

  private get slots() {
    const { friend1, friend2, friend3, friend4, friend5 } = this.parts;
    return [friend1, friend2, friend3, friend4, friend5];
  }

  override addEvent(): void {
    super.addEvent();
    const { btn_invite, btn_get, btn_tips } = this.parts;
    this.tap(btn_invite, () => Mgr.shareMgr.shareAppMessage(ShareTypeDef.INVITE, { invite_code: sdkconst.userinfo.userId }));
    this.tap(btn_get, () => this.claim(ApiMsgEnum.InviteRewardReq));
    this.tap(btn_tips, () => openWindow('inviteGiftTipsView.prefab'));
  }

  protected override panelAfter(answer: InviteGiftPanel): InviteGiftPanel | null {
    return Array.isArray(answer.friends) ? answer : null;
  }

  protected override showPanel(panel: InviteGiftPanel | null): void {
    const friends = panel?.friends ?? [];
    const { promise, btn_get, btn_invite, redDot: dot } = this.parts;
    const rewards = toRewards(panel?.rewards);
    const waits = friends.some(({ received }) => !received);
    const most = panel?.max ? `，最多${panel.max}位` : '';
    promise.string = rewards.length > 0 ? `每邀请1位新朋友，得${rewards.map(prizeText).join('、')}${most}` : '';
    this.slots.forEach((friend, i) => friend.fill(friends[i]));
    dot.node.active = waits;
    setUsable(btn_get, waits && !this.isClaiming);
    setUsable(btn_invite, friends.length < (panel?.max || Infinity));
  }
}

export default view('activity_invite_gift', InviteGiftView, tree);
