import { node } from '../engine';
import { itemPicture } from '../framework/helpers/pictures';
import { showToast } from '../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { BaseWindow } from '../framework/ui/BaseView';
import { button, dim, input, type InputProps, picture, setUsable, sheet, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { screen, view } from '../framework/ui/view';
import { LOGIN_ANSWERS } from '../network/def/answerGroups';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { RedeemForm } from './RedeemForm';

const FIELD: [number, number] = [460, 62];
/** ms */
const ANSWER_TIMEOUT = 5000;

const field = <const N extends string, const F extends string>(
  name: N,
  fieldName: F,
  caption: string,
  placeholder: string,
  y: number,
  maxLength: number,
  { size = FIELD, ...rest }: InputProps = {},
) =>
  node(name, { y }, [
    text('caption', caption, { align: 'right', x: -186, color: palette.ink, fontSize: fontSize.body }),
    input(fieldName, placeholder, { size, x: 66, maxLength, ...rest }),
  ]);

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [760, 600], title: '兑换' }, [
      picture('icon', '2003.png', { x: -270, y: 172, scale: 0.8 }),
      text('what', '', { align: 'left', x: -214, y: 172, bold: true, fontSize: fontSize.lead, color: palette.goldInk }),
      field('phoneRow', 'phone', '手机号', '请输入手机号', 104, 11, { inputType: 'number' }),
      field('againRow', 'phoneAgain', '确认手机号', '请再次输入手机号', 30, 11, { inputType: 'number' }),
      field('nameRow', 'receiver', '收件人', '请输入收件人姓名', 30, 20),
      field('addressRow', 'address', '收货地址', '省、市、区和详细地址', -62, 100, {
        size: [FIELD[0], 104],
        multiline: true,
        fontSize: fontSize.body,
      }),
      text('note', '', { y: -140, color: palette.inkSoft, fontSize: fontSize.body }),
      button('okBtn', '确认兑换', { kind: 'red', size: [250, 76], y: -208 }),
    ]),
  ]);

export interface RedeemData {
  item_id: number;
  amount: number;
  itemName: string;
}

/** Asks where an item is to be sent. */
class RecvAddConfirmView extends BaseWindow<typeof tree, RedeemData> {
  private form!: RedeemForm;
  /** The item that was ordered last. */
  private ordered = 0;

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.okBtn, this.submit);
    this.listen([ApiMsgEnum.VirtOrdSubmitAck, ApiMsgEnum.PhysOrdSubmitAck].map(convertMsg2ViewMsg), this.onOrdered);
    this.listen(ApiMsgEnum.ErrorAck, this.onRefused);
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), this.onSignedIn);
  }

  override show({ item_id, amount, itemName }: RedeemData): void {
    const { parts } = this;
    this.form = new RedeemForm(item_id, amount);
    const isCard = this.form.kind === 'card';
    // typed twice on purpose
    parts.phoneAgain.string = '';
    parts.icon.setSFAsyncEx(itemPicture(item_id));
    parts.what.string = `${itemName} x${amount}`;
    parts.againRow.active = isCard;
    parts.nameRow.active = parts.addressRow.active = !isCard;
    parts.note.string = isCard ? '奖励为卡密形式，卡密将发送至您填写的手机号。' : '请核对收货信息，提交后不能修改。';
    setUsable(parts.okBtn, amount > 0);
  }

  private submit(): void {
    const { phone, phoneAgain, receiver, address, okBtn } = this.parts;
    const fault = this.form.submit({
      phone: phone.string,
      phoneAgain: phoneAgain.string,
      name: receiver.string,
      address: address.string,
    });
    if (fault) return showToast(fault);
    this.ordered = this._data.item_id;
    setUsable(okBtn, false);
    sdkconst.timer.once(ANSWER_TIMEOUT, this, this.onSilence);
  }

  private onOrdered(): void {
    showToast('兑换成功，请留意查收');
    // he may have opened the form for something else meanwhile
    if (this.ordered === this._data.item_id) this._clickToHide();
  }

  /** The answer went with the old line. The bag knows whether the item did, too. */
  private onSignedIn(): void {
    if (this.parts.okBtn.interactable) return;
    showToast('网络已恢复，请在背包里查看兑换结果');
    this._clickToHide();
  }

  /** Nobody knows whether the order has arrived. The bag does, and the item in it can't be given away twice. */
  private onSilence(): void {
    showToast('还没有收到回复，请先到背包里看看兑换结果');
    sdkconst.accountSystem.BackpackReq();
    this.onRefused();
  }

  private onRefused(): void {
    sdkconst.timer.clear(this, this.onSilence);
    this.form.onRefused();
    setUsable(this.parts.okBtn, true);
  }
}

export default view('recvAddConfirmView', RecvAddConfirmView, tree);
