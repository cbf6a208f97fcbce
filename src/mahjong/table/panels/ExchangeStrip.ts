import { sdkconst } from '../../../framework/sdkconst';
import { Living } from '../../../framework/ui/BaseView';
import { picture, sprite, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { row } from '../../../framework/ui/widgets/line';
import { MatchType } from '../../../services/def/GameDef';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { SwapType } from '../../model/def/TableNumbers';
import type { MahjongData } from '../../model/state/MahjongData';
import { SmallTile, smallTile } from './SmallTile';

const { SIDE_LEFT, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;
const SIDES = [0, 1, 2, 3];
const CLOCKWISE = 'mahjong_scene_exchange_clockwise_clickable.png';
const ANTICLOCKWISE = 'mahjong_scene_exchange_anticloclwise_clickable.png';
const ACROSS = 'mahjong_scene_exchange_oppose_clickable.png';

const keepsHand = (table: MahjongData, side: number): boolean => table.getPlayerInfoBySide(side)?.isHaoPaiBuHuan() ?? false;

/** The way the tiles went. Past a neighbour who keeps his hand they go on to the player opposite. */
function arrowOf(table: MahjongData): string | null {
  if (SIDES.filter(side => keepsHand(table, side)).length === 3 && !keepsHand(table, SIDE_BOTTOM)) return null;
  switch (table.getExchangeType()) {
    case SwapType.CLOCKWISE:
      return keepsHand(table, SIDE_LEFT) ? ACROSS : CLOCKWISE;
    case SwapType.ANTICLOCKWISE:
      return keepsHand(table, SIDE_RIGHT) ? ACROSS : ANTICLOCKWISE;
    case SwapType.OPPOSITE:
      return ACROSS;
    default:
      return null;
  }
}

/** Width of a given tile; where more than three were exchanged they stay clear of the left hand. */
const widthOf = (tiles: number) => (tiles > 3 ? 24 : 32);

export const tree = () =>
  row('strip', { gap: 8, anchor: [0, 0.5] }, [
    sprite('exchangeArrow', {}, { scale: 0.62, active: false }),
    row('exchangeTileViews', { gap: 1, active: false }, []),
    picture('haopaibuhuan', 'changgui_zhuanyong.png', { size: [112, 34], active: false }, [
      text('keptHand', '好牌不换', { family: 'title', fontSize: fontSize.body, color: palette.gold }),
    ]),
  ]);

/** Remembers the tile exchange: what the player gave away, and which of it may still be in that hand. */
export class ExchangeStrip extends Living<typeof tree> {
  refresh(): void {
    const table = currentTable();
    if (!table?.hasExchangedTile()) return;
    // of no more use to who has left play
    if (table.isHeadWin) return this.reset();
    const keeps = keepsHand(table, SIDE_BOTTOM);
    const isShown = sdkconst.userMatch.matchinfo?.matchType !== MatchType.SCHEDULE;
    const { exchangeArrow, exchangeTileViews, haopaibuhuan } = this.parts;
    const arrow = arrowOf(table);
    haopaibuhuan.node.active = keeps;
    exchangeArrow.node.active = isShown && !keeps && arrow !== null;
    if (arrow) exchangeArrow.file = arrow;
    this.showGivenTiles(table);
    exchangeTileViews.active = isShown && !keeps && exchangeTileViews.children.length > 0;
  }

  reset(): void {
    const { exchangeArrow, exchangeTileViews, haopaibuhuan } = this.parts;
    exchangeArrow.node.active = exchangeTileViews.active = haopaibuhuan.node.active = false;
  }

  private showGivenTiles(table: MahjongData): void {
    const { exchangeTileViews } = this.parts;
    const given = [...table.getExchangeTileIds()].sort((a, b) => a - b);
    const alive = table.getExchangeOutAliveTileIds();
    if (exchangeTileViews.children.length !== given.length) {
      exchangeTileViews.destroyAllChildren();
      given.forEach((_, i) => exchangeTileViews.addChild(smallTile(`given${i}`, widthOf(given.length))));
    }
    given.forEach((id, i) => {
      const view = exchangeTileViews.children[i].getComponent(SmallTile)!;
      const index = alive.indexOf(id);
      if (index >= 0) alive.splice(index, 1);
      view.tileId = id;
      view.isDim = index < 0;
    });
  }
}
