/** Measures a line in a CSS font; the renderer installs one that has a canvas, tests their own. What it can't tell is estimated. */
export interface TextMeasurer {
  width(text: string, font: string): number | undefined;
  /** How far the middle of a Chinese character lies above the baseline. */
  middle(font: string): number | undefined;
}

const measurer: { current: TextMeasurer | null } = { current: null };
const families = new Map<string, string>([
  ['sans', '"PingFang SC", "Noto Sans SC", "Noto Sans CJK SC", "Microsoft YaHei", "Hiragino Sans GB", "Droid Sans Fallback", sans-serif'],
  ['serif', '"Noto Serif SC", "Songti SC", "Noto Serif CJK SC", SimSun, serif'],
]);
const widths = new Map<string, number>();
/** Of fonts in the measured size. */
const middles = new Map<string, number>();
/** Enough for a few windows; then it starts anew. */
const MAX_REMEMBERED = 5000;

export function setTextMeasurer(value: TextMeasurer): void {
  measurer.current = value;
  fontsChanged();
}

/** Names a family for labels, such as 'title'. What it lacks is taken from the system's font. */
export function defineFontFamily(name: string, cssFamilies: string): void {
  families.set(name, cssFamilies);
  fontsChanged();
}

/** Counts the changes; a text laid out under an older number is out of date. */
export const fontVersion = { current: 0, onChange: (): void => {} };

/** To be called when a font file has arrived: all texts are measured and drawn again. */
function fontsChanged(): void {
  widths.clear();
  middles.clear();
  fontVersion.current++;
  fontVersion.onChange();
}

const cssFamily = (name: string): string => {
  const system = families.get('sans')!;
  if (name === 'sans') return system;
  return `${families.get(name) ?? `"${name}"`}, ${system}`;
};

export const cssFont = (family: string, size: number, bold: boolean, italic = false): string =>
  `${italic ? 'italic ' : ''}${bold ? 'bold ' : ''}${size}px ${cssFamily(family)}`;

export function measureWidth(text: string, font: string): number {
  if (!text) return 0;
  const key = `${font}|${text}`;
  let width = widths.get(key);
  if (width === undefined) {
    width = measurer.current?.width(text, font);
    if (width === undefined) return estimateWidth(text, font);
    if (widths.size >= MAX_REMEMBERED) widths.clear();
    widths.set(key, width);
  }
  return width;
}

const sizeOf = (font: string): number => Number(/([\d.]+)px/.exec(font)?.[1] ?? 0);

/** Outlines are measured in this size alone: with each new one the browser holds up a frame. */
const MEASURED_SIZE = 100;

export function measureMiddle(font: string): number {
  const measured = font.replace(/[\d.]+px/, `${MEASURED_SIZE}px`);
  let middle = middles.get(measured);
  if (middle === undefined) middles.set(measured, (middle = measurer.current?.middle(measured) ?? MEASURED_SIZE * 0.38));
  return (middle * sizeOf(font)) / MEASURED_SIZE;
}

/** Without a measurer: Chinese characters are square, others half as wide. */
function estimateWidth(text: string, font: string): number {
  let squares = 0;
  for (const letter of text) squares += letter.codePointAt(0)! > 0x2e7f ? 1 : 0.5;
  return squares * sizeOf(font);
}
