import type {
  Animation,
  AnimationState,
  Attachment,
  EventData,
  Skeleton as RuntimeSkeleton,
  Slot,
  TrackEntry,
} from '@esotericsoftware/spine-core';
import type { SpriteFrame } from '../assets/SpriteFrame';
import type { Texture } from '../assets/Texture';
import { AssetSlot } from '../core/assetSource';
import { RenderComponent } from '../widgets/RenderComponent';
import type { SkeletonAsset } from './SkeletonAsset';
import type { PictureSize } from './slotPicture';

export type { Slot, TrackEntry, Attachment, EventData };

/** One listener a kind, as the animations of one player have one owner. */
export interface SkeletonListeners {
  start?: (entry: TrackEntry) => void;
  interrupt?: (entry: TrackEntry) => void;
  complete?: (entry: TrackEntry) => void;
  /** The data of the event that the animation fired; read its `name`. */
  event?: (data: EventData) => void;
}

/** Where a slot's picture is, in the node's space: for nodes that are to follow it. */
export interface SlotPlace {
  x: number;
  y: number;
  scaleX: number;
  scaleY: number;
  angle: number;
  opacity: number;
}

interface Replacement {
  /** What the animations put into the slot; where it stands, the replacement is shown. */
  original: Attachment | null;
  shown: Attachment;
  frame: SpriteFrame;
}

/** Plays a skeleton's animations on its node. The skeleton's origin lies at the node's anchor; the node's size doesn't matter. */
export class Skeleton extends RenderComponent {
  static override executionOrder = -900;

  /** Played when data is set; empty for none. */
  defaultAnimation = '';
  defaultSkin = '';
  loop = true;
  timeScale = 1;
  paused = false;
  /** Pictures know themselves how their colours are stored; kept for those who ask. */
  premultipliedAlpha = false;
  readonly listeners: SkeletonListeners = {};

  /** The running skeleton; null without data. */
  skeleton: RuntimeSkeleton | null = null;
  state: AnimationState | null = null;
  private asset: SkeletonAsset | null = null;
  private readonly slot = new AssetSlot<SkeletonAsset>('skeleton', asset => this.show(asset));
  private readonly replaced = new Map<Slot, Replacement>();

  get draws(): string {
    return 'skeleton';
  }

  get skeletonData(): SkeletonAsset | null {
    return this.asset;
  }

  /** Held while it is shown. Data that was released is taken as none. */
  set skeletonData(asset: SkeletonAsset | null) {
    this.slot.release();
    this.show(asset);
  }

  /** Loads the data by file name; a result that another request has overtaken is dropped. */
  get file(): string {
    return this.slot.file;
  }
  set file(name: string) {
    this.slot.load(name);
  }
  override get files(): readonly string[] {
    return this.file ? [this.file] : [];
  }

  /** Name of what plays on track 0. */
  get animation(): string {
    return this.state?.getTrack(0)?.animation?.name ?? '';
  }

  get animations(): string[] {
    return this.asset?.data.animations.map(({ name }) => name) ?? [];
  }

  findAnimation(name: string): Animation | null {
    return this.asset?.data.findAnimation(name) ?? null;
  }

  /** Null when the skeleton has no such animation. */
  setAnimation(track: number, name: string, loop = false): TrackEntry | null {
    const animation = this.known(name);
    return animation && this.state!.setAnimation(track, animation, loop);
  }

  /** Plays after what the track holds now; a delay of 0 means right at its end. */
  addAnimation(track: number, name: string, loop = false, delay = 0): TrackEntry | null {
    const animation = this.known(name);
    return animation && this.state!.addAnimation(track, animation, loop, delay);
  }

  clearTracks(): void {
    this.state?.clearTracks();
  }

  clearTrack(track: number): void {
    this.state?.clearTrack(track);
  }

  setMix(from: string, to: string, seconds: number): void {
    if (this.known(from) && this.known(to)) this.state!.data.setMix(from, to, seconds);
  }

  setToSetupPose(): void {
    this.skeleton?.setupPose();
    this.showReplacements();
  }

  /** False when there is no such skin; the old one stays then. */
  setSkin(name: string): boolean {
    const skin = this.asset?.data.findSkin(name) ?? null;
    if (!skin || !this.skeleton) {
      console.warn(`${this.asset?.name ?? 'A skeleton without data'} has no skin "${name}"`);
      return false;
    }
    this.skeleton.setSkin(skin);
    this.skeleton.setupPoseSlots();
    return true;
  }

