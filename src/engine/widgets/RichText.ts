import { cssFont, measureMiddle, measureWidth } from '../text/fonts';
import { parseMarkup, type StyledText } from '../text/markup';
import type { TextPicture, TextRun } from '../text/TextPicture';
import { breakable } from '../text/wrap';
import { ALIGN_SHARE, type HorizontalAlign, TextComponent } from './TextComponent';

interface Piece extends StyledText {
  font: string;
  fontSize: number;
  width: number;
}

/** A text in several styles, written with tags: `<color=#ff0000>5</color>`, `<b>`, `<size=30>`, `<br/>`. */
export class RichText extends TextComponent {
  private _maxWidth = 0;
  protected override _horizontalAlign: HorizontalAlign = 'left';

  /** Lines wrap here; 0: only at line breaks. */
  get maxWidth(): number {
    return this._maxWidth;
  }
  set maxWidth(value: number) {
    this._maxWidth = value;
    this.relayout();
  }

  protected get sizesNode(): { width: boolean; height: boolean } {
    return { width: true, height: true };
  }

  protected layout(): TextPicture {
    const lines = this.breakLines();
    const widths = lines.map(line => line.reduce((sum, piece) => sum + piece.width, 0));
    const width = this._maxWidth || Math.max(0, ...widths);
    const runs = lines.flatMap((line, i) => {
      const x = (width - widths[i]) * ALIGN_SHARE[this.horizontalAlign];
      return this.runsOf(line, x, (i + 0.5) * this.lineHeight);
    });
    return { width, height: lines.length * this.lineHeight, runs, clip: false, spacingX: 0 };
  }

  private breakLines(): Piece[][] {
    const lines: Piece[][] = [[]];
    let filled = 0;
    const newLine = (): void => {
      lines.push([]);
      filled = 0;
    };
    for (const part of parseMarkup(this.spelled)) {
      part.text.split('\n').forEach((text, i) => {
        if (i > 0) newLine();
        for (const piece of this.cut(part, text, this._maxWidth - filled)) {
          if (this._maxWidth && filled > 0 && filled + piece.width > this._maxWidth) newLine();
          lines.at(-1)!.push(piece);
          filled += piece.width;
        }
      });
    }
    return lines;
  }

  /** The whole, where the line has room for it; else pieces that a line can hold: words, or single letters of words too long for one. */
  private cut(style: StyledText, text: string, room: number): Piece[] {
    const fontSize = style.size ?? this.fontSize;
    const font = cssFont(this.fontFamily, fontSize, style.bold, style.italic);
    const piece = (t: string): Piece => ({ ...style, text: t, font, fontSize, width: measureWidth(t, font) });
    if (!text) return [];
    const all = piece(text);
    if (!this._maxWidth || all.width <= room) return [all];
    return breakable(text).flatMap(t => {
      const whole = piece(t);
      return whole.width > this._maxWidth ? [...t].map(piece) : [whole];
    });
  }

  /** One run for neighbours of one style, so that letters keep their spacing. */
  private runsOf(line: Piece[], left: number, middle: number): TextRun[] {
    const runs: TextRun[] = [];
    const tallest = line.reduce((a, b) => (b.fontSize > a.fontSize ? b : a), line[0]);
    const baseline = tallest ? middle + measureMiddle(tallest.font) : 0;
    let x = left;
    for (const { text, width, font, fontSize, color, underline } of line) {
      const last = runs.at(-1);
      if (last && last.font === font && last.color === color && last.underline === underline) {
        last.text += text;
        last.width += width;
      } else {
        runs.push({ text, x, baseline, width, font, fontSize, color, underline });
      }
      x += width;
    }
    return runs;
  }
}
