import { closeWindows } from '../../../framework/helpers/openWindow';
import { sdkconst } from '../../../framework/sdkconst';
import { MahjongSoundProxy } from '../../effects/MahjongSoundProxy';
import { MahjongDef, tileSuit } from '../../model/def/MahjongDef';
import { type ClientRequestPayload, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import type { MahjongEventPayloads } from '../../model/def/MahjongEventPayloads';
import { MahjongSoundDef as Sound } from '../../model/def/MahjongSoundDef';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { tell } from '../../model/msg/TableMessages';
import type { MahjongData } from '../../model/state/MahjongData';
import type { MahjongPlayerInfo } from '../../model/state/MahjongPlayerInfo';
import { leastUsefulFirst, ofSuit } from '../../model/tiles/suitStrength';
import { hold, letGo } from './holds';
import { PlayPart } from './PlayPart';
import { openAtTable } from './windows';

const { HOLD_BIT_EXCHANGE_RESULT, HOLD_BIT_UNIVERSAL } = MahjongDef.HoldMsg;

// all in ms
const MISSING_SUITS_SHOWN = 1200;
const EVERYBODY_KEEPS_HIS_HAND = 1500;
const EXCHANGE_STRIP_DELAY = 1000;

/** The choices before play: the tile exchange and the missing suit. */
export class Opening extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_EXCHANGE_SELECTE, this.onExchangeSelect);
    this.listen(Event.MJE_EXCHANGE_SELECTE_OVER, this.onExchangeSelectOver);
    this.listen(Event.MJE_EXCHANGE_RESULT, this.onExchangeResult);
    this.listen(Event.MJE_VIEW_EXCHANGE_ANIM_END, this.onExchangeAnimEnd);
    this.listen(Event.MJE_VIEW_UNSELECT_EXCHANGE, () => this.own.exchange.clear());
    this.listen(Event.MJE_FIXMISSING, this.onFixmissingAction);
    this.listen(Event.MJE_FIXMISSING_RESULT, this.onFixmissingResult);
    this.listen(Event.MJE_DISCARD_RESULT, () => this.own.refreshMarks());
    this.listen(Event.MJE_CLIENT_REQUEST_ACTION, this.onClientRequest);
    this.listen([Event.MJE_ACTION_DISCARD, Event.MJE_ACTION_PENG, Event.MJE_ACTION_GANG], ({ seat }) => this.refreshExchangeStrip(seat));
  }

  override refresh(): void {
    const { table } = this;
    if (table?.isExchangeStage()) tell(Event.MJE_EXCHANGE_SELECTE, { isRecovery: true });
    else if (table?.isFixmissingStage()) tell(Event.MJE_FIXMISSING, { isRecovery: true });
  }

  /** What the user has lifted so far goes, with the least useful of its suit where that isn't enough. */
  override timeIsOver(): void {
    const { table } = this;
    const player = table?.getSelfPlayerInfo();
    if (!table?.isExchangeStage() || !player || player.isExchangeSelectOver() || table.getSelfSelectExchangeFlag()) return;
    const lifted = table.getExchangeTileIds();
    if (lifted.length === 0) return;
    const hand = player.getHand().getTiles();
    const ids = hand.map(({ id }) => id);
    const rest = leastUsefulFirst(ofSuit(ids, tileSuit(lifted[0])));
    for (const id of lifted) rest.splice(rest.indexOf(id), 1);
    lifted.push(...rest.slice(0, table.getExchangeCount() - lifted.length));
    this.sendExchange();
  }

  private get own() {
    return this.play.mahjongBoard_.own;
  }

  private get players(): MahjongPlayerInfo[] {
    return this.table?.playerInfoMap ?? [];
  }

  private onClientRequest({ requestId, color }: ClientRequestPayload): void {
    if (requestId === Event.MJE_REQ_EXCHANGE_SELECT) this.sendExchange();
    if (requestId !== Event.MJE_REQ_FIX_MISSING || color === undefined) return;
    mahjongReq.sendMahjongFixmissing(this.table!.requestid, color);
    this.play.widgets.tableClock?.stop();
  }

  // --- the tile exchange

  /** Players who keep their good hand. */
  private warnOfGoodHands(): number {
    const exempt = this.players.filter(player => player.isHaoPaiBuHuan());
    for (const player of exempt) this.play.widgets.effectManager?.playHaoPaiWarning?.(player.getSide());
    return exempt.length;
  }

  private onExchangeSelect(recovery?: { isRecovery: true }): void {
    const { table } = this;
    const player = table?.getSelfPlayerInfo();
    if (!table || !player) return;
    const exempt = this.warnOfGoodHands();
    if (!player.isHaoPaiBuHuan() && !player.isExchangeSelectOver() && exempt < 3) openAtTable('exchangeview.prefab');
    this.own.onExchangeSelect();
    this.play.changeActiveSeat(table.selfSeat, this.play.secondsLeft(table.getExchangeTime()));
    if (recovery) {
      for (const { seat } of this.players.filter(other => other.isExchangeSelectOver()))
        tell(Event.MJE_EXCHANGE_SELECTE_OVER, { seat, isRecovery: true });
    }
  }

  private sendExchange(): void {
    const { table } = this;
    const tiles = table?.getExchangeTileIds() ?? [];
    if (!table || tiles.length !== table.getExchangeCount()) return;
    this.soundExchange(table);
    mahjongReq.sendMahjongExchangeSelect(table.requestid, tiles);
    table.setSelfSelectExchangeFlag(true);
    this.play.widgets.tableClock?.stop();
    closeWindows('exchangeview');
  }

  private soundExchange({ look }: MahjongData): void {
    MahjongSoundProxy.Instance.playEffectByName(Sound.HUANPAIYX);
    if (look.exchangeVoice) MahjongSoundProxy.Instance.playVoiceByName(look.exchangeVoice);
  }

  private onExchangeSelectOver({ seat, isRecovery }: MahjongEventPayloads[typeof Event.MJE_EXCHANGE_SELECTE_OVER]): void {
    const { table } = this;
    if (seat === table?.selfSeat) {
      closeWindows('exchangeview');
      this.play.widgets.tableClock?.stop();
      // the server has chosen for him
      if (!isRecovery && !table.getSelfSelectExchangeFlag()) this.soundExchange(table);
    }
    if (!isRecovery) this.play.mahjongBoard_.onExchangeSelectOver(seat);
  }

  private onExchangeResult(): void {
    const { table } = this;
    const { widgets } = this.play;
    if (!table) return;
    const exempt = this.warnOfGoodHands();
    hold(HOLD_BIT_EXCHANGE_RESULT);
    widgets.gameInfo?.refreshRemainTileCount();
    if (exempt < 3) {
      closeWindows('exchangeview');
      widgets.tableClock?.stop();
    } else sdkconst.timer.once(EVERYBODY_KEEPS_HIS_HAND, this, () => letGo(HOLD_BIT_EXCHANGE_RESULT));
    if (widgets.exchangeAnim) return;
    tell(Event.MJE_VIEW_EXCHANGE_ANIM_END);
    letGo(HOLD_BIT_EXCHANGE_RESULT);
  }

  private onExchangeAnimEnd(): void {
    const player = this.table?.getSelfPlayerInfo();
    if (!player) return;
    this.play.mahjongBoard_.onExchangeAnimEnd();
    const delay = player.getExchangeCount() > 0 ? EXCHANGE_STRIP_DELAY : 0;
    sdkconst.timer.once(delay, this, () => this.play.widgets.gameInfo?.showExchange());
  }

  /** The strip shows which of the tiles that the user gave away are still hidden. */
  private refreshExchangeStrip(seat: number): void {
    if (seat === this.table?.getSelfPlayerInfo()?.getExchangeOutSeat()) this.play.widgets.gameInfo?.showExchange();
  }

  // --- the missing suit

  private onFixmissingAction(): void {
    const { table } = this;
    if (!table) return;
    this.play.changeActiveSeat(table.selfSeat, this.play.secondsLeft(table.getFixmissTime()));
    if (table.getSelfPlayerInfo()?.isFixmissingConfirmed()) this.play.widgets.tableClock?.stop();
    else openAtTable('fixmissingview.prefab');
  }

  private onFixmissingResult(): void {
    const { table, play } = this;
    if (!table) return;
    closeWindows('fixmissingview');
    play.widgets.tableClock?.stop();
    this.own.onFixmissingResult();
    play.widgets.characterInfo?.setMissingIcon?.();
    play.widgets.characterInfo?.playMissingIconAnimation?.();
    hold(HOLD_BIT_UNIVERSAL);
    sdkconst.timer.once(MISSING_SUITS_SHOWN, this, () => {
      play.checkShowTingSign(true);
      play.checkShowTingBtn();
      // the dealer, unless the table has caught up with more meanwhile
      const seat = table.getActiveSeat();
      if (seat !== table.selfSeat) play.changeActiveSeat(seat, table.getDiscardSeconds());
      letGo(HOLD_BIT_UNIVERSAL);
    });
  }
}
