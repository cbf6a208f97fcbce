import { Component, type Node } from '../../engine';
import { pictureButton, text } from '../../framework/ui/kit';
import { SecondTap } from '../../framework/ui/meant';
import { fontSize, motion, palette } from '../../framework/ui/palette';
import { fadeIn } from '../../framework/ui/transitions';
import type { RuleOptionGroup, RuleOptionItem, RuleOptionTable } from '../../mahjong/model/games/RuleOptions';
import { answerCount, box, BOX_GAP, boxesRow, fitsInRow, questionsRow, questionsWidth, ROW_HEIGHT, sum, visible } from './ruleRows';
import { type RuleRow, rowsOf, usualOf } from './ruleSet';

/** Between two rows in a line. */
const GAP = 22;
/** Between two lines that leave a corner free. */
const LINE_GAP = 24;
/** An answer in a line with room to spare gets that much wider at most. */
const MOST_SPARE = 90;
const NARROWEST_BOX = 196;
const HEADING = 50;

const isQuestions = ({ groups }: RuleRow) => groups.every(({ type }) => type === 'radio');

/** Breaks a row of widths into lines that are about equally full. Gives back the length of each. */
function breakLines(widths: readonly number[], room: number, gap: number): number[] {
  // the best way to place the first i of them
  const best: { cost: number; lines: number[] }[] = [{ cost: 0, lines: [] }];
  for (let end = 1; end <= widths.length; end++) {
    let free = room + gap;
    for (let start = end - 1; start >= 0; start--) {
      free -= widths[start]! + gap;
      if (free < 0 && start < end - 1) break;
      const { cost, lines } = best[start]!;
      const total = cost + free * free;
      if (!best[end] || total < best[end].cost) best[end] = { cost: total, lines: [...lines, end - start] };
    }
  }
  return best.at(-1)!.lines;
}

/** The rules of a room, on as many lines as they need. Emits 'choose' (group, item) for the player's taps, and 'drawn'. */
export class RuleSheet extends Component {
  private rules: RuleOptionTable | null = null;
  private usual: RuleOptionTable | null = null;
  /** The group whose boxes are all shown, in place of everything else. */
  private opened: RuleOptionGroup | null = null;
  private readonly secondTap = new SecondTap<RuleOptionItem>();

  override onEnable(): void {
    this.node.on('size-changed', this.draw, this);
  }
  override onDisable(): void {
    this.node.targetOff(this);
  }

  /** `usual` is the game's own table: what is ticked there stays at hand. */
  showRules(rules: RuleOptionTable, usual: RuleOptionTable): void {
    if (rules !== this.rules) this.opened = null;
    this.rules = rules;
    this.usual = usual;
    this.draw();
  }

  /** The lower right corner has nothing to show. */
  get hasFreeCorner(): boolean {
    const isShort = (row: RuleRow) => isQuestions(row) || fitsInRow(row.groups[0]!, this.node.width);
    return !this.opened && !!this.rules && rowsOf(this.rules).every(isShort);
  }

  private readonly choose = (group: RuleOptionGroup, item: RuleOptionItem): void => {
    if (!this.secondTap.isOn(item)) this.node.emit('choose', group, item);
  };

  private open(group: RuleOptionGroup | null): void {
    this.opened = group;
    this.draw();
    fadeIn(this.node, motion.normal);
  }

  draw(): void {
    this.node.destroyAllChildren();
    if (this.opened) this.drawBoxes(this.opened);
    else if (this.rules) this.drawRows(rowsOf(this.rules));
    this.node.emit('drawn');
  }

  private drawRows(rows: readonly RuleRow[]): void {
    const { width, height } = this.node;
    const questions = rows.filter(isQuestions);
    const lines: Node[][] = [];
    for (const length of breakLines(questions.map(questionsWidth), width, GAP)) {
      const line = questions.splice(0, length);
      const free = width - sum(line.map(questionsWidth)) - GAP * (length - 1);
      const spare = Math.min(MOST_SPARE, free / sum(line.map(answerCount)));
      lines.push(line.map(row => questionsRow(row, spare, this.choose)));
    }
    for (const row of rows.filter(each => !isQuestions(each))) {
      const group = row.groups[0]!;
      lines.push([boxesRow(row, width, usualOf(this.usual!, group), this.choose, () => this.open(group))]);
    }
    const gap = this.hasFreeCorner ? LINE_GAP : (height - lines.length * ROW_HEIGHT) / (lines.length + 1);
    lines.forEach((line, i) => {
      let x = -width / 2;
      for (const row of line) {
        row.setPosition(x, height / 2 - gap - ROW_HEIGHT / 2 - i * (ROW_HEIGHT + gap));
        this.node.addChild(row);
        x += row.width + GAP;
      }
    });
  }

  private drawBoxes(group: RuleOptionGroup): void {
    const { width, height } = this.node;
    const lanes = Math.floor((width + BOX_GAP) / (NARROWEST_BOX + BOX_GAP));
    const step = (width + BOX_GAP) / lanes;
    const [left, top] = [-width / 2, height / 2 - HEADING];
    this.node.addChild(
      text('heading', group.title, {
        align: 'left',
        x: left,
        y: top + 28,
        family: 'title',
        fontSize: fontSize.heading,
        color: palette.goldInk,
      }),
    );
    visible(group).forEach((item, i) => {
      const made = box(group, item, step - BOX_GAP, this.choose);
      made.setPosition(left + ((i % lanes) + 0.5) * step - BOX_GAP / 2, top - (Math.floor(i / lanes) + 0.5) * (ROW_HEIGHT + BOX_GAP));
      this.node.addChild(made);
    });
    const back = pictureButton('rulesBack', 'btn_close.png', { size: [64, 67], x: width / 2 - 4, y: height / 2 + 6 });
    back.on('click', () => this.open(null));
    this.node.addChild(back);
  }
}
