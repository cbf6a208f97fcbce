import type { SpriteFrame } from '../assets/SpriteFrame';
import { AssetSlot } from '../core/assetSource';
import { Component } from '../core/Component';
import { Sprite } from './Sprite';

/** Pictures shown one after another on the node's sprite. */
export interface FrameClip {
  name: string;
  /** File names. */
  frames: string[];
  framesPerSecond: number;
  loop?: boolean;
}

/** Plays clips of pictures. Emits 'finished' (clip name) when one has run through, and 'stop' when it ends in any way. */
export class Animation extends Component {
  clips: FrameClip[] = [];
  playOnLoad = true;
  private slots: AssetSlot<SpriteFrame>[] = [];
  private pictures: (SpriteFrame | null)[] = [];
  private clip: FrameClip | null = null;
  private time = 0;

  /** A single clip, for nodes that need no more. */
  set frames(files: string[]) {
    this.clips = [{ name: 'default', frames: files, framesPerSecond: 12, loop: true }];
  }
  get frames(): string[] {
    return this.clips[0]?.frames ?? [];
  }

  get isPlaying(): boolean {
    return this.clip !== null;
  }

  override onLoad(): void {
    if (this.playOnLoad && this.clips.length) this.play();
  }

  /** Starts a clip from its first picture; the first clip unless named. */
  play(name = this.clips[0]?.name): void {
    const clip = this.clips.find(c => c.name === name);
    if (!clip) return console.error(`Animation: no clip '${name}' on node '${this.node.name}'`);
    if (clip !== this.clip) this.load(clip);
    this.clip = clip;
    this.time = 0;
    this.show(0);
  }

  stop(): void {
    if (!this.clip) return;
    this.clip = null;
    this.node.emit('stop', this);
  }

  override update(dt: number): void {
    const { clip } = this;
    if (!clip) return;
    this.time += dt;
    const index = Math.floor(this.time * clip.framesPerSecond + 1e-6);
    if (clip.loop) return this.show(index % clip.frames.length);
    this.show(Math.min(index, clip.frames.length - 1));
    if (index < clip.frames.length) return;
    this.clip = null;
    this.node.emit('finished', clip.name);
    this.node.emit('stop', this);
  }

  override dispose(): void {
    for (const slot of this.slots) slot.release();
  }

  private load(clip: FrameClip): void {
    const before = this.slots;
    this.pictures = [];
    this.slots = clip.frames.map((file, i) => {
      const slot = new AssetSlot<SpriteFrame>('sprite-frame', frame => (this.pictures[i] = frame));
      slot.load(file);
      return slot;
    });
    for (const slot of before) slot.release();
  }

  /** A picture that isn't there yet leaves the last one standing. */
  private show(index: number): void {
    const sprite = this.getComponent(Sprite);
    const picture = this.pictures[index];
    if (sprite && picture && sprite.spriteFrame !== picture) sprite.spriteFrame = picture;
  }
}
