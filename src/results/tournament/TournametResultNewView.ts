import { tween } from '../../engine';
import { ChannelID } from '../../framework/ChannelID';
import { formatCoins } from '../../framework/helpers/amounts';
import { isInHall } from '../../framework/helpers/isInHall';
import { sdkconst } from '../../framework/sdkconst';
import { BaseView } from '../../framework/ui/BaseView';
import { setCaption } from '../../framework/ui/kit';
import type { Answers } from '../../network/def/answers';
import { GameUtil } from '../../services/def/GameDef';
import { toContests } from '../parts/toContests';
import { fillPrizes } from './prizes';
import { shareResult } from './share';
import type { tree } from './tournamentResultNew.prefab';

export type StageOver = Partial<Answers['cproto.StageOverAck']>;

export interface TournamentResultOpenData {
  result?: StageOver;
}

const TROPHIES: Record<number, string | undefined> = { 1: 'champion', 2: 'runner_up', 3: 'third' };

/** The player's place in a tournament that is over for him, and his prizes. */
export class TournametResultNewView extends BaseView<typeof tree, TournamentResultOpenData | null | void> {
  private trophyOriginY = 0;
  private trophyOriginScale = 1;
  private awardOriginY = 0;

  override get usePool(): boolean {
    return false;
  }

  /** Whoever reads it in the hall goes on with what he was at. */
  override get isCloseOtherView(): boolean {
    return !isInHall();
  }

  override onLoad(): void {
    const { trophy, award_layout } = this.parts;
    this.trophyOriginY = trophy.node.y;
    this.trophyOriginScale = trophy.node.scale;
    this.awardOriginY = award_layout.y;
  }

  override addEvent(): void {
    super.addEvent();
    // in the hall it comes unbidden, where a finger may be on its way to a match
    this.spend(this.parts.btn_exit, this.onBtnExitClick);
    this.tap(this.parts.btn_share, this.onBtnShareClick);
  }

  override show(): void {
    const { rank, bonus, score, name } = this.result;
    const { award_layout, encouragement, rankspr, lbl_rank, trophy, lbl_match, lbl_score, btn_share } = this.parts;
    lbl_match.string = name ?? '';
    lbl_score.string = score ? `积分 ${formatCoins(score)}` : '';
    rankspr.active = !!rank;
    lbl_rank.string = String(rank || '');
    trophy.setSFAsyncEx(`tournamet_result_trophy_${TROPHIES[rank ?? 0] ?? 'excellence'}.png`);
    const hasPrizes = fillPrizes(award_layout, bonus);
    encouragement.node.active = !hasPrizes;
    setCaption(btn_share, hasPrizes ? '炫耀一下' : '分享');
    this.playTrophyEnter();
    this.playAwardEnter();
  }

  onBtnExitClick(): void {
    sdkconst.userMatch.putDiplomaAway(this.result);
    if (!isInHall()) return toContests();
    this.hide();
    // the server keeps the diploma until the hall asks for its matches again
    sdkconst.matchSystem.TouneyListReq(GameUtil.GameTypeType2String(sdkconst.game.GameType) ?? '');
  }

  onBtnShareClick(): void {
    shareResult(this, this.result.rank, areShown => this.setShareBtnsVisible(areShown), [ChannelID.WeChat, ChannelID.QQ]);
  }

  setShareBtnsVisible(areShown: boolean): void {
    this.parts.btn_share.node.active = this.parts.btn_exit.node.active = areShown;
  }

  private get result(): StageOver {
    return this._data?.result ?? {};
  }

  /** The trophy comes down to its place and then hovers. */
  private playTrophyEnter(): void {
    const { node } = this.parts.trophy;
    const { trophyOriginY: y, trophyOriginScale: scale } = this;
    node.stopAllActions();
    Object.assign(node, { opacity: 0, scale: 0.35 * scale, y: y + 90 });
    const hover = () =>
      tween(node)
        .to(1.2, { y: y + 8 })
        .to(1.2, { y })
        .repeatForever()
        .start();
    tween(node)
      .to(0.42, { y, scale: 1.08 * scale, opacity: 255 }, { easing: 'cubicOut' })
      .to(0.2, { scale }, { easing: 'backOut' })
      .call(hover)
      .start();
  }

  private playAwardEnter(): void {
    const { award_layout: node } = this.parts;
    node.stopAllActions();
    Object.assign(node, { opacity: 0, y: this.awardOriginY - 36 });
    tween(node).delay(0.28).to(0.32, { y: this.awardOriginY, opacity: 255 }, { easing: 'cubicOut' }).start();
  }
}
