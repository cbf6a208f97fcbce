import type { HostTextInput, TextInputHandlers, TextInputOptions, TextInputSession } from '../Host';
import type { KeyboardResult, MiniGameApi } from './MiniGameApi';

/** The platform shows its own text field above its keyboard; there is one at a time. */
export class MiniGameTextInput implements HostTextInput {
  private current: TextInputSession | null = null;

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

    platform.onKeyboardInput(input);
    platform.onKeyboardConfirm(confirm);
    platform.onKeyboardComplete(complete);
    platform.showKeyboard({
      defaultValue: value,
      maxLength: maxLength > 0 ? maxLength : 10_000,
      multiple: multiline,
      confirmHold: false,
      confirmType: 'done',
      fail: end,
    });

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
        platform.hideKeyboard();
      },
    });
  }
}
