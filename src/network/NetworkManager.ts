import { closeWindows, openWindow } from '../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import type { TimerHandle } from '../framework/timer/Timer';
import { UIStateType, ZORV_COMMON_UI, type UIStateData } from '../framework/ui/UIEnum';
import { host } from '../host';
import { HoldMsg } from '../services/def/HoldMsg';
import { LOGIN_ANSWERS } from './def/answerGroups';
import { ApiMsgEnum } from './def/ApiMsgEnum';
import { EventId, WssState, type NetStateChange } from './def/EventDef';
import type { MsgEnvelope } from './def/MsgEnvelope';
import { netLog } from './NetMessageLog';
import { NetworkEvent, NetworkState, networkNewMgr } from './NetworkNewManager';
import { StartClientWait } from './StartClientWait';
import { TokenLogin } from './TokenLogin';

declare module '../framework/sdkconst' {
  interface Services {
    networkMgr: NetworkManager;
  }
}

/** What the connection needs of a store channel's login. */
interface LoginUnit {
  login(): void;
  shouldAutoLogin?(): boolean;
  isWaitingServerAck?(): boolean;
  onConnectionLost?(): void;
  onServerLoginSuccess?(): void;
}

/** Compared with the attempts already made: a series has one more. */
const reconnectMaxCount = 4;
const reconnectInterval = 1500;
/** After a series has failed: the first pause and the longest, and how much each is longer than the one before. */
const QUIET_PAUSE = 3000;
const LONGEST_PAUSE = 30_000;
const SLOWER = 1.5;
/** For the two steps of an attempt. A busy server takes its time for the second. */
const OPEN_TIMEOUT = 3000;
const HANDSHAKE_TIMEOUT = 10_000;
/** Only a connection that holds this long is a good one: a server in trouble may still answer the login before it drops the line. */
const STEADY_TIME = 30_000;
const SLOW_TOAST_TIME = 2000;
/** Shortest time between two logins that the server asked for. It grows until the server has asked for none during so long. */
const RELOGIN_PAUSE = 1000;
const CALM_TIME = 60_000;
/** A table that hasn't let the player in over so many new lines is given up. */
const LINES_TO_TABLE = 3;

/** After a restart the server isn't to hear from everybody at the same moments. */
const spread = (pause: number): number => pause * (1 + Math.random() / 2);

const loginUnit = (): LoginUnit | null | undefined => sdkconst.sdkMgr.channel.getLogin();

/** Keeps the player connected and signed in. */
export class NetworkManager {
  private static _instance: NetworkManager | null = null;

  /** An attempt is under way. */
  isTryconnecting = false;
  /** The app is in the background. */
  isInHide = false;
  /** Kicked players stay offline until they ask to sign in again. */
  _beKick = false;
  /** No login over this connection has been answered, or the server has forgotten it. A store may need a while until it has one to send. */
  isLoginMissing = false;
  /** The table that was given up over this line, over which the server may go on naming it. */
  lostTable: number | undefined;

  /** Attempts since the last good connection. */
  private reconnectCount = 0;
  /** Until the next attempt behind the window that tells of the failure; 0 while there is none. */
  private quietPause = 0;
  private lastRelogin = -Infinity;
  private reloginPause = RELOGIN_PAUSE;
  /** New lines since a table has last let the player in, because the server had forgotten him there. */
  private linesToTable = 0;
  private stepTimer: TimerHandle | null = null;
  private steadyTimer: TimerHandle | null = null;
  private attemptTimer: TimerHandle | null = null;
  private readonly tokenLogin = new TokenLogin(() => this.login());
  private readonly startClientWait = new StartClientWait();

  static get instance(): NetworkManager {
    return (this._instance ??= new NetworkManager());
  }

  /** The error system must have subscribed to errors before, see `TokenLogin`. */
  init(): void {
    const { msgCenter } = sdkconst;
    msgCenter.on(EventId.NET_STATE_CHANGE, this, this.onNetStateChange);
    msgCenter.on(EventId.HANDSHAKE_SUCCESS, this, this.onHandshakeSuccess);
    msgCenter.on(NetworkEvent.kick, this, this.onKick);

    msgCenter.on('reLoginMsg', this, this.relogin);
    msgCenter.on('forceReLogin', this, this.relogin);
    for (const answer of LOGIN_ANSWERS) msgCenter.on(convertMsg2ViewMsg(answer), this, this.onChannelLoginAck);
    msgCenter.on(ApiMsgEnum.ErrorAck, this, (envelope: MsgEnvelope) => this.tokenLogin.onError(envelope));

    msgCenter.on(ApiMsgEnum.StartClientAck, this, () => (this.startClientWait.came = true));
    msgCenter.on(ApiMsgEnum.EnterGameAck, this, () => (this.linesToTable = 0));
    // the first handshake is often done before the login scene is there
    msgCenter.on(UIStateType.Open, this, () => this.isLoginScene() && this.holdQueueUntilNextScene());

    host.on('hide', () => this.onSwitchBack());
    host.on('show', () => this.onSwitchFront());
    host.on('online', () => this.tryAtOnce());
  }

