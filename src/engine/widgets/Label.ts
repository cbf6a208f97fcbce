import type { BitmapFont } from '../assets/BitmapFont';
import { AssetSlot } from '../core/assetSource';
import { cssFont, measureMiddle, measureWidth } from '../text/fonts';
import type { TextEffects, TextPicture, TextRun } from '../text/TextPicture';
import { wrapLine } from '../text/wrap';
import { ALIGN_SHARE, TextComponent } from './TextComponent';

export type VerticalAlign = 'top' | 'center' | 'bottom';
/** 'none': the node takes the text's size; 'clamp': cut off; 'shrink': smaller letters; 'resizeHeight': wraps at the node's width. */
export type Overflow = 'none' | 'clamp' | 'shrink' | 'resizeHeight';

const MIN_SHRUNK_SIZE = 6;

/** A letter of a bitmap font in its place, from the text's upper left corner, y downwards. */
export interface PlacedGlyph {
  letter: string;
  x: number;
  y: number;
}

interface Line {
  text: string;
  width: number;
}

/** A text in one style, coloured by its node. With a bitmap font each letter is a picture. */
export class Label extends TextComponent {
  private readonly slot = new AssetSlot<BitmapFont>('bitmap-font', font => this.useFont(font));
  private bitmap: BitmapFont | null = null;
  private glyphs: PlacedGlyph[] = [];

  private _verticalAlign: VerticalAlign = 'center';
  private _overflow: Overflow = 'none';
  private _enableWrap = true;
  private _bold = false;
  private _italic = false;
  private _underline = false;
  private _strike = false;
  private _effects: TextEffects = { spacingX: 0 };

  /** File name of a bitmap font, or '' for `fontFamily`. */
  get font(): string {
    return this.slot.file;
  }
  set font(file: string) {
    this.slot.load(file);
  }
  override get files(): readonly string[] {
    return this.font ? [this.font] : [];
  }
  get verticalAlign(): VerticalAlign {
    return this._verticalAlign;
  }
  set verticalAlign(value: VerticalAlign) {
    this._verticalAlign = value;
    this.relayout();
  }
  get overflow(): Overflow {
    return this._overflow;
  }
  set overflow(value: Overflow) {
    this._overflow = value;
    this.relayout();
  }
  /** Counts for 'clamp' and 'shrink'; 'resizeHeight' always wraps, 'none' never. */
  get enableWrap(): boolean {
    return this._enableWrap;
  }
  set enableWrap(value: boolean) {
    this._enableWrap = value;
    this.relayout();
  }
  get bold(): boolean {
    return this._bold;
  }
  set bold(value: boolean) {
    this._bold = value;
    this.relayout();
  }
  get italic(): boolean {
    return this._italic;
  }
  set italic(value: boolean) {
    this._italic = value;
    this.relayout();
  }
  get underline(): boolean {
    return this._underline;
  }
  set underline(value: boolean) {
    this._underline = value;
    this.relayout();
  }
  get strike(): boolean {
    return this._strike;
  }
  set strike(value: boolean) {
    this._strike = value;
    this.relayout();
  }
  get outline(): TextEffects['outline'] {
    return this._effects.outline;
  }
  set outline(value: TextEffects['outline']) {
    this.setEffect({ outline: value });
  }
  get shadow(): TextEffects['shadow'] {
    return this._effects.shadow;
  }
  set shadow(value: TextEffects['shadow']) {
    this.setEffect({ shadow: value });
  }
  get gradient(): TextEffects['gradient'] {
    return this._effects.gradient;
  }
  set gradient(value: TextEffects['gradient']) {
    this.setEffect({ gradient: value });
  }
  get spacingX(): number {
    return this._effects.spacingX;
  }
  set spacingX(value: number) {
    this.setEffect({ spacingX: value });
  }

  override get draws(): string {
    return this.slot.file ? 'glyphs' : 'text';
  }

  /** The bitmap font in use, and its letters in their places. */
  get bitmapFont(): BitmapFont | null {
    return this.bitmap;
  }
  get placedGlyphs(): readonly PlacedGlyph[] {
    this.getPicture();
    return this.glyphs;
  }
  /** Scale of the bitmap font's letters. */
  glyphScale = 1;

  override dispose(): void {
    super.dispose();
    this.slot.close();
  }

  /** A bitmap font has its own size. */
  protected override get defaultFontSize(): number {
    return this.bitmap?.size || super.defaultFontSize;
  }

  protected get sizesNode(): { width: boolean; height: boolean } {
    return { width: this._overflow === 'none', height: this._overflow === 'none' || this._overflow === 'resizeHeight' };
  }

