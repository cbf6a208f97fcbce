import { director, node, type TouchEvent } from '../engine';
import { openWindow } from '../framework/helpers/openWindow';
import { sdkconst } from '../framework/sdkconst';
import { dateFormat } from '../framework/timer/timeTexts';
import { StorageUtil } from '../framework/utils/StorageUtil';
import { host } from '../host';

export const DebugEvent = { DEBUG_LOG: 'debug_log' } as const;

declare module '../framework/event/payloads' {
  interface EventPayloads {
    /** the log has a new line */
    [DebugEvent.DEBUG_LOG]: void;
  }
}

const PANEL = 'DebugView.prefab';
const LAST_TAB = 'debug_view_game_tab_id';
const MAX_LINES = 100;
/** Taps that open the panel, and the longest pause between two of them in ms. */
const TAPS = 6;
const PAUSE = 200;

/** The way into the developers' panel, and what outlives it: its log and its last tab. */
export class DebugMgr {
  private readonly lines: string[] = [];
  private lastTab = '';
  private lastTap = 0;
  private taps = 0;

  /** A browser has an invisible place in the lower left corner of every scene. Taps on it reach what lies beneath, too. */
  init(): void {
    if (host.kind !== 'browser') return;
    const launcher = node('DebugLauncherBtn', { size: [72, 72], opacity: 0 });
    launcher.on('touch-start', (touch: TouchEvent) => touch.passThrough());
    launcher.on('touch-end', () => this.clickToOpen());
    const place = () => launcher.setPosition(44 - director.canvas.width / 2, 44 - director.canvas.height / 2);
    place();
    host.on('resize', place);
    director.canvas.addChild(launcher, 9999);
  }

  /** One of the quick taps that open the panel. */
  clickToOpen(): void {
    const now = Date.now();
    if (now - this.lastTap > PAUSE) this.taps = 0;
    this.lastTap = now;
    if (++this.taps < TAPS) return;
    this.taps = 0;
    openWindow(PANEL);
  }

  hideDebugView(): void {
    sdkconst.uiManager.hideByName(PANEL);
  }

  getLastGameTabId(): string {
    return (this.lastTab ||= StorageUtil.getLocalData(LAST_TAB, ''));
  }

  setLastGameTabId(id: string): void {
    if (!id) return;
    this.lastTab = id;
    StorageUtil.setLocalData(LAST_TAB, id);
  }

  /** Oldest first. */
  get logs(): readonly string[] {
    return this.lines;
  }

  addLog(text: string): void {
    this.lines.push(`${dateFormat('HH:MM:SS', new Date())} ${text}`);
    if (this.lines.length > MAX_LINES) this.lines.shift();
    sdkconst.msgCenter.notify(DebugEvent.DEBUG_LOG);
  }
}

export const debugMgr = new DebugMgr();
