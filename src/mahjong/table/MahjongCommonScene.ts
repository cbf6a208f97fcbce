import { assets, director } from '../../engine';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseScene } from '../../framework/ui/BaseView';
import { EventId } from '../../network/def/EventDef';
import { FdSystem } from '../../services/fdroom/FdSystem';
import { MahjongSoundProxy } from '../effects/MahjongSoundProxy';
import { currentTable } from '../model/currentTable';
import { MahjongDef } from '../model/def/MahjongDef';
import { MahjongEventDef } from '../model/def/MahjongEventDef';
import { MahjongSoundDef } from '../model/def/MahjongSoundDef';
import { FORMING_VIEW } from '../model/MahjongSystem';
import { tell } from '../model/msg/TableMessages';
import { FaceMgr } from './FaceMgr';
import type { TableSetup } from './TableSetup';
import { MahjongPlayView } from './MahjongPlayView';
import { openAtTable } from './play/windows';
import { MahjongTileNode } from './tiles/MahjongTileNode';
import { TileViewGenerator } from './tiles/TileViewGenerator';

/** Until what the hall has left goes, in frames. */
const RELEASE_DELAY = 5;
/** The skeletons of rare effects come when the table has settled. */
const PRELOAD_DELAY = 3000;
const PRELOAD_PRIORITY = 1200;
/** The table-forming view is seen for a moment before the table is entered, in ms. */
const FORMING_DELAY = 500;

/** What only a table shows. */
const TABLE_BUNDLES = [
  'module_mahjong_action_effect',
  'module_mahjong_audio',
  'module_mahjong_common_result',
  'module_mahjong_paixing_effect',
  'module_mahjong_score_effect',
  'module_majong_paixing_img',
  'module_majong_tile_img',
  'module_game_infoHolder',
  'module_game_fdroom',
  'module_fdchat',
  'module_game_landResult',
  'module_game_paoma',
];
/** What the next table shows, too. */
const SHARED_BUNDLES = [
  'module_game_common',
  'module_friend_total_result',
  'module_game_flowview',
  'module_mahjonglocal_common',
  'module_mahjong_common',
  'module_mahjong_emotion',
  'module_mahjong_emotion_anima',
];

const prepareTiles = () => director.isFrameFull || TileViewGenerator.prepare();

/** The scene of a table. */
export class MahjongCommonScene extends BaseScene {
  /** Its widgets are ready before the play view takes them over. */
  static override executionOrder = 10;

  playView!: MahjongPlayView;
  private isPreloadPlanned = false;
  private isComplete = false;

  /** What the game has of its own. */
  game!: TableSetup;

  override isGameScene(): boolean {
    return true;
  }

  /** A hand goes on without a sound or an effect, but not without its tiles. */
  override get isBusy(): boolean {
    const files = [`${this.node.name}.prefab`, ...FaceMgr.Instance.getFiles()];
    return !currentTable()?.isResultStage() && !files.some(file => assets.lacks(file));
  }

  override get usePool(): boolean {
    return false;
  }

  // --- life

  override onLoad(): void {
    this.loadFaces();
    TileViewGenerator.initPool(this.game.tile ?? MahjongTileNode);
  }

  /** While the table waits for its players, the tiles to be dealt are made ready. */
  override update(): void {
    director.afterDraw(prepareTiles);
  }

  private loadFaces(): void {
    const faces = FaceMgr.Instance;
    faces.isLoadTile = false;
    sdkconst.assetManager.load(faces.composeTileFace('mahjong_1.png'), 'atlas', null, () => {
      faces.isLoadTile = true;
      if (this.isValid) tell(MahjongEventDef.REFRESH_MAHJONG_TILE);
    });
  }

  override onEnable(): void {
    super.onEnable();
    const places = this.node.children.slice(1);
    const wake = places.map(place => () => void (place.active = true));
    const show = () => {
      for (const place of places) place.opacity = 255;
      this.playView.reset();
    };
    const steps = [...wake, this.begin, () => this.playView.addParts(), show, this.enter];
    director.whenFree(() => director.inTurn(...steps.map(step => () => this.isValid && step.call(this))));
  }

  /** Its widgets are there: the play view takes them over. */
  private begin(): void {
    this.playView = this.addComponent(MahjongPlayView, { game: this.game });
    this.playView.onInit();
  }

  /** The table is complete, and the server may send what happens. */
  private enter(): void {
    this.isComplete = true;
    // the first frames have enough to do
    sdkconst.timer.frameOnce(RELEASE_DELAY, this, () => director.whenFree(() => sdkconst.memoryManager._strategy4ReleaseAll()));
    sdkconst.audioMgr.clearPool();
    const isSettled = this._handleReconnectAndContinue();
    this._registerFanEffectPreload();
    MahjongSoundProxy.Instance.stopWelcomeEffect();
    if (!isSettled) sdkconst.gameSystem.reqEnterMatch();
    MahjongSoundProxy.Instance.playBg(MahjongSoundDef.BG_NORAML);
  }