  protected layout(): TextPicture {
    return this._overflow === 'shrink' ? this.shrunk() : this.arrange(this.fontSize);
  }

  private setEffect(effect: Partial<TextEffects>): void {
    this._effects = { ...this._effects, ...effect };
    this.relayout();
  }

  private useFont(font: BitmapFont | null): void {
    this.bitmap = font;
    this.relayout();
  }

  /** The largest size at which everything fits into the node. */
  private shrunk(): TextPicture {
    const fits = (size: number): boolean => {
      const lines = this.linesAt(size);
      const height = lines.length * this.lineHeightAt(size);
      return height <= this.node.height + size * 0.35 && lines.every(line => line.width <= this.node.width + 0.01);
    };
    let high = Math.floor(this.fontSize);
    if (fits(this.fontSize)) return this.arrange(this.fontSize);
    let low = MIN_SHRUNK_SIZE;
    while (low < high) {
      const middle = Math.ceil((low + high) / 2);
      if (fits(middle)) low = middle;
      else high = middle - 1;
    }
    return this.arrange(low);
  }

  private lineHeightAt(size: number): number {
    return (this.lineHeight * size) / this.fontSize;
  }

  private cssFontAt(size: number): string {
    return cssFont(this.fontFamily, size, this._bold, this._italic);
  }

  private linesAt(size: number): Line[] {
    const widthOf = (text: string): number => this.widthAt(text, size);
    const wraps = this._overflow === 'resizeHeight' || (this._overflow !== 'none' && this._enableWrap);
    const paragraphs = this.spelled.split('\n');
    const texts = wraps ? paragraphs.flatMap(p => wrapLine(p, this.node.width, widthOf)) : paragraphs;
    return texts.map(text => ({ text, width: widthOf(text) }));
  }

  private widthAt(text: string, size: number): number {
    const spacing = this.spacingX * Math.max(0, [...text].length - 1);
    if (!this.slot.file) return measureWidth(text, this.cssFontAt(size)) + spacing;
    let width = 0;
    this.eachGlyph(text, size, (_letter, _x, end) => (width = end));
    return width;
  }

  /** Walks a line of the bitmap font; letters that it lacks are left out. */
  private eachGlyph(text: string, size: number, visit: (letter: string, x: number, end: number) => void): void {
    const font = this.bitmap;
    if (!font) return;
    const scale = size / (font.size || size);
    let pen = 0;
    let before = '';
    for (const letter of text) {
      const glyph = font.glyphs.get(letter);
      if (!glyph) continue;
      if (before) pen += font.kerning(before, letter) * scale + this.spacingX;
      visit(letter, pen, pen + glyph.advance * scale);
      pen += glyph.advance * scale;
      before = letter;
    }
  }

  private arrange(size: number): TextPicture {
    const lines = this.linesAt(size);
    const lineHeight = this.lineHeightAt(size);
    const textWidth = Math.max(0, ...lines.map(line => line.width));
    const textHeight = lines.length * lineHeight;
    const { sizesNode } = this;
    const width = sizesNode.width ? textWidth : this.node.width;
    const height = sizesNode.height ? textHeight : this.node.height;
    const left = (line: Line): number => (width - line.width) * ALIGN_SHARE[this.horizontalAlign];
    const top = (height - textHeight) * ALIGN_SHARE[this._verticalAlign];
    const runs = this.slot.file ? [] : this.runsOf(lines, size, lineHeight, left, top);
    if (this.slot.file) this.placeGlyphs(lines, size, lineHeight, left, top);
    return { ...this._effects, width, height, runs, clip: this._overflow === 'clamp' };
  }

  private runsOf(lines: Line[], size: number, lineHeight: number, left: (line: Line) => number, top: number): TextRun[] {
    const font = this.cssFontAt(size);
    const middle = measureMiddle(font);
    const { underline, strike } = this;
    const runs = lines.map((line, i) => ({
      text: line.text,
      x: left(line),
      baseline: top + (i + 0.5) * lineHeight + middle,
      width: line.width,
      font,
      fontSize: size,
      color: null,
      underline,
      strike,
    }));
    return runs.filter(run => run.text);
  }

  private placeGlyphs(lines: Line[], size: number, lineHeight: number, left: (line: Line) => number, top: number): void {
    const font = this.bitmap;
    this.glyphs = [];
    this.glyphScale = size / (font?.size || size);
    lines.forEach((line, i) => {
      const x = left(line);
      // The font's own line box sits in the middle of the label's.
      const y = top + i * lineHeight + (lineHeight - (font?.lineHeight ?? 0) * this.glyphScale) / 2;
      this.eachGlyph(line.text, size, (letter, pen) => this.glyphs.push({ letter, x: x + pen, y }));
    });
  }
}
