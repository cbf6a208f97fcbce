import { sdkconst } from '../../../framework/sdkconst';
import { MatchType } from '../../../services/def/GameDef';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { SwapType } from '../../model/def/TableNumbers';
import type { MahjongData } from '../../model/state/MahjongData';
import { GameInfoView } from './GameInfoView';

const { SIDE_LEFT, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;
const SIDES = [0, 1, 2, 3];
const CLOCKWISE = 'mahjong_scene_exchange_clockwise_clickable.png';
const ANTICLOCKWISE = 'mahjong_scene_exchange_anticloclwise_clickable.png';

const keepsHand = (table: MahjongData, side: number): boolean => table.getPlayerInfoBySide(side)?.isHaoPaiBuHuan() ?? false;

/** The way the tiles went. Past a neighbour who keeps his hand it is the other way round. */
function arrowOf(table: MahjongData): string | null {
  if (SIDES.filter(side => keepsHand(table, side)).length === 3 && !keepsHand(table, SIDE_BOTTOM)) return null;
  switch (table.getExchangeType()) {
    case SwapType.CLOCKWISE:
      return keepsHand(table, SIDE_LEFT) ? ANTICLOCKWISE : CLOCKWISE;
    case SwapType.ANTICLOCKWISE:
      return keepsHand(table, SIDE_RIGHT) ? CLOCKWISE : ANTICLOCKWISE;
    case SwapType.OPPOSITE:
      return 'mahjong_scene_exchange_oppose_clickable.png';
    default:
      return null;
  }
}

/** An info bar that also remembers the tile exchange: what the player gave away, and which of it may still be in that hand. */
export class ExchangeInfoView extends GameInfoView {
  override refreshRemainTileCount(): void {
    super.refreshRemainTileCount();
    this.addExchangeTile();
  }

  refreshExchangeTile(): void {
    this.addExchangeTile();
  }

  addExchangeTile(): void {
    const table = currentTable();
    if (!table?.hasExchangedTile()) return;
    const keeps = keepsHand(table, SIDE_BOTTOM);
    const isShown = sdkconst.userMatch.matchinfo?.matchType !== MatchType.SCHEDULE;
    const { exchangeArrow, exchangeTileViews, haopaibuhuan } = this.parts;
    const arrow = arrowOf(table);
    haopaibuhuan.node.active = keeps;
    exchangeArrow.node.active = isShown && !keeps && arrow !== null;
    if (arrow) exchangeArrow.file = arrow;
    exchangeTileViews.active = isShown && !keeps && this.showGivenTiles(table);
  }

  override reset(): void {
    const { exchangeArrow, exchangeTileViews, haopaibuhuan } = this.parts;
    exchangeArrow.node.active = exchangeTileViews.active = haopaibuhuan.node.active = false;
  }

  /** False when there are none to show. */
  private showGivenTiles(table: MahjongData): boolean {
    const given = [...table.getExchangeTileIds()].sort((a, b) => a - b);
    const alive = table.getExchangeOutAliveTileIds();
    const views = [this.parts.given0, this.parts.given1, this.parts.given2];
    if (given.length !== views.length) return false;
    views.forEach((view, i) => {
      const index = alive.indexOf(given[i]);
      if (index >= 0) alive.splice(index, 1);
      view.tileId = given[i];
      view.isDim = index < 0;
    });
    return true;
  }
}
