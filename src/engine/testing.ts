// For tests: drives the scene without a screen.
import { actionManager } from './actions/ActionManager';
import { director } from './core/director';
import type { Point } from './core/math';
import type { Node } from './core/Node';
import { componentScheduler } from './core/Scheduler';
import { clearSettling } from './core/settle';

export { settlingCount } from './core/settle';

/** An empty scene at the design size, with nothing left running. */
export function resetScene(): void {
  for (const child of director.root.children) if (child !== director.canvas) child.destroy();
  director.canvas.destroyAllChildren();
  director.canvas.stopAllActions();
  componentScheduler.clear();
  actionManager.clear();
  clearSettling();
  director.view.resize(1280, 720, 1);
}

/** Lets time pass frame by frame; one frame unless told. */
export function advance(seconds = 1 / 60, frame = 1 / 60): void {
  let left = seconds;
  do {
    director.tick(Math.min(frame, left));
    left -= frame;
  } while (left > 1e-6);
}

const frameOf = (place: Node | Point): Point => {
  if (!('getBoundingBoxToWorld' in place)) return director.view.worldToFrame(place);
  const { x, y, width, height } = place.getBoundingBoxToWorld();
  return director.view.worldToFrame({ x: x + width / 2, y: y + height / 2 });
};

/** A finger on the middle of a node or on a point of the world. Whatever lies on top gets the touch. */
export function touch(phase: 'start' | 'move' | 'end' | 'cancel', place: Node | Point, id = 0): void {
  const { x, y } = frameOf(place);
  director.dispatchTouch(phase, id, x, y);
}

export function tap(place: Node | Point): void {
  touch('start', place);
  touch('end', place);
}

/** Moves a finger over the given places, one frame each. */
export function drag(...places: (Node | Point)[]): void {
  touch('start', places[0]);
  for (const place of places) {
    touch('move', place);
    director.tick(1 / 60);
  }
  touch('end', places.at(-1)!);
}
