import { node, type Node } from '../../../engine';
import { openWindow } from '../../../framework/helpers/openWindow';
import { sdkconst } from '../../../framework/sdkconst';
import { BaseView, Living } from '../../../framework/ui/BaseView';
import { picture, sprite, text } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { alive } from '../../../framework/ui/view';
import { currentTable } from '../../model/currentTable';
import type { CallHuResult } from '../../model/state/MyCallData';
import { FaceMgr } from '../../table/FaceMgr';
import { smallTile } from '../../table/panels/SmallTile';
import { formatFan, formatGain, getTotalTimes, isCapped, unseenOf } from './waits';

export const TIP_WINDOW = 'tingTipView.prefab';

const CELL = { width: 70, height: 110 };
/** What a win counts. A capped one has a second line. */
const FAN_LINE = 24;
const PER_ROW = 9;
const MARGIN = 16;
/** Height of the line above the tiles, and of the second one. */
const LINE = 38;
const SECOND_LINE = 26;
/** Still read on a phone. */
const NOTE = 20;
/** Room of the picture that stands for all tiles, in cells. */
const ANY_TILE = 4;

const cellTree = () =>
  node('cell', { size: [CELL.width, CELL.height], anchor: [0.5, 1], active: false }, [
    smallTile('tile', 54, { y: -39 }),
    sprite('remain', {}, { x: 21, y: -9, scale: 0.76 }),
    text('fan', '', {
      bold: true,
      fontSize: NOTE,
      lineHeight: FAN_LINE,
      y: -83,
      size: [62, FAN_LINE],
      anchor: [0.5, 1],
      shrink: true,
      color: palette.gold,
    }),
  ]);

/** A tile that would win: its fan, and how many copies are still to be had. A tap tells what the fan is made of. */
class HuTile extends BaseView<typeof cellTree, CallHuResult> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.node, this.showFans);
  }

  override show(win: CallHuResult): void {
    const { tile, remain, fan } = this.parts;
    const left = unseenOf(win);
    tile.tileId = win.huId;
    tile.isDim = left === 0;
    remain.node.active = left > 0;
    if (left > 0) remain.file = FaceMgr.Instance.composeTileFace(`ting_remain_count_${left}.png`);
    fan.node.height = FAN_LINE * (isCapped(win) ? 2 : 1);
    fan.string = formatFan(win);
  }

  private showFans(): void {
    sdkconst.uiManager.hideByName(TIP_WINDOW);
    const { hutypes } = this._data;
    const panel = this.node.parent!.parent!;
    const top = { x: panel.convertToNodeSpaceAR(this.node.convertToWorldSpaceAR({ x: 0, y: 0 })).x, y: panel.height };
    const pos = panel.convertToWorldSpaceAR(top);
    if (hutypes.length > 0) openWindow(TIP_WINDOW, { fanType: hutypes, pos });
  }
}

const cell = (): Node => alive(HuTile, cellTree());

export const tingViewTree = () =>
  picture('tingView', 'panel_dark.png', { size: [300, 160], anchor: [0.5, 0], active: false }, [
    // discards lie below the panel, which has to be read at a glance
    picture('ground', 'panel_dark.png', { size: [300, 160], anchor: [0.5, 0] }),
    text('totalTile', '', { align: 'left', bold: true, fontSize: 22 }),
    text('shouyi', '', { align: 'right', bold: true, fontSize: 22, color: palette.gold }),
    text('desc', '', { align: 'left', fontSize: NOTE, color: palette.soft }),
    text('tips', '点击牌面查看牌型', { align: 'right', fontSize: NOTE, color: palette.soft }),
    picture('tingQuanHu', 'ting_quan_hu.png', { active: false }),
    node('tileGroupView'),
  ]);

/** What the user would wait for after the discard that he looks at, and what that is worth. */
export class TingView extends Living<typeof tingViewTree> {
  /** Comes into sight with what there is to wait for now. */
  showTiles(): void {
    const callData = currentTable()?.getMyCallData();
    const wins = callData?.getMyHuTiles() ?? [];
    this.node.active = wins.length > 0;
    if (wins.length === 0) return;
    const isAny = callData!.getIsQuanHu();
    this.parts.tingQuanHu.node.active = isAny;
    // no tile is there to tap
    this.parts.tips.node.active = !isAny;
    this.showCells(isAny ? [] : wins);
    this.write(wins);
    if (isAny) this.arrange(ANY_TILE, CELL.height);
    else this.arrange(wins.length, CELL.height + (wins.some(isCapped) ? FAN_LINE : 0));
  }

  /** Cells stay for the next time. */
  private showCells(wins: readonly CallHuResult[]): void {
    const { tileGroupView } = this.parts;
    while (tileGroupView.children.length < wins.length) tileGroupView.addChild(cell());
    tileGroupView.children.forEach((made, i) => {
      made.active = false;
      if (i >= wins.length) return;
      made.getComponent(HuTile)!.setData(wins[i]);
      made.active = true;
    });
  }

  /** Where the first win ends a seat's hand, it can't have all of them: each tile says what it would bring. */
  private write(wins: readonly CallHuResult[]): void {
    const { totalTile, shouyi, desc } = this.parts;
    shouyi.node.active = desc.node.active = currentTable()!.winnersPlayOn;
    const [all, natural] = [getTotalTimes(wins), getTotalTimes(wins, false)];
    totalTile.string = `听 ${wins.reduce((sum, win) => sum + unseenOf(win), 0)} 张`;
    shouyi.string = `预计收益 ${formatGain(wins)}`;
    desc.string = all === natural ? `总共${all}倍` : `总共${all}倍（不含红中${natural}倍）`;
  }

  /** Rows of tiles below the figures. The panel grows upwards from its place. */
  private arrange(count: number, rowHeight: number): void {
    const { ground, totalTile, shouyi, desc, tips, tingQuanHu, tileGroupView } = this.parts;
    const rows = Math.ceil(count / PER_ROW);
    const columns = Math.ceil(count / rows);
    const hasSums = shouyi.node.active;
    const beside = hasSums
      ? Math.max(totalTile.node.width + shouyi.node.width, desc.node.width + tips.node.width)
      : totalTile.node.width + tips.node.width;
    const figures = beside + 24;
    const width = Math.max(columns * CELL.width, figures) + 2 * MARGIN;
    const height = rows * rowHeight + LINE + (hasSums ? SECOND_LINE : 0);
    const edge = width / 2 - MARGIN;
    for (const surface of [this.node, ground.node]) surface.setContentSize(width, height);
    totalTile.node.setPosition(-edge, height - 22);
    shouyi.node.setPosition(edge, height - 22);
    desc.node.setPosition(-edge, height - 48);
    tips.node.setPosition(edge, height - (hasSums ? 48 : 22));
    tingQuanHu.node.setPosition(0, CELL.height / 2);
    tileGroupView.children.forEach((made, i) => {
      const row = Math.floor(i / columns);
      const inRow = Math.min(columns, count - row * columns);
      made.height = rowHeight;
      made.setPosition(((i % columns) - (inRow - 1) / 2) * CELL.width, (rows - row) * rowHeight + 2);
    });
  }
}
