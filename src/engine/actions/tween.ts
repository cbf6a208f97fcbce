import { type Action, callFunc, ChangeBy, ChangeTo, delayTime, repeat, sequence, type TimedAction } from './Action';
import { actionManager } from './ActionManager';
import { type Easing, type EasingName, toEasing } from './easing';

/** Values for the number fields of a target. */
export type NumberFields<T> = { [K in keyof T as T[K] extends number ? K : never]?: number };

export interface TweenOptions {
  easing?: Easing | EasingName;
}

/** A chain of steps on any object's number fields. Nothing moves before `start`. */
export class Tween<T extends object> {
  private steps: Action[] = [];
  private running: Action | null = null;

  constructor(private readonly target: T) {}

  to(seconds: number, fields: NumberFields<T>, options?: TweenOptions): this {
    return this.eased(new ChangeTo(seconds, fields as Record<string, number>), options);
  }

  by(seconds: number, fields: NumberFields<T>, options?: TweenOptions): this {
    return this.eased(new ChangeBy(seconds, fields as Record<string, number>), options);
  }

  delay(seconds: number): this {
    return this.step(delayTime(seconds));
  }

  call(fn: (target: T) => void): this {
    return this.step(callFunc(fn));
  }

  set(fields: Partial<T>): this {
    return this.call(target => Object.assign(target, fields));
  }

  /** Any action as a step. */
  step(action: Action): this {
    this.steps.push(action);
    return this;
  }

  /** Everything so far, that many times in all. */
  repeat(times: number): this {
    this.steps = [repeat(sequence(this.steps), times)];
    return this;
  }

  repeatForever(): this {
    return this.repeat(Infinity);
  }

  start(): this {
    this.stop();
    this.running = sequence([...this.steps]);
    actionManager.run(this.target, this.running);
    return this;
  }

  stop(): this {
    if (this.running) actionManager.stop(this.target, a => a === this.running);
    this.running = null;
    return this;
  }

  private eased(action: TimedAction, options?: TweenOptions): this {
    return this.step(action.easing(toEasing(options?.easing)));
  }
}

export const tween = <T extends object>(target: T): Tween<T> => new Tween(target);
