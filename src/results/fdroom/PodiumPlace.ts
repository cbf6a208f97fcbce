import { Label, type Node, node, tween } from '../../engine';
import { BaseView } from '../../framework/ui/BaseView';
import { picture, sprite, text } from '../../framework/ui/kit';
import { fontSize, motion, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { isOwnUser } from '../../framework/utils/users';
import { showFigure } from '../../mahjong/table/seats/CharacterInfo';
import type { RoomResultPlayer } from '../../services/fdroom/RoomResult';
import { writeName } from '../parts/writeName';

/** From one player to the next, and how wide his tile is. */
export const PLACE = { step: 272, width: 256 } as const;
/** The tile's picture reaches this far above and below its face, and to its sides. */
const EDGE = { top: 16, bottom: 22, side: 8 } as const;
/** Heights of the faces by rank, and where nobody has won. */
const HEIGHTS = [284, 226, 202, 180] as const;
const LEVEL = 202;
const ROOM = PLACE.width - 12;
const WON = '#c62d28';
const LOST = '#4f7180';

/** What the games count; a place shows those that the server names, else the last four. */
const GAME_COUNTS = { zimocount: '自摸', jiepaocount: '接炮', dianpaocount: '点炮', gangcount: '杠牌', baojiaocount: '报叫' };
const COMMON_COUNTS = { hu: '胡牌', dianpao: '点炮', pon: '碰牌', kon: '杠牌' };

const count = (place: number) =>
  node(`count${place}`, { x: (place - 1.5) * 58, size: [54, 56] }, [
    text('number', '0', { family: 'title', fontSize: 30, y: 13, color: palette.ink }),
    text('caption', '', { y: -15, color: palette.inkSoft }),
  ]);

const tree = () =>
  node('place', {}, [
    node('tile', { anchor: [0.5, 0] }, [
      picture('own', 'podium_own.png', { anchor: [0.5, 0], size: [10, 10] }),
      picture('block', 'podium.png', { anchor: [0.5, 0], size: [10, 10] }),
    ]),
    node('person', {}, [
      sprite('ring', { file: 'round_white.png', sizeMode: 'custom' }),
      sprite('head', { sizeMode: 'custom', round: true }),
      picture('isCreator', 'owner_mark.png'),
      picture('me', 'me_mark.png', { scale: 0.85 }),
      picture('isBigWin', 'big_winner.png'),
    ]),
    node('words', {}, [
      text('who', '', { bold: true, color: palette.ink }),
      text('score', '', { family: 'title', size: [ROOM, 90], shrink: true }),
      node('counts', {}, [0, 1, 2, 3].map(count) as []),
    ]),
  ]);

export interface Placed {
  player: RoomResultPlayer;
  /** Place in the order, from 0. */
  rank: number;
  isCreator: boolean;
  /** Nobody has won anything: all stand equally high. */
  isLevel: boolean;
}

/** One player of a room on the podium: what he has won or lost, and how. Its foot stands on the node's place. */
export class PodiumPlace extends BaseView<typeof tree, Placed> {
  override show({ player, rank, isCreator, isLevel }: Placed): void {
    const isFirst = rank === 0 && !isLevel;
    const height = isLevel ? LEVEL : HEIGHTS[Math.min(rank, 3)]!;
    this.drawTile(height, isFirst, isOwnUser(player.userId));
    this.drawPerson(player, height + EDGE.top, isFirst, isCreator);
    this.write(player, height, isFirst);
    if (!isLevel) this.rise(height, rank);
  }

  private drawTile(height: number, isFirst: boolean, isOwn: boolean): void {
    const { own, block } = this.parts;
    block.file = isFirst ? 'podium_first.png' : 'podium.png';
    block.node.y = -EDGE.bottom;
    block.node.setContentSize(PLACE.width + 2 * EDGE.side, height + EDGE.top + EDGE.bottom);
    own.node.active = isOwn;
    own.node.y = -EDGE.bottom - 4;
    own.node.setContentSize(block.node.width + 8, block.node.height + 8);
  }

  private drawPerson(player: RoomResultPlayer, top: number, isFirst: boolean, isCreator: boolean): void {
    const { person, ring, head, isCreator: creatorMark, me, isBigWin } = this.parts;
    const size = isFirst ? 132 : 96;
    const isOwn = isOwnUser(player.userId);
    person.y = top + size / 2 + (isFirst ? 4 : 2);
    head.node.setContentSize(size, size);
    ring.node.setContentSize(size + 8, size + 8);
    ring.node.color = isOwn || isFirst ? palette.gold : palette.white;
    showFigure(player, head);
    creatorMark.node.active = isCreator;
    creatorMark.node.setPosition(-size / 2 + 6, size / 2 - 10);
    me.node.active = isOwn;
    me.node.setPosition(size / 2 - 6, size / 2 - 10);
    isBigWin.node.active = isFirst;
    isBigWin.node.y = -size / 2 + 2;
  }

  private write(player: RoomResultPlayer, height: number, isFirst: boolean): void {
    const { who, score, counts: countNode } = this.parts;
    // a short name is written larger
    who.fontSize = 24;
    who.string = player.nickName;
    if (who.getPicture().width > ROOM) who.fontSize = fontSize.body;
    writeName(who, player.nickName, ROOM);
    who.node.y = height - (isFirst ? 50 : 28);
    score.string = player.score > 0 ? `+${player.score}` : player.score;
    score.enableWrap = false;
    score.fontSize = isFirst ? 84 : 56;
    score.node.color = player.score > 0 ? WON : player.score < 0 ? LOST : palette.ink;
    score.node.y = who.node.y - (isFirst ? 66 : 50);
    countNode.y = isFirst ? 52 : 40;
    this.writeCounts(player.counts);
  }

  private writeCounts(counts: RoomResultPlayer['counts']): void {
    const named = Object.entries(GAME_COUNTS).filter(([name]) => counts[name] !== undefined);
    const shown = named.length > 0 ? named : Object.entries(COMMON_COUNTS);
    for (const [place, { children }] of this.parts.counts.children.entries()) {
      const [name = '', caption = ''] = shown[place] ?? [];
      const [number, word] = children.map(child => child.getComponent(Label)!);
      number!.string = name && (counts[name] ?? 0);
      word!.string = caption;
    }
  }

  /** The last comes up first. */
  private rise(height: number, rank: number): void {
    const { node: place } = this;
    const { y } = place;
    Object.assign(place, { y: y - height, opacity: 0 });
    tween<Node>(place)
      .delay((HEIGHTS.length - 1 - rank) * 0.1)
      .to(motion.normal, { y, opacity: 255 }, { easing: 'cubicOut' })
      .start();
  }
}

export const podiumPlace = () => alive(PodiumPlace, tree());
