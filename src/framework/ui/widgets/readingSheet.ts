import { Layout, type Node, node, type PartsOf } from '../../../engine';
import { BaseWindow, type TreeSource } from '../BaseView';
import { button, dim, picture, setSheetHeight, sheet, text } from '../kit';
import { fontSize, palette } from '../palette';
import { screen } from '../view';
import { column } from './line';
import { scroller } from './list';

/** Width of what is read. */
export const READING_WIDTH = 700;
/** The longest text that is shown without scrolling. */
const MOST = 400;
/** What the title takes above the text, and the button below. */
const ABOVE = 104;
const BELOW = 140;

const words = { align: 'left', wrap: true, lineHeight: 40, fontSize: fontSize.lead, color: palette.ink } as const;

/** Running text that is easy to read. */
export const paragraph = <const N extends string>(name: N, string: string, width = READING_WIDTH) =>
  text(name, string, { ...words, size: [width, words.lineHeight], anchor: [0.5, 0.5] });

/** One of several rules, with its number before it. */
function rule(string: string, index: number): Node {
  const told = paragraph('words', string, READING_WIDTH - 64);
  told.x = 32;
  const middleOfFirstLine = (told.height - words.lineHeight) / 2;
  return node('rule', { size: [READING_WIDTH, told.height] }, [
    picture('ground', 'round_white.png', { x: 22 - READING_WIDTH / 2, y: middleOfFirstLine, size: [40, 40], color: palette.gold }),
    text('number', String(index + 1), { x: 22 - READING_WIDTH / 2, y: middleOfFirstLine, bold: true, color: palette.goldInk }),
    told,
  ]);
}

export const rules = (lines: readonly string[]): Node[] => lines.map(rule);

/** A sheet to read, as high as its text; a long one scrolls. */
export const readingSheet = <const C extends readonly Node[] | []>(title: string, parts: C) =>
  screen([
    dim(),
    sheet('sheet', { size: [READING_WIDTH + 100, MOST + ABOVE + BELOW], title }, [
      scroller('scrollView', [READING_WIDTH, MOST], column('content', { gap: 18 }, parts)),
      button('okBtn', '知道了', { kind: 'red', size: [240, 76] }),
    ]),
  ]);

type ReadingTree = () => ReturnType<typeof readingSheet<[]>>;

/** Base of the windows that only tell something. */
export class ReadingWindow<F extends TreeSource = ReadingTree, D = void> extends BaseWindow<F, D> {
  protected override get closeButtons(): readonly string[] {
    return [...super.closeButtons, 'okBtn'];
  }

  override show(_data: D): void {
    this.fit();
  }

  /** Gives the sheet the height of its text. */
  protected fit(): void {
    const { sheet, scrollView, content, okBtn } = this.parts as PartsOf<ReadingTree>;
    content.getComponent(Layout)!.updateLayout();
    const room = Math.min(MOST, content.height);
    const height = room + ABOVE + BELOW;
    setSheetHeight(sheet.node, height);
    scrollView.node.height = scrollView.viewport.height = room;
    scrollView.node.y = (BELOW - ABOVE) / 2;
    okBtn.node.y = 78 - height / 2;
    scrollView.scrollToTop();
  }
}
