import { node } from '../../../engine';
import { formatCoins, signed } from '../../../framework/helpers/amounts';
import { sdkconst } from '../../../framework/sdkconst';
import { BaseWindow } from '../../../framework/ui/BaseView';
import { dim, sheet, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { screen, view } from '../../../framework/ui/view';
import { row } from '../../../framework/ui/widgets/line';
import { list } from '../../../framework/ui/widgets/list';
import { tabs } from '../../../framework/ui/widgets/tabs';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { showFigure } from '../seats/CharacterInfo';
import { flowRow, head, ROW, scoreColour } from './flowRow';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;
const SIDES = { own: SIDE_BOTTOM, right: SIDE_RIGHT, opposite: SIDE_OPPOSITE, left: SIDE_LEFT } as const;
type Seat = keyof typeof SIDES;
const TAB: [number, number] = [190, 64];
const GAP = 10;

/** Whose tab it is, at its left end. */
const tabHead = <const N extends Seat>(name: N, index: number) => head(name, (index - 1.5) * (TAB[0] + GAP) - 60, 46);

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [880, 640], title: '输赢明细' }, [
      tabs('seats', { own: '本家', right: '下家', opposite: '对家', left: '上家' }, { y: 198, tabSize: TAB, gap: GAP }),
      node('heads', { y: 200 }, [tabHead('own', 0), tabHead('right', 1), tabHead('opposite', 2), tabHead('left', 3)]),
      list('flows', { size: [ROW[0], 376], row: flowRow, gap: 8, y: -34 }),
      text('empty', '还没有输赢', { fontSize: fontSize.lead, color: palette.inkSoft, y: -34 }),
      row('sum', { y: -264, gap: 12 }, [
        text('caption', '本局输赢总和:', { fontSize: fontSize.lead, color: palette.ink }),
        text('total', '', { family: 'title', fontSize: fontSize.heading }),
      ]),
      text('base', '', { align: 'right', color: palette.inkSoft, x: 390, y: -264 }),
    ]),
  ]);

/** Where everybody's coins of this hand came from and went to. */
class MahjongFlowview extends BaseWindow<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    this.onPart(this.parts.seats, 'choose', this.showSeat);
  }

  override show(): void {
    this.parts.seats.chosen = 'own';
    for (const seat of Object.keys(SIDES) as Seat[]) {
      const player = currentTable()?.getPlayerInfoBySide(SIDES[seat]);
      this.parts[seat].node.active = !!player;
      if (player) showFigure(player, this.parts[seat]);
    }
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
    total.string = signed(sum);
    total.node.color = scoreColour(sum);
    base.string = `底分:${formatCoins(sdkconst.userMatch.matchinfo?.scoreBase ?? 0)}`;
  }
}

export default view('flowView', MahjongFlowview, tree);
