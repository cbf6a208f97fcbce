import { Button, Label, type Node } from '../../../engine';
import { sdkconst } from '../../sdkconst';
import { BaseWindow } from '../BaseView';
import { popIn } from '../transitions';
import { UILayerType, ZORV_COMMON_UI, type TipsData } from '../UIEnum';

const SECOND_BUTTON_X = 155;
const callbacks = ['okBtnCallback', 'closeBtnCallback', 'reloginBtnCallback', 'qwBtnCallback'] as const;
type CallbackName = (typeof callbacks)[number];

/** Whether two tips ask the same question; the newer one then stands for both. */
const isSameQuestion = (a: TipsData, b: TipsData): boolean =>
  a.tips === b.tips && a.title === b.title && callbacks.every(name => !a[name] === !b[name]);

/** The tip and confirm dialog. Tips that come while one is shown wait for their turn. */
export class TipsWindow extends BaseWindow {
  private waiting: TipsData[] = [];
  private secondsLeft = -1;
  private sheet!: Node;
  private nodes!: Record<
    'title' | 'tishiTitle' | 'closeBtn' | 'tipsLabel' | 'okBtn' | 'cancelBtn' | 'reloginBtn' | 'qwBtn' | 'des' | 'label_time',
    Node
  >;

  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_5;
  }

  private get data(): TipsData {
    return this._data ?? { tips: '' };
  }

  override onLoad(): void {
    const find = (name: string) => this.node.findChild(name)!;
    const cancelBtn = find('cancelBtn');
    this.sheet = find('sheet');
    this.nodes = {
      title: find('title'),
      tishiTitle: find('tishiTitle'),
      closeBtn: find('closeBtn'),
      tipsLabel: find('tipsLabel'),
      okBtn: find('okBtn'),
      cancelBtn,
      reloginBtn: find('reloginBtn'),
      qwBtn: find('qwBtn'),
      des: cancelBtn.findChild('des')!,
      label_time: cancelBtn.findChild('label_time')!,
    };
  }

  override addEvent(): void {
    super.addEvent();
    const answers: [keyof TipsWindow['nodes'], CallbackName][] = [
      ['okBtn', 'okBtnCallback'],
      ['closeBtn', 'closeBtnCallback'],
      ['cancelBtn', 'closeBtnCallback'],
      ['reloginBtn', 'reloginBtnCallback'],
      ['qwBtn', 'qwBtnCallback'],
    ];
    for (const [button, callback] of answers) this.nodes[button].on('click', () => this.answer(callback), this);
  }

  override removeEvent(): void {
    super.removeEvent();
    for (const node of Object.values(this.nodes)) node.targetOff(this);
  }

  override onEnable(): void {
    super.onEnable();
    this.draw();
  }

  override onDisable(): void {
    super.onDisable();
    this.secondsLeft = -1;
    // closed from outside: the tips behind this one still wait for an answer
    for (const data of this.waiting.splice(0)) {
      sdkconst.timer.frameOnce(1, data, () => sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_Tips, { data }));
    }
  }

  override setData(data: TipsData | null): void {
    const next = data ?? { tips: '' };
    const same = this.node.activeInHierarchy ? [this.data, ...this.waiting].findIndex(tip => isSameQuestion(tip, next)) : 0;
    if (same === 0) super.setData(next);
    else if (same > 0) this.waiting[same - 1] = next;
    else this.waiting.push(next);
  }

  private answer(callback: CallbackName): void {
    sdkconst.timer.clearAll(this);
    try {
      this.data[callback]?.();
    } finally {
      const next = this.waiting.shift();
      if (next) {
        this._data = next;
        this.draw();
      } else this.hide();
    }
  }

  private draw(): void {
    const { title, tips } = this.data;
    this.placeButtons();
    this.startCountdown();
    this.nodes.title.active = !!title;
    this.nodes.tishiTitle.active = !title;
    this.nodes.title.getComponent(Label)!.string = title ?? '';
    this.nodes.tipsLabel.getComponent(Label)!.string = tips.trim();
    popIn(this.sheet);
  }

  private placeButtons(): void {
    const { okBtn, cancelBtn, closeBtn, reloginBtn, qwBtn } = this.nodes;
    const { okBtnCallback, closeBtnCallback, reloginBtnCallback, qwBtnCallback, hideAllBtn } = this.data;
    for (const button of [okBtn, cancelBtn, closeBtn, reloginBtn, qwBtn]) button.active = false;
    const show = (button: Node, x: number) => {
      button.active = true;
      button.x = x;
      button.getComponent(Button)!.interactable = true;
    };
    if (okBtnCallback && closeBtnCallback) {
      closeBtn.active = true;
      show(okBtn, SECOND_BUTTON_X);
      show(cancelBtn, -SECOND_BUTTON_X);
    } else if (okBtnCallback) show(okBtn, 0);
    else if (closeBtnCallback) {
      closeBtn.active = true;
      show(cancelBtn, 0);
    } else if (reloginBtnCallback) show(reloginBtn, 0);
    else if (qwBtnCallback) {
      closeBtn.active = true;
      show(qwBtn, 0);
    } else show(okBtn, 0);
    if (hideAllBtn) {
      cancelBtn.active = false;
      show(okBtn, 0);
    }
  }

  private startCountdown(): void {
    const { isshowtime, time } = this.data;
    const seconds = (isshowtime && time) || 0;
    const { des, label_time } = this.nodes;
    sdkconst.timer.clearAll(this);
    des.x = seconds ? -26 : 0;
    label_time.active = seconds > 0;
    if (!seconds) return;
    label_time.x = 17;
    this.secondsLeft = seconds;
    this.showSeconds();
    sdkconst.timer.loop(1000, this, this.countDown);
  }

  private countDown(): void {
    this.secondsLeft--;
    this.showSeconds();
    if (this.secondsLeft <= 0) this.answer('closeBtnCallback');
  }

  private showSeconds(): void {
    this.nodes.label_time.getComponent(Label)!.string = `(${this.secondsLeft})`;
  }
}
