import { Node } from '../../../engine';
import { MahjongLayoutDef } from '../MahjongLayoutDef';
import { MahjongTileNode, type TileViewData } from './MahjongTileNode';

type TileClass = new () => MahjongTileNode;

/** In four hands, with the dealer's first drawn one. */
const DEALT = 53;
/** So many are made in one frame. */
const AT_ONCE = 6;

/** Makes the tile views of a table and takes them back, so that a hand costs no new nodes. */
export class TileViewGenerator {
  private static tileClass: TileClass | null = null;
  private static readonly free: MahjongTileNode[] = [];
  private static readonly used = new Set<MahjongTileNode>();

  /** A table has said which class its tiles are. Whoever shows tiles elsewhere says so himself. */
  static get pool(): boolean {
    return TileViewGenerator.tileClass !== null;
  }

  static initPool(tileClass: TileClass): void {
    if (tileClass !== TileViewGenerator.tileClass) TileViewGenerator.clearPool();
    TileViewGenerator.tileClass = tileClass;
  }

  /** Makes a few views ahead, until there are enough of them for a deal. */
  static prepare(): void {
    const { free, used } = TileViewGenerator;
    const missing = DEALT - free.length - used.size;
    for (let i = 0; i < Math.min(missing, AT_ONCE); i++) free.push(TileViewGenerator.make());
  }

  static clearPool(): void {
    for (const view of [...TileViewGenerator.free.splice(0), ...TileViewGenerator.used]) view.node.destroy();
    TileViewGenerator.used.clear();
    TileViewGenerator.tileClass = null;
  }

  static newTileView(data: TileViewData): MahjongTileNode {
    const view = TileViewGenerator.take();
    TileViewGenerator.used.add(view);
    view.initData(data);
    return view;
  }

  static newStandTileView(side: number, index: number, id: number, isDrawStage: boolean): MahjongTileNode {
    return TileViewGenerator.newTileView({ id, side, index, state: MahjongLayoutDef.TILE_STATE_STAND, isDrawStage });
  }

  static returnTileView(view: MahjongTileNode | null | undefined): void {
    if (!view || !TileViewGenerator.used.delete(view) || !view.node.isValid) return;
    view.node.removeFromParent();
    view.onRecycled();
    TileViewGenerator.free.push(view);
  }

  /** The player has chosen other tiles. */
  static updateFace(): void {
    for (const view of TileViewGenerator.used) if (view.node.isValid) view.updateFcae();
  }

  /** A view that went with the window it was shown in is gone. */
  private static take(): MahjongTileNode {
    for (let view = TileViewGenerator.free.pop(); view; view = TileViewGenerator.free.pop()) if (view.node.isValid) return view;
    return TileViewGenerator.make();
  }

  private static make(): MahjongTileNode {
    const view = new Node('tile').addComponent(TileViewGenerator.tileClass ?? MahjongTileNode);
    view.build();
    return view;
  }
}
