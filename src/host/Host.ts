import type { HarmonyPort, NativeBridge } from './NativeBridge';
import type { MiniGameApi } from './minigame/MiniGameApi';

/** What the device offers the game. One implementation per kind of device; the rest of the program knows only this. */
export interface Host {
  readonly kind: 'browser' | 'minigame' | 'native' | 'headless';
  readonly storage: HostStorage;
  readonly files: HostFiles;
  readonly textInput: HostTextInput;
  readonly audio: HostAudio;
  readonly screen: HostScreen;
  /** Calls into the native app's own classes; null outside a native app. */
  readonly native: NativeBridge | null;
  /** Message port of the HarmonyOS app; null elsewhere. */
  readonly harmony: HarmonyPort | null;
  /** The mini-game platform's own calls (login, payment, ads, ...); null elsewhere. */
  readonly miniGame: MiniGameApi | null;

  /** "show" carries the options the app was opened with this time. */
  on(event: 'show', listener: (options: LaunchOptions) => void): void;
  /** "online": the device has a network again. */
  on(event: 'hide' | 'resize' | 'memory-warning' | 'online', listener: () => void): void;
  off(event: HostEvent, listener: (options: LaunchOptions) => void): void;

  /** In this tab of a browser somebody was playing when its page was left: who loads it again is he. Elsewhere it ends with the program. */
  hadPlayer: boolean;

  /** How the app was started, and how it was last brought to the front. */
  launchOptions(): LaunchOptions;
  enterOptions(): LaunchOptions;

  openSocket(url: string, handlers: SocketHandlers): HostSocket;
  /** Resolves for every answer, whatever its status; rejects when none came in time. */
  httpPost(url: string, body: string, options?: HttpOptions): Promise<HttpAnswer>;
  /** Opens a web page outside the game. False when the device refused. Only http and https. */
  openUrl(url: string): boolean;
  share(content: ShareContent): Promise<ShareOutcome>;
  /** The platform's own dialog; resolves true for its confirm button. */
  showModal(dialog: ModalDialog): Promise<boolean>;
  copyText(text: string): Promise<void>;

  device(): DeviceInfo;
  /** 0 to 1; null where unknown. */
  batteryLevel(): number | null;
  exit(): void;
}

export type HostEvent = 'show' | 'hide' | 'resize' | 'memory-warning' | 'online';

/** Texts under plain keys. A missing key gives null; nothing here throws. */
export interface HostStorage {
  get(key: string): string | null;
  set(key: string, value: string): void;
  remove(key: string): void;
  clear(): void;
  keys(): string[];
}

export interface LaunchOptions {
  query: Record<string, string>;
  /** The platform's number for the way in (a shared card, a search, ...); 0 where there is none. */
  scene: number;
  /** The player had the game open already: he loaded its page again or went back to it. */
  isReturn?: boolean;
  referrer?: { appId: string; extraData?: Record<string, unknown> };
}

export interface SocketHandlers {
  onOpen(): void;
  onMessage(data: Uint8Array): void;
  /** A close always comes last and exactly once, after an error too. */
  onClose(code: number, reason: string): void;
  onError(message: string): void;
}

export interface HostSocket {
  readonly state: 'connecting' | 'open' | 'closing' | 'closed';
  /** False when the socket isn't open. */
  send(data: Uint8Array): boolean;
  close(code?: number, reason?: string): void;
}

export interface HttpOptions {
  headers?: Record<string, string>;
  /** Milliseconds; 5000 unless set. */
  timeout?: number;
}

export interface HttpAnswer {
  status: number;
  text: string;
}

/** Files of the app itself (read) and a folder of its own (write). */
export interface HostFiles {
  /** A file that the app ships or that lies at an address. Rejects with the file's name in the message. */
  readBytes(path: string): Promise<Uint8Array>;
  readText(path: string): Promise<string>;
  /** Names inside a folder of the user's data; empty when there is no such folder. */
  list(folder: string): Promise<string[]>;
  /** Removes a file, or a folder with all it holds; a missing one is no error. */
  remove(path: string): Promise<void>;
  /** Path of the folder that the app may write to; empty where there is none. */
  readonly userFolder: string;
}

/** "copied": the link is in the clipboard. "unknown": the platform doesn't tell. */
export type ShareOutcome = 'shared' | 'copied' | 'cancelled' | 'failed' | 'unknown';

export interface ShareContent {
  title: string;
  imageUrl?: string;
  imageUrlId?: string;
  query?: string;
}

export interface ModalDialog {
  title: string;
  content: string;
  confirmText?: string;
  cancelText?: string;
  /** True unless set false. */
  showCancel?: boolean;
}

