import { tween } from '../../../engine';
import { MahjongDef } from '../../model/def/MahjongDef';
import type { Tile } from '../../model/tiles/Tile';
import { MahjongLayoutDef as Layout } from '../MahjongLayoutDef';
import { MahjongTileInfo, type TileLayoutRecord } from '../MahjongTileInfo';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';
import { TileViewGenerator } from '../tiles/TileViewGenerator';
import { HandView } from './HandView';
import type { Spot } from './Motions';

const { ACTION_TYPE_DRAW } = MahjongDef.Action;
const { SIDE_BOTTOM } = MahjongDef.Side;

/** The own hand, the only one that is touched. Every tile keeps its view while it is in the hand. */
export class OwnHandView extends HandView {
  private views = new Map<Tile, MahjongTileNode>();

  get tileViewList_(): readonly MahjongTileNode[] {
    return [...this.views.values()];
  }

  refreshHandTiles(): void {
    const tiles = this.hand_?.getTiles() ?? [];
    const isDrawStage = tiles.length % 3 === 2;
    const state = this.isLaidOpen ? Layout.TILE_STATE_LAY : Layout.TILE_STATE_STAND;
    const before = this.views;
    this.views = new Map(tiles.map(tile => [tile, before.get(tile) ?? this.newView(tile)]));
    for (const [tile, view] of before) if (!this.views.has(tile)) TileViewGenerator.returnTileView(view);
    this.tileViewList_.forEach((view, index) => {
      view.node.stopAllActions();
      view.updateTile({ index, state, isDrawStage });
      view.updateLayoutInfo(this.spotOf(index, isDrawStage));
    });
  }

  protected clearHandTiles(): void {
    for (const view of this.views.values()) TileViewGenerator.returnTileView(view);
    this.views.clear();
  }

  private newView(tile: Tile): MahjongTileNode {
    const view = TileViewGenerator.newStandTileView(SIDE_BOTTOM, 0, tile.id, false);
    view.setMaskHun(tile.isLai());
    this.place.container.own.addChild(view.node);
    return view;
  }

  private spotOf(index: number, isDrawStage: boolean): TileLayoutRecord {
    return MahjongTileInfo.getTileLayoutInfo(Layout.TILE_STATE_STAND, SIDE_BOTTOM, index, isDrawStage)!;
  }

  setHandTouchEnable(_isOn: boolean): void {}
  showTingSign(_isOn: boolean): void {}
  cancelCheckTing(): void {}
  onCleanOperation(): void {}

  doDraw(): void {
    this.onMahjongActionAnimStart(ACTION_TYPE_DRAW);
    this.refreshHandTiles();
    const node = this.tileViewList_[0]?.node;
    if (node) {
      const { y } = node;
      node.y = y + 40;
      tween(node).to(0.2, { y }, { easing: 'sineOut' }).start();
    }
    this.place.motions.wait(0.2, () => this.onMahjongActionAnimEnd(ACTION_TYPE_DRAW));
  }

  protected afterDiscard(): void {
    this.refreshHandTiles();
  }

  protected handSpot(): Spot {
    const { own, table } = this.place.container;
    const node = this.tileViewList_[0]?.node;
    const { x, y } = table.convertToNodeSpaceAR(own.convertToWorldSpaceAR(node ?? { x: 0, y: -288 }));
    return { x, y, scale: 2.2 * own.scale };
  }
}
