import { node } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { button, dim, picture, setUsable, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EnumItem } from '../../services/def/ItemDef';
import { ActivityId } from '../def/ActivityDef';
import type { NewUserGiftPanel } from '../def/panels';
import type { AwardTipReward } from '../rewards';
import { RewardWindow } from '../RewardWindow';

const slot = <const N extends string>(name: N, file: string, words: string, scale = 1) =>
  picture('slot', 'row_ivory.png', { size: [160, 170] }, [
    node('frame', { y: 20 }, [picture('icon', file, { scale })]),
    text(name, words, { y: -58, size: [148, 30], shrink: true, bold: true, color: palette.goldInk }),
  ]);

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [820, 500], title: '新手礼包' }, [
      picture('shine', 'glow_soft.png', { size: [760, 330], y: 40, color: palette.gold, opacity: 150 }),
      text('hello', '欢迎来到牌桌！送您一份见面礼', { y: 130, fontSize: fontSize.lead, color: palette.ink }),
      row('gifts', { y: 6, gap: 18 }, [
        slot('coins', '1000.png', 'x1000'),
        slot('table', 'face_3_play_bg_table_s.png', '牌桌1天', 0.8),
        slot('frameDays', 'headbox_xiarihaitan.png', '头像框1天', 0.9),
        slot('back', 'zb_face_4_bottom_cover_9.png', '牌背1天', 0.85),
      ]),
      button('btn_lq', '领取', { kind: 'red', size: [280, 84], fontSize: 36, y: -168 }),
    ]),
  ]);

/** What every new player finds at his first visit. */
class NewUserGiftView extends RewardWindow<typeof tree, NewUserGiftPanel> {
  protected readonly activityId = ActivityId.NEW_USER_GIFT;

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.btn_lq, () => this.claim(ApiMsgEnum.NewUserGiftReq));
  }

  protected override panelAfter(answer: NewUserGiftPanel): NewUserGiftPanel {
    return { ...this.panel, ...answer, claimed: true };
  }

  protected override showPanel(panel: NewUserGiftPanel | null): void {
    const { coins, table, frameDays, back, btn_lq } = this.parts;
    setUsable(btn_lq, panel !== null && !panel.claimed && !this.isClaiming);
    if (!panel) return;
    const days = panel.deco_days ?? 1;
    coins.string = `x${formatCoins(panel.rewards?.[EnumItem.COIN] ?? 1000)}`;
    table.string = `牌桌${days}天`;
    frameDays.string = `头像框${days}天`;
    back.string = `牌背${days}天`;
  }

  /** The look has no icon among the items. */
  protected override celebrate(rewards: AwardTipReward[]): void {
    super.celebrate(rewards, `还有牌桌、头像框和牌背各${this.panel?.deco_days ?? 1}天，到“背包”里换上`);
  }

  protected override onCollected(): void {
    this._clickToHide();
  }
}

export default view('newUserGiftView', NewUserGiftView, tree);
