import { node } from '../../engine';
import { canOpenCustomerService, isWx } from '../../framework/helpers/platform';
import { sdkconst } from '../../framework/sdkconst';
import { settings } from '../../framework/settings';
import { BaseView } from '../../framework/ui/BaseView';
import { button, picture, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { CustomerService } from '../../services/cs/CustomerService';
import { PAGE } from '../../framework/ui/pageScreen';

const words = { fontSize: fontSize.lead, color: palette.ink, size: [500, 0] as [number, number], wrap: true, align: 'left' as const };

const ground = () =>
  picture('ground', 'sheet_ivory.png', { size: [980, 460], y: 60 }, [picture('host', 'host.png', { x: -300, y: 6, scale: 0.74 })]);

const serviceTree = () =>
  node('gm', { size: PAGE }, [
    ground(),
    text('words', '', { ...words, x: -60, y: 110 }),
    button('BtnWeChat', '联系客服', { kind: 'red', size: [260, 78], x: 70, y: 0 }),
  ]);

/** The way to the people who help, where the platform has one. */
class NodeGM extends BaseView<typeof serviceTree, void> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.BtnWeChat, this.onClickBtnWeChatCustomer);
  }

  override show(): void {
    const isOpen = canOpenCustomerService();
    this.parts.BtnWeChat.node.active = isOpen;
    this.parts.words.string = isOpen
      ? '游戏里遇到问题？\n客服在线为您解答'
      : `游戏里遇到问题？\n${settings.serviceEmail ? '请到“联系我们”给客服写邮件' : '可以在“设置”里试试一键修复'}`;
  }

  private onClickBtnWeChatCustomer(): void {
    if (!isWx()) return CustomerService.open();
    sdkconst.sdkMgr.channel.openCustomerService({
      showMessageCard: false,
      sessionFrom: 'officalaccount',
      sendMessagePath: 'gift',
      sendMessageTitle: '',
      sendMessageImg: '',
    });
  }
}

export const servicePage = () => alive(NodeGM, serviceTree());

/** Where the players write to. */
export const contactPage = () =>
  node('gm_concat', { size: PAGE }, [
    ground(),
    text('contact', `联系客服邮箱：${settings.serviceEmail || '暂未开通'}\n服务时间：10:00-22:00`, {
      ...words,
      x: -60,
      y: 70,
      lineHeight: 46,
    }),
  ]);
