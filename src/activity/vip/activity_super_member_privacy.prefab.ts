import { BaseWindow } from '../../framework/ui/BaseView';
import { button, dim, sheet, text } from '../../framework/ui/kit';
import { palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { scroller } from '../../framework/ui/widgets/list';

export interface SuperMemberPrivacyOpenData {
  /** False: the player only wants to read. */
  showAgreeBtn: boolean;
  onAgreeCallback?: (() => void) | null;
}

const AGREEMENT = `一、服务说明
超级会员是本游戏提供的付费增值服务，分为月卡、季卡和年卡，有效期分别为一个月、一个季度和一年，开通后会员页面会显示到期时间。价格和奖励以开通时会员页面显示的为准。

二、开通与到期
会员服务自支付成功时生效，到期后自动终止，不会自动续费。有效期内不能重复开通，到期后可再次购买。

三、费用与退款
会员服务属于虚拟商品，支付前请确认所选会员类型和价格。除法律法规另有规定外，服务开通后不支持退款。未成年人请在监护人同意和指导下购买。

四、使用规范
会员权益仅限本账号使用，不得转让、出租或用于任何盈利活动。游戏内金币仅供娱乐，不能兑换现金。如有疑问，请联系客服。`;

const [WIDTH, HEIGHT] = [760, 380];

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [860, 630], title: '会员服务协议' }, [
      scroller(
        'scrollView',
        [WIDTH, HEIGHT],
        text('agreement', AGREEMENT, { size: [WIDTH, HEIGHT], align: 'left', wrap: true, lineHeight: 34, color: palette.ink }),
        { y: 25 },
      ),
      button('agreeBtn', '已阅读,并同意', { kind: 'red', size: [300, 76], y: -234 }),
    ]),
  ]);

/** The agreement that every member has accepted. */
class SuperMemberPrivacyView extends BaseWindow<typeof tree, SuperMemberPrivacyOpenData> {
  override addEvent(): void {
    super.addEvent();
    this.spend(this.parts.agreeBtn, this.agree);
  }

  override show({ showAgreeBtn }: SuperMemberPrivacyOpenData): void {
    this.parts.agreeBtn.node.active = showAgreeBtn;
    this.parts.scrollView.scrollToTop(0);
  }

  private agree(): void {
    const { onAgreeCallback } = this._data;
    this.hide();
    onAgreeCallback?.();
  }
}

export default view('activity_super_member_privacy', SuperMemberPrivacyView, tree);
