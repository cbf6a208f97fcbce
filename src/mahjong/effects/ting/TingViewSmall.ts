import { node, type Node } from '../../../engine';
import { BaseView, Living } from '../../../framework/ui/BaseView';
import { picture, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { alive } from '../../../framework/ui/view';
import { currentTable } from '../../model/currentTable';
import type { CallHuResult } from '../../model/state/MyCallData';
import { smallTile } from '../../table/panels/SmallTile';
import { unseenOf } from './waits';

const MOST = 9;
/** Low enough for the gap between the own river and the hand. */
const CELL = { width: 76, height: 58 };
/** Room of the picture that stands for all tiles, in cells. */
const ANY_TILE = 3;
/** Most that there is room for right of the box for automatic wins. */
const WIDEST = 630;

const cellTree = () =>
  node('cell', { size: [CELL.width, CELL.height] }, [
    smallTile('tile', 37, { x: -17 }),
    text('remain', '', { align: 'left', x: 4, fontSize: fontSize.body, color: palette.soft }),
  ]);

class WaitingTile extends BaseView<typeof cellTree, CallHuResult> {
  override show(win: CallHuResult): void {
    const left = unseenOf(win);
    this.parts.tile.tileId = win.huId;
    this.parts.tile.isDim = left === 0;
    this.parts.remain.string = `余${left}`;
  }
}
const cell = (): Node => alive(WaitingTile, cellTree());

export const tingViewSmallTree = () =>
  picture('tingViewSmall', 'table_panel.png', { size: [220, 66], anchor: [1, 0], active: false }, [
    picture('tingQuanHu', 'ting_quan_hu.png', { active: false }),
    node('tileGroupView'),
  ]);

/** Always there for a player who has declared that he is ready: the tiles that his hand waits for. */
export class TingViewSmall extends Living<typeof tingViewSmallTree> {
  showTiles(): void {
    const callData = currentTable()?.getMyCallData();
    const wins = callData?.getMyHuTiles()?.slice(0, MOST) ?? [];
    this.node.active = wins.length > 0;
    if (wins.length === 0) return;
    const isAny = callData!.getIsQuanHu();
    const { tileGroupView, tingQuanHu } = this.parts;
    tileGroupView.destroyAllChildren();
    tingQuanHu.node.active = isAny;
    this.node.setContentSize((isAny ? ANY_TILE : wins.length) * CELL.width + 12, CELL.height + 8);
    this.node.scale = Math.min(1, WIDEST / this.node.width);
    tingQuanHu.node.setPosition(-this.node.width / 2, this.node.height / 2);
    if (isAny) return;
    wins.forEach((win, i) => {
      const made = cell();
      made.getComponent(WaitingTile)!.setData(win);
      made.setPosition((i + 0.5 - wins.length) * CELL.width - 6, this.node.height / 2);
      tileGroupView.addChild(made);
    });
  }
}
