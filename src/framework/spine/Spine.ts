import {
  Component,
  Skeleton,
  type Attachment,
  type SkeletonAsset,
  type Slot,
  type SpriteFrame,
  type Texture,
  type TrackEntry,
} from '../../engine';
import type { Callback } from '../event/Handler';
import { sdkconst } from '../sdkconst';

/** Kinds of listeners; a skeleton keeps one of each. */
export const SPINE_EVENTS = { START: 1, INTERRUPT: 2, EVENT: 3, COMPLETE: 4 } as const;
type SpineEvent = (typeof SPINE_EVENTS)[keyof typeof SPINE_EVENTS];

const LISTENERS = {
  [SPINE_EVENTS.START]: 'start',
  [SPINE_EVENTS.INTERRUPT]: 'interrupt',
  [SPINE_EVENTS.EVENT]: 'event',
  [SPINE_EVENTS.COMPLETE]: 'complete',
} as const;

export interface SpineQueueItem {
  name: string;
  loop?: boolean;
  /** Seconds. */
  delay?: number;
}

/** Whether skeleton data is there and hasn't been released. */
const isSpineDataReady = (data: SkeletonAsset | null | undefined): data is SkeletonAsset => data?.textures != null;

/**
 * Plays a skeleton by file name beside the node's `Skeleton`. The latest request decides: earlier ones that load slower
 * fail when they arrive.
 */
export class Spine extends Component {
  static override executionOrder = -1000;

  spine!: Skeleton;
  /** The component has been enabled at least once. */
  loadSuccess = false;
  /** Data is set and an animation was chosen. */
  loaded = false;
  /** The animation chosen last. */
  animation = '';
  loop = false;
  /** What was played last. */
  trickEntry: TrackEntry | null = null;
  private _paused = false;
  private _url = '';

  override onPreload(): void {
    this.spine ??= this.getComponent(Skeleton) ?? this.addComponent(Skeleton);
  }

  override onEnable(): void {
    if (!this.loadSuccess) this.paused = false;
    this.loadSuccess = true;
  }

  override onDisable(): void {
    this.animation = '';
    this.paused = true;
  }

  get skeleton(): Skeleton {
    return this.getSpine();
  }

  getSpine(): Skeleton {
    this.onPreload();
    return this.spine;
  }

  get SpineData(): SkeletonAsset | null {
    return this.skeleton.skeletonData;
  }

  get paused(): boolean {
    return this._paused;
  }
  set paused(paused: boolean) {
    this._paused = paused;
    this.skeleton.paused = paused;
  }

  get timeScale(): number {
    return this.skeleton.timeScale;
  }
  set timeScale(factor: number) {
    this.skeleton.timeScale = factor;
  }

  // --- loading and playing

  /** Plays an animation of a skeleton file; without a name its default, else the one played before, else its first. */
  playAnimation(
    file: string,
    animation = '',
    loop = false,
    onFail?: (() => void) | null,
    skin?: string | null,
    onLoaded?: (() => void) | null,
  ): void {
    this.loop = loop;
    const ready = () => {
      if (skin) this.skeleton.setSkin(skin);
      this.guard(file, onLoaded);
      this.play(animation);
    };
    this.fetch(file, ready, () => this.guard(file, onFail));
  }

  /** The same for a stretch of the animation, from `start` to `end` in seconds. Without `loop` the flag stays as it was. */
  playAnimationEx(file: string, animation = '', loop = this.loop, start?: number, end?: number): void {
    this.clear();
    this.loop = loop;
    const ready = () => {
      const entry = this.play(animation);
      if (entry && start !== undefined && end !== undefined) Object.assign(entry, { animationStart: start, animationEnd: end });
    };
    this.fetch(file, ready, () => {});
  }

  /** Loads and sets the data without playing. `done` runs once, whatever comes. */
  loadAnimation(file: string, done?: (() => void) | null): void {
    const end = () => this.guard(file, done);
    if (file) this.fetch(file, end, end);
    else end();
  }

  /** Plays on the data that is set already. */
  playAnima(name: string, loop = false, clearTracks = true): TrackEntry | null {
    if (!isSpineDataReady(this.SpineData)) return null;
    this.paused = false;
    if (clearTracks) this.clear();
    return name ? this.skeleton.setAnimation(0, name, loop) : null;
  }

