import type { HostTextInput, TextInputHandlers, TextInputOptions, TextInputSession } from '../Host';
import type { KeyboardResult, MiniGameApi } from './MiniGameApi';

/** Longest wait for a keyboard to go, in ms. */
const LEAVE_TIMEOUT = 500;

/** The platform shows its own text field above its keyboard; there is one at a time. */
export class MiniGameTextInput implements HostTextInput {
  private current: TextInputSession | null = null;
  private isLeaving = false;
  /** Shows the next field's keyboard. */
  private next: (() => void) | null = null;

  constructor(private readonly platform: MiniGameApi) {}

  open({ value, maxLength, multiline = false }: TextInputOptions, handlers: TextInputHandlers): TextInputSession {
    this.current?.close();
    const { platform } = this;
    let text = value;
    let isOpen = true;

    const input = (result: KeyboardResult) => handlers.onChange((text = result.value));
    const confirm = (result: KeyboardResult) => {
      text = result.value;
      handlers.onReturn?.(text);
    };
    const end = () => {
      if (!isOpen) return;
      isOpen = false;
      this.current = null;
      platform.offKeyboardInput(input);
      platform.offKeyboardConfirm(confirm);
      platform.offKeyboardComplete(complete);
      handlers.onEnd(text);
    };
    const complete = (result: KeyboardResult) => {
      text = result.value;
      end();
    };

    const show = () => {
      if (!isOpen) return;
      platform.onKeyboardInput(input);
      platform.onKeyboardConfirm(confirm);
      platform.onKeyboardComplete(complete);
      platform.showKeyboard({
        defaultValue: text,
        maxLength: maxLength > 0 ? maxLength : 10_000,
        multiple: multiline,
        confirmHold: false,
        confirmType: 'done',
        fail: end,
      });
    };
    if (this.isLeaving) this.next = show;
    else show();

    return (this.current = {
      get isOpen() {
        return isOpen;
      },
      setValue: next => {
        text = next;
        platform.updateKeyboard?.({ value: next });
      },
      move: () => {},
      close: () => {
        if (!isOpen) return;
        end();
        // one that still waits for another's keyboard to go has none
        if (!this.isLeaving) this.hide();
      },
    });
  }

  /** The platform tells a moment later that the keyboard has gone, with the text of the field it belonged to. */
  private hide(): void {
    const { platform } = this;
    const gone = () => {
      clearTimeout(timer);
      platform.offKeyboardComplete(gone);
      this.isLeaving = false;
      const { next } = this;
      this.next = null;
      next?.();
    };
    const timer = setTimeout(gone, LEAVE_TIMEOUT);
    this.isLeaving = true;
    platform.onKeyboardComplete(gone);
    platform.hideKeyboard();
  }
}
