import { node } from '../../engine';
import { BaseView, BaseWindow } from '../../framework/ui/BaseView';
import { dim, picture, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive, screen } from '../../framework/ui/view';
import { list } from '../../framework/ui/widgets/list';

type Columns = readonly [string, string, string];

export interface Level {
  columns: Columns;
  /** The player's own. */
  isOwn: boolean;
}

const ROW: [number, number] = [620, 54];
const AT = [-200, 0, 200] as const;

const rowTree = () =>
  node('level', { size: ROW }, [
    picture('ground', 'row_ivory.png', { size: ROW }),
    text('first', '', { x: AT[0], bold: true, color: palette.ink }),
    text('second', '', { x: AT[1], color: palette.ink }),
    text('third', '', { x: AT[2], color: palette.goldInk, bold: true }),
  ]);

class LevelRow extends BaseView<typeof rowTree, Level> {
  override show({ columns, isOwn }: Level): void {
    const { ground, first, second, third } = this.parts;
    ground.file = isOwn ? 'row_ivory_on.png' : 'row_ivory.png';
    [first.string, second.string, third.string] = columns;
  }
}

export const levelsTree = (title: string, headings: Columns) =>
  screen([
    dim(),
    sheet('sheet', { size: [720, 600], title }, [
      text('own', '', { y: 194, fontSize: fontSize.lead, color: palette.goldInk, bold: true }),
      ...headings.map((heading, i) => text('heading', heading, { x: AT[i], y: 150, color: palette.inkSoft })),
      list('levels', { size: [640, 390], y: -68, row: () => alive(LevelRow, rowTree()), gap: 6 }),
    ]),
  ]);

/** All levels of a kind, with the player's own in sight. */
export abstract class LevelsWindow extends BaseWindow<() => ReturnType<typeof levelsTree>, void> {
  protected abstract own(): string;
  protected abstract levels(): Level[];

  override show(): void {
    const levels = this.levels();
    this.parts.own.string = this.own();
    this.parts.levels.setRecords(levels);
    this.parts.levels.scrollToOffset(Math.max(0, levels.findIndex(({ isOwn }) => isOwn) - 2), 0);
  }
}
