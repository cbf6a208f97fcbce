import { node } from '../../engine';
import { signed } from '../../framework/helpers/amounts';
import { BaseComponent } from '../../framework/ui/BaseView';
import { picture, sprite, stretch, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import type { MahjongPlayerInfo } from '../../mahjong/model/state/MahjongPlayerInfo';
import { showFigure } from '../../mahjong/table/seats/CharacterInfo';
import { scoreColour } from '../parts/amounts';
import { writeName } from '../parts/writeName';

const HEIGHT = 104;
/** Where the words begin, and how much stays free at the right. */
const WORDS = 82;
const RIGHT = 8;

const tree = () =>
  node('seat', { size: [206, HEIGHT], anchor: [0, 0.5] }, [
    picture('ground', 'row_dark.png', { size: [206, HEIGHT], comps: [stretch()] }),
    picture('own', 'result_card_on.png', { size: [206, HEIGHT], comps: [stretch()] }),
    sprite('head', { sizeMode: 'custom', round: true }, { size: [60, 60], x: 44 }),
    text('who', '', { align: 'left', x: WORDS, y: 28, bold: true }),
    text('gain', '', { align: 'left', x: WORDS, size: [100, 32], shrink: true, family: 'title', fontSize: fontSize.lead }),
    text('note', '', { align: 'left', x: WORDS, y: -28, color: palette.soft }),
  ]);

/** What a player has won or lost in a hand. */
export class SeatCard extends BaseComponent<typeof tree> {
  private name = '';

  override addEvent(): void {
    super.addEvent();
    this.onPart(this.node, 'size-changed', this.fit);
  }

  tell(player: MahjongPlayerInfo, isOwn: boolean): void {
    const { ground, own, head, gain, note } = this.parts;
    const score = player.getnCurScore();
    const wins = player.getWinCount();
    own.node.active = isOwn;
    ground.node.active = !isOwn;
    showFigure(player, head);
    this.name = player.nickName;
    gain.string = signed(score);
    gain.node.color = scoreColour(score);
    note.string = player.isBankruptStage() ? '破产' : wins > 0 ? `胡 ${wins} 次` : '未胡牌';
    this.fit();
  }

  private fit(): void {
    const room = this.node.width - WORDS - RIGHT;
    this.parts.gain.node.width = room;
    writeName(this.parts.who, this.name, room);
  }
}

export const seatCard = () => alive(SeatCard, tree());
