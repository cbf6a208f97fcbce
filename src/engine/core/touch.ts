import { clock } from './clock';
import type { Node } from './Node';
import { type Point, type Rect, untransformPoint, Vec2 } from './math';

export type TouchPhase = 'start' | 'move' | 'end' | 'cancel';

/** One step of a touch, in world units. */
export class TouchEvent {
  /** @internal */ stopped = false;
  /** @internal */ passed = false;
  private found: readonly Node[] | null = null;

  constructor(
    readonly type: string,
    /** The node that took the touch when it began. */
    readonly target: Node,
    private readonly touch: TrackedTouch,
    private readonly root: Node,
  ) {}

  getLocation(): Vec2 {
    return new Vec2(this.touch.location.x, this.touch.location.y);
  }
  getStartLocation(): Vec2 {
    return new Vec2(this.touch.start.x, this.touch.start.y);
  }
  /** Since the last step. */
  getDelta(): Vec2 {
    const { location, previous } = this.touch;
    return new Vec2(location.x - previous.x, location.y - previous.y);
  }

  /** The listening nodes now under the finger, topmost first. */
  get under(): readonly Node[] {
    this.found ??= listenersAt(this.root, this.touch.location);
    return this.found;
  }
  /** The topmost listening node now under the finger. */
  get over(): Node | null {
    return this.under[0] ?? null;
  }

  /** Keeps the event from the nodes above the current one in the tree. */
  stopPropagation(): void {
    this.stopped = true;
  }
  /** On 'touch-start': lets the next listening node beneath have the touch as well. */
  passThrough(): void {
    this.passed = true;
  }
  /** The node that has taken the whole touch for itself, such as a scroll view being dragged. */
  get claimedBy(): Node | null {
    return this.touch.claimedBy;
  }
  /** Takes the touch away from everybody else, who hear a 'touch-cancel'. */
  claim(by: Node): void {
    this.stopped = true;
    this.touch.claim(by);
  }
}

interface TrackedTouch {
  id: number;
  start: Point;
  previous: Point;
  location: Point;
  /** Where it has been since then, but for a slight trembling. */
  rest: Point & { since: number };
  owners: Node[];
  claimedBy: Node | null;
  claim(by: Node): void;
}

const isInside = (node: Node, local: Point): boolean => {
  const r = node.getLocalRect();
  return local.x >= r.x && local.x < r.x + r.width && local.y >= r.y && local.y < r.y + r.height;
};

/** How far a point lies beside a box, along each axis. */
const gapTo = ({ x, y, width, height }: Rect, point: Point): Point => ({
  x: Math.max(0, x - point.x, point.x - x - width),
  y: Math.max(0, y - point.y, point.y - y - height),
});

function hitTest(node: Node, world: Point, local: Point = node.convertToNodeSpaceAR(world)): boolean {
  if (isInside(node, local)) return true;
  if (node.leastTouch === 0) return false;
  const box = node.getBoundingBoxToWorld();
  const gap = gapTo(box, world);
  const isNear = (distance: number, size: number) => distance <= Math.max(0, node.leastTouch - size) / 2;
  return isNear(gap.x, box.width) && isNear(gap.y, box.height);
}

function distance(node: Node, world: Point): number {
  const { x, y } = gapTo(node.getBoundingBoxToWorld(), world);
  return Math.hypot(x, y);
}

/**
 * Listening nodes under a world point, topmost first, but of those that take touches beside them the nearest. Transparent ones count,
 * what a mask hides doesn't.
 */
export function listenersAt(root: Node, world: Point): Node[] {
  const found: Node[] = [];
  const visit = (node: Node, outer: Point): void => {
    if (!node.active) return;
    const local = untransformPoint(node.localMatrix, outer);
    if (node.clipsTouches && !isInside(node, local)) return;
    const children = node.childrenInDrawOrder;
    for (let i = children.length - 1; i >= 0; i--) visit(children[i], local);
    if (node.listensToTouch && hitTest(node, world, local)) found.push(node);
  };
  visit(root, world);
  const ground = found.findIndex(node => node.leastTouch === 0);
  const targets = found.splice(0, ground < 0 ? found.length : ground);
  return [...targets.sort((a, b) => distance(a, world) - distance(b, world)), ...found];
}

