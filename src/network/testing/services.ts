import { vi } from 'vitest';
import { MsgCenter } from '../../framework/event/MsgCenter';
import { sdkconst, type Services } from '../../framework/sdkconst';
import { BaseUISystem } from '../../framework/ui/BaseUISystem';
import { Timer } from '../../framework/timer/Timer';

const FRAME = 50;

/** Lets time pass on the fake clock, frame by frame. */
export function passTime(ms: number): void {
  for (let left = ms; left > 0; left -= FRAME) {
    vi.advanceTimersByTime(Math.min(FRAME, left));
    sdkconst.timer.tick();
  }
}

/** The services around the connection, as far as it uses them. */
export class Surroundings {
  scene = { name: 'hallScene.prefab', isGameScene: false };
  readonly openViews = new Map<string, unknown>();
  readonly opened: string[] = [];
  readonly holds = { pauseMsg: vi.fn(), resumeMsg: vi.fn(), has: vi.fn(() => false) };
  readonly exitToHallFromGame = vi.fn();
  readonly reqEnterMatch = vi.fn();
  readonly table = { isReplay: false, gameData: {}, exitToHallFromGame: this.exitToHallFromGame };
  channelID = 0;
  storedToken = '';
  readonly account = {
    getLoginToken: () => this.storedToken,
    clearLoginToken: vi.fn(),
    TokenLoginReq: vi.fn(),
    isLoginRefusal: vi.fn(() => true),
  };
  readonly login = {
    hasPlayer: true,
    login: vi.fn(),
    shouldAutoLogin: vi.fn(() => true),
    isWaitingServerAck: vi.fn(() => false),
    onConnectionLost: vi.fn(),
    onServerLoginSuccess: vi.fn(),
  };

  /** Puts itself and a fresh bus and timer service into the locator. */
  constructor() {
    const open = (name: string, data: unknown) => {
      this.opened.push(name);
      this.openViews.set(name, data);
    };
    const services = {
      msgCenter: new MsgCenter(),
      timer: new Timer(),
      uiManager: {
        showInRootAsync: ({ name, data }: { name: string; data: unknown }) => open(name, data),
        hasInView: (name: string) => this.openViews.has(name),
        getNodeByName: (name: string) => (this.openViews.has(name) ? {} : null),
        closeWaitListView: () => {},
        hideByName: (name: string) => this.openViews.delete(name),
      },
      uiSystem: new BaseUISystem(),
      sceneManager: { getCurSceneData: () => ({ getName: () => this.scene.name, isGameScene: this.scene.isGameScene }) },
      sdkMgr: { channel: { getChannelID: () => this.channelID, getLogin: () => this.login } },
      accountSystem: this.account,
      errorSystem: { settle: () => {}, tellSender: () => false },
      msgQueue: this.holds,
      gameSystem: { reqEnterMatch: this.reqEnterMatch },
      gameSystemMgr: { tableOwner: this.table },
      userMatch: { startMatchinfo: null },
    };
    Object.assign(sdkconst, services as unknown as Partial<Services>);
  }

  /** The open data of a view that is shown. */
  dataOf<T>(name: string): T {
    return this.openViews.get(name) as T;
  }
}
