import { HuaweiPlayerVerify } from '../../channel/huawei/HuaweiPlayerVerify';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, dim, pictureButton, richText, sheet } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { host } from '../../host';

const WORDS = '不同意查看<color=#b2510e>《隐私政策》</c>和<color=#b2510e>《服务协议》</color>会直接退出游戏哦~是否现在查看？';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [680, 380], title: '温馨提示', close: false }, [
      richText(
        'words',
        { maxWidth: 560, fontSize: fontSize.lead, lineHeight: 42, horizontalAlign: 'center' },
        { y: 26, color: palette.ink },
      ),
      button('btnCancel', '退出游戏', { kind: 'quiet', size: [230, 78], x: -135, y: -112 }),
      button('btnOk', '去查看', { kind: 'red', size: [230, 78], x: 135, y: -112 }),
      pictureButton('btnClose', 'btn_close.png', { x: 322, y: 174 }),
    ]),
  ]);

/** Lies over the first notice, to which a player comes back who thinks better of it. */
class AgreementNotice2View extends BaseWindow<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    const { btnOk, btnCancel, btnClose } = this.parts;
    this.tap(btnOk, this._clickToHide);
    for (const refusal of [btnCancel, btnClose]) this.tap(refusal, this.leave);
  }

  override show(): void {
    this.parts.words.string = WORDS;
  }

  private leave(): void {
    this._clickToHide();
    if (host.native?.os === 'harmony') HuaweiPlayerVerify.exitApp();
    else host.exit();
  }
}

export default view('agreementNotice2View', AgreementNotice2View, tree);
