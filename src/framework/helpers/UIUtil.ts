import type { Node, Vec2 } from '../../engine';
import type { GameType } from '../../services/def/GameDef';
import { sdkconst } from '../sdkconst';
import { closeWindows, openWindow } from './openWindow';

/** The shared popups with their data and files, so that everybody opens them the same way. */
export const UIUtil = {
  // --- tips

  /** The confirm dialog for what can't be taken back; it always has its close and cancel buttons. */
  showNoticeWindow(title: string, tips: string, okCb?: (() => void) | null, closeCb?: (() => void) | null): void {
    openWindow('tipWindow.prefab', { title, tips, okBtnCallback: okCb, closeBtnCallback: closeCb ?? (() => {}), spends: true });
  },

  // --- hall

  /** The match list of a game, which becomes the chosen one. */
  showProductView(gameType: GameType): void {
    sdkconst.game.GameType = gameType;
    openWindow('matchview.prefab');
  },

  showHelpPanel(gameType: GameType): void {
    if (!gameType) return console.warn('showHelpPanel: gameType is required');
    openWindow('helpPanel.prefab', { gameType }, { notUseLoading: true });
  },

  // --- table and results

  showPromoteResultNewView: (data: unknown): void => openWindow('promoteResultWaitNew.prefab', data, { notUseLoading: true }),
  showTournamentResultNewView: (data: unknown): void => openWindow('tournamentResultNew.prefab', data, { notUseLoading: true }),
  showZuzhuoView: (notUseLoading = true): void => openWindow('zuZhuo.prefab', undefined, { notUseLoading }),
  hideZuzhuoView: (): void => closeWindows('zuZhuo'),

  /** The hand's result stays while the next match has no table yet. */
  closeAllGamePages(): void {
    closeWindows('reviveView', 'trustView', 'jipaiqiView', 'tournamentResult', 'tournamentResultNew', 'restView', 'wheelResultView');
    closeWindows('friendroomgameview', 'friendinfoview', 'fdchoosedismissview', 'fdTotalResult');
    if (sdkconst.userMatch.startMatchinfo?.tableid !== 0) closeWindows('landResult');
  },

  /** Spreads nodes evenly around a centre. */
  reLayoutNodes(nodes: readonly Node[], center: Vec2 | { x: number; y: number }, stepX: number, stepY = 0): void {
    nodes.forEach((node, i) => {
      const steps = (2 * i - nodes.length + 1) / 2;
      node.setPosition(center.x + steps * stepX, center.y + steps * stepY);
    });
  },
};
