import { picture, type Picture } from '../pipeline/atlas';
import type { OutFile } from '../pipeline/job';
import { Clip, type ClipJson } from './clip';
import { atlasText, pageFiles } from './page';

type Json = Record<string, unknown>;

export interface Place {
  x?: number;
  y?: number;
  /** degrees, counter-clockwise */
  rotation?: number;
  scaleX?: number;
  scaleY?: number;
}

export interface SlotOptions extends Place {
  /** what the slot shows until an animation says otherwise; its name is the attachment's */
  picture?: Picture;
  /** drawn at this size instead of the picture's own */
  size?: [width: number, height: number];
  /** 'additive' for light */
  blend?: 'normal' | 'additive' | 'screen';
  /** rrggbbaa */
  color?: string;
  /** the slot starts empty; an animation shows the picture */
  hidden?: boolean;
  /** what the slot starts with, by the name under which a skin holds it */
  shows?: string;
}

/** A flat strip that bends with its bones: arms, tails, ribbons. It runs along the first bone's x axis. */
export interface Strip {
  picture: Picture;
  bones: string[];
  /** x of each joint along the picture, from its left edge, in design units */
  joints: number[];
}

/** Stands in a slot until the program puts a picture of its own there. */
export const blank = (name: string, width: number, height: number) => picture(name, width, height, () => {});

const round = (n: number) => Math.round(n * 100) / 100;

/**
 * A skeleton in the making: bones, slots with their pictures, animations. `files()` gives the three files that the
 * runtime loads. Units are design units, y points up.
 */
export class Rig {
  private readonly bones: (Json & { name: string })[] = [{ name: 'root' }];
  private readonly slots: (Json & { name: string })[] = [];
  private readonly skins = new Map<string, Record<string, Json>>([['default', {}]]);
  private readonly clips = new Map<string, Clip>();
  private readonly pictures = new Map<string, Picture>();

  /** `resolution`: pixels of the texture per design unit; `colours`: of its palette, 0 for all there are */
  constructor(
    readonly name: string,
    private readonly resolution = 1,
    private readonly colours = 256,
  ) {}

  bone(name: string, parent = 'root', place: Place = {}): string {
    if (this.bones.some(bone => bone.name === name)) throw new Error(`${this.name}: two bones "${name}"`);
    if (!this.bones.some(bone => bone.name === parent))
      throw new Error(`${this.name}: bone "${name}" hangs on "${parent}", which isn't there`);
    this.bones.push({ name, parent, ...place });
    return name;
  }

  slot(name: string, bone: string, options: SlotOptions = {}): string {
    const { picture, blend, color, hidden, shows = hidden ? undefined : picture?.name } = options;
    this.slots.push({
      name,
      bone,
      ...(blend && { blend }),
      ...(color && { color }),
      ...(shows && { attachment: shows }),
    });
    if (picture) this.attach(name, picture, options);
    return name;
  }

  /** A bone of its own with a slot of the same name: most moving pictures are that. */
  part(name: string, parent: string, at: Place, options: SlotOptions): string {
    return this.slot(name, this.bone(name, parent, at), options);
  }

  /** One more picture that the slot can show, in a skin when told. */
  attach(
    slot: string,
    picture: Picture,
    { x, y, rotation, scaleX, scaleY, size = picture.size }: SlotOptions = {},
    skin = 'default',
    name = picture.name,
  ) {
    this.pictures.set(picture.name, picture);
    this.skinSlot(skin, slot)[name] = {
      ...(name !== picture.name && { path: picture.name }),
      x,
      y,
      rotation,
      scaleX,
      scaleY,
      width: size[0],
      height: size[1],
    };
  }

  /** Shows `picture` in the slot as a strip bent by the chain of bones. */
  bend(slot: string, { picture, bones, joints }: Strip) {
    this.pictures.set(picture.name, picture);
    const [width, height] = picture.size;
    const steps = 12;
    const boneIndex = bones.map(name => this.bones.findIndex(bone => bone.name === name));
    const uvs: number[] = [];
    const vertices: number[] = [];
    const triangles: number[] = [];
    for (let i = 0; i <= steps; i++) {
      const x = (width * i) / steps;
      const weights = jointWeights(x, joints);
      for (const v of [0, 1]) {
        uvs.push(round(i / steps), v);
        const used = weights.map((weight, bone) => ({ weight, bone })).filter(({ weight }) => weight > 0.01);
        vertices.push(used.length);
        for (const { weight, bone } of used)
          vertices.push(boneIndex[bone], round(x - joints[bone]), round(height / 2 - v * height), round(weight));
      }
      if (i < steps) triangles.push(i * 2, i * 2 + 1, i * 2 + 2, i * 2 + 2, i * 2 + 1, i * 2 + 3);
    }
    this.skinSlot('default', slot)[picture.name] = { type: 'mesh', uvs, triangles, vertices, hull: uvs.length / 2, width, height };
    this.slots.find(({ name }) => name === slot)!.attachment = picture.name;
  }

  clip(name: string): Clip {
    const clip = new Clip();
    if (this.clips.has(name)) throw new Error(`${this.name}: two animations "${name}"`);
    this.clips.set(name, clip);
    return clip;
  }

  /** what the runtime reads, without the picture */
  data(): { json: string; atlas: string } {
    return { json: this.json(), atlas: atlasText(this.name, [...this.pictures.values()], this.resolution) };
  }

  files(): OutFile[] {
    return [
      { path: `${this.name}.json`, data: this.json() },
      ...pageFiles(this.name, [...this.pictures.values()], this.resolution, this.colours),
    ];
  }

  private json(): string {
    const events: Record<string, Json> = {};
    const animations: Record<string, ClipJson> = {};
    for (const [name, clip] of this.clips) {
      animations[name] = clip.json();
      for (const event of clip.eventNames()) events[event] = {};
    }
    const skins = [...this.skins].map(([name, attachments]) => ({ name, attachments }));
    return JSON.stringify({ skeleton: { spine: '4.3.00', fps: 30 }, bones: this.bones, slots: this.slots, skins, events, animations });
  }

  private skinSlot(skin: string, slot: string): Json {
    const slots = this.skins.get(skin) ?? {};
    this.skins.set(skin, slots);
    return (slots[slot] ??= {});
  }
}

/** How much each bone of a chain holds a point at `x`: fully in the middle of its length, shared around the joints. */
function jointWeights(x: number, joints: number[]): number[] {
  const blend = 0.5;
  const weights = joints.map(() => 0);
  let bone = 0;
  while (bone < joints.length - 1 && x > joints[bone + 1]) bone++;
  weights[bone] = 1;
  const share = (other: number, distance: number, reach: number) => {
    if (distance >= reach) return;
    const given = 0.5 * (1 - distance / reach);
    weights[other] += given;
    weights[bone] -= given;
  };
  const length = (i: number) => (joints[i + 1] ?? joints[i] + (joints[i] - (joints[i - 1] ?? 0))) - joints[i];
  if (bone > 0) share(bone - 1, x - joints[bone], Math.min(length(bone), length(bone - 1)) * blend);
  if (bone < joints.length - 1) share(bone + 1, joints[bone + 1] - x, Math.min(length(bone), length(bone + 1)) * blend);
  return weights;
}