  // ---- connecting

  connect(): void {
    netLog.info('connect');
    this.isTryconnecting = true;
    networkNewMgr.connect();
    this.clearAttemptTimers();
    this.stepTimer = sdkconst.timer.once(OPEN_TIMEOUT, this, this.onError);
  }

  /** Starts or continues a series of attempts, unless something speaks against it. */
  startTryReconnect(): void {
    if (this._beKick) {
      // the prompt that leads back in may still be opening: in the background there are no frames
      netLog.info('被t startTryReconnect 停止');
      return;
    }
    sdkconst.uiManager.closeWaitListView();
    if (this.isTryconnecting || this.isInHide) return;
    if (this.quietPause > 0) return this.tryQuietly();
    netLog.info('startTryReconnect', this.reconnectCount);
    if (this.reconnectCount > 1 && this.reconnectCount <= reconnectMaxCount) openWindow('connectWaitView.prefab');
    this.doTryReconnect();
  }

  /** The player is told and can start another series. Behind the window it goes on quietly. */
  stopTryReconnect(): void {
    netLog.info('stopTryReconnect');
    this.clearAttemptTimers();
    closeWindows('connectWaitView');
    this.reconnectCount = 0;
    const okBtnCallback = () => {
      this.quietPause = 0;
      this.isTryconnecting = false;
      this.reconnectCount = 0;
      this.dropOpeningSocket();
      this.startTryReconnect();
    };
    openWindow('connectFailView.prefab', { tips: '请检查手机网络', okBtnCallback });
    this.quietPause = QUIET_PAUSE;
    this.tryQuietly();
  }

  private tryQuietly(): void {
    sdkconst.timer.clearHandler(this.attemptTimer);
    // the player waits: some come sooner, and nobody later
    this.attemptTimer = sdkconst.timer.once(this.quietPause * (1 - Math.random() / 3), this, this.tryAtOnce);
    this.quietPause = Math.min(this.quietPause * SLOWER, LONGEST_PAUSE);
  }

  /** An attempt behind the window: its time has come, or something says that the line may be back. */
  private tryAtOnce(): void {
    if (this.quietPause === 0 || this.isInHide || this._beKick || networkNewMgr.wssState()) return;
    this.dropOpeningSocket();
    this.connect();
  }

  /** A socket that still tries to open would refuse every new attempt. */
  private dropOpeningSocket(): void {
    if (networkNewMgr.getState() === NetworkState.Connecting) networkNewMgr.close();
  }

  doTryReconnect(): void {
    if (this.reconnectCount > reconnectMaxCount) {
      this.stopTryReconnect();
      return;
    }
    this.reconnectCount++;
    netLog.info('doTryReconnect', this.reconnectCount);
    if (this.reconnectCount === 1) this.connect();
    else this.attemptTimer = sdkconst.timer.once(reconnectInterval, this, this.connect);
  }

  /** Treats the connection as closed and starts a series. */
  onClose(): void {
    netLog.info('OnClose');
    this.connectionLost();
  }

  setBeKick(beKick: boolean): void {
    this._beKick = beKick;
  }

  /** A kick during a visit to another mini-game is no reason to stay offline. */
  resumeAfterNavigateKick(): void {
    this.setBeKick(false);
    this.reconnectCount = 0;
    this.onClose();
  }

  isInGame(): boolean {
    return sdkconst.sceneManager.getCurSceneData()?.isGameScene ?? false;
  }

  // ---- signing in

  /** Signs in over a connection whose handshake is done: with the stored token where there is one, else through the channel. */
  login(): void {
    if (this.isLoginScene()) {
      netLog.info('pause');
      networkNewMgr.pauseHeartbeat();
      this.holdQueueUntilNextScene();
    }
    const unit = loginUnit();
    if (!unit || this.tokenLogin.tryTokenLogin()) return;
    if (unit.shouldAutoLogin?.() === false) netLog.info('skip auto login');
    else unit.login();
  }

  /** The server no longer knows the player: forget that he is signed in, and sign in again. */
  private relogin(): void {
    // without a connection the next handshake signs in anyway
    if (!networkNewMgr.wssState() || this.stepTimer?.key || this.isSigningIn) return;
    const now = sdkconst.timer.currTimer;
    const passed = now - this.lastRelogin;
    if (passed < this.reloginPause) {
      sdkconst.timer.once(spread(this.reloginPause - passed), this, this.relogin);
      return;
    }
    this.lastRelogin = now;
    this.reloginPause = passed > CALM_TIME ? RELOGIN_PAUSE : Math.min(this.reloginPause * SLOWER, LONGEST_PAUSE);
    if (!this.isLoginMissing && (this.isInGame() || this.startClientWait.came)) {
      // not every server names his table twice over a line
      if (this.linesToTable++ < LINES_TO_TABLE) return this.changeLine();
      this.lostTable = sdkconst.userMatch.startMatchinfo?.tableid;
      this.startClientWait.leave();
    }
    this.isLoginMissing = true;
    this.tokenLogin.reset();
    loginUnit()?.onConnectionLost?.();
    this.login();
  }

