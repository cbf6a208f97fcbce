import { node } from '../../../engine';
import { BaseView } from '../../../framework/ui/BaseView';
import { picture, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { alive } from '../../../framework/ui/view';
import { currentTable } from '../../model/currentTable';
import { flowFans, flowName } from '../../model/state/flowTexts';
import type { ScoreFlowRecord } from '../../model/state/records';

export const ROW: [number, number] = [660, 66];
/** Who is on the other end, by side. */
const SIDE_NAMES = ['上家', '对家', '下家', '我'];

export interface FlowEntry {
  flow: ScoreFlowRecord;
  seat: number;
}

const tree = () =>
  node('row', { size: ROW }, [
    picture('bg', 'row_ivory.png', { size: ROW }),
    text('name', '', { align: 'left', bold: true, fontSize: fontSize.body, color: palette.ink, x: -312, y: 12 }),
    text('detail', '', { align: 'left', fontSize: fontSize.body, color: palette.inkSoft, x: -312, y: -15, size: [420, 22], shrink: true }),
    text('others', '', { align: 'right', fontSize: fontSize.body, color: palette.inkSoft, x: 156 }),
    text('score', '', { align: 'right', bold: true, fontSize: fontSize.lead, x: 312 }),
  ]);

/** One gain or loss: what for, from whom or to whom, and how much. */
class FlowRow extends BaseView<typeof tree, FlowEntry> {
  override show(entry: FlowEntry | undefined): void {
    const table = currentTable();
    if (!entry || !table) return;
    const { flow, seat } = entry;
    const { name, detail, others, score } = this.parts;
    name.string = flowName(flow, seat);
    detail.string = flowFans(flow, table);
    name.node.y = detail.string ? 12 : 0;
    others.string = flow.side.map(side => SIDE_NAMES[side]).join(' ');
    score.string = flow.score > 0 ? `+${flow.score}` : flow.score;
    score.node.color = flow.score > 0 ? palette.goldDeep : '#3f7fe0';
  }
}

export const flowRow = () => alive(FlowRow, tree());
