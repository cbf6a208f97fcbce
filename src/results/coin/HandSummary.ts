import { comp, director, filesOf, Layout, node, Skeleton, Widget } from '../../engine';
import { signed } from '../../framework/helpers/amounts';
import { BaseComponent } from '../../framework/ui/BaseView';
import { picture, stretch, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { currentTable } from '../../mahjong/model/currentTable';
import { flowName, winFans } from '../../mahjong/model/state/flowTexts';
import type { MahjongData } from '../../mahjong/model/state/MahjongData';
import type { MahjongPlayerInfo } from '../../mahjong/model/state/MahjongPlayerInfo';
import type { ScoreFlowRecord } from '../../mahjong/model/state/records';
import { scoreColour } from '../parts/amounts';
import { coinShower } from '../parts/coins';
import { Host, host, lights, shine } from '../parts/host';
import { counter } from '../parts/motion';
import { SeatCard, seatCard } from './SeatCard';
import { type Source, SourceList, sourceList } from './SourceList';
import { lastHand, winningHand } from './winningHand';
import { WonHand, wonHand } from './WonHand';

/** Where the host stands, from the left edge, and his feet below the screen's middle. */
const HOST_X = 196;
const FEET = -136;
/** What the host leaves of the width. */
const LEFT = 390;
const RIGHT = 36;
const WIDTH = 1280 - LEFT - RIGHT;
const HEADLINE = 104;
const GAP = 10;
/** A longer sum leaves no room for the coins beside it. */
const LETTERS_BESIDE_COINS = 8;
const LETTER = 48;

const whole = () => stretch({ left: 0, right: 0 });
const left = { align: 'left', y: -14 } as const;

const tree = () =>
  node('summary', { size: [1280, 720], comps: [stretch()] }, [
    node('stage', { comps: [comp(Widget, { left: HOST_X })] }, [
      node('speech', { y: 248, active: false }, [
        picture('bubble', 'speech.png', { size: [344, 104] }),
        picture('tail', 'speech_tail.png', { y: -48 }),
        text('restText', '这一局打完了，再来一局吧', { y: 8, family: 'title', fontSize: fontSize.lead, color: palette.goldInk }),
      ]),
    ]),
    node('told', { size: [WIDTH, 720], comps: [stretch({ left: LEFT, right: RIGHT, top: 0 })] }, [
      node('headline', { size: [WIDTH, HEADLINE], anchor: [0, 0.5], comps: [stretch({ left: 0, right: 0, top: 0 })] }, [
        text('verdict', '', { ...left, family: 'title' }),
        counter('won', signed, { ...left, font: 'num_sum.fnt', fontSize: 92 }),
        text('lost', '', { ...left, family: 'title', fontSize: fontSize.hero }),
        coinShower('coins', { y: -14, active: false }),
      ]),
      node('details', {
        size: [WIDTH, 600],
        comps: [stretch({ left: 0, right: 0, top: HEADLINE + GAP }), comp(Layout, { type: 'vertical', spacingY: GAP })],
      }),
    ]),
  ]);

interface Telling {
  /** Names points that are no coins. */
  caption?: string;
  /** Shows what else belongs to the result, when all else stands. */
  last?: () => void;
}

/** What a hand that has just ended brought the user: the sum, the hand that decided it, all players, and what the sum is made of. */
class HandSummary extends BaseComponent<typeof tree> {
  /** The pieces being built; what is left of earlier ones is dropped. */
  private steps: (() => void)[] = [];
  private light: Skeleton | null = null;
  private figure: Host | null = null;
  private hand: WonHand | null = null;
  private sources: SourceList | null = null;

  /** Here before the window opens, and shown a little later. */
  override get files(): readonly string[] {
    return [...filesOf(lights('lights', 'win')), ...filesOf(host('host', 'win')), 'result_card_on.png', 'row_dark.png'];
  }

  /** Without a hand to tell of, because the player has come back after it, the host asks for the next one. */
  refresh({ caption, last }: Telling = {}): void {
    const table = currentTable();
    const own = table?.getSelfPlayerInfo();
    const isTold = !!own && table!.isResultDataStage();
    const { stage, told, details } = this.parts;
    told.active = isTold;
    const place = stage.getComponent(Widget)!;
    Object.assign(place, isTold ? { left: HOST_X, horizontalCenter: undefined } : { left: undefined, horizontalCenter: 0 });
    place.updateAlignment();
    const gain = isTold ? own!.getnCurScore() : 0;
    details.destroyAllChildren();
    this.hand = this.sources = null;
    const sum = () => this.showSum(gain, caption);
    const steps = [() => this.showMood(gain), ...(isTold ? [sum, ...this.detailsOf(table!)] : []), ...(last ? [last] : [])];
    this.steps = steps;
    director.whenFree(() => director.inTurn(...steps.map(step => () => this.isValid && this.steps === steps && step())));
  }

  private showMood(gain: number): void {
    const { stage, speech } = this.parts;
    const mood = gain > 0 ? 'win' : 'loss';
    if (!this.figure) {
      const [light, figure] = [lights('lights', mood, { y: 70 }), host('host', mood, { y: FEET })];
      stage.addChild(light, -1);
      stage.addChild(figure, -1);
      this.light = light.getComponent(Skeleton);
      this.figure = figure.getComponent(Host);
    }
    shine(this.light!, mood);
    this.figure!.mood = mood;
    speech.active = gain <= 0;
  }

  private showSum(gain: number, caption?: string): void {
    const { verdict, won, lost, coins } = this.parts;
    const isWon = gain > 0;
    verdict.string = caption ?? (isWon ? '本局赢得' : gain < 0 ? '本局输掉' : '本局打平');
    verdict.fontSize = isWon ? 40 : fontSize.heading;
    won.node.x = lost.node.x = verdict.getPicture().width + 20;
    won.node.active = isWon;
    if (isWon) won.run(gain);
    // a loss doesn't count up
    lost.string = isWon ? '' : signed(gain);
    lost.node.color = scoreColour(gain);
    const letters = signed(gain).length;
    coins.x = won.node.x + letters * LETTER + 30;
    coins.active = isWon && !caption && letters <= LETTERS_BESIDE_COINS;
  }

  /** All that stands below the sum, in pieces that a slow phone can build between two frames. The dearest win is shown first. */
  private detailsOf(table: MahjongData): (() => void)[] {
    const { details } = this.parts;
    const flows = [...table.getSelfPlayerInfo()!.getFlows()].sort((a, b) => Math.abs(b.score) - Math.abs(a.score));
    const dearest = flows.find(flow => winningHand(flow, table));
    const players = [...table.playerInfoMap].sort((a, b) => b.getnCurScore() - a.getnCurScore());
    const seats = node('seats', {
      size: [WIDTH, 104],
      comps: [comp(Layout, { type: 'horizontal', resizeMode: 'children', spacingX: 10 }), whole()],
    });
    const addSeat = (player: MahjongPlayerInfo) => {
      const card = seatCard();
      seats.addChild(card);
      card.getComponent(SeatCard)!.tell(player, player.seat === table.selfSeat);
    };
    const begin = () => {
      const panel = wonHand();
      details.addChild(panel);
      this.hand = panel.getComponent(WonHand);
    };
    const showTiles = () => {
      if (dearest) this.choose(sourceOf(dearest, table), table);
      else this.hand!.tell({ title: '本局手牌', fans: [], hand: lastHand(table), winner: null });
    };
    const addSource = (flow: ScoreFlowRecord) => {
      const source = sourceOf(flow, table);
      this.sources!.add(source, table, flow === dearest, () => this.choose(source, table));
    };
    return [
      ...(dearest || table.getSelfPlayerInfo()!.getTileSize() > 0 ? [begin, showTiles] : []),
      () => details.addChild(seats),
      ...players.map(player => () => addSeat(player)),
      () => {
        const list = sourceList(WIDTH);
        details.addChild(list);
        this.sources = list.getComponent(SourceList);
      },
      ...flows.map(flow => () => addSource(flow)),
    ];
  }

  /** Shows the hand of a win. */
  private choose(source: Source, table: MahjongData): void {
    const { flow, hand } = source;
    const winner = flow.hu_info!.seat;
    this.sources?.mark(source);
    this.hand!.tell({
      title: flowName(flow, table),
      fans: winFans(flow, table),
      score: flow.score,
      hand: hand!,
      winner: winner === table.selfSeat ? null : table.getPlayerInfo(winner)!,
    });
  }
}

const sourceOf = (flow: ScoreFlowRecord, table: MahjongData): Source => ({ flow, hand: winningHand(flow, table) });

export const handSummary = () => alive(HandSummary, tree());
