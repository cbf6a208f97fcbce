import type {
  DeviceInfo,
  Host,
  HostEvent,
  HostSocket,
  HttpAnswer,
  HttpOptions,
  LaunchOptions,
  ModalDialog,
  Rect,
  ShareContent,
  ShareOutcome,
  SocketHandlers,
} from '../Host';
import { HostSignals } from '../HostSignals';
import { HTTP_TIMEOUT, isWebAddress } from '../http';
import type { MiniGameApi, PlatformLaunch, PlatformSystemInfo } from './MiniGameApi';
import { MiniGameAudio } from './MiniGameAudio';
import { MiniGameScreen } from './MiniGameScreen';
import { MiniGameTextInput } from './MiniGameTextInput';
import { platformFiles } from './platformFiles';
import { openPlatformSocket } from './platformSocket';
import { platformTexts } from './platformTexts';

const readLaunch = (options: PlatformLaunch | undefined): LaunchOptions => ({
  query: { ...options?.query },
  scene: options?.scene ?? 0,
  ...(options?.referrerInfo?.appId && {
    referrer: { appId: options.referrerInfo.appId, extraData: options.referrerInfo.extraData },
  }),
});

const SYSTEMS: Record<string, DeviceInfo['os']> = {
  android: 'android',
  ios: 'ios',
  ohos: 'harmony',
  windows: 'windows',
  mac: 'mac',
  devtools: 'devtools',
};

/** Many phones tell the area as it is when they stand upright, also while the game lies on its side. */
function readSafeArea({ safeArea }: PlatformSystemInfo, width: number, height: number): Rect {
  if (!safeArea) return { x: 0, y: 0, width, height };
  const { left, top } = safeArea;
  const isUpright = safeArea.height > safeArea.width;
  if (!isUpright || width <= height) return { x: left, y: top, width: safeArea.width, height: safeArea.height };
  // the notch may lie on either side
  const side = Math.max(0, top, width - top - safeArea.height);
  return { x: side, y: 0, width: width - 2 * side, height };
}

/** When the screen is looked at after a start, a return or news of another size, in ms. */
const TURNING = [0, 100, 500, 2000];

/** A mini-game inside another app: no page, everything through that app's own object. */
export class MiniGameHost implements Host {
  readonly kind = 'minigame';
  readonly native = null;
  readonly harmony = null;
  hadPlayer = false;
  readonly storage;
  readonly files;
  readonly audio;
  readonly screen: MiniGameScreen;
  readonly textInput;
  private readonly signals = new HostSignals();
  private battery: number | null = null;
  /** The device as the game has been laid out for it. */
  private seen: string;

  constructor(readonly miniGame: MiniGameApi) {
    this.storage = platformTexts(miniGame);
    this.files = platformFiles(miniGame);
    this.audio = new MiniGameAudio(miniGame);
    this.screen = new MiniGameScreen(miniGame);
    this.textInput = new MiniGameTextInput(miniGame);
    miniGame.onShow(options => {
      this.signals.emit('show', readLaunch(options));
      this.followTurning();
    });
    this.seen = JSON.stringify(this.device());
    this.followTurning();
    miniGame.onHide(() => this.signals.emit('hide'));
    miniGame.onWindowResize?.(() => this.followTurning());
    miniGame.onMemoryWarning?.(() => this.signals.emit('memory-warning'));
    miniGame.onNetworkStatusChange?.(({ isConnected }) => isConnected && this.signals.emit('online'));
    // the answer comes later
    this.batteryLevel();
  }

  on(event: HostEvent, listener: (options: LaunchOptions) => void): void {
    this.signals.on(event, listener);
  }

  off(event: HostEvent, listener: (options: LaunchOptions) => void): void {
    this.signals.off(event, listener);
  }

  launchOptions(): LaunchOptions {
    return readLaunch(this.miniGame.getLaunchOptionsSync());
  }

  enterOptions(): LaunchOptions {
    return readLaunch(this.miniGame.getEnterOptionsSync?.() ?? this.miniGame.getLaunchOptionsSync());
  }

  openSocket(url: string, handlers: SocketHandlers): HostSocket {
    return openPlatformSocket(this.miniGame, url, handlers);
  }

  httpPost(url: string, body: string, { headers, timeout = HTTP_TIMEOUT }: HttpOptions = {}): Promise<HttpAnswer> {
    return new Promise((done, failed) => {
      this.miniGame.request({
        url,
        method: 'POST',
        data: body,
        header: { 'Content-Type': 'application/json', ...headers },
        timeout,
        dataType: 'text',
        success: ({ statusCode, data }) => done({ status: statusCode, text: typeof data === 'string' ? data : JSON.stringify(data) }),
        fail: ({ errMsg }) => failed(new Error(errMsg ?? `${url} did not answer`)),
      });
    });
  }

  /** A mini-game may only ask its app to open a page, and not every app does. */
  openUrl(url: string): boolean {
    if (!isWebAddress(url) || !this.miniGame.openPage) return false;
    this.miniGame.openPage({ openlink: url });
    return true;
  }

  async share(content: ShareContent): Promise<ShareOutcome> {
    if (!this.miniGame.shareAppMessage) return 'failed';
    this.miniGame.shareAppMessage(content);
    return 'unknown';
  }

  showModal(dialog: ModalDialog): Promise<boolean> {
    return new Promise(done => {
      this.miniGame.showModal({ ...dialog, success: ({ confirm }) => done(confirm), fail: () => done(false) });
    });
  }

  copyText(text: string): Promise<void> {
    return new Promise((done, failed) => {
      const { miniGame } = this;
      if (!miniGame.setClipboardData) return failed(new Error('This app has no clipboard'));
      miniGame.setClipboardData({ data: text, success: () => done(), fail: ({ errMsg }) => failed(new Error(errMsg)) });
    });
  }

  device(): DeviceInfo {
    const info = this.miniGame.getSystemInfoSync();
    const { width, height, pixelRatio } = this.screen.size();
    return {
      os: SYSTEMS[info.platform?.toLowerCase() ?? ''] ?? 'other',
      brand: info.brand ?? '',
      model: info.model ?? '',
      system: info.system ?? '',
      language: info.language ?? 'zh_CN',
      pixelRatio,
      screenWidth: width,
      screenHeight: height,
      safeArea: readSafeArea(info, width, height),
    };
  }

  /** As it was when last asked for: the platform's direct answer is always 100 on iPhones. */
  batteryLevel(): number | null {
    this.miniGame.getBatteryInfo?.({ success: ({ level }) => (this.battery = level / 100) });
    return this.battery;
  }

  exit(): void {
    this.miniGame.exitMiniProgram?.();
  }

  /** A phone that is still being laid on its side tells the upright screen's size, and doesn't always report the change. */
  private followTurning(): void {
    for (const pause of TURNING) setTimeout(() => this.lookAtScreen(), pause);
  }

  private lookAtScreen(): void {
    const seen = JSON.stringify(this.device());
    if (seen === this.seen) return;
    this.seen = seen;
    this.signals.emit('resize');
  }
}
