import type { HostTextInput, TextInputSession } from '../../host';
import { Component } from '../core/Component';
import { director } from '../core/director';
import { guarded } from '../core/guard';
import { Color, type ColorLike, type Rect } from '../core/math';
import { Node } from '../core/Node';
import { Label } from './Label';
import type { HorizontalAlign } from './TextComponent';

/** The device's text field; the app installs it. */
export const textInput: { current: HostTextInput | null } = { current: null };

/** Beside the text, in design units. */
const MARGIN = 16;

/**
 * A line of text, or several, that the player edits in the device's own field, laid over the box meanwhile. Emits on its node, each with
 * the box: 'editing-did-began', 'text-changed', 'editing-return', 'editing-did-ended'.
 */
export class EditBox extends Component {
  inputType: 'text' | 'password' | 'number' = 'text';
  /** 0 or less: no limit. */
  maxLength = 20;
  multiline = false;
  private text = '';
  private _placeholder = '';
  private _fontSize = 26;
  private _textColor = new Color(60, 60, 60);
  private _placeholderColor = new Color(110, 110, 110);
  private _horizontalAlign: HorizontalAlign = 'left';
  private session: TextInputSession | null = null;

  get string(): string {
    return this.text;
  }
  /** Cut to `maxLength`. Nobody is told. */
  set string(value: string) {
    this.text = this.limited(String(value ?? ''));
    this.session?.setValue(this.text);
    this.show();
  }
  get placeholder(): string {
    return this._placeholder;
  }
  set placeholder(value: string) {
    this._placeholder = value;
    this.show();
  }
  get fontSize(): number {
    return this._fontSize;
  }
  set fontSize(value: number) {
    this._fontSize = value;
    this.show();
  }
  get textColor(): Color {
    return this._textColor;
  }
  set textColor(value: ColorLike) {
    this._textColor = Color.from(value);
    this.show();
  }
  get placeholderColor(): Color {
    return this._placeholderColor;
  }
  set placeholderColor(value: ColorLike) {
    this._placeholderColor = Color.from(value);
    this.show();
  }
  get horizontalAlign(): HorizontalAlign {
    return this._horizontalAlign;
  }
  set horizontalAlign(value: HorizontalAlign) {
    this._horizontalAlign = value;
    this.show();
  }

  override onEnable(): void {
    this.node.on('click', this.focus, this);
    this.node.on('size-changed', this.show, this);
    director.view.onResize(this.follow, this);
    this.show();
  }

  override onDisable(): void {
    this.node.off('click', this.focus, this);
    this.node.off('size-changed', this.show, this);
    director.view.offResize(this.follow, this);
    this.blur();
  }

  focus(): void {
    if (this.session || !this.enabledInHierarchy || !textInput.current) return;
    const { inputType: type, maxLength, multiline, placeholder, text: value, horizontalAlign: align } = this;
    const options = { value, maxLength: maxLength > 0 ? maxLength : -1, type, multiline, placeholder, align };
    const style = { rect: this.frameRect(), fontSize: this.frameFontSize(), color: this._textColor.toHex() };
    this.node.emit('editing-did-began', this);
    // A session belongs to this opening: a late answer of an older one is ignored.
    const opened: { session: TextInputSession | null; ended: boolean } = { session: null, ended: false };
    guarded(
      () => 'EditBox: text field',
      () => {
        opened.session = textInput.current!.open(
          { ...options, ...style },
          {
            onChange: text => !opened.ended && this.typed(text),
            onReturn: text => {
              this.typed(text);
              this.node.emit('editing-return', this);
            },
            onTab: () => this.next.focus(),
            onEnd: text => {
              if (opened.ended) return;
              opened.ended = true;
              if (this.session === opened.session) this.session = null;
              this.typed(text);
              this.show();
              this.node.emit('editing-did-ended', this);
            },
          },
        );
      },
    );
    if (!opened.ended) this.session = opened.session;
    this.show();
  }

  blur(): void {
    this.session?.close();
  }

  /** The next box on the screen that can be filled in; after the last one the first. */
  private get next(): EditBox {
    const boxes = director.canvas.getComponentsInChildren<EditBox>(EditBox).filter(box => box.enabledInHierarchy);
    return boxes[(boxes.indexOf(this) + 1) % boxes.length];
  }

  private limited(text: string): string {
    const letters = [...text];
    return this.maxLength > 0 && letters.length > this.maxLength ? letters.slice(0, this.maxLength).join('') : text;
  }

  private typed(value: string): void {
    const text = this.limited(value);
    if (text === this.text) return;
    this.text = text;
    this.show();
    this.node.emit('text-changed', this);
  }

  private follow(): void {
    this.session?.move(this.frameRect(), this.frameFontSize());
  }

  private frameFontSize(): number {
    return this._fontSize * director.view.scale;
  }

  /** The text's place in frame pixels, y downwards. */
  private frameRect(): Rect {
    const box = this.node.getBoundingBoxToWorld();
    return director.view.boxToFrame({ ...box, x: box.x + MARGIN, width: box.width - 2 * MARGIN });
  }

  private show(): void {
    if (!this.node?.isValid) return;
    const shown = this.inputType === 'password' ? '●'.repeat([...this.text].length) : this.text;
    this.showLabel('TEXT_LABEL', shown, this._textColor, this.session === null);
    this.showLabel('PLACEHOLDER_LABEL', this._placeholder, this._placeholderColor, this.session === null && !this.text);
  }

  /** The labels are child nodes, made when the prefab has none of that name. */
  private showLabel(name: string, text: string, color: Color, visible: boolean): void {
    let child = this.node.getChildByName(name);
    if (!child) {
      child = new Node(name);
      child.addComponent(Label, { overflow: 'clamp' });
      this.node.addChild(child);
    }
    const box = this.node.getLocalRect();
    child.setContentSize(Math.max(0, box.width - 2 * MARGIN), box.height);
    child.setPosition(box.x + box.width / 2, box.y + box.height / 2);
    child.color = color;
    child.active = visible;
    const fit = { overflow: this.multiline ? 'shrink' : 'clamp', enableWrap: this.multiline };
    const look = { ...fit, string: text, fontSize: this._fontSize, horizontalAlign: this._horizontalAlign };
    Object.assign(child.getComponent(Label) ?? {}, look);
  }
}
