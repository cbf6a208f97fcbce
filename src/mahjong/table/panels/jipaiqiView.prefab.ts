import { type Label, node, type Node } from '../../../engine';
import { picture, text } from '../../../framework/ui/kit';
import { BaseView } from '../../../framework/ui/BaseView';
import { fontSize, palette } from '../../../framework/ui/palette';
import { view } from '../../../framework/ui/view';
import { currentTable } from '../../model/currentTable';
import { MahjongDef, tileId } from '../../model/def/MahjongDef';
import { smallTile } from './SmallTile';

const TILE = 50;
const STEP = 68;
const ROW = 104;
const RANKS = [0, 1, 2, 3, 4, 5, 6, 7, 8];
const { TILE_SUIT_WAN, TILE_SUIT_TIAO, TILE_SUIT_BING } = MahjongDef.TileSuit;
const SUITS = [TILE_SUIT_WAN, TILE_SUIT_TIAO, TILE_SUIT_BING];

/** A tile with the copies that are still to come. */
const counted = (id: number, x: number) =>
  node(`${id}`, { x }, [
    smallTile('tile', TILE, { tileId: id, y: 12 }),
    // below the tile, whose face stays whole
    text('num', '', { font: 'num_white.fnt', fontSize: 26, y: -38, color: palette.gold }),
  ]);

export const tree = () =>
  node('jipaiqiView', { size: [1280, 720] }, [
    picture('bg', 'table_panel.png', { size: [676, 376], y: 60 }, [
      text('caption', '还没出现的牌', { fontSize: fontSize.body, y: 164, color: palette.soft }),
      node(
        'rows',
        {},
        SUITS.map((suit, i) =>
          node(`layout${i + 1}`, { y: 90 - i * ROW }, RANKS.map(rank => counted(tileId(suit, rank), (rank - 4.05) * STEP)) as []),
        ) as [],
      ),
    ]),
    picture('more', 'table_panel.png', { size: [76, 116], x: 378, y: 60, active: false }, [node('layout4')]),
  ]);

/** How many copies of each tile the player hasn't seen yet. Shows while he presses the cloth. */
class JipaiqiView extends BaseView<typeof tree, void> {
  override show(): void {
    const table = currentTable();
    const { rows, more, layout4 } = this.parts;
    const extra = table?.getJipaiqiMoreCard() ?? [];
    layout4.destroyAllChildren();
    more.node.active = extra.length > 0;
    for (const id of extra) layout4.addChild(counted(id, 0));
    for (const cell of [...rows.children, layout4].flatMap((row): readonly Node[] => row.children)) {
      const left = table?.getRemainTileNum(Number(cell.name)) ?? 0;
      cell.opacity = left > 0 ? 255 : 90;
      cell.getChildByName('num')!.getComponent<Label>('Label')!.string = left;
    }
  }
}

export default view('jipaiqiView', JipaiqiView, tree);
