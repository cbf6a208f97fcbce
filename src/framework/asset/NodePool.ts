import { instantiate, type Node, type Prefab } from '../../engine';

/** Nodes of one prefab, kept for reuse. */
export class NodePool {
  private free: Node[] = [];
  private onRecycle: ((node: Node) => void) | null = null;

  constructor(private readonly prefab: Prefab) {}

  /** Makes `count` nodes ahead and keeps at most `spare` more than that. */
  init(count: number, spare: number, onRecycle?: (node: Node) => void): void {
    this.onRecycle = onRecycle ?? null;
    this.most = count + spare;
    while (this.free.length < count) this.free.push(instantiate(this.prefab));
  }
  private most = Infinity;

  allocate(): Node {
    for (let node = this.free.pop(); node; node = this.free.pop()) if (node.isValid) return node;
    return instantiate(this.prefab);
  }

  /** Takes the node out of the tree and keeps it. */
  recycle(node: Node): void {
    if (!node.isValid || this.free.includes(node)) return;
    node.removeFromParent();
    this.onRecycle?.(node);
    if (this.free.length < this.most) this.free.push(node);
    else node.destroy();
  }

  /** Destroys the kept nodes. The pool stays usable. */
  dispose(): void {
    for (const node of this.free.splice(0)) node.destroy();
  }
}
