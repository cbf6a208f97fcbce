import { openWindow } from '../../helpers/openWindow';
import type { Button } from '../../../engine';
import { EventId } from '../../../network/def/EventDef';
import { sdkconst } from '../../sdkconst';
import { BaseWindow } from '../BaseView';
import { isMeant, screenChanged } from '../meant';
import { popIn } from '../transitions';
import { UILayerType, type TipsData } from '../UIEnum';
import type { tree } from './tipWindow.prefab';

const SECOND_BUTTON_X = 155;
const callbacks = ['okBtnCallback', 'closeBtnCallback', 'reloginBtnCallback', 'qwBtnCallback'] as const;
type CallbackName = (typeof callbacks)[number];

/** Whether two tips ask the same question; the newer one then stands for both. */
const isSameQuestion = (a: TipsData, b: TipsData): boolean =>
  a.tips === b.tips && a.title === b.title && callbacks.every(name => !a[name] === !b[name]);

/** One after another: while the first still opens, the next would take its place. */
function askAgain([data, ...later]: readonly TipsData[]): void {
  if (data) openWindow('tipWindow.prefab', data, { finishCb: () => askAgain(later) });
}

/** The tip and confirm dialog. Tips that come while one is shown wait for their turn. */
export class TipsWindow extends BaseWindow<typeof tree, TipsData> {
  private waiting: TipsData[] = [];
  private secondsLeft = -1;
  /** The question on the sheet has its answer, which is being acted on: whatever comes now is a new one. */
  private isAnswered = false;

  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_5;
  }

  /** Its close button answers the question. */
  protected override get closeButtons(): readonly string[] {
    return [];
  }

  override addEvent(): void {
    super.addEvent();
    const { okBtn, closeBtn, cancelBtn, reloginBtn, qwBtn } = this.parts;
    this.tap(okBtn, () => this.agree('okBtnCallback'));
    this.tap(closeBtn, () => this.answer('closeBtnCallback'));
    this.tap(cancelBtn, () => this.answer('closeBtnCallback'));
    this.tap(reloginBtn, () => this.answer('reloginBtnCallback'));
    this.tap(qwBtn, () => this.agree('qwBtnCallback'));
    this.listen(EventId.MATCH_CHANGED, this.takeQuestionsBack);
  }

  override onDisable(): void {
    super.onDisable();
    this.secondsLeft = -1;
    // closed from outside: the tips behind this one still wait for an answer, and so does the only way back into the game
    const unanswered = this._data.reloginBtnCallback && !this.isAnswered ? [this._data] : [];
    const left = [...unanswered, ...this.waiting.splice(0)];
    sdkconst.timer.frameOnce(1, left, askAgain, [left]);
  }

  override setData(next: TipsData): void {
    if (!this.node.activeInHierarchy) return super.setData(next);
    const asked = this.isAnswered ? this.waiting : [this._data, ...this.waiting];
    const same = asked.findIndex(tip => isSameQuestion(tip, next));
    if (same < 0) this.waiting.push(next);
    else if (asked[same] === this._data) super.setData(next);
    else this.waiting[this.waiting.indexOf(asked[same])] = next;
  }

  /** The sheet on the screen is drawn anew only when its own question has changed. */
  override _updateUIData(): void {}

  override show({ title, tips }: TipsData): void {
    const { parts } = this;
    screenChanged();
    this.placeButtons();
    this.startCountdown();
    parts.title.node.active = !!title;
    parts.tishiTitle.node.active = !title;
    parts.title.string = title ?? '';
    parts.tipsLabel.string = tips.trim();
  }

  private agree(callback: CallbackName): void {
    if (!this._data.spends || isMeant()) this.answer(callback);
  }

  private answer(callback: CallbackName): void {
    sdkconst.timer.clearAll(this);
    this.isAnswered = true;
    try {
      this._data[callback]?.();
    } finally {
      this.goOn();
      this.isAnswered = false;
    }
  }

  private goOn(): void {
    const next = this.waiting.shift();
    if (!next) return this.hide();
    this._data = next;
    this.show(next);
    popIn(this.body!);
  }

  /** What the player was asked about the match before, perhaps whether he leaves it: a yes would count for the new one. What he is told stays. */
  private takeQuestionsBack(): void {
    this.waiting = this.waiting.filter(({ spends }) => !spends);
    if (this._data.spends && !this.isAnswered) this.goOn();
  }

  private placeButtons(): void {
    const { okBtn, cancelBtn, closeBtn, reloginBtn, qwBtn } = this.parts;
    const { okBtnCallback, closeBtnCallback, reloginBtnCallback, qwBtnCallback, hideAllBtn } = this._data;
    for (const button of [okBtn, cancelBtn, closeBtn, reloginBtn, qwBtn]) button.node.active = false;
    const show = (button: Button, x: number) => {
      button.node.active = true;
      button.node.x = x;
      button.interactable = true;
    };
    const canClose = () => void (closeBtn.node.active = true);
    if (okBtnCallback && closeBtnCallback) {
      canClose();
      show(okBtn, SECOND_BUTTON_X);
      show(cancelBtn, -SECOND_BUTTON_X);
    } else if (okBtnCallback) show(okBtn, 0);
    else if (closeBtnCallback) {
      canClose();
      show(cancelBtn, 0);
    } else if (reloginBtnCallback) show(reloginBtn, 0);
    else if (qwBtnCallback) {
      canClose();
      show(qwBtn, 0);
    } else show(okBtn, 0);
    if (hideAllBtn) {
      cancelBtn.node.active = false;
      show(okBtn, 0);
    }
  }

  private startCountdown(): void {
    const { isshowtime, time } = this._data;
    const seconds = (isshowtime && time) || 0;
    const { cancelBtn, label_time } = this.parts;
    sdkconst.timer.clearAll(this);
    cancelBtn.node.getChildByName('des')!.x = seconds ? -26 : 0;
    label_time.node.active = seconds > 0;
    if (!seconds) return;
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
    this.parts.label_time.string = `(${this.secondsLeft})`;
  }
}