  override addEvent(): void {
    super.addEvent();
    this.listen(convertMsg2ViewMsg(EventId.CONTINUE_ACK), ({ param }) => {
      if (param) sdkconst.gameSystem.clearContinueGameFlow();
      else openAtTable(FORMING_VIEW);
    });
    // at a table whose first hand has begun nobody is waited for
    this.listen(convertMsg2ViewMsg(EventId.ENTER_MATCH_ACK), () => {
      const isForming = sdkconst.userMatch.startMatchinfo?.curGameCount === 0;
      if (isForming && !FdSystem.instance.isFdTable()) openAtTable(FORMING_VIEW);
    });
    this.listen(convertMsg2ViewMsg(EventId.BEGIN_HAND_ACK), () => {
      sdkconst.assetManager.releaseBundleAssets('module_mahjong_emotion');
      this.playView.showNewHand();
    });
    this.listen(convertMsg2ViewMsg(EventId.HISTORY_BEGIN_ACK), () => this.playView.refreshView());
    this.listen(MahjongEventDef.REFRESH_PLAYVIEW, isFaceOnly => isFaceOnly && this.loadFaces());
  }

  /** The next table of the same match. */
  override _updateUIData(): void {
    UIUtil.closeAllGamePages();
    // it asks for its table by itself once there is something to show it
    if (!this.isComplete) return;
    const match = sdkconst.userMatch.startMatchinfo;
    // who went on sees the table-forming view already; the scene after this one is not to show it again
    if (match) match._showZuZhuoFirst = false;
    // a tournament calls only those to its next table who have asked for it
    sdkconst.gameSystem.reqEnterMatch();
  }

  override onDisable(): void {
    super.onDisable();
    sdkconst.audioMgr.clearPool();
    const system = sdkconst.gameSystemMgr.curGameSystem;
    if (system) system.preclear = true;
    UIUtil.hideZuzhuoView();
  }

  override onDestroy(): void {
    const isFollowedByTable = sdkconst.sceneManager.getCurSceneData()?.isGameScene ?? false;
    sdkconst.memoryManager._strategy4ReleaseAll();
    const own = sdkconst.assetManager.getAssetBundleInfo(`${this.node.name}.prefab`)?.name;
    for (const bundle of [...(own ? [own] : []), ...TABLE_BUNDLES]) sdkconst.assetManager.releaseBundleAssets(bundle);
    if (isFollowedByTable) return;
    TileViewGenerator.clearPool();
    for (const bundle of SHARED_BUNDLES) sdkconst.assetManager.releaseBundleAssets(bundle);
    const system = sdkconst.gameSystemMgr.curGameSystem;
    if (!system?.preclear) return;
    system.ExitGame();
    system.clear();
  }

  private _registerFanEffectPreload(): void {
    if (this.isPreloadPlanned) return;
    this.isPreloadPlanned = true;
    sdkconst.timer.once(PRELOAD_DELAY, this, () => {
      const looks = Object.values(currentTable()?.look.effects.looks ?? {});
      const effects = looks.flatMap(look => look?.spine?.url ?? []);
      const files = [...new Set([MahjongDef.MAHJONT_EFFECT_FEN_SPINE, ...effects])].filter(file => sdkconst.assetManager.has(file));
      if (files.length > 0)
        sdkconst.lazyLoadManager.addLazyLoad('game_fan_effect_preload', PRELOAD_PRIORITY, files, true, false, 'skeleton');
    });
  }

  /** A start that doesn't ask for the table at once: true when it has been dealt with. */
  private _handleReconnectAndContinue(): boolean {
    const match = sdkconst.userMatch.startMatchinfo;
    if (match?._skipEnterReq) {
      match._skipEnterReq = false;
      const rest = { matchid: match.matchId, serverid: match.server_id };
      if (sdkconst.sceneManager.getCurSceneData()?.isGameScene) {
        sdkconst.msgCenter.notify(convertMsg2ViewMsg(EventId.REST_ACK) as string, rest);
      } else openAtTable('restView.prefab', rest);
      return true;
    }
    if (!match?._showZuZhuoFirst) return false;
    match._showZuZhuoFirst = false;
    openAtTable(FORMING_VIEW);
    sdkconst.timer.once(FORMING_DELAY, this, () => sdkconst.gameSystem.reqEnterMatch());
    return true;
  }
}
