import type { ModalDialog } from '../Host';

/** A dialog above the whole page. Resolves true for the confirm button, false for any other way out. */
export function showDialog({
  title,
  content,
  confirmText = '确定',
  cancelText = '取消',
  showCancel = true,
}: ModalDialog): Promise<boolean> {
  const dialog = document.createElement('dialog');
  const form = document.createElement('form');
  form.method = 'dialog';
  const heading = Object.assign(document.createElement('h3'), { textContent: title });
  const text = Object.assign(document.createElement('p'), { textContent: content });
  text.style.whiteSpace = 'pre-line';
  const button = (label: string, value: string) => Object.assign(document.createElement('button'), { textContent: label, value });
  form.append(heading, text, ...(showCancel ? [button(cancelText, '')] : []), button(confirmText, 'yes'));
  dialog.append(form);
  document.body.append(dialog);
  dialog.showModal();
  return new Promise(done => {
    dialog.addEventListener('close', () => {
      dialog.remove();
      done(dialog.returnValue === 'yes');
    });
  });
}
