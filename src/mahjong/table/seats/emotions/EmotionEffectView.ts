import { comp, Component, type Node, node, type Point, type Prefab, prefab, tween } from '../../../../engine';
import { sdkconst } from '../../../../framework/sdkconst';
import { Spine, SPINE_EVENTS } from '../../../../framework/spine/Spine';

/** One step of a thrown emotion: an animation at the thrower's place, on its way, or at its target. */
export interface EmotionEntry {
  animName: string;
  /** Seconds until the next step; the last step lasts as long as its animation. */
  duration?: number;
  at: 'start' | 'way' | 'end' | 'table';
  sound?: string;
}

export interface EmotionFlight {
  fromSide: number;
  toSide: number;
  startPos: Point;
  endPos: Point;
}

/** Longer than any step. The emotion goes then, whatever its animation told. In seconds. */
const LONGEST = 3;

/** Something that one player throws at another. It plays its steps and removes itself. */
export class EmotionEffectView extends Component {
  file = '';
  entries: readonly EmotionEntry[] = [];

  playEmotion(flight: EmotionFlight): void {
    this.step(this.entriesFor(flight), flight);
  }

  /** The steps for this pair of players. */
  protected entriesFor(_flight: EmotionFlight): readonly EmotionEntry[] {
    return this.entries;
  }

  /** An animation that is drawn for the whole table. */
  protected layOut(_thing: Node, _flight: EmotionFlight): void {}

  private step([entry, ...rest]: readonly EmotionEntry[], flight: EmotionFlight): void {
    if (!entry) return this.node.destroy();
    const { animName, duration, at, sound } = entry;
    const thing: Node = node('step', { comps: [comp(Spine)] });
    this.node.addChild(thing);
    if (at === 'table') this.layOut(thing, flight);
    else thing.setPosition(at === 'end' ? flight.endPos : flight.startPos);
    if (sound) sdkconst.audioMgr.playEffect(sound);
    const next = () => {
      if (!thing.isValid) return;
      thing.destroy();
      this.step(rest, flight);
    };
    const spine = thing.getComponent(Spine)!;
    if (duration === undefined) spine.on(SPINE_EVENTS.COMPLETE, next);
    // a picture that can't be loaded holds nobody up
    spine.playAnimation(this.file, animName, duration !== undefined, next);
    const motion = tween(thing);
    if (at === 'way') motion.to(duration!, { x: flight.endPos.x, y: flight.endPos.y });
    else motion.delay(duration ?? LONGEST);
    motion.call(next).start();
  }
}

/** The prefab of a thrown emotion. */
export const emotionView = (name: string, file: string, entries: readonly EmotionEntry[], type = EmotionEffectView): Prefab =>
  prefab(name, () => node(name, { comps: [comp(type, { file, entries })] }));
