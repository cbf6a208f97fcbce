import { openWindow } from '../../framework/helpers/openWindow';
import { sdkconst } from '../../framework/sdkconst';
import { button, dim, picture, setCaption, setUsable, sheet, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { Mgr } from '../../hall/Mgr';
import { ActivityDataService, type ActivityRewardClaimedData } from '../ActivityDataService';
import { ActivityShareParamMgr } from '../ActivityShareParamMgr';
import { ActivityWindow } from '../ActivityWindow';
import { ACTIVITY_REWARD_CLAIMED, ActivityId } from '../def/ActivityDef';
import { type RedPacketPanel, RedPacketStatus } from '../def/panels';
import { ShareTypeDef } from '../def/ShareDef';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [680, 580], title: '分享红包' }, [
      picture('shine', 'glow_soft.png', { size: [480, 400], y: 62, color: palette.gold, opacity: 190 }),
      sprite('packet', {}, { y: 70 }),
      text('amount', '50-200金币', { y: -62, family: 'title', fontSize: fontSize.heading, color: palette.redDeep }),
      text('hint', '', { y: -112, size: [620, 30], shrink: true, color: palette.inkSoft }),
      row('buttons', { y: -196, gap: 30 }, [
        button('btn_share', '分享到群', { size: [240, 80], fontSize: 34 }),
        button('btn_get', '拆红包', { kind: 'red', size: [240, 80], fontSize: 34 }),
      ]),
    ]),
  ]);

/** The player's own packet: it opens once he has shared it. */
class ShareRedPacketPopupView extends ActivityWindow<typeof tree, RedPacketPanel> {
  protected readonly activityId = ActivityId.SHARE_RED_PACKET;

  override addEvent(): void {
    super.addEvent();
    this.listen(ACTIVITY_REWARD_CLAIMED, this.onRewardClaimed);
    this.tap(this.parts.btn_share, () =>
      Mgr.shareMgr.shareAppMessage(ShareTypeDef.SHARE_GROUP, ActivityShareParamMgr.getRedPacketParams()),
    );
    this.tap(this.parts.btn_get, () => openWindow('welfare_red_pocket_guide.prefab', { send_id: sdkconst.userinfo.userId }));
  }

  private onRewardClaimed({ activityId }: ActivityRewardClaimedData): void {
    if (activityId === this.activityId) ActivityDataService.getInstance().fetchActivityDetail(activityId);
  }

  /** Answers about other players' packets come by the same way. */
  protected override readPanel(panel: RedPacketPanel): RedPacketPanel | null {
    return panel.sender_uid && panel.sender_uid !== sdkconst.userinfo.userId ? null : panel;
  }

  protected override showPanel(panel: RedPacketPanel | null): void {
    const { packet, hint, btn_share, btn_get } = this.parts;
    const isOpened = Number(panel?.status) >= RedPacketStatus.OPENED;
    packet.setSFAsyncEx(isOpened ? 'red_packet_open.png' : 'red_packet.png');
    hint.string = isOpened ? '今日红包已领取' : '分享到微信群，再点击群聊的链接进来即可拆红包';
    btn_share.node.active = !isOpened;
    setCaption(btn_get, isOpened ? '明天再来' : '拆红包');
    setUsable(btn_get, panel?.status === RedPacketStatus.CAN_OPEN);
  }
}

export default view('welfare_red_pocket', ShareRedPacketPopupView, tree);
