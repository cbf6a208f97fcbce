import { node } from '../../engine';
import { BaseView, BaseWindow } from '../../framework/ui/BaseView';
import { dim, picture, progress, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive, screen } from '../../framework/ui/view';
import { list } from '../../framework/ui/widgets/list';

type Columns = readonly [string, string, string, string];

export interface Level {
  columns: Columns;
  /** The player's own. */
  isOwn: boolean;
}

/** What the player has, and the way to the next level. */
export interface Standing {
  own: string;
  points: number;
  /** Points of the next level; none at the top. */
  goal?: number;
  next: string;
}

const ROW: [number, number] = [840, 60];
/** Left edges of the columns. */
const AT = [-390, -240, -80, 60] as const;

const rowTree = () =>
  node('level', { size: ROW }, [
    picture('ground', 'row_ivory.png', { size: ROW }),
    text('first', '', { align: 'left', x: AT[0], bold: true, color: palette.ink }),
    text('second', '', { align: 'left', x: AT[1], color: palette.ink }),
    text('third', '', { align: 'left', x: AT[2], color: palette.ink }),
    text('fourth', '', { align: 'left', x: AT[3], size: [340, 30], shrink: true, color: palette.goldInk, bold: true }),
  ]);

class LevelRow extends BaseView<typeof rowTree, Level> {
  override show({ columns, isOwn }: Level): void {
    const { ground, first, second, third, fourth } = this.parts;
    ground.file = isOwn ? 'row_ivory_on.png' : 'row_ivory.png';
    [first.string, second.string, third.string, fourth.string] = columns;
  }
}

export const levelsTree = (title: string, headings: Columns) =>
  screen([
    dim(),
    sheet('sheet', { size: [920, 640], title }, [
      text('own', '', { align: 'left', x: AT[0], y: 214, fontSize: fontSize.lead, color: palette.goldInk, bold: true }),
      text('next', '', { align: 'right', x: -AT[0], y: 214, color: palette.ink }),
      progress('way', { size: [780, 22], y: 180 }),
      ...headings.map((heading, i) => text('heading', heading, { align: 'left', x: AT[i], y: 140, color: palette.inkSoft })),
      list('levels', { size: [ROW[0], 400], y: -84, row: () => alive(LevelRow, rowTree()), gap: 8 }),
    ]),
  ]);

/** All levels of a kind, with the player's own in sight. */
export abstract class LevelsWindow extends BaseWindow<() => ReturnType<typeof levelsTree>, void> {
  protected abstract standing(): Standing;
  protected abstract levels(): Level[];

  override show(): void {
    const { own, next, way, levels: list } = this.parts;
    const { own: words, points, goal, next: hint } = this.standing();
    own.string = words;
    next.string = hint;
    way.progress = goal ? points / goal : 1;
    const levels = this.levels();
    list.setRecords(levels);
    list.scrollToOffset(Math.max(0, levels.findIndex(({ isOwn }) => isOwn) - 2), 0);
  }
}
