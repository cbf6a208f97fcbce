import { ScrollView } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { openWindow } from '../../framework/helpers/openWindow';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { screenChanged } from '../../framework/ui/meant';
import { palette } from '../../framework/ui/palette';
import { StorageUtil } from '../../framework/utils/StorageUtil';
import { MahjongSoundProxy } from '../../mahjong/effects/MahjongSoundProxy';
import { MahjongUIEvent } from '../../mahjong/model/def/MahjongUIEvent';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import { PURSE_ANSWERS } from '../../network/def/answerGroups';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId } from '../../network/def/EventDef';
import { GameType, MatchTypeString } from '../../services/def/GameDef';
import { ShopType } from '../../services/def/ShopDef';
import { SignDataManager } from '../../services/match/SignDataManager';
import { type TourneyEntry, TourneyManager } from '../../services/match/TourneyManager';
import { Mgr } from '../Mgr';
import { CARD, CARD_GAP } from './ProductItem';
import type { tree } from './matchview.prefab';

/** A link to one match, which is shown at once. */
export interface MatchViewOpenData {
  isDiyMatch: true;
  signup_id: number | string;
  match_type?: string;
}

/** Opens at the contests instead of the coin rooms. */
interface ContestsOpenData {
  zone: 'bsc';
}

interface Zone {
  types: readonly MatchTypeString[];
  /** What the server calls it. */
  filter: string;
}

const { island, wheel, schedule, bus, diy } = MatchTypeString;
/** The last two are reached by links only. */
const ZONES = {
  jbc: { types: [island], filter: '1' },
  bsc: { types: [wheel, schedule, bus], filter: '2' },
  dds: { types: [schedule, bus], filter: '2' },
  diy: { types: [diy], filter: '2' },
  schedule: { types: [schedule], filter: '2' },
} satisfies Record<string, Zone>;
type ZoneKey = keyof typeof ZONES;

const REFRESH_TIME = 60_000;
/** From one card to the next. */
const STEP = CARD[0] + CARD_GAP;
/** Seconds for turning a page. */
const TURN = 0.6;
/** Seconds to the next whole card. */
const STRAIGHTEN = 0.2;
/** The new player's first room is the second one. */
const GUIDED = 1;
const RULES_SHOWN = 'isShowHzxlRuleView';
const GAMES_WITH_RULES = [GameType.MJHZXL, GameType.MJDZ];

/** The rooms and matches of one game. */
export class MatchView extends BaseWindow<typeof tree, MatchViewOpenData | ContestsOpenData | void> {
  override _showTween = false;
  private zone: ZoneKey = 'jbc';
  private entries: TourneyEntry[] = [];
  /** The server has said what there is. */
  private isListed = false;
  /** The card that the list was moved to. */
  private pointedId = 0;
  private isFirstList = true;
  /** Where the list stood when the finger began to move it; null without a finger. */
  private draggedFrom: number | null = null;

  override get closeOtherWindow(): boolean {
    return true;
  }

  override onLoad(): void {
    // let go, it turns the page at once
    this.scroll.inertia = false;
  }

  override onEnable(): void {
    super.onEnable();
    sdkconst.timer.loop(REFRESH_TIME, this, this.ask);
  }

  override onDisable(): void {
    super.onDisable();
    sdkconst.msgCenter.notify(MahjongUIEvent.EVENT_EXIT_MATCHVIEW);
  }

