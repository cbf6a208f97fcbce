/** How a value arrives at its key. */
export type Ease = 'linear' | 'in' | 'out' | 'inOut' | 'back' | 'step';

/** seconds, value, and how it gets there from the key before */
export type Key<V> = [time: number, value: V, ease?: Ease];
export type Pair = number | [x: number, y: number];

const beziers: Record<Exclude<Ease, 'linear' | 'step'>, [number, number, number, number]> = {
  in: [0.5, 0, 0.9, 0.6],
  out: [0.15, 0.7, 0.4, 1],
  inOut: [0.42, 0, 0.58, 1],
  /** shoots a little past its end */
  back: [0.3, 1.3, 0.55, 1.12],
};

type Frame = Record<string, unknown>;
type Tracks = Record<string, Record<string, Frame[]>>;
export interface ClipJson {
  bones?: Tracks;
  slots?: Tracks;
  events?: Frame[];
}

const round = (n: number) => Math.round(n * 1000) / 1000;
const pair = (value: Pair): [number, number] => (typeof value === 'number' ? [value, value] : value);

/** One animation. Every method adds a track; times are seconds from the clip's start. */
export class Clip {
  private readonly bones: Tracks = {};
  private readonly slots: Tracks = {};
  private readonly events: [time: number, name: string][] = [];

  /** shift from the bone's own place */
  move(bone: string, ...keys: Key<[x: number, y: number]>[]): this {
    return this.track(this.bones, bone, 'translate', keys, ['x', 'y'], value => value);
  }
  /** turn from the bone's own angle; degrees, counter-clockwise */
  turn(bone: string, ...keys: Key<number>[]): this {
    return this.track(this.bones, bone, 'rotate', keys, ['value'], value => [value]);
  }
  scale(bone: string, ...keys: Key<Pair>[]): this {
    return this.track(this.bones, bone, 'scale', keys, ['x', 'y'], pair);
  }
  /** opacity, 0 to 1 */
  alpha(slot: string, ...keys: Key<number>[]): this {
    return this.track(this.slots, slot, 'alpha', keys, ['value'], value => [value]);
  }
  /** the picture a slot shows from that time on; null for none */
  show(slot: string, ...keys: [time: number, picture: string | null][]): this {
    (this.slots[slot] ??= {}).attachment = keys.map(([time, name]) => ({ time: round(time), name }));
    return this;
  }
  event(time: number, name: string): this {
    this.events.push([time, name]);
    return this;
  }

  eventNames(): string[] {
    return this.events.map(([, name]) => name);
  }

  json(): ClipJson {
    const events = [...this.events].sort((a, b) => a[0] - b[0]).map(([time, name]) => ({ time: round(time), name }));
    return { bones: this.bones, slots: this.slots, ...(events.length && { events }) };
  }

  private track<V>(tracks: Tracks, owner: string, kind: string, keys: Key<V>[], fields: string[], parts: (value: V) => number[]): this {
    const own = (tracks[owner] ??= {});
    if (own[kind]) throw new Error(`"${owner}" already has a track for ${kind}`);
    own[kind] = keys.map(([time, value], i) => {
      const frame: Frame = { time: round(time) };
      parts(value).forEach((part, f) => (frame[fields[f]] = round(part)));
      const next = keys[i + 1];
      if (next && next[0] < time) throw new Error(`"${owner}" ${kind}: the key at ${next[0]} s stands after ${time} s`);
      const curve = next && curveTo([time, parts(value)], [next[0], parts(next[1])], next[2] ?? 'inOut');
      if (curve) frame.curve = curve;
      return frame;
    });
    return this;
  }
}

/** The runtime wants each part's control points as absolute times and values. */
function curveTo([t0, from]: [number, number[]], [t1, to]: [number, number[]], ease: Ease): number[] | 'stepped' | undefined {
  if (ease === 'step') return 'stepped';
  if (ease === 'linear' || from.every((value, i) => value === to[i])) return undefined;
  const [x1, y1, x2, y2] = beziers[ease];
  const at = (share: number, a: number, b: number) => round(a + (b - a) * share);
  return from.flatMap((value, i) => [at(x1, t0, t1), at(y1, value, to[i]), at(x2, t0, t1), at(y2, value, to[i])]);
}
