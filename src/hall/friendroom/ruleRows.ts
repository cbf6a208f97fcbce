import { Button, comp, type Node, node, tween } from '../../engine';
import { ClickSound } from '../../framework/components/ClickSound';
import { picture, pictureButton, text } from '../../framework/ui/kit';
import { fontSize, motion, palette } from '../../framework/ui/palette';
import { wrapped } from '../../framework/ui/widgets/line';
import type { RuleOptionGroup, RuleOptionItem } from '../../mahjong/model/games/RuleOptions';
import { isChosen, type RuleRow } from './ruleSet';

/* The rules of a room as they are tapped. Each row is as high as a thumb needs, and takes taps over its full height. */

export type Choose = (group: RuleOptionGroup, item: RuleOptionItem) => void;

export const ROW_HEIGHT = 82;
export const BOX_GAP = 10;
/** From a caption's left edge to its answers. */
const CAPTION = 66;
const CAPTION_SIZE = 26;
/** Around the answers in their track, between two of them, and between two tracks. */
const INSET = 6;
const ANSWER_GAP = 4;
const TRACK_GAP = 20;
const NARROWEST_ANSWER = 84;
/** What a box holds beside its words. */
const BOX_TRIM = 74;
const NARROWEST_MORE = 132;
const CHIP: { padding: number; height: number; gaps: [number, number] } = { padding: 12, height: 34, gaps: [6, 2] };
const INK = '#57452a';

export const sum = (numbers: readonly number[]) => numbers.reduce((all, each) => all + each, 0);
export const visible = ({ items }: RuleOptionGroup) => items.filter(item => item.visible !== false);

/** Measures a text that nobody will see. It is destroyed, or it would wait for its first frame for ever. */
function widthOf(words: string, look: { family?: 'title'; bold?: boolean; fontSize: number }): number {
  const made = text('', words, look);
  const { width } = made;
  made.destroy();
  return width;
}

const heading = (words: string) =>
  text('caption', words, { align: 'left', family: 'title', fontSize: CAPTION_SIZE, color: palette.goldInk });

/** What takes the taps on an option. */
const option = (item: RuleOptionItem, size: [number, number], onTap: () => void, face: Node[]): Node => {
  const made = node(
    item.title,
    { size, opacity: item.disable ? 120 : 255, comps: [comp(Button, { transition: 'scale' }), comp(ClickSound)] },
    face as [],
  );
  if (!item.disable) made.on('click', onTap);
  return made;
};

// --- questions with one answer

const chosenLook = { family: 'title', fontSize: 27 } as const;
/** The wider of an answer's two looks counts, so that nothing else moves when it is chosen. */
const answerWidth = ({ title }: RuleOptionItem) => Math.max(NARROWEST_ANSWER, widthOf(title, chosenLook) + 32);
const trackWidth = (widths: readonly number[]) => sum(widths) + ANSWER_GAP * (widths.length - 1) + 2 * INSET;

/** Where the chosen answer of a question lay when it was last drawn. */
const lastPlaces = new WeakMap<RuleOptionGroup, number>();

/** All answers to one question, each `spare` wider than it must be. The chosen one lies on a block of jade, which slides to it. */
function track(group: RuleOptionGroup, spare: number, choose: Choose): Node {
  const items = visible(group);
  const widths = items.map(item => answerWidth(item) + spare);
  const block = picture('block', 'choice_on.png', { size: [0, ROW_HEIGHT - 6], y: -2, active: false });
  const made = picture('track', 'choice_track.png', { size: [trackWidth(widths), ROW_HEIGHT], anchor: [0, 0.5] }, [block]);
  let left = INSET;
  items.forEach((item, i) => {
    const width = widths[i]!;
    const x = left + width / 2;
    const isOn = isChosen(group, item.value);
    const words = isOn
      ? text('des', item.title, { ...chosenLook, y: 2, outline: { color: palette.jadeDeep, width: 3 } })
      : text('des', item.title, { bold: true, fontSize: 24, color: INK });
    const answer = option(item, [width + ANSWER_GAP, ROW_HEIGHT], () => choose(group, item), [words]);
    answer.x = x;
    made.addChild(answer);
    left += width + ANSWER_GAP;
    if (!isOn) return;
    Object.assign(block, { active: true, width, x: lastPlaces.get(group) ?? x });
    lastPlaces.set(group, x);
    if (block.x !== x)
      tween(block as Node)
        .to(motion.quick, { x }, { easing: 'quadOut' })
        .start();
  });
  return made;
}

/** Width that a row of questions needs at least. */
export const questionsWidth = ({ groups }: RuleRow): number =>
  CAPTION + sum(groups.map(group => trackWidth(visible(group).map(answerWidth)))) + TRACK_GAP * (groups.length - 1);
export const answerCount = ({ groups }: RuleRow): number => sum(groups.map(group => visible(group).length));