  /** Nothing is wrong with the one that he has: the next comes at once, and no window tells of the net. */
  private changeLine(): void {
    this.reconnectCount = 0;
    networkNewMgr.handleClose();
  }

  /** A login waits for the server's answer. */
  get isSigningIn(): boolean {
    return this.tokenLogin.isPending || loginUnit()?.isWaitingServerAck?.() === true;
  }

  private onChannelLoginAck(): void {
    // asked only now: the scene of a table may have opened since the connection did
    if (this.isLoginMissing && this.isInGame()) this.startClientWait.start();
    this.isLoginMissing = false;
    sdkconst.timer.clear(this, this.relogin);
    if (this.tokenLogin.settle()) loginUnit()?.onServerLoginSuccess?.();
    networkNewMgr.resumeHeartbeat();
  }

  /** A start answer that comes while signing in waits until there is a scene to leave for the table. */
  holdQueueUntilNextScene(): void {
    sdkconst.msgQueue.pauseMsg(HoldMsg.START_CLIENT_ACK_MSG_INIT);
    sdkconst.msgCenter.on(UIStateType.Open, this, this.onViewOpened);
  }

  private onViewOpened({ prefabName }: UIStateData): void {
    if (this.isLoginScene() || prefabName !== sdkconst.sceneManager.getCurSceneData()?.getName()) return;
    sdkconst.msgCenter.off(UIStateType.Open, this, this.onViewOpened);
    sdkconst.msgQueue.resumeMsg(HoldMsg.START_CLIENT_ACK_MSG_INIT);
  }

  // ---- what the socket and the app tell

  private onNetStateChange({ param }: NetStateChange): void {
    if (param === WssState.OPEN) this.onOpen();
    else if (param === WssState.CLOSE) this.onClose();
    else if (param === WssState.ERROR) this.onError();
    else if (param === WssState.SLOW) this.onSlow();
    else if (param === WssState.CALL_WSS_CLOSE) netLog.info('onCallWssClose');
  }

  private onOpen(): void {
    netLog.info('OnOpen');
    this.clearAttemptTimers();
    this.stepTimer = sdkconst.timer.once(HANDSHAKE_TIMEOUT, this, this.onNoHandshake);
    this.isTryconnecting = false;
    this.isLoginMissing = true;
    this.lostTable = undefined;
    closeWindows('connectWaitView');
  }

  private onHandshakeSuccess(): void {
    netLog.info('onHandshakeSuccess');
    this.clearAttemptTimers();
    this.quietPause = 0;
    closeWindows('connectFailView');
    this.steadyTimer = sdkconst.timer.once(STEADY_TIME, this, () => (this.reconnectCount = 0));
    this.login();
  }

  /** Somebody took the call, but not the game server: a proxy before one that still starts. */
  private onNoHandshake(): void {
    netLog.warn('no handshake');
    networkNewMgr.handleClose();
  }

  /** A socket error, or an attempt that didn't open in time. */
  private onError(): void {
    netLog.info('OnError');
    this.connectionLost();
  }

  private connectionLost(): void {
    this.clearAttemptTimers();
    this.startClientWait.reset();
    this.tokenLogin.reset();
    loginUnit()?.onConnectionLost?.();
    this.isTryconnecting = false;
    this.startTryReconnect();
  }

  private onSlow(): void {
    openWindow('toastView.prefab', { tips: '网络慢，请稍候...' });
    setTimeout(() => closeWindows('toastView'), SLOW_TOAST_TIME);
  }

  private onKick(): void {
    netLog.info('onKick, 停止自动重连');
    this._beKick = true;
  }

  private onSwitchBack(): void {
    this.isInHide = true;
  }

  private onSwitchFront(): void {
    this.isInHide = false;
    networkNewMgr.onShow();
    if (networkNewMgr.wssState() || this.isTryconnecting || this._beKick) return;
    netLog.info('onSwitchFront still disconnected, startTryReconnect');
    if (this.quietPause > 0) this.tryAtOnce();
    else this.startTryReconnect();
  }

  isLoginScene(): boolean {
    return sdkconst.sceneManager.getCurSceneData()?.getName() === sdkconst.uiSystem.getCommonUIName(ZORV_COMMON_UI.UI_LoginScene);
  }

  private clearAttemptTimers(): void {
    for (const timer of [this.stepTimer, this.steadyTimer, this.attemptTimer]) sdkconst.timer.clearHandler(timer);
  }
}
