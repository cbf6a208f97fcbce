import { Button, comp, node } from '../../engine';
import { ClickSound } from '../../framework/components/ClickSound';
import { formatGold2 } from '../../framework/helpers/amounts';
import { openWindow } from '../../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { getMatchStartPointPrompt } from '../../framework/timer/timeTexts';
import { BaseView } from '../../framework/ui/BaseView';
import { picture, pointingHand, sprite, stretch, text } from '../../framework/ui/kit';
import { isMeant } from '../../framework/ui/meant';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import { countdown } from '../../framework/ui/widgets/countdown';
import type { ItemCount } from '../../framework/ui/widgets/itemCell';
import { itemLine } from '../../framework/ui/widgets/itemLine';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { MatchTypeString } from '../../services/def/GameDef';
import { OwnMatches } from '../../services/match/OwnMatches';
import { SignDataManager } from '../../services/match/SignDataManager';
import type { TourneyEntry } from '../../services/match/TourneyManager';
import { prizesOf } from './SignupView';

export const CARD: [number, number] = [256, 490];
export const CARD_GAP = 8;

const COIN_MASCOTS = ['tea_host', 'fan_strategist', 'drum_celebrant', 'lantern_dancer', 'cloud_dreamer'];
const CONTEST_MASCOTS: Record<string, string | undefined> = { schedule: 'trophy_sprinter', bus: 'medal_winner', wheel: 'lantern_dancer' };
/** Of the winner's prizes, as many as a card has room for. */
const MOST_PRIZES = 2;
/** The start after this one is asked for so long after it, in ms. */
const AFTER_START = 1000;
/** The host where the player can't go for now. */
const SHADED = '#7f9a92';
const CONTESTS: string[] = [MatchTypeString.bus, MatchTypeString.schedule, MatchTypeString.wheel];

/** A match as the list shows it. */
export interface MatchCard {
  entry: TourneyEntry;
  /** The finger points at this one. */
  isPointedAt: boolean;
  /** Another one is the new player's next step. */
  isBeside: boolean;
}

const tree = () =>
  node('product_item', { size: CARD, comps: [comp(Button, { transition: 'scale' }), comp(ClickSound)] }, [
    picture('card', 'match_card_coin.png', { size: CARD, comps: [stretch({ left: 0, right: 0 })] }),
    text('name', '', { family: 'title', fontSize: 38, size: [232, 48], shrink: true, y: 204, outline: { color: '#06352c', width: 4 } }),
    picture('online', 'panel_pill.png', { size: [112, 34], y: 156 }, [
      picture('sign', 'sign_person.png', { x: -34, scale: 0.5 }),
      text('lbl_count', '', { x: 10, fontSize: fontSize.body, size: [70, 28], shrink: true }),
    ]),
    sprite('icon', {}, { y: 18 }),
    picture('obstacle', 'toast_bg.png', { size: [236, 44], y: -108 }, [
      text('reason', '', { fontSize: fontSize.body, bold: true, size: [210, 32], shrink: true, color: palette.gold }),
    ]),
    picture('prize', 'toast_bg.png', { size: [250, 48], y: -108, active: false }, [
      text('first', '冠军', { x: -94, family: 'title', fontSize: fontSize.body, color: palette.gold }),
      itemLine('prizes', { x: -66, color: palette.white }),
    ]),
    countdown('lbl_cond', { y: -184, size: [232, 76], wrap: true, bold: true, fontSize: 22, lineHeight: 32 }),
    node('spinelayer', { x: 24, y: -24 }, [pointingHand('finger')]),
  ]);

/** One match of the list: what it asks, who is there, and the way in. */
class ProductItem extends BaseView<typeof tree, MatchCard> {
  private shownId = 0;
  /** The start that the server told last, in seconds of its clock. */
  private nextStart = 0;
  /** What the winner gets. */
  private bestPrizes: ItemCount[] = [];

