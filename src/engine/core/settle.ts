import type { Node } from './Node';
import { guarded } from './guard';

/** A component whose result (a size, the places of children) is due before the frame is drawn. */
export interface Settling {
  readonly node: Node;
  readonly isValid: boolean;
  settle(): void;
}

const waiting = new Set<Settling>();
/** Layouts that keep changing each other are cut off here. */
const MAX_ROUNDS = 20;

export function settleLater(item: Settling): void {
  waiting.add(item);
}

function depthOf(node: Node): number {
  let depth = 0;
  for (let n = node.parent; n; n = n.parent) depth++;
  return depth;
}

/** Settles from the innermost node outwards, and again for what that changed. Inactive nodes keep waiting. */
export function settleAll(): void {
  for (let round = 0; round < MAX_ROUNDS; round++) {
    const due: Settling[] = [];
    waiting.forEach(item => {
      if (!item.isValid) waiting.delete(item);
      else if (item.node.activeInHierarchy) due.push(item);
    });
    if (!due.length) return;
    const depths = new Map(due.map(item => [item, depthOf(item.node)]));
    due.sort((a, b) => depths.get(b)! - depths.get(a)!);
    for (const item of due) {
      if (!waiting.delete(item)) continue;
      guarded(
        () => `${item.constructor.name} on node '${item.node.name}'`,
        () => item.settle(),
      );
    }
  }
}

export function clearSettling(): void {
  waiting.clear();
}

/** Number of components that wait, for leak checks. */
export const settlingCount = (): number => waiting.size;
