import type { Point } from '../core/math';
import { type Easing, easing } from './easing';

/** `advance` gives the seconds left over once the action has ended, and this until then. */
const RUNNING = -1;
/** Sums of frame times miss round figures by a hair. */
const TOLERANCE = 1e-6;

/** Something that happens to a target over time. An action runs on one target at a time. */
export abstract class Action {
  abstract start(target: object): void;
  abstract advance(dt: number): number;

  /** Stopped from outside, maybe by one of its own calls: nothing more may happen in this frame either. */
  cancel(): void {}
}

/** An action made of others. */
abstract class Group extends Action {
  protected cancelled = false;

  constructor(protected readonly parts: Action[]) {
    super();
  }

  override cancel(): void {
    this.cancelled = true;
    for (const part of this.parts) part.cancel();
  }
}

/** An action of a known length that can be eased. */
export abstract class TimedAction extends Action {
  private elapsed = 0;
  private ease: Easing = easing.linear;

  constructor(private readonly duration: number) {
    super();
  }

  easing(ease: Easing): this {
    this.ease = ease;
    return this;
  }

  start(target: object): void {
    this.elapsed = 0;
    this.begin(target);
  }

  advance(dt: number): number {
    this.elapsed += dt;
    const over = this.elapsed - this.duration;
    const done = over >= -TOLERANCE;
    this.apply(this.ease(done ? 1 : this.elapsed / this.duration));
    return done ? Math.max(0, over) : RUNNING;
  }

  protected abstract begin(target: object): void;
  /** `way`: 0 at the start, 1 at the end; some easings overshoot. */
  protected abstract apply(way: number): void;
}

type Numbers = Record<string, number>;

/** Moves number fields to given values. */
export class ChangeTo extends TimedAction {
  private target!: Numbers;
  private from: Numbers = {};

  constructor(
    duration: number,
    private readonly to: Numbers,
  ) {
    super(duration);
  }

  protected begin(target: object): void {
    this.target = target as Numbers;
    this.from = Object.fromEntries(Object.keys(this.to).map(key => [key, this.target[key]]));
  }

  protected apply(way: number): void {
    for (const key in this.to) {
      const from = this.from[key];
      this.target[key] = way === 1 ? this.to[key] : from + (this.to[key] - from) * way;
    }
  }
}

/** Adds to number fields; several of them on one field add up. */
export class ChangeBy extends TimedAction {
  private target!: Numbers;
  private done = 0;

  constructor(
    duration: number,
    private readonly by: Numbers,
  ) {
    super(duration);
  }

  protected begin(target: object): void {
    this.target = target as Numbers;
    this.done = 0;
  }

  protected apply(way: number): void {
    for (const key in this.by) this.target[key] += this.by[key] * (way - this.done);
    this.done = way;
  }
}

class Bezier extends TimedAction {
  private target!: Point;
  private from: Point = { x: 0, y: 0 };

  constructor(
    duration: number,
    private readonly p1: Point,
    private readonly p2: Point,
    private readonly end: Point,
  ) {
    super(duration);
  }

  protected begin(target: object): void {
    this.target = target as Point;
    this.from = { x: this.target.x, y: this.target.y };
  }

  protected apply(t: number): void {
    const u = 1 - t;
    const along = (axis: 'x' | 'y') =>
      u ** 3 * this.from[axis] + 3 * u * u * t * this.p1[axis] + 3 * u * t * t * this.p2[axis] + t ** 3 * this.end[axis];
    this.target.x = along('x');
    this.target.y = along('y');
  }
}

class Delay extends TimedAction {
  protected begin(): void {}
  protected apply(): void {}
}

class Call extends Action {
  private target: object = {};

  constructor(private readonly fn: (target: any) => void) {
    super();
  }

  start(target: object): void {
    this.target = target;
  }

  advance(dt: number): number {
    this.fn(this.target);
    return dt;
  }
}

/** One after another; what a step leaves of a frame's time goes to the next. */
class Sequence extends Group {
  private target: object = {};
  private index = 0;

  start(target: object): void {
    this.target = target;
    this.index = 0;
    this.cancelled = false;
    this.parts[0]?.start(target);
  }

  advance(dt: number): number {
    let left = dt;
    while (this.index < this.parts.length) {
      left = this.parts[this.index].advance(left);
      if (left < 0 || this.cancelled) return RUNNING;
      this.parts[++this.index]?.start(this.target);
    }
    return left;
  }
}

/** Side by side; ends with the longest. */
class Spawn extends Group {
  private running: Action[] = [];
  private left = 0;

  /** Eases every part by itself. */
  easing(ease: Easing): this {
    for (const part of this.parts) if (part instanceof TimedAction || part instanceof Spawn) part.easing(ease);
    return this;
  }

  start(target: object): void {
    this.running = this.parts;
    this.cancelled = false;
    for (const part of this.parts) part.start(target);
  }

  advance(dt: number): number {
    // The longest part leaves the least of this frame.
    this.left = dt;
    this.running = this.running.filter(part => {
      if (this.cancelled) return true;
      const left = part.advance(dt);
      if (left >= 0) this.left = Math.min(this.left, left);
      return left < 0;
    });
    return this.running.length ? RUNNING : this.left;
  }
}

class Repeat extends Group {
  private target: object = {};
  private round = 0;

  constructor(
    private readonly action: Action,
    private readonly times: number,
  ) {
    super([action]);
  }

  start(target: object): void {
    this.target = target;
    this.round = 0;
    this.cancelled = false;
    this.action.start(target);
  }

  advance(dt: number): number {
    let left = dt;
    while (this.round < this.times) {
      const before = left;
      left = this.action.advance(left);
      if (left < 0 || this.cancelled) return RUNNING;
      this.round++;
      if (this.round < this.times) this.action.start(this.target);
      // Rounds without length would never end within a frame: one a frame.
      if (left === before && this.times === Infinity) return RUNNING;
    }
    return left;
  }
}

export const moveTo = (seconds: number, x: number, y: number): TimedAction => new ChangeTo(seconds, { x, y });
export const moveBy = (seconds: number, x: number, y: number): TimedAction => new ChangeBy(seconds, { x, y });
export const scaleTo = (seconds: number, scaleX: number, scaleY = scaleX): TimedAction => new ChangeTo(seconds, { scaleX, scaleY });
/** Opacity 0 to 255. */
export const fadeTo = (seconds: number, opacity: number): TimedAction => new ChangeTo(seconds, { opacity });
/** Through two control points, from the present place. */
export const bezierTo = (seconds: number, p1: Point, p2: Point, end: Point): TimedAction => new Bezier(seconds, p1, p2, end);
export const delayTime = (seconds: number): TimedAction => new Delay(seconds);
export const callFunc = (fn: (target: any) => void): Action => new Call(fn);
export const sequence = (...actions: (Action | Action[])[]): Action => new Sequence(actions.flat());
export const spawn = (...actions: (Action | Action[])[]): Spawn => new Spawn(actions.flat());
export const repeat = (action: Action, times: number): Action => new Repeat(action, times);
export const repeatForever = (action: Action): Action => new Repeat(action, Infinity);