  override addEvent(): void {
    super.addEvent();
    this.tap(this.node, this.onClickItem);
    this.onPart(this.parts.lbl_cond, 'ended', () => sdkconst.timer.once(AFTER_START, this, this.askForStart));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.MatchMetaAck), this.onMatchMetaAck);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.MatchBonusAck), this.onMatchBonusAck);
  }

  override show({ entry, isPointedAt, isBeside }: MatchCard): void {
    const { parts } = this;
    const { id, match_type } = entry;
    const isContest = CONTESTS.includes(match_type);
    const mascot = CONTEST_MASCOTS[match_type] ?? COIN_MASCOTS[id % COIN_MASCOTS.length];
    parts.card.file = isContest ? 'match_card_cup.png' : isPointedAt ? 'match_card_hot.png' : 'match_card_coin.png';
    parts.icon.file = `match_view_mascot_${mascot}.png`;
    parts.name.string = entry.name;
    parts.online.node.active = entry.online > 0;
    parts.lbl_count.string = String(entry.online);
    parts.spinelayer.active = isPointedAt;

    const gap = SignDataManager.instance.getCoinGap(id);
    const own = ownState(id);
    parts.obstacle.node.active = own !== '' || gap !== 0;
    parts.reason.string = own || (gap > 0 ? `还差${formatGold2(gap)}金币` : '金币超出上限');
    parts.icon.node.color = own || gap === 0 ? palette.white : SHADED;
    this.node.opacity = isBeside ? 190 : 255;

    if (id !== this.shownId) {
      parts.lbl_cond.say('');
      this.nextStart = 0;
      this.bestPrizes = [];
    }
    if (isContest && this.bestPrizes.length === 0) sdkconst.matchSystem.MatchBonusReq(id);
    if (match_type === MatchTypeString.schedule) this.askForStart();
    else parts.lbl_cond.say(conditionOf(id));
    this.shownId = id;
    this.showPrizes();
  }

  private onMatchBonusAck({ matchid, bonus_type, bonus }: Answers['cproto.MatchBonusAck']): void {
    // others pay for hands or wins
    const first = bonus_type === 'rank' && bonus.find(({ cond }) => cond === 1);
    if (matchid !== this._data.entry.id || !first) return;
    this.bestPrizes = prizesOf(first).slice(0, MOST_PRIZES);
    this.showPrizes();
  }

  /** What keeps the player out, or what he has to do with the match, is more important. */
  private showPrizes(): void {
    const { prize, prizes, obstacle } = this.parts;
    prize.node.active = this.bestPrizes.length > 0 && !obstacle.node.active;
    prizes.fill(this.bestPrizes);
  }

  private askForStart(): void {
    sdkconst.matchSystem.MatchMetaReq(this._data.entry.id);
  }

  private onMatchMetaAck({ matchid, next_start_ts }: Answers['cproto.MatchMetaAck']): void {
    const { id, match_type } = this._data.entry;
    // one that has passed and is told once more would be asked about every second
    if (matchid !== id || match_type !== MatchTypeString.schedule || next_start_ts === this.nextStart) return;
    this.nextStart = next_start_ts;
    const { lbl_cond } = this.parts;
    lbl_cond.format = seconds => `${getMatchStartPointPrompt(seconds)}后开赛`;
    if (next_start_ts > 0) lbl_cond.until(next_start_ts * 1000);
    else lbl_cond.say('');
  }

  private onClickItem(): void {
    const { entry } = this._data;
    if (CONTESTS.includes(entry.match_type)) return openWindow('signupView.prefab', { match_data: entry });
    if (!isMeant()) return;
    sdkconst.gameSystem.SignupReq(entry.match_type, entry.id, entry.serverid);
    SignDataManager.instance.lastSignGameType = sdkconst.game.GameType;
  }
}

/** Whether the player has to do with the match already. */
const ownState = (id: number): string =>
  OwnMatches.instance.isIn(id) ? '比赛中，点这里回去' : OwnMatches.instance.isWaitingFor(id) ? '已报名' : '';

/** The first group of conditions, one a line, with amounts that fit the card. */
const conditionOf = (id: number): string =>
  SignDataManager.instance
    .getMatchCond(id)[0]
    .replace(/\d+/g, amount => formatGold2(Number(amount)))
    .replaceAll(' 且 ', '\n');

export const productItem = () => alive(ProductItem, tree());
