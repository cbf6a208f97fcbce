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
const PER_ROW = 5;
const CELL = { width: 46, height: 82 };

const cellTree = () =>
  node('cell', { size: [CELL.width, CELL.height] }, [
    smallTile('tile', 38, { y: 12 }),
    text('remain', '', { y: -27, fontSize: fontSize.body, color: palette.soft }),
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
  picture('tingViewSmall', 'panel_dark.png', { size: [220, 80], anchor: [0, 0], active: false }, [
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
    const rows = isAny ? 1 : Math.ceil(wins.length / PER_ROW);
    const columns = isAny ? PER_ROW : Math.min(wins.length, PER_ROW);
    this.node.setContentSize(columns * CELL.width + 16, rows * CELL.height + 8);
    tingQuanHu.node.setPosition(this.node.width / 2, this.node.height / 2);
    if (isAny) return;
    wins.forEach((win, i) => {
      const made = cell();
      made.getComponent(WaitingTile)!.setData(win);
      made.setPosition(((i % PER_ROW) + 0.5) * CELL.width + 8, (rows - Math.floor(i / PER_ROW) - 0.5) * CELL.height + 4);
      tileGroupView.addChild(made);
    });
  }
}
