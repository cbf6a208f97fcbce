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

/** The windows that the framework itself opens. Each id is bound to a prefab by the UI system. */
export const ZORV_COMMON_UI = {
  UI_LoginScene: 'UI_LoginScene',
  UI_HallScene: 'UI_HallScene',
  UI_ToastView: 'UI_ToastView',
  UI_Loading: 'UI_Loading',
  UI_Tips: 'UI_Tips',
  UI_ConnetWait: 'UI_ConnetWait',
  UI_ConnectFail: 'UI_ConnectFail',
  UI_BlockEvent: 'UI_BlockEvent',
  UI_MatchBegin: 'UI_MatchBegin',
  UI_LandResult: 'UI_LandResult',
  UI_PromoteResultWait: 'UI_PromoteResultWait',
  UI_TournamentResult: 'UI_TournamentResult',
  UI_SwitchMatch: 'UI_SwitchMatch',
  UI_AddHp: 'UI_AddHp',
} as const;

export type CommonUIId = (typeof ZORV_COMMON_UI)[keyof typeof ZORV_COMMON_UI];

/** View keys with their prefabs. */
export const EnumPrefab = { CommonRoundResultView: 'CommonRoundResultView.prefab' } as const;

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
}

export interface LoadingData {
  type: number;
  /** Longest time that the cover stays, in ms. A value below a second leaves that to the cover. */
  delayTime?: number;
}
