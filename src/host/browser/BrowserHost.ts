import { attempt } from '../attempt';
import type {
  Host,
  HostEvent,
  HostSocket,
  HttpAnswer,
  HttpOptions,
  LaunchOptions,
  DeviceInfo,
  ModalDialog,
  ShareContent,
  ShareOutcome,
  SocketHandlers,
} from '../Host';
import { HostSignals } from '../HostSignals';
import { fetchPost, isWebAddress, parseQuery } from '../http';
import type { HarmonyPort, NativeBridge } from '../NativeBridge';
import { openWebSocket, type WebSocketType } from '../webSocket';
import { BrowserScreen } from './BrowserScreen';
import { BrowserTextInput } from './BrowserTextInput';
import { localFiles, localTexts } from './storage';
import { copySelected } from './copySelected';
import { readDevice, watchSafeArea } from './device';
import { showDialog } from './dialog';
import { keepScreenOn } from './keepScreenOn';
import { WebAudio } from './WebAudio';

interface BatteryManager {
  level: number;
  addEventListener(event: 'levelchange', listener: () => void): void;
}

/** Whoever comes back to the page has followed no new link; that of the page counts once, at the start. */
const BACK: LaunchOptions = { query: {}, scene: 0 };

/** Key in the tab's own storage. */
const HAD_PLAYER = 'had_player';

/** The page was loaded again, or its tab was opened again. */
function isReturn(): boolean {
  const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  if (visit?.type === 'reload' || visit?.type === 'back_forward') return true;
  // After a reload without a line Chromium shows a page of its own, and takes the game that follows for a new visit.
  const activation = window.navigation?.activation;
  return activation?.navigationType === 'replace' && !!activation.from && activation.from.key !== activation.entry.key;
}

/** A web page: in a browser, or inside a native app that hands over its bridge. */
export class BrowserHost implements Host {
  readonly kind: 'browser' | 'native' = 'browser';
  readonly storage = localTexts();
  readonly files = localFiles();
  readonly audio = new WebAudio();
  readonly screen: BrowserScreen;
  readonly textInput: BrowserTextInput;
  readonly native: NativeBridge | null = null;
  readonly harmony: HarmonyPort | null = null;
  readonly miniGame = null;

  private readonly signals = new HostSignals();
  /** The canvas's size when it was last told. */
  private size = '';
  private battery: BatteryManager | null = null;

  constructor(canvas: HTMLCanvasElement) {
    this.screen = new BrowserScreen(canvas);
    this.textInput = new BrowserTextInput();
    document.addEventListener('visibilitychange', () => this.signals.emit(document.hidden ? 'hide' : 'show', BACK));
    window.addEventListener('resize', () => this.tellSize());
    watchSafeArea(() => this.tellSize());
    // iPhones tell a page inside another app of its new size before it has it
    new ResizeObserver(() => this.size === this.readSize() || this.tellSize()).observe(canvas);
    this.watchPixelRatio();
    keepScreenOn();
    window.addEventListener('online', () => this.signals.emit('online'));
    const { getBattery } = navigator as Navigator & { getBattery?(): Promise<BatteryManager> };
    getBattery?.call(navigator).then(
      battery => (this.battery = battery),
      () => {},
    );
  }

  on(event: HostEvent, listener: (options: LaunchOptions) => void): void {
    this.signals.on(event, listener);
  }

  off(event: HostEvent, listener: (options: LaunchOptions) => void): void {
    this.signals.off(event, listener);
  }

  /** A tab that a phone has closed meanwhile may have lost what it had stored. */
  get hadPlayer(): boolean {
    const stored = attempt(() => sessionStorage.getItem(HAD_PLAYER), null);
    return stored ? stored === 'true' : isReturn();
  }

  set hadPlayer(isSo: boolean) {
    attempt(() => sessionStorage.setItem(HAD_PLAYER, String(isSo)), undefined);
  }

  launchOptions(): LaunchOptions {
    return { query: parseQuery(location.search), scene: 0, isReturn: isReturn() };
  }

  enterOptions(): LaunchOptions {
    return this.launchOptions();
  }

  /** A path alone stands for the server that the page came from. */
  openSocket(url: string, handlers: SocketHandlers): HostSocket {
    const address = new URL(url, location.href);
    address.protocol = address.protocol.replace('http', 'ws');
    return openWebSocket(WebSocket as unknown as WebSocketType, address.href, handlers);
  }

  httpPost(url: string, body: string, options?: HttpOptions): Promise<HttpAnswer> {
    return fetchPost(url, body, options);
  }

  openUrl(url: string): boolean {
    if (!isWebAddress(url)) return false;
    window.open(url, '_blank', 'noopener');
    return true;
  }

  /**
   * The browser's own share sheet; without one the link is copied. The words go with it, since a bare link says nothing to a friend and
   * most apps take no title. On iPhones some would take them in place of the link.
   */
  async share({ title, query }: ShareContent): Promise<ShareOutcome> {
    const url = location.origin + location.pathname + (query ? `?${query}` : '');
    try {
      if (!('share' in navigator)) {
        // ahead of the words it also opens from an address bar
        await this.copyText(`${url} ${title}`.trim());
        return 'copied';
      }
      await navigator.share({ title, url, ...(this.device().os === 'android' && { text: title }) });
      return 'shared';
    } catch (error) {
      console.warn('Sharing failed:', error);
      return (error as Error).name === 'AbortError' ? 'cancelled' : 'failed';
    }
  }

  showModal(dialog: ModalDialog): Promise<boolean> {
    return showDialog(dialog);
  }

  /** Web views of Android apps never give leave for the clipboard, and pages without a certificate have none: it comes second. */
  async copyText(text: string): Promise<void> {
    if (!copySelected(text)) await navigator.clipboard.writeText(text);
  }

  device(): DeviceInfo {
    return readDevice(this.screen.size());
  }

  batteryLevel(): number | null {
    return this.battery?.level ?? null;
  }

  exit(): void {
    window.close();
  }

  private readSize(): string {
    const { width, height } = this.screen.size();
    return `${width} ${height}`;
  }

  private tellSize(): void {
    this.size = this.readSize();
    this.signals.emit('resize');
  }

  /** A window on its way to another monitor may keep its size while its pixels change theirs. */
  private watchPixelRatio(): void {
    const asNow = matchMedia(`(resolution: ${devicePixelRatio}dppx)`);
    const changed = () => {
      this.tellSize();
      this.watchPixelRatio();
    };
    asNow.addEventListener('change', changed, { once: true });
  }
}
