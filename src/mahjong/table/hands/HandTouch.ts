import { Node, type Point, type TouchEvent } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';
import { OWN } from '../tableGeometry';

/** A finger above this line, in the hand's own space, carries the tile out of the hand. */
const DRAG_LINE = OWN.y + OWN.height / 2 + 34;
/** A finger that stays on a tile so long, in ms, means to look at it. */
const HOLD_TIME = 500;

/** What a finger does to the own hand. */
export interface HandTouches {
  readonly tileViewList_: readonly MahjongTileNode[];
  onTileDown(view: MahjongTileNode): void;
  /** The finger has slid to another tile. */
  onTileOver(view: MahjongTileNode): void;
  /** The finger stays where it came down, or slid to. */
  onTileHeld(): void;
  /** The finger leaves where it came down, or slid to. */
  onTileUp(view: MahjongTileNode): void;
  /** Whether this tile may leave the hand in the finger's grip. */
  mayDrag(view: MahjongTileNode): boolean;
  onDrag(view: MahjongTileNode, point: Point): void;
  /** The tile was let go, above the hand or back in it. */
  onDrop(view: MahjongTileNode, isOutside: boolean): void;
  /** The finger was lifted above the hand without having carried the tile. */
  onFlick(view: MahjongTileNode): void;
  onTouchLost(): void;
  onTouchBeside(): void;
}

/** Turns a finger's way over the own hand into taps, slides and drags. Touches beside the tiles go on to whatever lies there. */
export class HandTouch {
  /** As large as any screen, so that a drag ends where the finger does. */
  readonly node = new Node('handTouch');
  private held: MahjongTileNode | null = null;
  /** Where the finger came to the held tile. */
  private heldAt: Point = { x: 0, y: 0 };
  private isDragging = false;

  constructor(private readonly hand: HandTouches) {
    this.node.setContentSize(4000, 4000);
    this.node.on('touch-start', this.onStart, this);
    this.node.on('touch-move', this.onMove, this);
    this.node.on('touch-end', this.onEnd, this);
    this.node.on('touch-cancel', this.onCancel, this);
  }

  /** The tile in the finger's grip has gone elsewhere. */
  forget(): void {
    this.held = null;
    this.isDragging = false;
    sdkconst.timer.clear(this, this.onHeld);
  }

  /** The finger has come to a tile. */
  private hold(tile: MahjongTileNode, at: Point): void {
    this.held = tile;
    this.heldAt = at;
    sdkconst.timer.once(HOLD_TIME, this, this.onHeld);
  }

  private onHeld(): void {
    if (this.held && !this.isDragging) this.hand.onTileHeld();
  }

  private onStart(event: TouchEvent): void {
    this.forget();
    const point = this.pointOf(event);
    const tile = this.tileAt(point);
    if (!tile) {
      this.hand.onTouchBeside();
      event.passThrough();
      return;
    }
    this.hold(tile, point);
    this.hand.onTileDown(tile);
  }

  private onMove(event: TouchEvent): void {
    const { held, hand } = this;
    if (!held) return;
    const point = this.pointOf(event);
    if (!this.isDragging && point.y > DRAG_LINE && hand.mayDrag(held)) this.isDragging = true;
    if (this.isDragging) return hand.onDrag(held, point);
    // on its way out of the hand the finger may pass over other tiles
    const isLeaving = point.y - this.heldAt.y > Math.abs(point.x - this.heldAt.x);
    const other = this.tileAt(point);
    if (!other || other === held || isLeaving) return;
    this.hold(other, point);
    hand.onTileOver(other);
  }

  private onEnd(event: TouchEvent): void {
    const { held, isDragging } = this;
    this.forget();
    if (!held) return;
    const point = this.pointOf(event);
    const isOutside = point.y > DRAG_LINE;
    if (isDragging) this.hand.onDrop(held, isOutside);
    else if (isOutside) this.hand.onFlick(held);
    else if (this.tileAt(point) === held) this.hand.onTileUp(held);
    else this.hand.onTouchLost();
  }

  private onCancel(): void {
    const { held, isDragging } = this;
    this.forget();
    if (held && isDragging) this.hand.onDrop(held, false);
    else if (held) this.hand.onTouchLost();
  }

  private pointOf(event: TouchEvent): Point {
    return this.node.parent!.convertToNodeSpaceAR(event.getLocation());
  }

  /** Tiles stand close; between two of them no touch is lost. */
  private tileAt({ x, y }: Point): MahjongTileNode | null {
    if (y < OWN.y - OWN.height || y > OWN.y + OWN.height / 2 + 30) return null;
    return this.hand.tileViewList_.find(view => Math.abs(view.node.x - x) <= OWN.step / 2) ?? null;
  }
}
