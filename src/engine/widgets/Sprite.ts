import type { SpriteFrame } from '../assets/SpriteFrame';
import { AssetSlot } from '../core/assetSource';
import { clamp } from '../core/math';
import { RenderComponent } from './RenderComponent';

export type SpriteType = 'simple' | 'sliced' | 'tiled' | 'filled';
export type FillType = 'horizontal' | 'vertical' | 'radial';

/** Shows a picture, tinted with the node's colour. */
export class Sprite extends RenderComponent {
  private frame: SpriteFrame | null = null;
  private readonly slot = new AssetSlot<SpriteFrame>('sprite-frame', frame => this.show(frame));
  private _sizeMode: 'raw' | 'custom' = 'raw';
  private _type: SpriteType = 'simple';
  private _fillType: FillType = 'horizontal';
  private _fillStart = 0;
  private _fillRange = 1;
  private _grey = false;
  private _round = false;

  get draws(): string {
    return 'sprite';
  }

  get spriteFrame(): SpriteFrame | null {
    return this.frame;
  }
  /** Held while it is shown; one whose texture is gone counts as none. */
  set spriteFrame(frame: SpriteFrame | null) {
    this.slot.release();
    this.show(frame);
  }

  /** The picture's file name. The sprite keeps it loaded; the old picture stays until the new one is there. */
  get file(): string {
    return this.slot.file;
  }
  set file(name: string) {
    this.setFile(name);
  }
  override get files(): readonly string[] {
    return this.file ? [this.file] : [];
  }
  /** `done` runs when the request is over, whatever came of it. Without `keep` a file that this loads goes with its last user. */
  setFile(name: string, done?: () => void, keep = true): void {
    this.slot.load(name, done, keep);
  }

  /** A picture that is still on its way doesn't show any more. */
  cancelFile(): void {
    this.slot.cancel();
  }

  /** 'raw': the node takes the picture's size; 'custom': it keeps its own. */
  get sizeMode(): 'raw' | 'custom' {
    return this._sizeMode;
  }
  set sizeMode(value: 'raw' | 'custom') {
    this._sizeMode = value;
    this.sizeLater();
  }

  get type(): SpriteType {
    return this._type;
  }
  set type(value: SpriteType) {
    this._type = value;
    this.redraw();
  }

  /** Of a 'filled' sprite: from the left, from the bottom, or counter-clockwise from the right around the middle. */
  get fillType(): FillType {
    return this._fillType;
  }
  set fillType(value: FillType) {
    this._fillType = value;
    this.redraw();
  }
  /** Where the filled part begins, as a share of the whole. */
  get fillStart(): number {
    return this._fillStart;
  }
  set fillStart(value: number) {
    this._fillStart = value;
    this.redraw();
  }
  /** The share that shows; a negative one fills the other way. */
  get fillRange(): number {
    return this._fillRange;
  }
  set fillRange(value: number) {
    this._fillRange = clamp(value, -1, 1);
    this.redraw();
  }

  get grey(): boolean {
    return this._grey;
  }
  set grey(value: boolean) {
    this._grey = value;
    this.redraw();
  }

  /** Shows the picture's inscribed circle only; costs no mask. */
  get round(): boolean {
    return this._round;
  }
  set round(value: boolean) {
    this._round = value;
    this.redraw();
  }

  override dispose(): void {
    super.dispose();
    this.slot.close();
    this.frame?.decRef();
    this.frame = null;
  }

  private show(next: SpriteFrame | null): void {
    const frame = next?.isValid && this.isValid ? next.addRef() : null;
    this.frame?.decRef();
    this.frame = frame;
    this.sizeLater();
    this.redraw();
    this.node.emit('frame-changed', this);
  }

  protected override sizeNode(): void {
    if (this._sizeMode === 'raw' && this.frame) this.node.setContentSize(this.frame.width, this.frame.height);
  }
}
