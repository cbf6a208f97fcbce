import { node } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { setPlayerFigure } from '../../framework/helpers/avatars';
import { formatNickname } from '../../framework/helpers/texts';
import { BaseView } from '../../framework/ui/BaseView';
import { panel, picture, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { list } from '../../framework/ui/widgets/list';
import { currentTable } from '../../mahjong/model/currentTable';
import { flowFans, flowName } from '../../mahjong/model/state/flowTexts';
import type { MahjongData } from '../../mahjong/model/state/MahjongData';
import { counter } from '../parts/motion';

/** Widths of the two columns: the fans need the room. */
const SEATS = 470;
const SOURCES = 690;
const GAP = 20;
const HEIGHT = 296;
/** Their middles; together they stand in the middle of the screen. */
const SEATS_X = -(SOURCES + GAP) / 2;
const SOURCES_X = (SEATS + GAP) / 2;
const NAME_UNITS = 8;
/** Entries that are seen without scrolling. */
const SOURCES_SHOWN = 6;

const signed = (score: number): string => (score > 0 ? '+' : '') + formatCoins(score);
const colourOf = (score: number): string => (score > 0 ? palette.gold : score < 0 ? '#a9c8dc' : palette.white);

interface Standing {
  seat: number;
  userId: number | string;
  figureId: number;
  avatar: string;
  name: string;
  isOwn: boolean;
  wins: number;
  isBankrupt: boolean;
  score: number;
}

/** The players of the hand, who gained most first. */
const standings = (table: MahjongData): Standing[] =>
  table.playerInfoMap
    .map(player => ({
      seat: player.seat,
      userId: player.userId,
      figureId: Number(player.avatar) || player.figureId,
      avatar: player.avatar,
      name: player.nickName,
      isOwn: player.seat === table.selfSeat,
      wins: player.getWinCount(),
      isBankrupt: player.isBankruptStage(),
      score: player.getnCurScore(),
    }))
    .sort((a, b) => b.score - a.score);

const seatTree = () =>
  node('seat', { size: [SEATS - 24, 62] }, [
    picture('ground', 'row_dark.png', { size: [SEATS - 24, 62] }),
    picture('own', 'row_ivory_on.png', { size: [SEATS - 24, 62], opacity: 60 }),
    sprite('head', { sizeMode: 'custom', round: true }, { size: [46, 46], x: -190 }),
    text('who', '', { align: 'left', x: -156, y: 13, fontSize: fontSize.body, bold: true }),
    text('note', '', { align: 'left', x: -156, y: -14, color: palette.soft }),
    text('gain', '', { align: 'right', x: 210, size: [180, 36], shrink: true, fontSize: fontSize.lead, bold: true }),
  ]);

class SeatRow extends BaseView<typeof seatTree, Standing> {
  override show({ userId, figureId, avatar, name, isOwn, wins, isBankrupt, score }: Standing): void {
    const { own, head, who, note, gain } = this.parts;
    own.node.active = isOwn;
    setPlayerFigure(userId, figureId, { figureURL: avatar }, head);
    who.string = formatNickname(name, NAME_UNITS);
    note.string = isBankrupt ? '破产' : wins > 0 ? `胡 ${wins} 次` : '未胡牌';
    gain.string = signed(score);
    gain.node.color = colourOf(score);
  }
}

interface Source {
  title: string;
  fans: string;
  score: number;
}

const sourceTree = () =>
  node('source', { size: [SOURCES - 24, 42] }, [
    picture('ground', 'row_dark.png', { size: [SOURCES - 24, 42] }),
    text('title', '', { align: 'left', x: -320, fontSize: fontSize.body, bold: true }),
    text('fans', '', { align: 'left', x: -210, size: [380, 36], shrink: true, color: palette.soft }),
    text('gain', '', { align: 'right', x: 320, size: [140, 36], shrink: true, fontSize: fontSize.body, bold: true }),
  ]);

class SourceRow extends BaseView<typeof sourceTree, Source> {
  override show({ title, fans, score }: Source): void {
    const { gain } = this.parts;
    this.parts.title.string = title;
    // one line, however long
    this.parts.fans.string = fans.replaceAll(' ', '\u00a0');
    gain.string = signed(score);
    gain.node.color = colourOf(score);
  }
}

const heading = <const N extends string>(name: N, words: string, x: number) =>
  text(name, words, { x, y: HEIGHT / 2 + 22, fontSize: fontSize.body, color: palette.soft });

const tree = () =>
  node('summary', {}, [
    node('headline', { y: 226 }, [
      text('verdict', '', { align: 'right', x: -24, y: 2, family: 'title', fontSize: fontSize.heading }),
      counter('total', signed, { align: 'left', x: 0, family: 'title', fontSize: 60, outline: { color: '#3a2408', width: 5 } }),
    ]),
    heading('seatsTitle', '本局排名', SEATS_X),
    panel('seats', { size: [SEATS, HEIGHT], x: SEATS_X }, [
      list('seatList', { size: [SEATS - 24, HEIGHT - 20], row: () => alive(SeatRow, seatTree()), gap: 8, lanes: 1 }),
    ]),
    heading('sourcesTitle', '我的得分', SOURCES_X),
    panel('sources', { size: [SOURCES, HEIGHT], x: SOURCES_X }, [
      list('sourceList', { size: [SOURCES - 24, HEIGHT - 20], row: () => alive(SourceRow, sourceTree()), gap: 4, lanes: 1 }),
      text('nothing', '这一局没有得分变化', { color: palette.soft }),
    ]),
  ]);

/** Who gained how much in the hand that has just ended, and what the player's own gain is made of. */
class HandSummary extends BaseView<typeof tree, void> {
  /** False when there is no hand to tell of: the player has come back after it. `caption` names points that are no coins. */
  refresh(caption?: string): boolean {
    const table = currentTable();
    const own = table?.getSelfPlayerInfo();
    const isTold = !!own && table!.isResultDataStage();
    this.node.active = isTold;
    if (!isTold) return false;
    const { verdict, total, seatList, sourceList, sourcesTitle, nothing } = this.parts;
    const gain = own!.getnCurScore();
    verdict.string = caption ?? (gain > 0 ? '本局赢得' : gain < 0 ? '本局输掉' : '本局打平');
    total.node.color = colourOf(gain);
    total.run(gain);
    seatList.setRecords(standings(table!));
    const sources = own!.getFlows().map(flow => ({ title: flowName(flow, own!.seat), fans: flowFans(flow, table!), score: flow.score }));
    sourceList.setRecords(sources.sort((a, b) => Math.abs(b.score) - Math.abs(a.score)));
    nothing.node.active = sources.length === 0;
    sourcesTitle.string = sources.length > SOURCES_SHOWN ? `我的得分（共${sources.length}笔，可上下滑动）` : '我的得分';
    return true;
  }
}

export const handSummary = () => alive(HandSummary, tree());
