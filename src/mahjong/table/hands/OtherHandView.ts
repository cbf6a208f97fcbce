import { Node, tween } from '../../../engine';
import { MahjongDef } from '../../model/def/MahjongDef';
import { HIDDEN_TILE, type Tile } from '../../model/tiles/Tile';
import { MahjongLayoutDef as Layout } from '../MahjongLayoutDef';
import { MahjongTileInfo } from '../MahjongTileInfo';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';
import { type HandPlace, HandView } from './HandView';
import type { Spot } from './Motions';
import { type RowTile, TileRow } from './TileRow';

const { ACTION_TYPE_DRAW } = MahjongDef.Action;
const { HAND_VIEW_COVERED, HAND_VIEW_LAID } = MahjongDef.HandViewType;
const DRAW_SECONDS = 0.14;
/** Room for a finger around the tiles of a hand. */
const FINGER = 30;
const ON_TOP = 3000;

/** Another seat's hand: backs, until the tiles are shown. */
export class OtherHandView extends HandView {
  private readonly row: TileRow;
  /** The drawn tile has a row of its own: the others keep their views when it comes and goes. */
  private readonly drawn: TileRow;
  /** Takes the tap that opens a winner's hand. */
  private readonly touch = new Node('openHand');

  constructor(place: HandPlace, side: number) {
    super(place, side);
    this.row = new TileRow(place.container);
    this.drawn = new TileRow(place.container);
    place.container.table.addChild(this.touch, ON_TOP);
    this.touch.on('touch-end', this.layOpen, this);
    this.touch.active = false;
  }

  get tileViewList_(): readonly MahjongTileNode[] {
    return [...this.drawn.views, ...this.row.views];
  }

  refreshHandTiles(): void {
    const tiles = this.hand_?.getTiles() ?? [];
    const drawn = this.holdsDrawnTile() ? 1 : 0;
    this.drawn.show(tiles.slice(0, drawn).map(tile => this.show(tile, 0, true)));
    this.row.show(tiles.slice(drawn).map((tile, index) => this.show(tile, index, false)));
    this.fitTouch();
  }

  private show(tile: Tile, index: number, isDrawStage: boolean): RowTile {
    const { side_: side, state } = this;
    const isOpen = state === Layout.TILE_STATE_LAY;
    return {
      id: isOpen ? tile.id : HIDDEN_TILE,
      side,
      index,
      // what a winner has just drawn stays covered
      state: isOpen && tile.id === HIDDEN_TILE ? Layout.TILE_STATE_COVERED : state,
      isDrawStage,
      isWild: isOpen && tile.isLai(),
    };
  }

  private fitTouch(): void {
    const { touch } = this;
    touch.active = this.player?.canViewHandTile() === true && !this.isLaidOpen;
    if (!touch.active) return;
    const ends = (values: number[]) => [Math.min(...values) - FINGER, Math.max(...values) + FINGER];
    const [left, right] = ends(this.tileViewList_.map(({ node }) => node.x));
    const [bottom, top] = ends(this.tileViewList_.map(({ node }) => node.y));
    touch.setContentSize(right - left, top - bottom);
    touch.setPosition((left + right) / 2, (bottom + top) / 2);
  }

  private layOpen(): void {
    this.hand_?.setHandViewStatus(HAND_VIEW_LAID);
    this.player?.setShowHandTile(true);
    this.refreshHandTiles();
  }

  protected clearHandTiles(): void {
    this.drawn.clear();
    this.row.clear();
    this.touch.active = false;
  }

  private get state(): number {
    if (this.isLaidOpen) return Layout.TILE_STATE_LAY;
    return this.hand_?.getHandViewStatus() === HAND_VIEW_COVERED ? Layout.TILE_STATE_COVERED : Layout.TILE_STATE_STAND;
  }

  deal(_dealt: readonly number[], secondsOf: (index: number) => number): void {
    this.refreshHandTiles();
    const views = this.tileViewList_;
    views.forEach(({ node }, i) => {
      const { y } = node;
      Object.assign(node, { y: y + 24, opacity: 0 });
      tween(node).delay(secondsOf(views.length - 1 - i)).to(0.12, { y, opacity: 255 }, { easing: 'cubicOut' }).start(); // prettier-ignore
    });
  }

  endDeal(): void {}

  onExchangeSelectOver(): void {
    this.refreshHandTiles();
  }

  onExchangeAnimEnd(): void {
    this.refreshHandTiles();
    for (const { node } of this.tileViewList_.slice(0, this.player?.getExchangeCount() ?? 0)) {
      const { y } = node;
      node.y = y + 20;
      tween(node).to(0.4, { y }, { easing: 'sineOut' }).start();
    }
  }

  doDraw(): void {
    this.onMahjongActionAnimStart(ACTION_TYPE_DRAW);
    this.refreshHandTiles();
    const node = this.tileViewList_[0]?.node;
    if (node) {
      const { y } = node;
      Object.assign(node, { y: y + 16, opacity: 0 });
      tween(node).to(DRAW_SECONDS, { y, opacity: 255 }, { easing: 'sineOut' }).start();
    }
    this.onMahjongActionAnimEnd(ACTION_TYPE_DRAW);
  }

  /** Nobody looks at the backs just then. */
  protected override closeGaps(): void {
    this.place.whenFree(() => this.refreshHandTiles());
  }

  protected handSpot(): Spot {
    const { x, y } = MahjongTileInfo.getTileLayoutInfo(Layout.TILE_STATE_STAND, this.side_, 0, true)!;
    return { x, y, scale: 1.15 };
  }
}
