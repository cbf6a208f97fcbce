import type { Node } from '../../engine';

/** Nodes of one kind, kept for reuse. */
export class NodePool {
  private readonly free: Node[] = [];
  private most = Infinity;
  private onRecycle: ((node: Node) => void) | null = null;

  /** For a prefab's nodes: `new NodePool(() => instantiate(prefab))`. */
  constructor(private readonly make: () => Node) {}

  /** Makes so many nodes ahead, and keeps at most `spare` more than that. */
  init(count: number, spare: number, onRecycle: ((node: Node) => void) | null = null): void {
    this.most = count + spare;
    this.onRecycle = onRecycle;
    while (this.free.length < count) this.free.push(this.make());
  }

  /** The node given back last, or a new one. */
  allocate(): Node {
    return this.free.pop() ?? this.make();
  }

  recycle(node: Node): void {
    if (!node.isValid || this.free.includes(node)) return;
    node.removeFromParent();
    this.onRecycle?.(node);
    if (this.free.length < this.most) this.free.push(node);
    else node.destroy();
  }

  /** Destroys what it keeps. It can be used again. */
  dispose(): void {
    for (const node of this.free.splice(0)) node.destroy();
  }
}