  override addEvent(): void {
    super.addEvent();
    const { btnHelp, btnAddGold, btnAddYuanbao, zones, list, otherGame } = this.parts;
    this.tap(btnHelp, () => UIUtil.showHelpPanel(sdkconst.game.GameType));
    this.tap(btnAddGold, () => openWindow('MallView.prefab', { shopType: ShopType.Coin }));
    this.tap(btnAddYuanbao, () => openWindow('MallView.prefab', { shopType: ShopType.Sycee }));
    this.tap(otherGame, () => UIUtil.showProductView(GameType.MJHZXL));
    this.onPart(zones, 'choose', this.onClickZone);
    this.onPart(list, 'scroll-began', () => void (this.draggedFrom = this.offset));
    this.onPart(list, 'scroll-ended', this.turnPage);
    this.onPart(list, 'scrolling', this.showPageDots);
    // once the list has followed it
    this.onPart(list, 'wheel', (delta: number) => this.scheduleOnce(() => this.goToWholeCard(delta)));

    this.listen(MahjongUIEvent.MATCH_SELECT_ZONE, this.onClickZone);
    this.listen(EventId.SIGNUP_COND_ACK_MSG, this.onListed);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.TourneyListAck), this.onTourneys);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.MySignupAck), this.refreshView);
    // as the hall does after a new sign-in
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.PlayerInfoAck), this.ask);
    this.listen(EventId.INSUFFICIENT_BALANCE_MSG, () => openWindow('MallView.prefab'));
    this.listen(EventId.PLAYER_BALANCE_HIGH_MSG, this.offerHigherRoom);
    this.listen(PURSE_ANSWERS.map(convertMsg2ViewMsg), this.onPlayerInfoUpdate);
  }

  override show(data: MatchViewOpenData | ContestsOpenData | void): void {
    const { lbl_gametitle } = this.parts;
    lbl_gametitle.string = ProjectDef.getGameName(sdkconst.game.GameType);
    this.isListed = false;
    this.isFirstList = true;
    this.showPurse();
    this.onClickZone(data && 'zone' in data ? data.zone : 'jbc');
    this.ask();
  }

  override _clickToHide(): void {
    MahjongSoundProxy.Instance.stopWelcomeEffect();
    super._clickToHide();
  }

  // --- what there is

  private get game(): string {
    return sdkconst.game.GameTypeString;
  }

  private ask(): void {
    sdkconst.matchSystem.TouneyListReq(this.game);
  }

  private get isOffered(): boolean {
    return TourneyManager.getInstance().getByGameType(this.game).length > 0;
  }

  /** The conditions follow, unless there is nothing to sign up for. */
  private onTourneys({ tounreys }: Answers['cproto.TouneyListAck']): void {
    if (tounreys.length > 0 || this.isOffered) return;
    this.isListed = true;
    this.refreshView();
  }

  private onListed(): void {
    // the hall asks for other games' matches, too
    if (!this.isOffered) return;
    this.isListed = true;
    this.refreshView();
    if (!this.isFirstList) return;
    this.isFirstList = false;
    this.showRulesOnce();
    this.followLink();
  }

  private onClickZone(zone: ZoneKey): void {
    this.zone = zone;
    if (zone === 'jbc' || zone === 'bsc' || zone === 'dds') this.parts.zones.chosen = zone;
    this.pointedId = 0;
    this.refreshView();
    if (!this.pointedId) this.moveList(0, 0);
  }

  private entriesOf({ types, filter }: Zone): TourneyEntry[] {
    const offered = types.flatMap(type => TourneyManager.getInstance().GetTourneys(this.game, type));
    return offered.filter(entry => entry.zone === filter).sort((a, b) => (a.id || 0) - (b.id || 0));
  }

  private refreshView(): void {
    const before = this.places;
    this.showEntries();
    // another room may lie under the finger now; a swipe brings only what the player asks for
    if (this.places !== before) screenChanged();
  }

  /** Tells apart what lies where. */
  private get places(): string {
    return [this.offset, ...this.entries.map(({ id }) => id)].join();
  }

  private showEntries(): void {
    const { parts } = this;
    this.entries = this.entriesOf(ZONES[this.zone]);
    const hasAny = this.isOffered;
    parts.zones.node.active = hasAny;
    parts.zones.tab('bsc').active = this.entriesOf(ZONES.bsc).length > 0;

    const { entries } = this;
    const guided = this.guidedEntry();
    const pointedId = guided?.id ?? SignDataManager.instance.getSignableMatchId(sdkconst.game.GameType);
    parts.list.setRecords(
      entries.map(entry => ({ entry, isPointedAt: entry.id === pointedId, isBeside: guided !== undefined && entry !== guided })),
    );
    parts.pageindicator.active = entries.length > this.pageSize;
    this.showPageDots();
    this.showEmptyNote(hasAny);

    const index = entries.findIndex(({ id }) => id === pointedId);
    if (index < 0 || pointedId === this.pointedId) return;
    this.pointedId = pointedId;
    if (index < this.offset || index >= this.offset + this.pageSize) this.moveList(index, 0);
  }

  private showEmptyNote(hasAny: boolean): void {
    const { empty, emptyNote, otherGame } = this.parts;
    empty.active = this.entries.length === 0;
    const isComing = this.isListed && !hasAny;
    otherGame.node.active = isComing && sdkconst.game.GameType !== GameType.MJHZXL;
    const name = ProjectDef.getGameName(sdkconst.game.GameType);
    emptyNote.string = isComing ? `${name}还在准备中，暂时没有开放的场次` : this.isListed ? '这里暂时没有比赛' : '正在获取场次…';
  }

  // --- the player's purse

  private onPlayerInfoUpdate(): void {
    this.showPurse();
    this.refreshView();
  }

  private showPurse(): void {
    this.parts.lblgoldAmount.string = formatCoins(sdkconst.userinfo.coin);
    this.parts.lblybAmount.string = formatCoins(sdkconst.userinfo.sycee);
  }

  private offerHigherRoom(): void {
    const id = SignDataManager.instance.getSignableMatchId(sdkconst.game.GameType);
    const entry = TourneyManager.getInstance().findAnyTourneyByMatchId(this.game, id);
    if (!entry) return;
    const data = {
      tips: `您当前水平过高，请前往更高水平房间对局。推荐场次：${entry.name}`,
      qwBtnCallback: () => sdkconst.gameSystem.SignupReq(entry.match_type, entry.id, entry.serverid),
      spends: true,
    };
    openWindow('tipWindow.prefab', data);
  }

  // --- pages

  private get scroll(): ScrollView {
    return this.parts.list.getComponent(ScrollView)!;
  }

  private get pageSize(): number {
    return Math.max(1, Math.floor((this.scroll.viewport.width + CARD_GAP) / STEP));
  }

  /** The first card in sight. */
  private get offset(): number {
    return Math.round(this.scroll.getScrollOffset().x / STEP);
  }

  private moveList(index: number, seconds = TURN): void {
    this.parts.list.scrollToOffset(Math.max(0, Math.min(index, this.entries.length - this.pageSize)), seconds);
  }

  /** A swipe goes on to the next page. */
  private turnPage(): void {
    if (this.draggedFrom === null) return;
    const from = this.draggedFrom;
    this.draggedFrom = null;
    const way = this.scroll.getScrollOffset().x - from * STEP;
    this.moveList(from + Math.sign(way) * this.pageSize);
  }

  /** A wheel leaves the list anywhere. */
  private goToWholeCard(delta: number): void {
    const at = this.scroll.getScrollOffset().x / STEP;
    this.moveList(delta > 0 ? Math.ceil(at) : Math.floor(at), STRAIGHTEN);
  }

  private showPageDots(): void {
    const { indicator1, indicator2 } = this.parts;
    const isFirst = this.offset === 0;
    for (const [dot, isOn] of [
      [indicator1, isFirst],
      [indicator2, !isFirst],
    ] as const) {
      dot.node.color = isOn ? palette.gold : palette.soft;
      dot.node.opacity = isOn ? 255 : 110;
    }
  }

  // --- where the player is led

  /** The room that a new player is sent to. */
  private guidedEntry(): TourneyEntry | undefined {
    const { isForceGuide, returnedFromGame } = Mgr.newUserGuideMgr;
    if (!isForceGuide || returnedFromGame || this.zone !== 'jbc') return undefined;
    const entry = this.entries[GUIDED];
    return entry && SignDataManager.instance.getCoinGap(entry.id) === 0 ? entry : undefined;
  }

  private showRulesOnce(): void {
    if (!Mgr.newUserGuideMgr.isForceGuide || !GAMES_WITH_RULES.includes(sdkconst.game.GameType)) return;
    if (StorageUtil.getLocalData(RULES_SHOWN, false)) return;
    openWindow('hzxlRuleView.prefab');
    StorageUtil.setLocalData(RULES_SHOWN, true);
  }

  /** Shows the match that a link led to. */
  private followLink(): void {
    if (!this._data || !('isDiyMatch' in this._data)) return;
    const entry = TourneyManager.getInstance().findAnyTourneyByMatchId(this.game, Number(this._data.signup_id));
    if (!entry) return;
    const zone = Object.keys(ZONES).find(key => key === entry.match_type) as ZoneKey | undefined;
    if (!zone) return;
    this.onClickZone(zone);
    openWindow('signupView.prefab', { match_data: entry });
  }
}
