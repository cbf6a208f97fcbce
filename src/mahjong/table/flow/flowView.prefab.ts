import { sdkconst } from '../../../framework/sdkconst';
import { BaseWindow } from '../../../framework/ui/BaseView';
import { dim, sheet, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { screen, view } from '../../../framework/ui/view';
import { list } from '../../../framework/ui/widgets/list';
import { tabs } from '../../../framework/ui/widgets/tabs';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { flowRow, ROW } from './flowRow';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;
const SIDES = { own: SIDE_BOTTOM, right: SIDE_RIGHT, opposite: SIDE_OPPOSITE, left: SIDE_LEFT } as const;

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [760, 600], title: '输赢明细' }, [
      tabs('seats', { own: '本家', right: '下家', opposite: '对家', left: '上家' }, { y: 184, tabSize: [150, 54] }),
      list('flows', { size: [ROW[0], 330], row: flowRow, gap: 8, y: -22 }),
      text('empty', '还没有输赢', { fontSize: fontSize.lead, color: palette.inkSoft, y: -22 }),
      text('total', '', { align: 'left', bold: true, fontSize: fontSize.body, color: palette.ink, x: -330, y: -226 }),
      text('base', '', { align: 'right', fontSize: fontSize.body, color: palette.inkSoft, x: 330, y: -226 }),
    ]),
  ]);

/** Where everybody's coins of this hand came from and went to. */
class MahjongFlowview extends BaseWindow<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    this.hear(this.parts.seats, 'choose', this.showSeat);
  }

  override show(): void {
    this.parts.seats.chosen = 'own';
    this.showSeat();
  }

  private showSeat(): void {
    const table = currentTable();
    const { seats, flows, empty, total, base } = this.parts;
    const player = table?.getPlayerInfoBySide(SIDES[seats.chosen ?? 'own']);
    const records = [...(player?.getFlows() ?? [])].reverse();
    const sum = records.reduce((whole, flow) => whole + flow.score, 0);
    flows.setRecords(records.map(flow => ({ flow, seat: player!.seat })));
    empty.node.active = records.length === 0;
    total.string = `本局输赢总和: ${sum > 0 ? '+' : ''}${sum}`;
    base.string = `底分: ${sdkconst.userMatch.matchinfo?.scoreBase ?? 0}`;
  }
}

export default view('flowView', MahjongFlowview, tree);
