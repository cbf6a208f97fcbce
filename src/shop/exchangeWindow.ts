import { showToast } from '../framework/helpers/toast';
import { convertMsg2ViewMsg } from '../framework/sdkconst';
import { BaseWindow } from '../framework/ui/BaseView';
import { button, dim, picture, pictureButton, richText, setUsable, sheet, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { screen } from '../framework/ui/view';
import { slider } from '../framework/ui/widgets/slider';
import { LOGIN_ANSWERS } from '../network/def/answerGroups';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { canRedeemBagItem, getItemDisplayName } from '../services/def/ItemDef';
import type { BackpackEntry } from './bag';
import type { ExchangeRule } from './def/RedeemDef';
import { ItemExchange } from './ItemExchange';

const item = <const N extends string>(name: N, icon: number, x: number) =>
  picture('slot', 'row_ivory.png', { size: [190, 170], x, y: 66 }, [
    picture('icon', `${icon}.png`, { y: 18 }),
    text(name, '', { y: -54, bold: true, color: palette.goldInk, fontSize: fontSize.lead, size: [176, 36], shrink: true }),
  ]);

/** So much of one item for so much of another, chosen with a slider. */
export const exchangeTree = (title: string, { from, to }: ExchangeRule) =>
  screen([
    dim(),
    sheet('sheet', { size: [720, 530], title }, [
      item('cost', from, -170),
      picture('arrow', 'arrow_right.png', { y: 66, color: palette.goldDeep }),
      item('jbtext', to, 170),
      richText('lztext', { horizontalAlign: 'center' }, { y: -50 }),
      pictureButton('sub', 'btn_minus.png', { x: -262, y: -104, scale: 1.35 }),
      slider('slider', { size: [420, 22], y: -104 }),
      pictureButton('add', 'btn_add.png', { x: 262, y: -104, scale: 1.35 }),
      button('btn_exchange', '兑换', { kind: 'red', size: [230, 74], y: -192 }),
    ]),
  ]);

export interface ExchangeData {
  /** What the player has to give. */
  count: number;
  /** Steps of the rule to begin with; one when left out. */
  steps?: number;
}

export abstract class ExchangeWindow extends BaseWindow<() => ReturnType<typeof exchangeTree>, ExchangeData> {
  protected abstract readonly rule: ExchangeRule;
  private exchange!: ItemExchange;

  override addEvent(): void {
    super.addEvent();
    const { add, sub, slider, btn_exchange } = this.parts;
    this.tap(add, this.onClickAdd);
    this.tap(sub, () => this.choose(this.exchange.current - 1));
    this.tap(btn_exchange, this.onClickExchange);
    this.onPart(slider, 'slide', () => {
      this.exchange.slide(slider.progress);
      this.draw();
    });
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ExchangeAck), this.onExchanged);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.BackpackAck), this.onBackpack);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ErrorAck), () => this.exchange.onRefused());
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), () => this.exchange.check());
  }

  override show({ count, steps = 1 }: ExchangeData): void {
    this.exchange ??= new ItemExchange(this.rule);
    this.exchange.start(count);
    this.choose(steps);
  }

  private choose(steps: number): void {
    this.exchange.choose(steps);
    this.draw();
  }

  private onClickAdd(): void {
    if (this.exchange.isAtLimit) showToast(`一次最多可兑换${this.rule.maxSteps}袋`);
    else this.choose(this.exchange.current + 1);
  }

  private onClickExchange(): void {
    this.exchange.exchange();
  }

  private onExchanged(): void {
    showToast(canRedeemBagItem(this.rule.to) ? '兑换成功，请到背包里填写收货地址' : '兑换成功');
    this.exchange.onExchanged();
    this.draw();
  }

  private onBackpack(items: BackpackEntry[]): void {
    this.exchange.onBackpack(items);
    this.draw();
  }

  private draw(): void {
    const { exchange, parts, rule } = this;
    parts.cost.string = `${getItemDisplayName(rule.from)} x${exchange.cost}`;
    parts.jbtext.string = `${getItemDisplayName(rule.to)} x${exchange.gain}`;
    parts.lztext.string = `<color=${palette.redDeep}>${exchange.cost}</c><color=#21519b>/${exchange.count}</color>`;
    parts.slider.progress = exchange.progress;
    parts.slider.enabled = exchange.maxSteps > 0;
    setUsable(parts.add, exchange.canAdd);
    setUsable(parts.sub, exchange.canSub);
    setUsable(parts.btn_exchange, exchange.canExchange);
  }
}