/** A caption with one track of answers for each question below it. Its origin is its left edge. */
export function questionsRow({ caption, groups }: RuleRow, spare: number, choose: Choose): Node {
  const made = node('row', { anchor: [0, 0.5] }, [heading(caption)]);
  let x = CAPTION;
  for (const group of groups) {
    const answers = track(group, spare, choose);
    answers.x = x;
    made.addChild(answers);
    x += answers.width + TRACK_GAP;
  }
  made.width = x - TRACK_GAP;
  return made;
}

// --- rules that may be ticked

/** A rule with its tick. */
export function box(group: RuleOptionGroup, item: RuleOptionItem, width: number, choose: Choose): Node {
  const isOn = isChosen(group, item.value);
  const ground = picture('ground', isOn ? 'rule_on.png' : 'rule_off.png', { size: [width, ROW_HEIGHT] });
  const tick = picture('tick', isOn ? 'check_on.png' : 'check_off.png', { x: 36 - width / 2 });
  const words = text('des', item.title, {
    align: 'left',
    x: 62 - width / 2,
    bold: true,
    fontSize: 24,
    size: [width - BOX_TRIM, 34],
    shrink: true,
    color: isOn ? '#07503b' : INK,
  });
  return option(item, [width, ROW_HEIGHT], () => choose(group, item), [ground, tick, words]);
}

const boxWidth = ({ title }: RuleOptionItem) => widthOf(title, { bold: true, fontSize: 24 }) + BOX_TRIM + 2;
const boxesWidth = (items: readonly RuleOptionItem[]) => sum(items.map(boxWidth)) + BOX_GAP * (items.length - 1);

const chip = (title: string): Node => {
  const words = text('des', title, { bold: true, fontSize: fontSize.body, color: INK });
  return picture('chip', 'rule_chip.png', { size: [words.width + 2 * CHIP.padding, CHIP.height] }, [words]) as Node;
};

/** Little names in one line or two. Null when there are too many for them. */
function chips(titles: readonly string[], width: number): Node | null {
  const made = wrapped('names', { size: [width, 0], anchor: [0, 0.5] }, CHIP.gaps, titles.map(chip));
  if (made.height <= 2 * CHIP.height + CHIP.gaps[1]) return made;
  made.destroy();
  return null;
}

/** Whether all rules of a group find room in its row. */
export const fitsInRow = (group: RuleOptionGroup, width: number): boolean => boxesWidth(visible(group)) <= width - CAPTION;

/** Rules in a row: all of them where they fit, else the game's usual ones and the way to the others, which names what is chosen there. */
export function boxesRow({ caption, groups }: RuleRow, width: number, usual: readonly number[], choose: Choose, onMore: () => void): Node {
  const group = groups[0]!;
  const items = visible(group);
  const made = node('row', { anchor: [0, 0.5] }, [heading(caption)]);
  const put = (boxes: readonly RuleOptionItem[]): number => {
    let x = CAPTION;
    for (const item of boxes) {
      const each = box(group, item, boxWidth(item), choose);
      each.x = x + each.width / 2;
      made.addChild(each);
      x += each.width + BOX_GAP;
    }
    return x;
  };
  if (fitsInRow(group, width)) {
    put(items);
    return made;
  }
  const chosen = items.filter(({ value }) => isChosen(group, value));
  const namesBeside = (boxes: readonly RuleOptionItem[]) => {
    const room = width - CAPTION - boxesWidth(boxes) - BOX_GAP - NARROWEST_MORE;
    const others = chosen.filter(item => !boxes.includes(item)).map(({ title }) => title);
    return room < 0 ? null : chips(others, room);
  };
  const atHand = items.filter(({ value }) => usual.includes(value));
  const names = namesBeside(atHand);
  const x = put(names ? atHand : []);
  const button = more(`${chosen.length}/${items.length}`, names ?? namesBeside([]), width - x);
  button.x = x + button.width / 2;
  button.on('click', onMore);
  made.addChild(button);
  return made;
}

/** The way to all rules. */
function more(count: string, names: Node | null, width: number): Node {
  const left = 18 - width / 2;
  const invites = !names?.children.length && width > NARROWEST_MORE + 110;
  return pictureButton('allRules', 'rules_more.png', { size: [width, ROW_HEIGHT] }, [
    node('chosen', { x: left, y: 2 }, names ? [names] : []),
    text('des', invites ? '更多规则' : '', { align: 'left', x: left, y: 2, bold: true, fontSize: 24, color: INK }),
    text('count', count, { align: 'right', x: width / 2 - 42, y: 2, family: 'title', fontSize: CAPTION_SIZE, color: palette.goldInk }),
    picture('arrow', 'arrow_right.png', { x: width / 2 - 24, y: 2, scale: 0.7, color: palette.goldInk }),
  ]);
}
