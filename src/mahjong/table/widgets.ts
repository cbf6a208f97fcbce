import type { Node, Prefab } from '../../engine';

/*
 * What stands on the table beside the tiles, as the play view sees it. Each is a prefab of its own; a game names those of its own in
 * its `TableSetup`. The play view passes over what a table doesn't have. Dealing is the board's own work.
 */

export interface TableWidget {
  readonly node: Node;
  /** Once, when the table is ready. */
  onInit?(...args: never[]): void;
  /** Clears it for the next hand. */
  reset(): void;
}

/** A widget of one game only, which hears by itself what happens. */
export interface ExtraWidget extends TableWidget {
  /** The table is shown anew, as its state has it. */
  refresh?(): void;
}

export interface TableBackgroundWidget extends TableWidget {
  updateTableBackground(): void;
  updateIsHu(hasWon: boolean): void;
  clearRemainTiles(): void;
  refreshRemainTileCount(): void;
  setRank(): void;
  getRemainNode(): Node | null;
}

export interface CountDownListener {
  onCountDownStart?(): void;
  onCountDownFinish?(): void;
  onCountDownCancel?(): void;
  onCountDownTimeOut?(side: number): void;
}

export interface TableClockWidget extends TableWidget {
  setOnCountDownListener(listener: CountDownListener): void;
  setWindEast(side: number): void;
  setCurrentSide(side: number): void;
  setClockStartCount(seconds: number): void;
  startCount(): void;
  stop(): void;
  cancel(): void;
  setIsPlayWarning(isOn: boolean): void;
}

export interface SeatWidget {
  readonly node: Node;
  /** Beside the seat; a game may put badges of its own here. */
  readonly badges: Node;
  setScore(score: number): void;
  refreshAvatar(): void;
}

export interface CharacterManagerWidget extends TableWidget {
  /** By side. */
  readonly characterInfoMap_: Readonly<Record<number, SeatWidget | undefined>>;
  initData(): void;
  /** Closes the player cards. */
  clean(): void;
  refreshDealer(): void;
  setCharacterIsVisible(isVisible: boolean): void;
  /** Lights the seat whose turn it is. */
  refresDiscardSide(side: number): void;
  setScoreBySide(side: number, score: number): void;
  /** Games with a missing suit. */
  setMissingIcon?(): void;
  playMissingIconAnimation?(): void;
}

export interface GameInfoWidget extends TableWidget {
  setTableBackground(background: TableBackgroundWidget): void;
  refreshRemainTileCount(): void;
  refreshGameInfoView(): void;
  setPlayerCount(): void;
  setVisible(isVisible: boolean): void;
  /** What the user gave away in the tile exchange. */
  showExchange(): void;
}

export interface ActionPanelWidget extends TableWidget {
  setOnActionButtonClickedListener(listener: (button: number) => void): void;
  /** Button ids with their states. */
  setButtons(buttons: Readonly<Record<number, number>>): void;
  showCurServerActionButton(): void;
  resetPanel(): void;
  /** The buttons of a player who looks through the discards that leave him ready. */
  showDiscardOrCancel?(mayCancel: boolean): void;
}

export interface TingInfoLayerWidget extends TableWidget {
  showTingBtn(isVisible: boolean): void;
  refreshTingInfo(): void;
}

export interface MultiWinFanPlayItem {
  effectId: number;
  side: number;
  priority?: number;
  isSelf: boolean;
}

/** Every effect tells its end exactly once, also when it is wiped. */
export interface EffectManagerWidget extends TableWidget {
  playEffectBySide(effectId: number, side: number, onDone?: (() => void) | null, noSound?: boolean): void;
  playMultiWinFanEffects(items: readonly MultiWinFanPlayItem[], onAllDone: () => void, noSound?: boolean): void;
  playEmotionEffectBySide(emotionId: number, side: number): void;
  playQysEffect(): void;
  resetEffectManager(): void;
  playHaoPaiWarning?(side: number): void;
}

export interface ScoreActionWidget extends TableWidget {
  /** By side. */
  addScoreLabel(scores: readonly number[]): void;
  startAction(onDone: () => void): void;
  /** Everybody's total by side, until the next reset. */
  showTotals(totals: readonly number[]): void;
}

/** The floating scores of a hand's end. */
export interface ResultViewWidget extends TableWidget {
  playResultView(): void;
  hideResultView(): void;
}

export interface EmotionLayerWidget extends TableWidget {
  playMagicEmotion(emotionId: number, fromSide: number, toSide: number, from?: Point | null, to?: Point | null): void;
}

/** Hears the exchange's events itself; its end is `MJE_VIEW_EXCHANGE_ANIM_END`. */
export interface ExchangeAnimWidget extends TableWidget {
  hideAllTiles(): void;
}

interface Point {
  x: number;
  y: number;
}

export interface TableWidgets {
  tableBackground: TableBackgroundWidget;
  tableClock: TableClockWidget;
  exchangeAnim: ExchangeAnimWidget;
  characterInfo: CharacterManagerWidget;
  tingInfoLayer: TingInfoLayerWidget;
  gameInfo: GameInfoWidget;
  actionPanel: ActionPanelWidget;
  effectManager: EffectManagerWidget;
  scoreAction: ScoreActionWidget;
  resultView: ResultViewWidget;
  emotionLayer: EmotionLayerWidget;
  systeInfoLayer: TableWidget;
}

/** The prefabs of a game's table by the place they take. */
export type Fittings = { readonly [K in keyof TableWidgets]?: Prefab<TableWidgets[K]> };

/** All places, in the order in which their widgets are made ready. */
export const PLACES = [
  'tableBackground',
  'tableClock',
  'exchangeAnim',
  'characterInfo',
  'gameInfo',
  'actionPanel',
  'effectManager',
  'scoreAction',
  'resultView',
  'tingInfoLayer',
  'systeInfoLayer',
  'emotionLayer',
] as const satisfies readonly (keyof TableWidgets)[];
