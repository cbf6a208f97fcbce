import { afterEach, beforeEach, vi } from 'vitest';
import { director, instantiate, type Node, type Prefab } from '../../../engine';
import { resetScene } from '../../../engine/testing';
import { sdkconst } from '../../../framework/sdkconst';
import { redDragonTable } from '../../model/testing/redDragonTable';

export let game: ReturnType<typeof redDragonTable>;
/** Of the panel that the test has opened. */
export let root: Node;

/** Each test of the file begins at a new red-dragon table without a scene. */
export function sitDownBeforeEach(): void {
  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['Date'] });
    game = redDragonTable();
  });
  afterEach(() => {
    resetScene();
    vi.restoreAllMocks();
    vi.useRealTimers();
  });
}

/** Puts a panel of the table on the screen alone. */
export function open<P>(prefab: Prefab<P>): P {
  root = instantiate(prefab);
  director.canvas.addChild(root);
  return root.components.find(component => 'reset' in component) as P;
}

export function pass(ms: number): void {
  vi.advanceTimersByTime(ms);
  sdkconst.timer.tick();
  director.tick(ms / 1000);
}
