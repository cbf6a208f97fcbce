import type { Picture } from '../pipeline/atlas';
import type { Clip, Key, Pair } from './clip';
import type { Rig, SlotOptions } from './rig';

export interface ActorOptions extends SlotOptions {
  /** hangs on another actor's bone */
  parent?: Actor | string;
}

/** A bone with at most one picture, moved by one animation. */
export class Actor {
  constructor(
    private readonly clip: Clip,
    readonly bone: string,
  ) {}
  move(...keys: Key<[x: number, y: number]>[]): this {
    this.clip.move(this.bone, ...keys);
    return this;
  }
  turn(...keys: Key<number>[]): this {
    this.clip.turn(this.bone, ...keys);
    return this;
  }
  scale(...keys: Key<Pair>[]): this {
    this.clip.scale(this.bone, ...keys);
    return this;
  }
  alpha(...keys: Key<number>[]): this {
    this.clip.alpha(this.bone, ...keys);
    return this;
  }
}

/**
 * One animation with pictures of its own, which show in no other animation of the skeleton. What is added later is drawn
 * above what was added before.
 */
export class Scene {
  readonly clip: Clip;
  constructor(
    readonly rig: Rig,
    readonly name: string,
  ) {
    this.clip = rig.clip(name);
  }

  /** A bone without a picture, to move several actors together. */
  group(key: string, { parent = 'root', ...place }: ActorOptions = {}): Actor {
    return new Actor(this.clip, this.rig.bone(`${this.name}/${key}`, nameOf(parent), place));
  }

  add(key: string, picture: Picture, { parent = 'root', x, y, rotation, scaleX, scaleY, ...slot }: ActorOptions = {}): Actor {
    const bone = this.rig.part(
      `${this.name}/${key}`,
      nameOf(parent),
      { x, y, rotation, scaleX, scaleY },
      { ...slot, picture, hidden: true },
    );
    this.clip.show(bone, [0, picture.name]);
    return new Actor(this.clip, bone);
  }
}

const nameOf = (parent: Actor | string) => (typeof parent === 'string' ? parent : parent.bone);
