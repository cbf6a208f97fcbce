import { node } from '../../engine';
import { button, closeButton, dim, picture, setUsable, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import type { PopupOpenData } from '../ActivityWindow';
import { videoMark } from '../daily/videoMark';
import { ActivityId } from '../def/ActivityDef';
import type { RedPacketPanel } from '../def/panels';
import { hasVideo, RewardWindow } from '../RewardWindow';

export interface RedPacketOpenData extends PopupOpenData {
  /** Whose packet it is. */
  send_id: string;
}

const tree = () =>
  screen([
    dim(190),
    node('layout', { size: [640, 640] }, [
      picture('shine', 'glow_soft.png', { size: [760, 760], y: 40, color: palette.gold, opacity: 170 }),
      text('title', '送您一个红包', {
        y: 270,
        family: 'title',
        fontSize: fontSize.title,
        color: palette.gold,
        outline: { color: '#7a2413', width: 7 },
      }),
      picture('packet', 'red_packet.png', { y: 48, scale: 1.75 }),
      text('amount', '50-200金币', { y: -76, family: 'title', fontSize: fontSize.heading, color: palette.gold }),
      row('buttons', { y: -232, gap: 30 }, [
        button('btn_open', '拆红包', { kind: 'red', size: [250, 84], fontSize: 36 }),
        button('btn_double', '双倍拆开', { kind: 'gold', size: [270, 84], fontSize: 32 }, [
          videoMark({ x: -78, y: 4, color: palette.goldInk }),
        ]),
      ]),
      closeButton({ x: 250, y: 270 }),
    ]),
  ]);

/** A packet that can be opened: the one of the card by which the player came, or his own. */
class ShareRedPacketGuideView extends RewardWindow<typeof tree, RedPacketPanel, RedPacketOpenData> {
  protected readonly activityId = ActivityId.SHARE_RED_PACKET;

  override addEvent(): void {
    super.addEvent();
    const { btn_open, btn_double } = this.parts;
    this.tap(btn_open, () => this.claim(ApiMsgEnum.RedpacketRcvReq, { sender_uid: this._data.send_id }));
    this.tap(btn_double, () => this.claimByVideo(ApiMsgEnum.RedpacketRcvReq, { sender_uid: this._data.send_id, action: 'video' }));
  }

  /** Whether the packet can be opened was asked before; the server says so if it no longer can. */
  protected override showPanel(): void {
    const { btn_open, btn_double } = this.parts;
    btn_double.node.active = hasVideo();
    setUsable(btn_open, !this.isClaiming);
    setUsable(btn_double, !this.isClaiming);
  }

  protected override onCollected(): void {
    this._clickToHide();
  }
}

export default view('welfare_red_pocket_guide', ShareRedPacketGuideView, tree);
