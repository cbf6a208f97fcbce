import type { Rect } from '../Host';

/** The calls of the mini-game platform that the game makes. All of them may be missing on an old platform unless noted. */
export interface MiniGameApi extends MiniGameCore, MiniGameAccount, MiniGameSocial {}

export interface PlatformError {
  errMsg?: string;
  errCode?: number;
}

/** The platform answers through one of these; it never throws for a refusal. */
export interface Callbacks<T = Record<string, unknown>> {
  success?(result: T): void;
  fail?(error: PlatformError): void;
  complete?(result: T | PlatformError): void;
}

export interface PlatformLaunch {
  query?: Record<string, string>;
  scene?: number;
  referrerInfo?: { appId?: string; extraData?: Record<string, unknown> };
}

export interface PlatformSystemInfo {
  brand?: string;
  model?: string;
  system?: string;
  platform?: string;
  language?: string;
  version?: string;
  SDKVersion?: string;
  pixelRatio?: number;
  screenWidth?: number;
  screenHeight?: number;
  windowWidth?: number;
  windowHeight?: number;
  safeArea?: { left: number; top: number; width: number; height: number };
}

export interface PlatformTouchEvent {
  changedTouches: ArrayLike<{ identifier: number; clientX: number; clientY: number }>;
}

export interface PlatformCanvas extends OffscreenCanvas {
  toTempFilePath?(options: Record<string, unknown> & Callbacks<{ tempFilePath: string }>): void;
}

export interface PlatformImage {
  src: string;
  width: number;
  height: number;
  onload: (() => void) | null;
  onerror: ((error: unknown) => void) | null;
}

export interface PlatformSocket {
  send(options: { data: ArrayBuffer } & Callbacks): void;
  close(options: { code?: number; reason?: string } & Callbacks): void;
  onOpen(listener: () => void): void;
  onMessage(listener: (message: { data: ArrayBuffer | string }) => void): void;
  onClose(listener: (close: { code?: number; reason?: string }) => void): void;
  onError(listener: (error: PlatformError) => void): void;
}

export interface PlatformAudio {
  src: string;
  volume: number;
  loop: boolean;
  readonly duration: number;
  readonly currentTime: number;
  play(): void;
  pause(): void;
  stop(): void;
  destroy(): void;
  onEnded(listener: () => void): void;
  onError(listener: (error: PlatformError) => void): void;
}

export interface PlatformFiles {
  readFile(options: { filePath: string; encoding?: string } & Callbacks<{ data: ArrayBuffer | string }>): void;
  readdir(options: { dirPath: string } & Callbacks<{ files: string[] }>): void;
  rmdir(options: { dirPath: string; recursive: boolean } & Callbacks): void;
  unlink(options: { filePath: string } & Callbacks): void;
}

export interface KeyboardResult {
  value: string;
}

/** What the game can't run without: every platform has these. */
export interface MiniGameCore {
  createCanvas(): PlatformCanvas;
  createImage(): PlatformImage;
  getSystemInfoSync(): PlatformSystemInfo;
  getLaunchOptionsSync(): PlatformLaunch;
  getEnterOptionsSync?(): PlatformLaunch;
  onShow(listener: (options: PlatformLaunch) => void): void;
  onHide(listener: () => void): void;
  onWindowResize?(listener: () => void): void;
  onMemoryWarning?(listener: (warning: { level?: number }) => void): void;
  onNetworkStatusChange?(listener: (status: { isConnected: boolean }) => void): void;
  triggerGC?(): void;

  onTouchStart(listener: (event: PlatformTouchEvent) => void): void;
  onTouchMove(listener: (event: PlatformTouchEvent) => void): void;
  onTouchEnd(listener: (event: PlatformTouchEvent) => void): void;
  onTouchCancel(listener: (event: PlatformTouchEvent) => void): void;

  getStorageSync(key: string): unknown;
  setStorageSync(key: string, value: unknown): void;
  removeStorageSync(key: string): void;
  clearStorageSync(): void;
  getStorageInfoSync(): { keys: string[] };
  clearStorage?(options?: Callbacks): void;

  connectSocket(options: { url: string } & Callbacks): PlatformSocket;
  request(
    options: {
      url: string;
      method?: string;
      data?: string | ArrayBuffer;
      header?: Record<string, string>;
      timeout?: number;
      dataType?: string;
      responseType?: string;
    } & Callbacks<{ statusCode: number; data: unknown }>,
  ): void;
  createInnerAudioContext(): PlatformAudio;
  onAudioInterruptionEnd?(listener: () => void): void;
  getFileSystemManager(): PlatformFiles;
  loadFont?(path: string): string | null;
  readonly env?: { USER_DATA_PATH: string };

