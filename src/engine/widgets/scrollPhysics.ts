import { clamp } from '../core/math';

export interface Range {
  low: number;
  high: number;
}

export interface AxisState {
  /** Units a second. */
  speed: number;
  moving: boolean;
  /** Beyond an edge and drawn back to it. */
  bouncing: boolean;
}

export const restAxis = (): AxisState => ({ speed: 0, moving: false, bouncing: false });

/** Share of the speed lost in a second, as a rate. */
const FRICTION = 3;
/** How strongly an edge pulls back. */
const PULL = 14;
const MIN_SPEED = 20;
const MIN_DISTANCE = 0.5;
const STEP = 1 / 120;
/** Everything has come to rest by then. */
const MAX_SECONDS = 5;

/** Moves a place for `dt` seconds: rolling out inside the range, drawn back from outside it. */
export function stepAxis(state: AxisState, from: number, range: Range, elastic: boolean, dt: number): number {
  let at = from;
  for (let left = Math.min(dt, MAX_SECONDS); state.moving && left > 0; left -= STEP)
    at = smallStep(state, at, range, elastic, Math.min(STEP, left));
  return at;
}

function smallStep(state: AxisState, from: number, { low, high }: Range, elastic: boolean, dt: number): number {
  const edge = clamp(from, low, high);
  const beyond = from - edge;
  if (beyond === 0) {
    state.speed *= Math.exp(-FRICTION * dt);
    const to = from + state.speed * dt;
    if (Math.abs(state.speed) < MIN_SPEED) Object.assign(state, restAxis());
    if (to >= low && to <= high) return to;
    if (!elastic) Object.assign(state, restAxis());
    else state.bouncing = state.moving;
    return state.moving ? to : clamp(to, low, high);
  }
  // A critically damped spring, solved exactly, so that long frames can't make it swing.
  state.bouncing = true;
  const push = state.speed + PULL * beyond;
  const fade = Math.exp(-PULL * dt);
  const distance = (beyond + push * dt) * fade;
  state.speed = (state.speed - PULL * push * dt) * fade;
  const crossed = distance * beyond <= 0;
  if (!crossed && (Math.abs(distance) > MIN_DISTANCE || Math.abs(state.speed) > MIN_SPEED)) return edge + distance;
  Object.assign(state, restAxis());
  return edge;
}