  findSlot(name: string): Slot | null {
    return this.skeleton?.findSlot(name) ?? null;
  }

  /** What the skeleton keeps under that name for the slot. */
  getAttachment(slotName: string, name: string): Attachment | null {
    return this.findSlot(slotName) && this.skeleton!.getAttachment(slotName, name);
  }

  /** An attachment of this skeleton by name, any other one, or null to show nothing. Animations that key the slot win. */
  setAttachment(slotName: string, attachment: Attachment | string | null): void {
    const slot = this.findSlot(slotName);
    if (!slot) return;
    const next = typeof attachment === 'string' ? this.getAttachment(slotName, attachment) : attachment;
    this.restore(slot);
    slot.pose.setAttachment(next);
  }

  /**
   * Shows a picture in place of what the slot holds, in this instance only, until the slot is set otherwise or the data
   * changes. Without a size it takes the old attachment's, or the picture's own in an empty slot. False without such a slot.
   */
  setSlotPicture(slotName: string, picture: SpriteFrame | Texture, size: PictureSize | null = null): boolean {
    const slot = this.findSlot(slotName);
    const frame = 'frame' in picture ? picture.frame : picture;
    if (!slot || !frame.isValid) return false;
    frame.addRef();
    const before = this.replaced.get(slot);
    const original = before ? before.original : slot.pose.attachment;
    before?.frame.decRef();
    const shown = this.asset!.withPicture(original, frame, size);
    this.replaced.set(slot, { original, shown, frame });
    slot.pose.setAttachment(shown);
    return true;
  }

  slotPlace(slotName: string): SlotPlace | null {
    const slot = this.findSlot(slotName);
    if (!slot) return null;
    const { a, b, c, d, worldX, worldY } = slot.bone.appliedPose;
    const { attachment } = slot.pose;
    // only pictures have a place of their own
    const { x = 0, y = 0 } = (attachment ?? {}) as { x?: number; y?: number };
    return {
      x: worldX + x * a + y * b,
      y: worldY + x * c + y * d,
      scaleX: Math.hypot(a, c),
      scaleY: Math.hypot(b, d),
      angle: (Math.atan2(c, a) * 180) / Math.PI,
      opacity: Math.round(slot.appliedPose.color.a * 255),
    };
  }

  override update(dt: number): void {
    if (!this.paused) this.advance(dt * this.timeScale);
  }

  override dispose(): void {
    this.slot.close();
    this.letGo();
  }

  private show(asset: SkeletonAsset | null): void {
    const next = asset?.isValid && this.isValid ? asset.addRef() : null;
    this.letGo();
    this.asset = next;
    if (next) {
      const { skeleton, state } = next.newInstance();
      this.skeleton = skeleton;
      this.state = state;
      state.addListener({
        start: entry => this.listeners.start?.(entry),
        interrupt: entry => this.listeners.interrupt?.(entry),
        complete: entry => this.listeners.complete?.(entry),
        event: (_, event) => this.listeners.event?.(event.data),
      });
      if (this.defaultSkin) this.setSkin(this.defaultSkin);
      skeleton.setupPose();
      if (this.defaultAnimation) this.setAnimation(0, this.defaultAnimation, this.loop);
      this.advance(0);
    }
    this.redraw();
  }

  private advance(seconds: number): void {
    const { skeleton, state } = this;
    if (!skeleton || !state) return;
    state.update(seconds);
    state.apply(skeleton);
    // A listener may have taken the data away or set another.
    if (this.skeleton !== skeleton) return;
    this.showReplacements();
    this.asset!.move(skeleton, seconds);
    this.redraw();
  }

  private showReplacements(): void {
    for (const [slot, { original, shown }] of this.replaced) if (slot.pose.attachment === original) slot.pose.setAttachment(shown);
  }

  private restore(slot: Slot): void {
    this.replaced.get(slot)?.frame.decRef();
    this.replaced.delete(slot);
  }

  private known(name: string): Animation | null {
    const animation = this.findAnimation(name);
    if (!animation) console.warn(`${this.asset?.name ?? 'A skeleton without data'} has no animation "${name}"`);
    return animation;
  }

  private letGo(): void {
    for (const slot of [...this.replaced.keys()]) this.restore(slot);
    this.state?.clearListeners();
    this.skeleton = null;
    this.state = null;
    this.asset?.decRef();
    this.asset = null;
  }
}