  showKeyboard(
    options: { defaultValue: string; maxLength: number; multiple: boolean; confirmHold: boolean; confirmType: string } & Callbacks,
  ): void;
  updateKeyboard?(options: { value: string } & Callbacks): void;
  hideKeyboard(options?: Callbacks): void;
  onKeyboardInput(listener: (result: KeyboardResult) => void): void;
  onKeyboardConfirm(listener: (result: KeyboardResult) => void): void;
  onKeyboardComplete(listener: (result: KeyboardResult) => void): void;
  offKeyboardInput(listener: (result: KeyboardResult) => void): void;
  offKeyboardConfirm(listener: (result: KeyboardResult) => void): void;
  offKeyboardComplete(listener: (result: KeyboardResult) => void): void;

  showModal(
    options: {
      title?: string;
      content: string;
      showCancel?: boolean;
      confirmText?: string;
      cancelText?: string;
    } & Callbacks<{ confirm: boolean; cancel?: boolean }>,
  ): void;
  showToast?(options: { title: string; icon?: string; duration?: number } & Callbacks): void;
  showLoading?(options: { title: string; mask?: boolean } & Callbacks): void;
  hideLoading?(options?: Callbacks): void;
  setClipboardData?(options: { data: string } & Callbacks): void;
  getBatteryInfo?(options: Callbacks<{ level: number }>): void;
  setKeepScreenOn?(options: { keepScreenOn: boolean } & Callbacks): void;
  getMenuButtonBoundingClientRect?(): Rect & { left: number; top: number; right: number; bottom: number };
  loadSubpackage?(options: { name: string } & Callbacks): void;
  exitMiniProgram?(options?: Callbacks): void;
}

export interface PlatformUserInfo {
  nickName: string;
  avatarUrl: string;
}

export interface UserInfoButton {
  onTap(listener: (result: { userInfo?: PlatformUserInfo; errMsg?: string }) => void): void;
  show(): void;
  hide(): void;
  destroy(): void;
}

/** The player's account, what he allowed, and payment. */
export interface MiniGameAccount {
  login?(options: Callbacks<{ code: string }>): void;
  getAccountInfoSync?(): { miniProgram: { appId: string; envVersion?: string; version?: string } };
  getPrivacySetting?(options: Callbacks<{ needAuthorization: boolean }>): void;
  requirePrivacyAuthorize?(options: Callbacks): void;
  getSetting?(options: Callbacks<{ authSetting: Record<string, boolean | undefined> }>): void;
  /** Asks the player, unless he has answered before. */
  authorize?(options: { scope: string } & Callbacks): void;
  /** The platform's page on which the player allows and forbids. */
  openSetting?(options: Callbacks<{ authSetting: Record<string, boolean | undefined> }>): void;
  saveImageToPhotosAlbum?(options: { filePath: string } & Callbacks): void;
  /** Answers "accept" or "reject" for each of the messages. */
  requestSubscribeMessage?(options: { tmplIds: readonly string[] } & Callbacks<Record<string, string>>): void;
  getUserInfo?(options: Callbacks<{ userInfo: PlatformUserInfo }> & { lang?: string }): void;
  createUserInfoButton?(options: { type: string; text: string; style: Record<string, string | number> }): UserInfoButton;
  requestMidasPaymentGameItem?(options: { signData: unknown; paySig: string; signature: string } & Callbacks): void;
}

export interface ShareCard {
  title?: string;
  imageUrl?: string;
  imageUrlId?: string;
  query?: string;
}

export interface RewardedVideo {
  load(): Promise<void>;
  show(): Promise<void>;
  destroy?(): void;
  onLoad(listener: () => void): void;
  onError(listener: (error: PlatformError) => void): void;
  onClose(listener: (result?: { isEnded?: boolean }) => void): void;
}

/** Sharing, ads, customer service and the ways to other pages. */
export interface MiniGameSocial {
  showShareMenu?(options: Record<string, unknown> & Callbacks): void;
  updateShareMenu?(options: Record<string, unknown> & Callbacks): void;
  shareAppMessage?(card: ShareCard): void;
  onShareAppMessage?(provider: () => ShareCard): void;
  onShareTimeline?(provider: () => ShareCard): void;
  onShareMessageToFriend?(listener: (result: { success: boolean; errMsg?: string }) => void): void;
  createRewardedVideoAd?(options: { adUnitId: string; multiton?: boolean }): RewardedVideo;
  openCustomerServiceConversation?(options: Record<string, unknown> & Callbacks): void;
  navigateToMiniProgram?(options: { appId: string; path?: string } & Callbacks): void;
  openPage?(options: Record<string, unknown> & Callbacks): void;
}
