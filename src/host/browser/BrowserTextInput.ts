import type { HostTextInput, Rect, TextInputHandlers, TextInputOptions, TextInputSession } from '../Host';
import { KeyboardRoom } from './KeyboardRoom';

type Field = HTMLInputElement | HTMLTextAreaElement;

const PLAIN =
  'position:absolute;box-sizing:border-box;margin:0;padding:0;border:0;outline:0;background:none;resize:none;font-family:sans-serif;';

/** A real text field laid over the canvas, so that every keyboard and input method works. */
export class BrowserTextInput implements HostTextInput {
  private current: TextInputSession | null = null;
  private readonly room: KeyboardRoom;

  constructor(private readonly canvas: HTMLCanvasElement) {
    this.room = new KeyboardRoom(canvas);
  }

  open(options: TextInputOptions, handlers: TextInputHandlers): TextInputSession {
    this.current?.close();
    const field = createField(options);
    let lies = { rect: options.rect, fontSize: options.fontSize };
    const place = (rect: Rect, fontSize: number) => {
      lies = { rect, fontSize };
      this.room.reveal(rect);
      const { left, top } = this.canvas.getBoundingClientRect();
      const [x, y] = [left + window.scrollX + rect.x, top + window.scrollY + rect.y];
      const size = { width: `${rect.width}px`, height: `${rect.height}px`, fontSize: `${fontSize}px` };
      Object.assign(field.style, { left: `${x}px`, top: `${y}px`, ...size });
    };
    // the keyboard comes and goes
    const follow = () => place(lies.rect, lies.fontSize);
    let isOpen = true;
    // While a word is being composed its letters are only a draft.
    let isComposing = false;
    const report = () => {
      if (!isComposing) handlers.onChange(field.value);
    };
    const close = () => {
      if (!isOpen) return;
      isOpen = false;
      this.current = null;
      field.remove();
      window.visualViewport?.removeEventListener('resize', follow);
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
        handlers.onReturn?.(field.value);
        close();
      }
    });

    this.room.hold();
    window.visualViewport?.addEventListener('resize', follow);
    follow();
    document.body.append(field);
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
  field.style.cssText = PLAIN;
  Object.assign(field.style, { color: options.color, textAlign: options.align ?? 'left' });
  return field;
}
