import { Component, instantiate, ScrollView, type Node, type Prefab } from '../../engine';

type UpdateItem = (list: GridListView, index: number, node: Node) => void;

/**
 * A long list on a scroll view that shows only the cells in sight. Cells run along the way the view scrolls, in as many
 * lanes as fit beside each other.
 */
export class GridListView extends Component {
  /** What every cell is made from. */
  prefab: Prefab | null = null;
  /** Between two cells. */
  spacingX = 0;
  spacingY = 0;
  /** Free space at the leading edge and the end. */
  padding = 0;
  /** Cells beside each other; as many as fit when 0. */
  lanes = 0;

  /** The cell nodes in use. */
  readonly items: Node[] = [];
  private readonly free: Node[] = [];
  private readonly shown = new Map<number, Node>();
  private total = 0;
  private cell = { width: 0, height: 0 };
  private onUpdateItem: UpdateItem | null = null;
  private onMove: (() => void) | null = null;

  setCallback(onUpdateItem: UpdateItem, onMove?: () => void): void {
    this.onUpdateItem = onUpdateItem;
    this.onMove = onMove ?? null;
  }

  /** Sets how many records there are and fills every cell in sight anew. */
  setTotalCount(count: number): void {
    if (!this.prefab) return console.warn(`GridListView on '${this.node.name}' has no prefab for its cells`);
    this.total = Math.max(0, count);
    this.measureCell();
    this.sizeContent();
    for (const index of [...this.shown.keys()]) this.recycle(index);
    this.refresh();
  }

  /** Moves the list until this cell stands at the leading edge. */
  scrollToOffset(index: number, seconds: number): void {
    const at = Math.floor(index / this.laneCount) * this.step;
    this.scroll.scrollToOffset(this.isAcross ? { x: at, y: 0 } : { x: 0, y: at }, seconds);
    this.refresh();
  }

  override onEnable(): void {
    this.node.on('scrolling', this.onScrolling, this);
    this.node.on('size-changed', this.onResized, this);
  }

  override onDisable(): void {
    this.node.targetOff(this);
  }

  override onDestroy(): void {
    for (const node of this.free) node.destroy();
  }

  private get scroll(): ScrollView {
    return this.getComponent(ScrollView)!;
  }

  private get content(): Node {
    return this.scroll.content!;
  }

  /** Whether the list runs sideways. */
  private get isAcross(): boolean {
    return this.scroll.horizontal;
  }

  private get laneCount(): number {
    if (this.lanes > 0) return this.lanes;
    const { width, height } = this.scroll.viewport;
    const room = this.isAcross
      ? (height + this.spacingY) / (this.cell.height + this.spacingY)
      : (width + this.spacingX) / (this.cell.width + this.spacingX);
    return Math.max(1, Math.floor(room));
  }

  /** From one row of cells to the next. */
  private get step(): number {
    return this.isAcross ? this.cell.width + this.spacingX : this.cell.height + this.spacingY;
  }

  private measureCell(): void {
    const sample = this.items[0] ?? this.free[0] ?? instantiate(this.prefab!);
    this.cell = { width: sample.width * sample.scaleX, height: sample.height * sample.scaleY };
    if (this.items.length + this.free.length === 0) this.free.push(sample);
  }

  private sizeContent(): void {
    const { viewport } = this.scroll;
    const rows = Math.ceil(this.total / this.laneCount);
    const gap = this.isAcross ? this.spacingX : this.spacingY;
    const length = rows > 0 ? rows * this.step - gap + 2 * this.padding : 0;
    this.content.setContentSize(this.isAcross ? length : viewport.width, this.isAcross ? viewport.height : length);
  }

  private onScrolling(): void {
    this.refresh();
    this.onMove?.();
  }

  private onResized(): void {
    if (this.total === 0) return;
    this.sizeContent();
    for (const [index, node] of this.shown) this.place(index, node);
    this.refresh();
  }

  /** Gives cells to the records that have come into sight and takes back those that have left it. */
  private refresh(): void {
    const { viewport } = this.scroll;
    const offset = this.scroll.getScrollOffset();
    const start = (this.isAcross ? offset.x : offset.y) - this.padding;
    const length = this.isAcross ? viewport.width : viewport.height;
    const { laneCount, step } = this;
    const first = Math.max(0, Math.floor(start / step) * laneCount);
    const end = Math.min(this.total, Math.ceil((start + length) / step) * laneCount);
    for (const index of [...this.shown.keys()]) if (index < first || index >= end) this.recycle(index);
    for (let index = first; index < end; index++) if (!this.shown.has(index)) this.show(index);
  }

  private show(index: number): void {
    const node = this.free.pop() ?? instantiate(this.prefab!);
    this.shown.set(index, node);
    this.items.push(node);
    this.content.addChild(node);
    this.place(index, node);
    this.onUpdateItem?.(this, index, node);
  }

  private recycle(index: number): void {
    const node = this.shown.get(index)!;
    this.shown.delete(index);
    this.items.splice(this.items.indexOf(node), 1);
    node.removeFromParent();
    this.free.push(node);
  }

  private place(index: number, node: Node): void {
    const { laneCount, step, content, cell } = this;
    const along = this.padding + Math.floor(index / laneCount) * step;
    const lane = index % laneCount;
    const box = content.getLocalRect();
    // the lanes stand in the middle of the viewport
    const lanesLength =
      laneCount * (this.isAcross ? cell.height + this.spacingY : cell.width + this.spacingX) -
      (this.isAcross ? this.spacingY : this.spacingX);
    const left = this.isAcross ? along : (box.width - lanesLength) / 2 + lane * (cell.width + this.spacingX);
    const top = this.isAcross ? (box.height - lanesLength) / 2 + lane * (cell.height + this.spacingY) : along;
    node.setPosition(box.x + left + node.anchorX * cell.width, box.y + box.height - top - (1 - node.anchorY) * cell.height);
  }
}

/** The same list, for owners that choose the cells' prefab while the game runs. */
export class GridLayerListView extends GridListView {}
