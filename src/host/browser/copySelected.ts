/** Copies a text as the player would by hand, which needs no leave but has to follow his touch. Throws when the browser refuses. */
export function copySelected(text: string): void {
  const field = document.createElement('textarea');
  field.value = text;
  // no keyboard opens for it
  field.readOnly = true;
  field.style.cssText = 'position:fixed;top:0;opacity:0';
  document.body.append(field);
  field.select();
  const isCopied = document.execCommand('copy');
  field.remove();
  if (!isCopied) throw new Error('The browser refuses its clipboard');
}
