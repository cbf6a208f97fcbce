/** Copies a text as the player would by hand, which needs no leave but has to follow his touch at once. False when the browser refuses. */
export function copySelected(text: string): boolean {
  const field = document.createElement('textarea');
  field.value = text;
  // no keyboard opens for it
  field.readOnly = true;
  // iPhones would enlarge the page for smaller letters
  field.style.cssText = 'position:fixed;top:0;opacity:0;font-size:16px';
  document.body.append(field);
  field.select();
  // on iPhones that selects nothing in such a field
  field.setSelectionRange(0, text.length);
  const isCopied = document.execCommand('copy');
  field.remove();
  return isCopied;
}
