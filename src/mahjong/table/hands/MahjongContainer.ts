import { director, Node, type Point } from '../../../engine';
import { MahjongLayoutDef as Layout } from '../MahjongLayoutDef';
import { BOTTOM, OWN } from '../tableGeometry';
import type { Spot } from './Motions';

/** Between the own tiles and the edge of the screen. */
const MARGIN = 8;
/** An own tile, in tiles on the table. */
const OWN_SIZE = 2.2;
/** Larger tiles would reach into the river on wide screens. */
const MOST_SCALE = 1.16;

/** How much larger the own tiles are than on a screen of the design's width. */
export const ownTileScale = (): number => Math.min(MOST_SCALE, director.view.safeArea().width / director.view.designWidth);

/**
 * Where the table's tiles lie. The own hand and its melds stand before the camera, as large as the screen allows; everything else
 * lies on the table.
 */
export class MahjongContainer {
  readonly table = new Node('tiles');
  readonly own = new Node('ownTiles');

  constructor(board: Node) {
    this.table.isDrawnApart = true;
    board.addChild(this.table);
    board.addChild(this.own);
    director.view.onResize(this.fit, this);
    this.fit();
  }

  dispose(): void {
    director.view.offResize(this.fit, this);
  }

  parentOf(side: number, state: number): Node {
    return side === BOTTOM && state !== Layout.TILE_STATE_DISCARD && state !== Layout.TILE_STATE_HU ? this.own : this.table;
  }

  /** Where a place among the own tiles is on the table. */
  toTable(point: Point): Spot {
    const { x, y } = this.table.convertToNodeSpaceAR(this.own.convertToWorldSpaceAR(point));
    return { x, y, scale: OWN_SIZE * this.own.scale };
  }

  /** A place on the table as the neighbours of a tile see it. */
  fromTable(spot: Spot, { parent }: Node): Spot {
    if (parent !== this.own) return spot;
    const { x, y } = this.own.convertToNodeSpaceAR(this.table.convertToWorldSpaceAR(spot));
    return { x, y, scale: spot.scale / (OWN_SIZE * this.own.scale) };
  }

  private fit(): void {
    const { view } = director;
    const { own } = this;
    const { y: bottom } = view.safeArea();
    own.scale = ownTileScale();
    own.y = (OWN.height / 2 - OWN.y) * own.scale + Math.max(bottom, MARGIN - view.visibleHeight / 2);
  }
}