/** A finger that moves less, in world units, for so long, in seconds, rests. */
const REST = { distance: 16, seconds: 0.4 };

/** Hands one finger's touch to nodes. Further fingers are ignored, unless the first one only rests on the screen. */
export class TouchDispatcher {
  private touch: TrackedTouch | null = null;

  constructor(private readonly root: Node) {}

  /** Whether a finger that comes down now is heard. The same one again means that the device has lost the end of its touch. */
  hears(id: number): boolean {
    return !this.touch || this.touch.id === id || this.isIdle(this.touch);
  }

  dispatch(phase: TouchPhase, id: number, location: Point): void {
    if (phase === 'start') return this.begin(id, location);
    const { touch } = this;
    if (touch?.id !== id) return;
    touch.previous = touch.location;
    touch.location = location;
    if (Math.hypot(location.x - touch.rest.x, location.y - touch.rest.y) > REST.distance) touch.rest = { ...location, since: clock.time };
    if (phase === 'move') return this.tellOwners(() => 'touch-move');
    this.touch = null;
    this.tellOwners(owner => (phase === 'end' && hitTest(owner, location) ? 'touch-end' : 'touch-cancel'), touch);
  }

  /** Ends a running touch, for instance when the app goes to the background. */
  cancel(): void {
    if (this.touch) this.dispatch('cancel', this.touch.id, this.touch.location);
  }

  private begin(id: number, location: Point): void {
    if (!this.hears(id)) return;
    this.cancel();
    const touch: TrackedTouch = {
      id,
      start: location,
      previous: location,
      location,
      rest: { ...location, since: clock.time },
      owners: [],
      claimedBy: null,
      claim: by => this.claim(touch, by),
    };
    this.touch = touch;
    const reached = new Set<Node>();
    for (const node of listenersAt(this.root, location)) {
      if (reached.has(node) || !node.isValid || !node.activeInHierarchy) continue;
      touch.owners.push(node);
      const event = new TouchEvent('touch-start', node, touch, this.root);
      this.deliver(event, reached);
      if (touch.claimedBy || (node.swallowTouches && !event.passed)) break;
    }
  }

  private isIdle({ owners, rest }: TrackedTouch): boolean {
    return owners.length === 0 || clock.time - rest.since >= REST.seconds;
  }

  private tellOwners(typeFor: (owner: Node) => string, touch = this.touch): void {
    if (!touch) return;
    const { owners } = touch;
    for (const owner of owners) {
      if (!touch.owners.includes(owner) || !owner.isValid || !owner.activeInHierarchy) continue;
      const type = typeFor(owner);
      const wantsClick = type === 'touch-end' && !owner.hasButton && owner.hasListener('click');
      this.deliver(new TouchEvent(type, owner, touch, this.root));
      if (wantsClick && owner.isValid && touch.owners.includes(owner)) owner.emit('click', { node: owner });
    }
  }

  /** Down the tree to those who listen first, then from the target upwards. */
  private deliver(event: TouchEvent, reached?: Set<Node>): void {
    const path: Node[] = [];
    for (let n: Node | null = event.target; n; n = n.parent) path.push(n);
    for (let i = path.length - 1; i >= 0 && !event.stopped; i--) path[i].emitCapture(event.type, event);
    for (let i = 0; i < path.length && !event.stopped; i++) {
      reached?.add(path[i]);
      path[i].emit(event.type, event);
    }
  }

  private claim(touch: TrackedTouch, by: Node): void {
    if (touch.claimedBy === by) return;
    touch.claimedBy = by;
    const losers = touch.owners.filter(owner => owner !== by);
    touch.owners = [by];
    for (const loser of losers) {
      const event = new TouchEvent('touch-cancel', loser, touch, this.root);
      for (let n: Node | null = loser; n && n !== by && !event.stopped; n = n.parent) n.emit('touch-cancel', event);
    }
  }
}
