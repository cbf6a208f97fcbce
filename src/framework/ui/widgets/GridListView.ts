import { Component, filesOf, ScrollView, type Node } from '../../../engine';
import { NodePool } from '../../asset/NodePool';
import type { BaseView } from '../BaseView';

/** A row of a list: it gets its record as a window gets its data. */
export type Row = BaseView<any, any>;
export type RecordOf<R> = R extends { show(data: infer D): void } ? D : never;

/**
 * A long list on a scroll view that makes rows for what is in sight only. They run along the way the view scrolls, in as
 * many lanes as fit beside each other.
 */
export class GridListView<R extends Row = Row> extends Component {
  /** Builds one row. */
  row!: () => Node;
  /** Between two cells. */
  spacingX = 0;
  spacingY = 0;
  /** Free space at the leading edge and the end. */
  padding = 0;
  /** Cells beside each other; as many as fit when 0. */
  lanes = 0;
  /** Up to this width cells share the room of a view that scrolls sideways, while all of them are in sight. */
  widest = 0;

  private records: readonly RecordOf<R>[] = [];
  private readonly free = new NodePool(() => this.row());
  private readonly shown = new Map<number, Node>();
  private cell = { width: 0, height: 0 };
  /** Width that a cell is built with. */
  private ownWidth = 0;

  /** Shows these records. The list stays where it is, as far as they reach. */
  setRecords(records: readonly RecordOf<R>[]): void {
    this.records = records;
    this.measureCell();
    this.sizeContent();
    // what was free last is taken first: each record gets the row it had
    for (const index of [...this.shown.keys()].sort((a, b) => b - a)) this.recycle(index);
    this.refresh();
  }

  /** The row of a record while it is in sight. */
  rowAt(index: number): R | null {
    return this.shown.get(index)?.getComponent<R>('BaseView') ?? null;
  }

  /** Moves the list until this cell stands at the leading edge. */
  scrollToOffset(index: number, seconds: number): void {
    const at = Math.floor(index / this.laneCount) * this.step;
    this.scroll.scrollToOffset(this.isAcross ? { x: at, y: 0 } : { x: 0, y: at }, seconds);
    this.refresh();
  }

  override onEnable(): void {
    this.node.on('scrolling', this.refresh, this);
    this.scroll.viewport.on('size-changed', this.onResized, this);
  }

  override onDisable(): void {
    this.node.targetOff(this);
    this.scroll.viewport.targetOff(this);
  }

  override get files(): readonly string[] {
    return filesOf(this.sample());
  }

  override dispose(): void {
    this.free.dispose();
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

  private sample(): Node {
    const [shown] = this.shown.values();
    if (shown) return shown;
    const free = this.free.allocate();
    this.free.recycle(free);
    return free;
  }

  private measureCell(): void {
    const sample = this.sample();
    this.ownWidth ||= sample.width * sample.scaleX;
    const share = (this.scroll.viewport.width - 2 * this.padding + this.spacingX) / this.records.length - this.spacingX;
    this.cell = { width: Math.max(this.ownWidth, Math.min(share, this.widest)), height: sample.height * sample.scaleY };
  }

  private sizeContent(): void {
    const { viewport } = this.scroll;
    const rows = Math.ceil(this.records.length / this.laneCount);
    const gap = this.isAcross ? this.spacingX : this.spacingY;
    const length = rows > 0 ? rows * this.step - gap + 2 * this.padding : 0;
    this.content.setContentSize(this.isAcross ? length : viewport.width, this.isAcross ? viewport.height : length);
  }

  private onResized(): void {
    if (this.records.length === 0) return;
    this.measureCell();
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
    const end = Math.min(this.records.length, Math.ceil((start + length) / step) * laneCount);
    for (const index of [...this.shown.keys()]) if (index < first || index >= end) this.recycle(index);
    for (let index = first; index < end; index++) if (!this.shown.has(index)) this.show(index);
  }

  private show(index: number): void {
    const node = this.free.allocate();
    this.shown.set(index, node);
    node.getComponent<R>('BaseView')!.setData(this.records[index]);
    this.content.addChild(node);
    this.place(index, node);
  }

  private recycle(index: number): void {
    const node = this.shown.get(index)!;
    this.shown.delete(index);
    this.free.recycle(node);
  }

  private place(index: number, node: Node): void {
    const { laneCount, step, content, cell } = this;
    if (this.widest > 0) node.width = cell.width;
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
