import type { Node, Vec2 } from '../../engine';
import type { GameType } from '../../services/def/GameDef';
import { sdkconst } from '../sdkconst';
import type { OpenData } from '../ui/openData';
import { EnumPrefab, ZORV_COMMON_UI, type TipsData } from '../ui/UIEnum';
import { StorageUtil } from '../utils/StorageUtil';
import { checkTodayCanOpen } from './dailyGate';
import { onShareEnter } from './launchQuery';
import { openWindow } from './openWindow';
import { ZorvUtil } from './ZorvUtil';

/** Where a running table leaves the time at which the player entered it. */
const TIME_IN_GAME = 'match_gaming_now_time';

type Awards = OpenData<'CommonAwardTips.prefab'>;

const hideAll = (names: readonly string[]): void => names.forEach(name => sdkconst.uiManager.hideByName(name));

const gameTip = <T extends object>(content: T, y?: number, delay?: number, scale?: number) => ({
  ...content,
  y: y || -300,
  delay: delay || 1,
  scale: scale || 1,
});

/** The shared popups with their data and files, so that everybody opens them the same way. */
export const UIUtil = {
  checkTodayCanOpen,
  onShareEnter,

  // --- tips

  /** The confirm dialog; it always has its close and cancel buttons. */
  showNoticeWindow(title: string, tips: string, okCb?: (() => void) | null, closeCb?: (() => void) | null): void {
    UIUtil.showNoticeWindowWithData({ title, tips, okBtnCallback: okCb, closeBtnCallback: closeCb ?? (() => {}) });
  },
  showNoticeWindowWithData: (data: TipsData): void => sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_Tips, { data }),
  showToastWindow: (tips: string): void => sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_ToastView, { data: { tips } }),
  showGameLabelTips: (tips: string, _?: unknown, y?: number, delay?: number, scale?: number): void =>
    openWindow('toastView.prefab', gameTip({ tips }, y, delay, scale)),
  showGameImgTips: (img: string, _?: unknown, y?: number, delay?: number, scale?: number): void =>
    openWindow('toastImgView.prefab', gameTip({ img }, y, delay, scale)),
  showGameImgsTips: (imgs: string[], _?: unknown, y?: number, delay?: number, scale?: number): void =>
    openWindow('toastImgsView.prefab', gameTip({ imgs }, y, delay, scale)),
  /** A tip beside a node. */
  showCommonNodeTips(node: Node, tips: string, offsetX = 0, offsetY = 0): void {
    if (!tips) return;
    const { x: worldX, y: worldY } = node.convertToWorldSpaceAR({ x: 0, y: 0 });
    openWindow('commonNodeTips.prefab', { tips, worldX, worldY, offsetX, offsetY }, { notUseLoading: true });
  },

  // --- hall

  /** The match list of a game, which becomes the chosen one. */
  showProductView(gameType: GameType): void {
    sdkconst.game.GameType = gameType;
    openWindow('matchview.prefab');
  },
  showStore: (): void => openWindow('MallView.prefab'),
  showRewards: (data: Awards): void => openWindow('CommonAwardTips.prefab', data),
  showRewardTip(
    rewards: Awards['rewards'],
    cb?: () => void,
    share?: boolean,
    btnText?: string,
    _cbOnlyClick?: boolean,
    isDress?: boolean,
  ): void {
    UIUtil.showRewards({ rewards, cb, share, btnText, isDress });
  },
  showNoticeView: ({ text, image }: { text: string; image?: string }): void => openWindow('noticeView.prefab', { text, image }),
  showNewUserGiftView: (): void => openWindow('newUserGiftView.prefab'),
  showNewUserForceGuideView: (): void => openWindow('newUserForceGuideView.prefab'),
  showScheduleSignupView: (data: OpenData<'signupView.prefab'>): void => openWindow('signupView.prefab', data),

  showHelpPanel(gameType: GameType, showZone = false): void {
    if (!gameType) return console.warn('showHelpPanel: gameType is required');
    openWindow('helpPanel.prefab', { gameType, showZone }, { notUseLoading: true });
  },

  // --- table and results

  showPromoteResultNewView: (data: unknown): void =>
    sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_PromoteResultWait, { data, notUseLoading: true }),
  showTournamentResultNewView: (data: unknown): void =>
    sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_TournamentResult, { data, notUseLoading: true }),
  showHalfLandResult: (broke = false): void => openWindow('halfLandResult.prefab', { broke }),
  showGameInfoHolder: (): void => openWindow('GameInfoHolder.prefab'),
  showFlowView: (): void => openWindow('flowView.prefab'),
  showMatchRankView: (): void => openWindow('matchRankView.prefab'),
  showMatchBeginView: (): void => openWindow('matchBeginView.prefab'),
  showZuzhuoView: (notUseLoading = true): void => openWindow('zuZhuo.prefab', undefined, { notUseLoading }),
  hideZuzhuoView: (): void => hideAll(ZorvUtil.getZuzhuoView()),

  /** The hand's result stays while the next match has no table yet. */
  closeAllGamePages(): void {
    const pages = ['reviveView', 'trustView', 'jipaiqiView', 'tournamentResult', 'gameTipWindow', 'restView', 'wheelResultView'];
    hideAll(pages.map(page => page + '.prefab'));
    if (sdkconst.userMatch.startMatchinfo?.tableid !== 0) hideAll(['landResult.prefab']);
  },
  closeFdAllGamePages(): void {
    const pages = ['flowView', 'hzFlowView', 'cdxlFlowView', 'MahjongButtonTools', 'friendinfoview', 'fdchoosedismissview_self'];
    hideAll([...pages, 'fdchoosedismissview', 'fdRoundResultView'].map(page => page + '.prefab'));
    sdkconst.uiSystem.closeUI(EnumPrefab.CommonRoundResultView);
  },

  // --- voices

  setSoundDialect(): void {
    const gameType = sdkconst.gameSystemMgr.curGameSystem?.gameData?.gameType;
    const own = sdkconst.audioMgr.isFangyanPause || !gameType ? null : sdkconst.gameGuide?.getDialect(gameType);
    sdkconst.tableVoices?.setDialect(own ?? null);
  },
  setSex: (): void => sdkconst.tableVoices?.setSex(sdkconst.audioMgr.sex),

  /** Whether the player entered a table in the last five minutes and didn't leave it the normal way. */
  checkTimeInGame(): boolean {
    const entered = Number(StorageUtil.getLocalData(TIME_IN_GAME, 0));
    return entered > 0 && Math.abs(Date.now() - entered) < 300_000;
  },

  /** Spreads nodes evenly around a centre. */
  reLayoutNodes(nodes: readonly Node[], center: Vec2 | { x: number; y: number }, stepX: number, stepY = 0): void {
    nodes.forEach((node, i) => {
      const steps = (2 * i - nodes.length + 1) / 2;
      node.setPosition(center.x + steps * stepX, center.y + steps * stepY);
    });
  },

  isJSON(text: unknown): boolean {
    if (typeof text !== 'string') return false;
    try {
      JSON.parse(text);
      return true;
    } catch {
      return false;
    }
  },
};
