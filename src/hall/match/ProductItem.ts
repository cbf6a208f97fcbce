import { Button, comp, node } from '../../engine';
import { ClickSound } from '../../framework/components/ClickSound';
import { formatGold2 } from '../../framework/helpers/amounts';
import { openWindow } from '../../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { getTimeString } from '../../framework/timer/timeTexts';
import { time } from '../../framework/timer/ZorvTime';
import { BaseView } from '../../framework/ui/BaseView';
import { picture, pointingHand, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { MatchTypeString } from '../../services/def/GameDef';
import { OwnMatches } from '../../services/match/OwnMatches';
import { SignDataManager } from '../../services/match/SignDataManager';
import type { TourneyEntry } from '../../services/match/TourneyManager';

export const CARD: [number, number] = [256, 490];
export const CARD_GAP = 12;

const COIN_MASCOTS = ['tea_host', 'fan_strategist', 'drum_celebrant', 'lantern_dancer', 'cloud_dreamer'];
const CONTEST_MASCOT = 'trophy_sprinter';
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
    sprite('card', { file: 'match_card_coin.png' }),
    text('name', '', { family: 'title', fontSize: 38, size: [232, 48], shrink: true, y: 204, outline: { color: '#06352c', width: 4 } }),
    picture('online', 'panel_pill.png', { size: [112, 34], y: 156 }, [
      picture('sign', 'sign_person.png', { x: -34, scale: 0.5 }),
      text('lbl_count', '', { x: 10, fontSize: fontSize.body, size: [70, 28], shrink: true, color: palette.soft }),
    ]),
    sprite('icon', {}, { y: 18 }),
    picture('obstacle', 'toast_bg.png', { size: [236, 44], y: -108 }, [
      text('reason', '', { fontSize: fontSize.body, bold: true, size: [210, 32], shrink: true, color: palette.gold }),
    ]),
    text('lbl_cond', '', { y: -184, size: [232, 76], wrap: true, bold: true, fontSize: 22, lineHeight: 32 }),
    node('spinelayer', { x: 56, y: -60 }, [pointingHand('finger')]),
  ]);

/** One match of the list: what it asks, who is there, and the way in. */
class ProductItem extends BaseView<typeof tree, MatchCard> {
  private shownId = 0;

  override addEvent(): void {
    super.addEvent();
    this.tap(this.node, this.onClickItem);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.MatchMetaAck), this.onMatchMetaAck);
  }

  override show({ entry, isPointedAt, isBeside }: MatchCard): void {
    const { parts } = this;
    const { id, match_type } = entry;
    const isContest = CONTESTS.includes(match_type);
    const mascot = isContest ? CONTEST_MASCOT : COIN_MASCOTS[id % COIN_MASCOTS.length];
    parts.card.file = isContest ? 'match_card_cup.png' : isPointedAt ? 'match_card_hot.png' : 'match_card_coin.png';
    parts.icon.file = `match_view_mascot_${mascot}.png`;
    parts.name.string = entry.name;
    parts.lbl_count.string = String(entry.online);
    parts.spinelayer.active = isPointedAt;

    const gap = SignDataManager.instance.getCoinGap(id);
    const own = ownState(id);
    parts.obstacle.node.active = own !== '' || gap !== 0;
    parts.reason.string = own || (gap > 0 ? `还差${formatGold2(gap)}金币` : '金币超出上限');
    parts.icon.node.color = own || gap === 0 ? palette.white : SHADED;
    this.node.opacity = isBeside ? 110 : 255;

    if (match_type !== MatchTypeString.schedule) parts.lbl_cond.string = conditionOf(id);
    else {
      if (id !== this.shownId) parts.lbl_cond.string = '';
      this.askForStart();
    }
    this.shownId = id;
  }

  private askForStart(): void {
    sdkconst.matchSystem.MatchMetaReq(this._data.entry.id);
  }

  private onMatchMetaAck({ matchid, next_start_ts }: Answers['cproto.MatchMetaAck']): void {
    const { id, match_type } = this._data.entry;
    if (matchid !== id || match_type !== MatchTypeString.schedule) return;
    this.parts.lbl_cond.string = next_start_ts > 0 ? `${getTimeString(next_start_ts)}\n开赛` : '';
    const wait = next_start_ts * 1000 - time.getCurrentServerTime();
    // the one after it
    if (wait > 0) sdkconst.timer.once(wait + 1000, this, this.askForStart);
  }

  private onClickItem(): void {
    const { entry } = this._data;
    if (CONTESTS.includes(entry.match_type)) return openWindow('signupView.prefab', { match_data: entry });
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
