import { node } from '../../engine';
import { copyText } from '../../framework/helpers/copyText';
import { canOpenCustomerService, isWx } from '../../framework/helpers/platform';
import { sdkconst } from '../../framework/sdkconst';
import { settings } from '../../framework/settings';
import { BaseView } from '../../framework/ui/BaseView';
import { button, picture, text } from '../../framework/ui/kit';
import { PAGE } from '../../framework/ui/pageScreen';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { column } from '../../framework/ui/widgets/line';
import { CustomerService } from '../../services/cs/CustomerService';

const ROW: [number, number] = [600, 96];

/** Something that the player can take along to his mail. */
const copyRow = <const N extends string, const V extends string, const B extends string>(name: N, caption: string, value: V, copy: B) =>
  picture(name, 'row_ivory.png', { size: ROW }, [
    text('caption', caption, { align: 'left', x: -276, y: 22, color: palette.inkSoft }),
    text(value, '', {
      align: 'left',
      x: -276,
      y: -14,
      size: [400, 36],
      shrink: true,
      bold: true,
      fontSize: fontSize.lead,
      color: palette.ink,
    }),
    button(copy, '复制', { kind: 'jade', size: [130, 60], fontSize: fontSize.lead, x: 212 }),
  ]);

const tree = () =>
  node('gm', { size: PAGE }, [
    picture('ground', 'sheet_ivory.png', { size: [980, 520], y: 40 }, [
      picture('host', 'host.png', { x: -316, y: 6, scale: 0.74 }),
      column('help', { x: 150, gap: 18 }, [
        text('words', '', { size: [600, 40], wrap: true, align: 'left', anchor: [0.5, 0.5], fontSize: fontSize.lead, color: palette.ink }),
        button('BtnWeChat', '联系客服', { kind: 'red', size: [260, 78] }),
        copyRow('mail', '联系客服邮箱：', 'address', 'copyAddress'),
        copyRow('player', '您的UID，联系客服时会用到', 'uid', 'copyId'),
        text('hours', '服务时间：10:00-22:00', { color: palette.inkSoft }),
      ]),
    ]),
  ]);

/** Every way to the people who help, and what they will ask for. */
class NodeGM extends BaseView<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    const { BtnWeChat, copyAddress, copyId } = this.parts;
    this.tap(BtnWeChat, this.onClickBtnWeChatCustomer);
    this.tap(copyAddress, () => copyText(settings.serviceEmail));
    this.tap(copyId, () => copyText(sdkconst.userinfo.userId));
  }

  override show(): void {
    const { words, BtnWeChat, mail, address, uid, hours } = this.parts;
    const isOpen = canOpenCustomerService();
    const hasAddress = !!settings.serviceEmail;
    BtnWeChat.node.active = isOpen;
    mail.node.active = hasAddress;
    hours.node.active = isOpen || hasAddress;
    words.string = isOpen || hasAddress ? '游戏里遇到问题，或者要举报？' : '客服暂未开通。游戏异常时，可以在“设置”里一键修复。';
    address.string = settings.serviceEmail;
    uid.string = sdkconst.userinfo.userId;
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

export const servicePage = () => alive(NodeGM, tree());
