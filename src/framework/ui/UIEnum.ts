/** Draw layers of views; a higher one lies above a lower one. Any other number is a layer too. */
export const UILayerType = {
  Scene: 0,
  Window: 1,
  eUILT_Layer_3: 3,
  eUILT_Layer_5: 5,
  eUILT_Layer_200: 200,
  /** Covers that wait for something, above every window. */
  Cover: 1100,
  Toast: 1200,
} as const;

/** Raised on the event bus with `UIStateData` when a view has opened or closed. */
export const UIStateType = { Open: 'ui_state_open', Close: 'ui_state_close' } as const;

export interface UIStateData {
  prefabName: string;
}

/** Ids for what a store may bind to a prefab of its own, as it does for the login scene. Everything else is opened by its file name, with `openWindow`. */
export const commonPrefabs = {
  UI_LoginScene: 'loginScene.prefab',
  UI_HallScene: 'hallScene.prefab',
  UI_ToastView: 'toastView.prefab',
  UI_Loading: 'loadingView.prefab',
  UI_Tips: 'tipWindow.prefab',
  UI_ConnetWait: 'connectWaitView.prefab',
  UI_ConnectFail: 'connectFailView.prefab',
  UI_BlockEvent: 'blockEventView.prefab',
  UI_MatchBegin: 'matchBegin.prefab',
  UI_LandResult: 'landResult.prefab',
  UI_PromoteResultWait: 'promoteResultWaitNew.prefab',
  UI_TournamentResult: 'tournamentResultNew.prefab',
  UI_SwitchMatch: 'switchMatchView.prefab',
  UI_AddHp: 'addHpWindow.prefab',
} as const;

type CommonIds = { readonly [K in keyof typeof commonPrefabs]: K };
export const ZORV_COMMON_UI = Object.fromEntries(Object.keys(commonPrefabs).map(id => [id, id])) as CommonIds;

export type CommonUIId = (typeof ZORV_COMMON_UI)[keyof typeof ZORV_COMMON_UI];

export interface OpenOptions<T = unknown> {
  /** Reaches the view as its `_data`. */
  data?: T | null;
  /** Files that are loaded before the view is shown. */
  depsList?: readonly string[];
  /** No loading cover while the files load. */
  notUseLoading?: boolean;
  /** Runs once the open has ended; with an error when nothing was shown. */
  finishCb?: (error: Error | null) => void;
}

export interface UIInputParam<T = unknown> extends OpenOptions<T> {
  /** File name of the prefab. */
  name: string;
}

export interface ToastData {
  tips: string;
  x?: number;
  y?: number;
  /** Seconds that the text stays. */
  delay?: number;
  scale?: number;
}

export interface TipsData {
  title?: string;
  tips: string;
  okBtnCallback?: (() => void) | null;
  /** Run by the close button, the cancel button and the end of the countdown. */
  closeBtnCallback?: (() => void) | null;
  reloginBtnCallback?: (() => void) | null;
  qwBtnCallback?: (() => void) | null;
  /** Counts down `time` seconds on the cancel button. */
  isshowtime?: boolean;
  time?: number;
  /** Only the ok button, in the middle. */
  hideAllBtn?: boolean;
  /** To agree costs coins, money or a seat: it takes a tap that was meant for it. */
  spends?: boolean;
}

export interface LoadingData {
  type: number;
  /** Longest time that the cover stays, in ms. A value below a second leaves that to the cover. */
  delayTime?: number;
}
