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
/** Just above lie the river's last row and the own won tiles. */
const RIVER_END = -196;
/** A phone's bar for going home fills the lower part of what is kept free for it: the own tiles may stand that close. */
const BAR = 0.62;

/** How much larger the own tiles are than on a screen of the design's width, and where their feet stand in the world. */
function ownPlace(): { scale: number; foot: number } {
  const { view } = director;
  const { y: free, width } = view.safeArea();
  const edge = -view.visibleHeight / 2;
  const wanted = Math.min(MOST_SCALE, width / view.designWidth);
  const lowest = edge + Math.max(MARGIN, (free - edge) * BAR);
  const foot = Math.max(lowest, Math.min(free, RIVER_END - OWN.height * wanted));
  return { scale: Math.min(wanted, (RIVER_END - foot) / OWN.height), foot };
}

/** How much higher the own tiles reach than on a screen of the design's shape. */
export function ownTileRise(): number {
  const { scale, foot } = ownPlace();
  return foot + OWN.height * scale - (MARGIN - director.view.designHeight / 2 + OWN.height);
}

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
    const { own } = this;
    const { scale, foot } = ownPlace();
    own.scale = scale;
    own.y = (OWN.height / 2 - OWN.y) * scale + foot;
  }
}
