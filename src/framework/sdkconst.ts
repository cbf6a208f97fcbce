import { MsgCenter } from './event/MsgCenter';
import { Timer } from './timer/Timer';

/**
 * The single instances of the app's services. A layer adds its own members by declaration merging in the file that defines them:
 * `declare module '../framework/sdkconst' { interface Services { gameSystem: GameSystem } }`.
 */
export interface Services {
  msgCenter: MsgCenter;
  timer: Timer;
}

/** Bus and timers are there from the start; start-up adds the rest. Read the members when you need them, never while a module loads. */
export const sdkconst = {
  msgCenter: new MsgCenter(),
  timer: new Timer(),
} as Services;

/** One frame of the framework; the main component calls it. */
export function gameUpdate(): void {
  sdkconst.timer.tick();
}

/** The event that tells views that a server message has been applied, named after that message. */
export const convertMsg2ViewMsg = <N extends string>(name: N): `view:${N}` => `view:${name}`;
