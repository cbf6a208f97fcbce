import { director } from '../core/director';
import { fontVersion } from '../text/fonts';
import type { TextPicture } from '../text/TextPicture';
import { RenderComponent } from './RenderComponent';

export type HorizontalAlign = 'left' | 'center' | 'right';
/** Which share of the free room lies before the text. */
export const ALIGN_SHARE = { left: 0, top: 0, center: 0.5, right: 1, bottom: 1 };
const DEFAULT_SIZE = 26;
const LINE_TO_FONT = 1.3;

/** Shared by what shows text: the layout is worked out once, when somebody asks for the size or the picture. */
export abstract class TextComponent extends RenderComponent {
  /** How every text is written on the screen; the program sets it before the first one shows. */
  static spell = (text: string): string => text;

  private picture: TextPicture | null = null;
  private laidOutWith = 0;
  private fitting = false;

  private _string = '';
  private _fontSize = 0;
  private _lineHeight = 0;
  private _fontFamily = 'sans';
  protected _horizontalAlign: HorizontalAlign = 'center';

  get string(): string {
    return this._string;
  }
  set string(value: string | number) {
    const text = String(value ?? '');
    if (text === this._string) return;
    this._string = text;
    this.relayout();
  }
  /** The text as it is drawn. */
  protected get spelled(): string {
    return TextComponent.spell(this._string);
  }
  get fontSize(): number {
    return this._fontSize || this.defaultFontSize;
  }
  set fontSize(value: number) {
    this._fontSize = value;
    this.relayout();
  }
  get lineHeight(): number {
    return this._lineHeight || Math.round(this.fontSize * LINE_TO_FONT);
  }
  set lineHeight(value: number) {
    this._lineHeight = value;
    this.relayout();
  }
  get fontFamily(): string {
    return this._fontFamily;
  }
  set fontFamily(value: string) {
    this._fontFamily = value;
    this.relayout();
  }
  get horizontalAlign(): HorizontalAlign {
    return this._horizontalAlign;
  }
  set horizontalAlign(value: HorizontalAlign) {
    this._horizontalAlign = value;
    this.relayout();
  }

  get draws(): string {
    return 'text';
  }

  getPicture(): TextPicture {
    if (this.laidOutWith !== fontVersion.current) this.relayout();
    this.settle();
    this.picture ??= this.layout();
    return this.picture;
  }

  /** Works the node's size out now; reading it does so too. */
  updateLayout(): void {
    this.settle();
  }

  override dispose(): void {
    super.dispose();
    this.node.off('size-changed', this.onSizeChanged, this);
  }

  /** What decides the looks has changed. */
  relayout(): void {
    this.picture = null;
    this.laidOutWith = fontVersion.current;
    if (!this.node || !this.isValid) return;
    this.node.on('size-changed', this.onSizeChanged, this);
    this.sizeLater();
    this.redraw();
  }

  /** Holds while no size is set. */
  protected get defaultFontSize(): number {
    return DEFAULT_SIZE;
  }

  protected abstract layout(): TextPicture;
  /** Which sides of the node take their size from the text. */
  protected abstract get sizesNode(): { width: boolean; height: boolean };

  private onSizeChanged(): void {
    if (this.fitting) return;
    this.picture = null;
    // A height that follows the text follows the new width too.
    if (this.sizesNode.height && !this.sizesNode.width) this.relayout();
  }

  protected override sizeNode(): void {
    const { node } = this;
    const { width, height } = this.sizesNode;
    if (!width && !height) return;
    this.picture = this.layout();
    this.fitting = true;
    node.setContentSize(width ? this.picture.width : node.width, height ? this.picture.height : node.height);
    this.fitting = false;
  }
}

fontVersion.onChange = () => {
  for (const text of director.root.getComponentsInChildren(TextComponent)) text.relayout();
};
