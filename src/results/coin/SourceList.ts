import { Button, comp, Mask, node, ScrollView, Sprite } from '../../engine';
import { signed } from '../../framework/helpers/amounts';
import { ClickSound } from '../../framework/components/ClickSound';
import { BaseComponent } from '../../framework/ui/BaseView';
import { picture, sprite, stretch, text } from '../../framework/ui/kit';
import { alive } from '../../framework/ui/view';
import type { MahjongData } from '../../mahjong/model/state/MahjongData';
import { flowName } from '../../mahjong/model/state/flowTexts';
import type { ScoreFlowRecord } from '../../mahjong/model/state/records';
import { showFigure } from '../../mahjong/table/seats/CharacterInfo';
import { scoreColour } from '../parts/amounts';
import type { ShownHand } from './winningHand';

const HEIGHT = 64;
const GAP = 10;
const SIDE = 14;
const HEAD = 36;
/** From one of several heads to the next. */
const STEP = 22;

/** An entry of the user's score list, with the hand that was won, as far as it is known. */
export interface Source {
  flow: ScoreFlowRecord;
  hand: ShownHand | null;
}

const head = <const N extends string>(name: N) => sprite(name, { sizeMode: 'custom', round: true }, { size: [HEAD, HEAD] });

const cardTree = () =>
  picture('source', 'row_dark.png', { size: [140, HEIGHT], anchor: [0, 0.5], comps: [comp(Button), comp(ClickSound)] }, [
    node('heads', {}, [head('first'), head('second'), head('third')]),
    text('title', '', { align: 'left', y: 13, bold: true }),
    text('gain', '', { align: 'left', y: -13, family: 'title', fontSize: 22 }),
  ]);

/** Money that came or went at once: what for, and whose it was. */
class SourceCard extends BaseComponent<typeof cardTree> {
  tell({ flow, hand }: Source, table: MahjongData): void {
    const { first, second, third, title, gain } = this.parts;
    const others = flow.side.flatMap(side => table.getPlayerInfoBySide(side) ?? []);
    [first, second, third].forEach((place, i) => {
      const other = others[i];
      place.node.active = !!other;
      place.node.x = SIDE + HEAD / 2 + i * STEP;
      if (other) showFigure(other, place);
    });
    title.string = flowName(flow, table);
    gain.string = signed(flow.score);
    gain.node.color = scoreColour(flow.score);
    const x = others.length > 0 ? SIDE + HEAD + (others.length - 1) * STEP + GAP : SIDE;
    title.node.x = gain.node.x = x;
    this.node.width = x + Math.max(title.getPicture().width, gain.getPicture().width) + SIDE;
    this.getComponent(Button)!.enabled = hand !== null;
  }

  set isChosen(isChosen: boolean) {
    this.getComponent(Sprite)!.file = isChosen ? 'result_card_on.png' : 'row_dark.png';
  }
}

const tree = (width: number) => {
  const content = node('cards', { size: [0, HEIGHT], anchor: [0, 0.5] });
  const view = node('view', { size: [width, HEIGHT], comps: [comp(Mask), stretch()] }, [content]);
  const scroll = comp(ScrollView, { horizontal: true, vertical: false, content });
  return node('sources', { size: [width, HEIGHT], comps: [scroll, stretch({ left: 0, right: 0 })] }, [view]);
};

/** What the user's gain is made of, side by side. A tap on a win shows its hand. */
export class SourceList extends BaseComponent<() => ReturnType<typeof tree>> {
  private readonly shown = new Map<Source, SourceCard>();

  add(source: Source, table: MahjongData, isChosen: boolean, onTap: () => void): void {
    const { cards } = this.parts;
    const last = cards.children.at(-1);
    const made = alive(SourceCard, cardTree());
    cards.addChild(made);
    const card = made.getComponent(SourceCard)!;
    card.tell(source, table);
    card.isChosen = isChosen;
    made.on('click', onTap, this);
    made.x = last ? last.x + last.width + GAP : 0;
    cards.width = made.x + made.width;
    this.shown.set(source, card);
  }

  mark(chosen: Source): void {
    for (const [source, card] of this.shown) card.isChosen = source === chosen;
  }
}

export const sourceList = (width: number) => alive(SourceList, tree(width));
