import type { HostTextInput, Rect, TextInputHandlers, TextInputOptions, TextInputSession } from '../Host';
import { KeyboardRoom } from './KeyboardRoom';

type Field = HTMLInputElement | HTMLTextAreaElement;

const PLAIN =
  'position:absolute;box-sizing:border-box;margin:0;padding:0;border:0;outline:0;background:none;resize:none;font-family:sans-serif;';

/** A keyboard comes and goes; the browser may move the page for it, too. */
const KEYBOARD_EVENTS = ['resize', 'scroll'] as const;
const TOUCH_EVENTS = ['pointerdown', 'pointerup', 'mousedown'] as const;

/** A real text field laid over the canvas, so that every keyboard and input method works. */
export class BrowserTextInput implements HostTextInput {
  private current: TextInputSession | null = null;
  private readonly room = new KeyboardRoom();

  open(options: TextInputOptions, handlers: TextInputHandlers): TextInputSession {
    this.current?.close();
    const field = createField(options);
    const place = ({ x, y, width, height }: Rect, fontSize: number) => {
      const size = { width: `${width}px`, height: `${height}px`, fontSize: `${fontSize}px` };
      Object.assign(field.style, { left: `${x}px`, top: `${y}px`, ...size });
      this.room.reveal(field);
    };
    const follow = () => this.room.reveal(field);
    let isOpen = true;
    // While a word is being composed its letters are only a draft.
    let isComposing = false;
    const report = () => {
      if (!isComposing) handlers.onChange(field.value);
    };
    // Most browsers follow a touch up with a mouse's press, which would close a field that was opened by its edge; iPhones don't, and would
    // leave it open for ever. So a touch beside the field closes it, and a press does nothing.
    let isTouchedBeside = false;
    const onTouch = (event: Event) => {
      const isBeside = event.target !== field;
      if (event.type === 'pointerdown') isTouchedBeside = isBeside;
      if (event.type === 'pointerup' && isTouchedBeside) close();
      if (event.type === 'mousedown' && isBeside) event.preventDefault();
    };
    const close = () => {
      if (!isOpen) return;
      isOpen = false;
      this.current = null;
      field.remove();
      for (const event of TOUCH_EVENTS) document.removeEventListener(event, onTouch, true);
      for (const event of KEYBOARD_EVENTS) window.visualViewport?.removeEventListener(event, follow);
      this.room.release();
      handlers.onEnd(field.value);
    };

    field.addEventListener('compositionstart', () => (isComposing = true));
    field.addEventListener('compositionend', () => {
      isComposing = false;
      report();
    });
    field.addEventListener('input', report);
    field.addEventListener('blur', close);
    field.addEventListener('keydown', event => {
      const { key, isComposing: isDraft } = event as KeyboardEvent;
      event.stopPropagation();
      if (isDraft) return;
      if (key === 'Escape') close();
      if (key === 'Tab') {
        // the page has no other field that the browser could go to
        event.preventDefault();
        handlers.onTab?.();
      }
      if (key === 'Enter' && !options.multiline) {
        // first, so that the key can open the same field again
        close();
        handlers.onReturn?.(field.value);
      }
    });

    this.room.hold();
    document.body.append(field);
    // ahead of the game, which is to have the whole text when a button is touched
    for (const event of TOUCH_EVENTS) document.addEventListener(event, onTouch, true);
    for (const event of KEYBOARD_EVENTS) window.visualViewport?.addEventListener(event, follow);
    place(options.rect, options.fontSize);
    field.focus({ preventScroll: true });
    field.setSelectionRange?.(field.value.length, field.value.length);

    const session: TextInputSession = {
      get isOpen() {
        return isOpen;
      },
      setValue: value => void (field.value = value),
      move: place,
      close,
    };
    return (this.current = session);
  }
}

function createField(options: TextInputOptions): Field {
  const field = document.createElement(options.multiline ? 'textarea' : 'input');
  if (field instanceof HTMLInputElement) field.type = options.type === 'password' ? 'password' : 'text';
  if (options.type === 'number') field.inputMode = 'decimal';
  if (options.maxLength > 0) field.maxLength = options.maxLength;
  field.placeholder = options.placeholder ?? '';
  field.value = options.value;
  field.autocomplete = 'off';
  field.spellcheck = false;
  // iPhones would make words of account names
  field.autocapitalize = 'none';
  field.setAttribute('autocorrect', 'off');
  field.style.cssText = PLAIN;
  Object.assign(field.style, { color: options.color, textAlign: options.align ?? 'left' });
  return field;
}