  playAnimationQueue(items: readonly SpineQueueItem[]): void {
    for (const { name, loop = false, delay = 0 } of items) {
      this.animation = name;
      this.loop = loop;
      if (!this.loadSuccess || !name) continue;
      this.paused = false;
      this.skeleton.addAnimation(0, name, loop, delay);
    }
  }

  /** Does nothing while that animation plays already. */
  setAnimation(track: number, name: string, loop = false): void {
    if (this.skeleton.animation !== name) this.skeleton.setAnimation(track, name, loop);
  }

  clear(): void {
    this.skeleton.clearTracks();
  }

  stop(): void {
    this.loaded = false;
    this.animation = '';
  }

  setSpineData(data: SkeletonAsset | null): void {
    if (isSpineDataReady(data)) this.skeleton.skeletonData = data;
  }

  getCachedSkeletonData(file: string): SkeletonAsset | null {
    const data = sdkconst.assetManager.getAsset<SkeletonAsset>(file, 'skeleton');
    return isSpineDataReady(data) ? data : null;
  }

  clearSpine(): void {
    this.skeleton.skeletonData = null;
  }

  // --- slots

  /** Shows a whole picture in a slot that shows something now. */
  changeSlot(slotName: string, picture: Texture | SpriteFrame | null, _x = 0, _y = 0, scaleX = 1, scaleY = 1): void {
    if (!picture || !this.findAttachment(slotName)) return;
    this.skeleton.setSlotPicture(slotName, picture, { width: picture.width * scaleX, height: picture.height * scaleY });
  }

  /** Hides or shows what is in a slot: the given attachment, or else the slot as a whole. */
  hideSlot(slotName: string, hide = true, attachment?: Attachment | null): void {
    if (attachment) return this.skeleton.setAttachment(slotName, hide ? null : attachment);
    const slot = this.getSlot(slotName);
    if (slot) slot.pose.color.a = hide ? 0 : 1;
  }

  clearSlot(slotName: string): void {
    if (slotName) this.skeleton.setAttachment(slotName, null);
  }

  findAttachment(slotName: string): Attachment | null {
    return this.getSlot(slotName)?.pose.attachment ?? null;
  }

  getSlot(slotName: string): Slot | null {
    return this.skeleton.findSlot(slotName);
  }

  getAttachment(slotName: string, name: string): Attachment | null {
    return this.skeleton.getAttachment(slotName, name);
  }

  // --- listeners

  /** Takes the place of an earlier listener of that kind. An event's listener gets the event's data. */
  on(kind: SpineEvent, listener: Callback, target?: unknown): void {
    this.skeleton.listeners[LISTENERS[kind]] = (argument: unknown) => void listener.call(target, argument);
  }

  off(kind: SpineEvent): void {
    delete this.skeleton.listeners[LISTENERS[kind]];
  }

  offAll(): void {
    for (const kind of Object.values(SPINE_EVENTS)) this.off(kind);
  }

  /** Brings a file's data and sets it. `ready` or `fail` runs once. */
  private fetch(file: string, ready: () => void, fail: () => void): void {
    this._paused = false;
    this._url = file;
    const cached = this.getCachedSkeletonData(file);
    if (cached) {
      this.setSpineData(cached);
      return ready();
    }
    if (!sdkconst.assetManager.getAssetBundleInfo(file)) return fail();
    const loaded = (error: Error | null, data: SkeletonAsset | null) => {
      if (error || !data) {
        console.error('error for url: ' + file, error);
        return fail();
      }
      // nobody else may want it either: then it goes again
      if (this._url !== file || !this.isValid) return fail();
      data.keep();
      this.setSpineData(data);
      ready();
    };
    sdkconst.assetManager.load<SkeletonAsset>(file, 'skeleton', null, loaded, false);
  }

  private play(wanted: string): TrackEntry | null {
    const { skeleton } = this;
    const { animations, defaultAnimation } = skeleton;
    const before = animations.includes(this.animation) ? this.animation : '';
    const name = wanted || defaultAnimation || before || animations[0];
    this.loaded = true;
    this.animation = name;
    if (this._paused || !this.loadSuccess) return null;
    this.paused = false;
    if (!animations.includes(name)) {
      console.error(`GSpine: ${this.node.name} :: Animation: ${name} not found`);
      return null;
    }
    return (this.trickEntry = skeleton.setAnimation(0, name, this.loop));
  }

  private guard(file: string, callback: (() => void) | null | undefined): void {
    try {
      callback?.();
    } catch (error) {
      console.warn('Spine: a callback failed for', file, error);
    }
  }
}
