import type {
  DeviceInfo,
  Host,
  HostAudio,
  HostEvent,
  HostFiles,
  HostImage,
  HostMusic,
  HostScreen,
  HostSocket,
  HostSound,
  HostStorage,
  HostTextInput,
  HostTouch,
  HttpAnswer,
  HttpOptions,
  LaunchOptions,
  ModalDialog,
  ShareContent,
  ShareOutcome,
  SocketHandlers,
  TextInputHandlers,
  TextInputOptions,
  TextInputSession,
} from '../Host';
import { HostSignals } from '../HostSignals';
import { fetchPost, isWebAddress } from '../http';
import { pictureSize } from './pictureSize';
import type { MiniGameApi } from '../minigame/MiniGameApi';
import type { HarmonyPort, NativeBridge } from '../NativeBridge';
import { openWebSocket, refusedSocket, type WebSocketType } from '../webSocket';

export interface HeadlessOptions {
  WebSocket?: WebSocketType;
  readFile?(path: string): Promise<Uint8Array>;
}

/** A device without a screen, for Node.js. What the game asks of the device is kept here for tests to look at. */
export class HeadlessHost implements Host {
  readonly kind = 'headless';
  readonly storage = new MemoryStorage();
  readonly audio = new SilentAudio();
  readonly textInput = new ScriptedTextInput();
  readonly files: HostFiles;
  readonly screen: HostScreen;
  native: NativeBridge | null = null;
  harmony: HarmonyPort | null = null;
  miniGame: MiniGameApi | null = null;

  launch: LaunchOptions = { query: {}, scene: 0 };
  enter: LaunchOptions | null = null;
  readonly shared: ShareContent[] = [];
  readonly openedUrls: string[] = [];
  readonly modals: ModalDialog[] = [];
  clipboard = '';
  hasExited = false;
  hadPlayer = false;
  /** What the player answers to a modal dialog. */
  confirmsModals = true;
  readonly touchListeners: ((touch: HostTouch) => void)[] = [];

  private readonly signals = new HostSignals();

  constructor(private readonly options: HeadlessOptions = {}) {
    const readBytes = (path: string) => options.readFile?.(path) ?? Promise.reject(new Error(`${path} can't be read here`));
    this.files = {
      userFolder: '',
      readBytes,
      readText: async path => new TextDecoder().decode(await readBytes(path)),
      list: async () => [],
      remove: async () => {},
    };
    this.screen = {
      canvas: null,
      createCanvas: () => null,
      loadImage: async url => pictureSize(await readBytes(url)) as HostImage,
      loadFont: async () => null,
      size: () => ({ width: 1280, height: 720, pixelRatio: 1 }),
      savePicture: () => Promise.reject(new Error('No pictures without a screen')),
      onTouch: listener => this.touchListeners.push(listener),
      onWheel: () => {},
      onKey: () => {},
    };
  }

  on(event: HostEvent, listener: (options: LaunchOptions) => void): void {
    this.signals.on(event, listener);
  }

  off(event: HostEvent, listener: (options: LaunchOptions) => void): void {
    this.signals.off(event, listener);
  }

  /** Acts as the device would: the app goes to the background, comes back, ... */
  emit(event: HostEvent, options?: LaunchOptions): void {
    if (event === 'show' && options) this.enter = options;
    this.signals.emit(event, options ?? this.enterOptions());
  }

  launchOptions(): LaunchOptions {
    return this.launch;
  }

  enterOptions(): LaunchOptions {
    return this.enter ?? this.launch;
  }

  openSocket(url: string, handlers: SocketHandlers): HostSocket {
    const Type = this.options.WebSocket ?? (globalThis as { WebSocket?: unknown }).WebSocket;
    if (!Type) return refusedSocket(handlers, `${url}: this device has no sockets`);
    return openWebSocket(Type as WebSocketType, url, handlers);
  }

  httpPost(url: string, body: string, options?: HttpOptions): Promise<HttpAnswer> {
    return fetchPost(url, body, options);
  }

  openUrl(url: string): boolean {
    if (!isWebAddress(url)) return false;
    this.openedUrls.push(url);
    return true;
  }

  async share(content: ShareContent): Promise<ShareOutcome> {
    this.shared.push(content);
    return 'shared';
  }

  async showModal(dialog: ModalDialog): Promise<boolean> {
    this.modals.push(dialog);
    return this.confirmsModals;
  }

  async copyText(text: string): Promise<void> {
    this.clipboard = text;
  }

  device(): DeviceInfo {
    const { width, height } = this.screen.size();
    return {
      os: 'other',
      brand: '',
      model: '',
      system: '',
      language: 'zh-CN',
      pixelRatio: 1,
      screenWidth: width,
      screenHeight: height,
      safeArea: { x: 0, y: 0, width, height },
    };
  }

  batteryLevel(): number | null {
    return null;
  }

  exit(): void {
    this.hasExited = true;
  }
}

class MemoryStorage implements HostStorage {
  private readonly values = new Map<string, string>();
  get = (key: string): string | null => this.values.get(key) ?? null;
  set = (key: string, value: string): void => void this.values.set(key, value);
  remove = (key: string): void => void this.values.delete(key);
  clear = (): void => this.values.clear();
  keys = (): string[] => [...this.values.keys()];
}

/** Plays nothing, but every sound that doesn't loop reports its end. */
class SilentAudio implements HostAudio {
  /** Files in the order they were played. */
  readonly played: string[] = [];
  readonly music = new SilentMusic();

  async load(path: string): Promise<HostSound> {
    return {
      duration: 0,
      bytes: 0,
      play: options => {
        this.played.push(path);
        let isStopped = false;
        if (!options.loop) queueMicrotask(() => isStopped || options.onEnd?.());
        return { volume: options.volume, pause() {}, resume() {}, stop: () => (isStopped = true) };
      },
      release() {},
    };
  }
  unlock(): void {}
  suspend(): void {}
  resume(): void {}
}

class SilentMusic implements HostMusic {
  /** What would be heard; empty while nothing is. */
  heard = '';
  private path = '';
  play(path: string): void {
    this.heard = this.path = path;
  }
  pause(): void {
    this.heard = '';
  }
  resume(): void {
    this.heard = this.path;
  }
  stop(): void {
    this.heard = this.path = '';
  }
}

/** A keyboard that a test types on: `host.textInput.type('...')`. */
class ScriptedTextInput implements HostTextInput {
  private current: { value: string; handlers: TextInputHandlers; session: TextInputSession } | null = null;

  open(options: TextInputOptions, handlers: TextInputHandlers): TextInputSession {
    this.current?.session.close();
    const field = {
      value: options.value,
      handlers,
      session: {
        get isOpen() {
          return isOpen;
        },
        setValue: (value: string) => void (field.value = value),
        move: () => {},
        close: () => {
          if (!isOpen) return;
          isOpen = false;
          this.current = null;
          handlers.onEnd(field.value);
        },
      },
    };
    let isOpen = true;
    this.current = field;
    return field.session;
  }

  type(value: string): void {
    if (!this.current) throw new Error('No text field is open');
    this.current.value = value;
    this.current.handlers.onChange(value);
  }
}
