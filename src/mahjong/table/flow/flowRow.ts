import { node } from '../../../engine';
import { signed } from '../../../framework/helpers/amounts';
import { BaseView } from '../../../framework/ui/BaseView';
import { picture, sprite, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { alive } from '../../../framework/ui/view';
import { currentTable } from '../../model/currentTable';
import { flowFans, flowName } from '../../model/state/flowTexts';
import type { ScoreFlowRecord } from '../../model/state/records';
import { showFigure } from '../seats/CharacterInfo';

export const ROW: [number, number] = [800, 72];
const HEAD = 48;

export const scoreColour = (score: number): string => (score > 0 ? palette.gain : score < 0 ? palette.loss : palette.ink);

export const head = <const N extends string>(name: N, x: number, size = HEAD) =>
  sprite(name, { sizeMode: 'custom', round: true }, { size: [size, size], x });

export interface FlowEntry {
  flow: ScoreFlowRecord;
  seat: number;
}

const tree = () =>
  node('row', { size: ROW }, [
    picture('bg', 'row_ivory.png', { size: ROW }),
    text('name', '', { align: 'left', bold: true, fontSize: fontSize.lead, color: palette.ink, x: -380 }),
    text('detail', '', { align: 'left', color: palette.ink, x: -256, size: [290, 56], shrink: true }),
    head('first', 74),
    head('second', 128),
    head('third', 182),
    text('score', '', { align: 'right', bold: true, fontSize: fontSize.lead, x: 380, size: [164, 40], shrink: true }),
  ]);

/** One gain or loss: what for, from whom or to whom, and how much. */
class FlowRow extends BaseView<typeof tree, FlowEntry> {
  override show(entry: FlowEntry | undefined): void {
    const table = currentTable();
    if (!entry || !table) return;
    const { flow, seat } = entry;
    const { name, detail, first, second, third, score } = this.parts;
    name.string = flowName(flow, table, seat);
    detail.string = flowFans(flow, table);
    // the last one stands next to the score
    [third, second, first].forEach((place, i) => {
      const other = table.getPlayerInfoBySide(flow.side[i] ?? -1);
      place.node.active = !!other;
      if (other) showFigure(other, place);
    });
    score.string = signed(flow.score);
    score.node.color = scoreColour(flow.score);
  }
}

export const flowRow = () => alive(FlowRow, tree());