export interface DeviceInfo {
  os: 'android' | 'ios' | 'harmony' | 'windows' | 'mac' | 'linux' | 'devtools' | 'other';
  brand: string;
  model: string;
  /** Operating system with version, as the device tells it. */
  system: string;
  language: string;
  pixelRatio: number;
  /** In the device's own points, as are the sizes below. */
  screenWidth: number;
  screenHeight: number;
  /** The part of the screen free of notches and rounded corners. */
  safeArea: Rect;
}

export interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The platform's text field, laid over the canvas or as its keyboard. */
export interface HostTextInput {
  /** Opens the field; a field that is still open is closed first and reports its end. */
  open(options: TextInputOptions, handlers: TextInputHandlers): TextInputSession;
}

export interface TextInputOptions {
  value: string;
  maxLength: number;
  type: 'text' | 'password' | 'number';
  multiline?: boolean;
  placeholder?: string;
  /** Where the field lies on the screen, in points from the top left corner. */
  rect: Rect;
  /** In points. */
  fontSize: number;
  color: string;
  align?: 'left' | 'center' | 'right';
}

export interface TextInputHandlers {
  /** Not called while a word is still being composed. */
  onChange(value: string): void;
  /** The return or "done" key. */
  onReturn?(value: string): void;
  /** The tab key of a keyboard. */
  onTab?(): void;
  /** Exactly once, however the field was closed. */
  onEnd(value: string): void;
}

export interface TextInputSession {
  readonly isOpen: boolean;
  setValue(value: string): void;
  /** The screen has another size: the field's new place, and the text's size in points. */
  move(rect: Rect, fontSize: number): void;
  close(): void;
}

export interface HostAudio {
  /** Decodes or opens a sound so that `play` can start it at once. */
  load(path: string): Promise<HostSound>;
  /** Phones stay silent until the first touch; later calls do nothing. */
  unlock(): void;
  /** Stops all output while the app is in the background. */
  suspend(): void;
  resume(): void;
  readonly music: HostMusic;
}

/** Background music: one long piece at a time, read while it plays. */
export interface HostMusic {
  /** Plays a piece over and over from its beginning; the one before fades out. */
  play(path: string, volume: number): void;
  pause(): void;
  resume(): void;
  stop(): void;
}

export interface HostSound {
  readonly duration: number;
  /** Memory that it takes up; 0 where the device plays from the file. */
  readonly bytes: number;
  play(options: { volume: number; loop: boolean; onEnd?: () => void }): HostVoice;
  release(): void;
}

/** One sounding instance of a sound. */
export interface HostVoice {
  volume: number;
  pause(): void;
  resume(): void;
  stop(): void;
}

/** Something the renderer can draw into, or take a picture from. */
export interface HostScreen {
  /** Canvas that the player sees; null without a screen. */
  readonly canvas: HTMLCanvasElement | OffscreenCanvas | null;
  /** The version of WebGL to draw with; the newest that the device has unless set. */
  readonly webGL?: 1;
  createCanvas(width: number, height: number): HTMLCanvasElement | OffscreenCanvas | null;
  /** `isPremultiplied`: the file's colours are already multiplied with their opacity and must stay as they are. */
  loadImage(url: string, isPremultiplied?: boolean): Promise<HostImage>;
  /** Makes a font file usable. Resolves to the name it goes by, which some devices take from the file; null when it can't be had. */
  loadFont(family: string, url: string): Promise<string | null>;
  /** Size of the canvas in points. */
  size(): { width: number; height: number; pixelRatio: number };
  /** Saves the given part of a canvas as a picture file or data address, for sharing. */
  savePicture(canvas: HTMLCanvasElement | OffscreenCanvas, options: PictureOptions): Promise<string>;
  onTouch(listener: (touch: HostTouch) => void): void;
  /** The wheel of a mouse or a swipe on a touchpad, along the way it goes most; where there is none, never called. */
  onWheel(listener: (x: number, y: number, delta: number) => void): void;
  /** Keys of a keyboard while no text field is open: "7", "Backspace". Where there is none, never called. */
  onKey(listener: (key: string) => void): void;
}

export type HostImage = ImageBitmap | HTMLImageElement | HTMLCanvasElement | OffscreenCanvas;

export interface PictureOptions {
  rect: Rect;
  width: number;
  height: number;
  type?: 'png' | 'jpg';
}

/** In points from the canvas's top left corner. */
export interface HostTouch {
  phase: 'start' | 'move' | 'end' | 'cancel';
  id: number;
  x: number;
  y: number;
  /** How many ms ago it happened, where the device tells: a busy page hears of it later. */
  late?: number;
}
