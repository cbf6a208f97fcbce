import { assets } from '../engine';
import { dayOf } from '../activity/def/gameDay';
import { GameConfig } from '../framework/GameConfig';
import { HALL_PAGES } from '../framework/helpers/isInHall';
import { openWindow } from '../framework/helpers/openWindow';
import { screenPlaceOf } from '../framework/helpers/platform';
import { UIUtil } from '../framework/helpers/UIUtil';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { time } from '../framework/timer/ZorvTime';
import { BaseScene } from '../framework/ui/BaseView';
import { QuietMoment } from '../framework/ui/QuietMoment';
import { MahjongSoundProxy } from '../mahjong/effects/MahjongSoundProxy';
import { MahjongSoundDef } from '../mahjong/model/def/MahjongSoundDef';
import { FaceMgr } from '../mahjong/table/FaceMgr';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { fetchTable } from '../services/match/enterTable';
import type { OpenPrefabFunc } from '../services/system/BaseGameSystem';
import type { tree } from './hallScene.prefab';
import { nextGame } from './GameNodeData';
import { Mgr } from './Mgr';
import '../services/activity/popups';

/** What a table hands over to the hall that follows it. */
export interface HallSceneOpenData {
  openPrefabFunc?: OpenPrefabFunc;
}

/** Fetched while the player looks around, because a table may need them. Rare ones: music comes before them. */
const EFFECTS = 'module_mahjong_paixing_effect_new';
const EFFECTS_PRIORITY = 1200;
/** Time in which the music comes, in ms. */
const EFFECTS_DELAY = 5000;
const POPUP_DELAY_FRAMES = 10;
/** Until the match list has been asked for to which a table leads. */
const DIPLOMA_DELAY_FRAMES = 2;

/** Where the player lands after signing in, and returns to from every table. */
export class HallScene extends BaseScene<typeof tree, HallSceneOpenData | void> {
  /** Day on which the activities' popups have had their turn on this visit. */
  private _checkedDay = 0;
  private _isWaitingBankruptGiftCheck = false;
  private readonly diplomaMoment = new QuietMoment(HALL_PAGES);

  override onLoad(): void {
    this.parts.TextVer.string = `Ver: ${GameConfig.Version}`;
  }

  override onEnable(): void {
    super.onEnable();
    void this.fetchNextTable();
    MahjongSoundProxy.Instance.playWelcomeEffect();
    if (sdkconst.userinfo.userId) this.checkPopupLater();
    this.showDiplomaLater();
    const head = this.node.findChild('HeadNode')!;
    sdkconst.sdkMgr.channel.getLogin()?.requirePrivacyAuthorize(() => screenPlaceOf(head));
    Mgr.launchMgr.setLaunchOptions();
  }

  /** First what the next tap most likely needs, in the player's own tiles and cloth, then music. The rare effects follow when the app is idle. */
  private async fetchNextTable(): Promise<void> {
    await fetchTable(nextGame(), FaceMgr.Instance.getFiles());
    if (!this.isValid || !this.enabledInHierarchy) return;
    MahjongSoundProxy.Instance.playBg(MahjongSoundDef.BG_LOBBY);
    sdkconst.timer.once(EFFECTS_DELAY, this, this.fetchEffects);
  }

  private fetchEffects(): void {
    sdkconst.lazyLoadManager.addLazyLoad(EFFECTS, EFFECTS_PRIORITY, assets.index.getBundleResList(EFFECTS), true, false, 'skeleton');
  }

  override onDisable(): void {
    super.onDisable();
    sdkconst.timer.clear(this, this.fetchEffects);
    sdkconst.timer.clear(this, this.showDiploma);
    this.diplomaMoment.stop();
    // a table names its own
    sdkconst.lazyLoadManager.removeUnitInWaitList(EFFECTS);
    this._isWaitingBankruptGiftCheck = false;
    this._checkedDay = 0;
    sdkconst.activityPopups?.cancelPendingLoginNotice();
    sdkconst.bankruptGift?.cancelHallFlow();
    sdkconst.sdkMgr.channel.getLogin()?.destroyUserInfoButton();
  }

  override addEvent(): void {
    super.addEvent();
    // his tournament went on without him
    this.listen(ApiMsgEnum.StageOverAck, this.showDiplomaLater);
    this.tap(this.parts.BtnMall, () => openWindow('MallView.prefab'));
    this.tap(this.parts.TextVer, () => Mgr.debugMgr.clickToOpen());
    // the list tells of a bankruptcy in a hand that has ended without the player
    const news = [ApiMsgEnum.PlayerInfoAck, ApiMsgEnum.RegisterAck, ApiMsgEnum.ActsListAck];
    this.listen(news.map(convertMsg2ViewMsg), this.checkPopupLater);
  }

  /** Opens what the table before has asked for. */
  override show(data: HallSceneOpenData | void): void {
    const { openPrefabFunc } = data ?? {};
    if (typeof openPrefabFunc === 'function') sdkconst.timer.frameOnce(1, this, openPrefabFunc);
    else if (openPrefabFunc?.extraParam === 'insufficientBalance') {
      openWindow('MallView.prefab');
    }
  }

  private showDiplomaLater(): void {
    sdkconst.timer.frameOnce(DIPLOMA_DELAY_FRAMES, this, this.showDiploma);
  }

  private showDiploma(): void {
    this.diplomaMoment.wait(() => {
      const { diploma: result } = sdkconst.userMatch;
      if (result) UIUtil.showTournamentResultNewView({ result });
    });
  }

  // --- popups, one after another: the gift for a bankrupt player, then notices and activities

  private checkPopupLater(): void {
    sdkconst.timer.frameOnce(POPUP_DELAY_FRAMES, this, this._checkPopup);
  }

  private _checkPopup(): void {
    if (this._isWaitingBankruptGiftCheck) return;
    this._isWaitingBankruptGiftCheck = true;
    const isShown = sdkconst.bankruptGift?.tryShowPendingOnHall(() => this._onBankruptGiftCheckFinished());
    if (!isShown) this._onBankruptGiftCheckFinished();
  }

  private _onBankruptGiftCheckFinished(): void {
    this._isWaitingBankruptGiftCheck = false;
    const today = dayOf(time.getCurrentServerTime());
    if (this._checkedDay === today || !this.isValid || !this.node.activeInHierarchy) return;
    this._checkedDay = today;
    sdkconst.activityPopups?.checkAndShowPopups();
  }
}
