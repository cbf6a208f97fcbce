import { agree } from '../../channel/agreement';
import { showToast } from '../../framework/helpers/toast';
import { openWindow } from '../../framework/helpers/openWindow';
import { settings } from '../../framework/settings';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, dim, link, pictureButton, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { openPage } from '../../services/cs/openPage';

const WORDS = '在您使用我们的服务前，请您务必审慎阅读、充分理解隐私政策和服务协议的各条款，如您拒绝，将无法进入游戏，点击查看：';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [760, 480], title: '温馨提示', close: false }, [
      text('words', WORDS, {
        size: [640, 120],
        y: 66,
        anchor: [0.5, 0.5],
        align: 'left',
        wrap: true,
        fontSize: fontSize.lead,
        lineHeight: 40,
        color: palette.ink,
      }),
      link('btnYszc', '《隐私政策》', { fontSize: fontSize.lead, x: -140, y: -54 }),
      link('btnFwxy', '《服务协议》', { fontSize: fontSize.lead, x: 140, y: -54 }),
      button('btnCancel', '不同意', { kind: 'quiet', size: [240, 78], x: -140, y: -162 }),
      button('btnOk', '同意', { kind: 'red', size: [240, 78], x: 140, y: -162 }),
      pictureButton('btnClose', 'btn_close.png', { x: 362, y: 224 }),
    ]),
  ]);

/** Asks for consent before the first login on a device. */
class AgreementNotice1View extends BaseWindow<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    const { btnYszc, btnFwxy, btnOk, btnCancel, btnClose } = this.parts;
    this.tap(btnYszc, () => read(settings.privacyPolicy));
    this.tap(btnFwxy, () => read(settings.serviceAgreement));
    this.tap(btnOk, this.accept);
    for (const refusal of [btnCancel, btnClose]) this.tap(refusal, () => openWindow('agreementNotice2View.prefab'));
  }

  private accept(): void {
    this._clickToHide();
    agree();
  }
}

function read(address: string): void {
  if (!address || !openPage(address)) showToast('页面暂时无法打开，请稍后再试');
}

export default view('agreementNotice1View', AgreementNotice1View, tree);
