import { Color } from '../core/math';

export interface TextStyle {
  color: Color | null;
  size: number | null;
  bold: boolean;
  italic: boolean;
  underline: boolean;
}

export interface StyledText extends TextStyle {
  text: string;
}

const PLAIN: TextStyle = { color: null, size: null, bold: false, italic: false, underline: false };
const TAG = /<(\/?)(color|c|size|b|i|u|br)\s*(?:=\s*["']?([^>"'/]*)["']?)?\s*\/?>/gi;
const ENTITIES: Record<string, string> = { '&lt;': '<', '&gt;': '>', '&amp;': '&', '&quot;': '"' };

function styleFor(tag: string, value: string, outer: TextStyle): TextStyle {
  switch (tag) {
    case 'color':
    case 'c':
      return { ...outer, color: Color.fromHex(value) };
    case 'size':
      return { ...outer, size: Number(value) || outer.size };
    case 'b':
      return { ...outer, bold: true };
    case 'i':
      return { ...outer, italic: true };
    default:
      return { ...outer, underline: true };
  }
}

/** Reads `<color=#rrggbb>..</color>` (or `</c>`), `<size=30>`, `<b>`, `<i>`, `<u>` and `<br/>`. Anything else is text. */
export function parseMarkup(source: string): StyledText[] {
  const found: StyledText[] = [];
  const styles: TextStyle[] = [PLAIN];
  const addText = (raw: string): void => {
    const text = raw.replace(/&(lt|gt|amp|quot);/g, entity => ENTITIES[entity]);
    if (text) found.push({ ...styles.at(-1)!, text });
  };
  let end = 0;
  for (const match of source.matchAll(TAG)) {
    addText(source.slice(end, match.index));
    end = match.index + match[0].length;
    const [, closing, name, value = ''] = match;
    const tag = name.toLowerCase();
    if (tag === 'br') addText('\n');
    else if (!closing) styles.push(styleFor(tag, value.trim(), styles.at(-1)!));
    else if (styles.length > 1) styles.pop();
  }
  addText(source.slice(end));
  return found;
}
