import { openWindow } from '../framework/helpers/openWindow';
import { showToast } from '../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import type { TipsData } from '../framework/ui/UIEnum';
import { host } from '../host';
import type { Answers } from './def/answers';
import { MessageType } from './codec/Message';
import { ApiMsgEnum } from './def/ApiMsgEnum';
import { ErrorCode } from './def/ErrorCode';
import { EventId, WssState } from './def/EventDef';
import type { MsgEnvelope } from './def/MsgEnvelope';
import { netLog } from './NetMessageLog';
import { NetworkEvent } from './NetworkNewManager';

declare module '../framework/sdkconst' {
  interface Services {
    errorSystem: ErrorSystem;
  }
}

type ErrorEnvelope = MsgEnvelope<Answers['cproto.ErrorAck']>;

/** Why the server refuses a request. */
export interface Refusal {
  code: number;
  /** For the player. */
  reason: string;
  /** For the program. */
  detail: string;
}

/** What the sender of a request does when it is refused. */
export type OnRefused = (refusal: Refusal) => void;

/** True when it has dealt with the error. */
export type ErrorCodeHandler = (code: number, message: string, detail: string, envelope: ErrorEnvelope) => boolean | void;

/** What the player reads who wants something while there is no connection. */
export const LINE_LOST = '网络已断开，正在重新连接…';
/** How long after coming back from another mini-game a kick is still put down to the visit. */
const NAVIGATE_SUPPRESS_MS = 5000;
const FREQUENT_LOGIN_PAUSE = 1000;
const MATCH_LIST = 'matchview.prefab';

const LOGIN_LOST_MESSAGES = ['未登录', '未授权', 'unauthorized', 'login', 'session'];
const LOGIN_LOST_DETAILS = ['未登录', '未授权'];

const containsOne = (text: string, parts: string[]) => parts.some(part => text.includes(part));
const showTips = (data: TipsData) => openWindow('tipWindow.prefab', data);

/** Turns the server's error answers into behaviour: a request's own `onRefused`, else a window that owns the code, else a dialog. */
export class ErrorSystem {
  private readonly errorHandlers = new Map<number, ErrorCodeHandler[]>();
  /** By request id. */
  private readonly senders = new Map<number, OnRefused>();
  /** Below those of all requests that were sent, and never 0, which may be anybody's. */
  private lastUnsentId = 0;
  /** The player has left for another mini-game. */
  private isNavigate_ = false;
  /** A kick came meanwhile and its silent reconnect is still to be made. */
  private isKick_ = false;

  constructor() {
    const { msgCenter } = sdkconst;
    msgCenter.on(ApiMsgEnum.ErrorAck, this, this.ErrorAck);
    msgCenter.on(ApiMsgEnum.NeedPayAck, this, this.NeedPayAck);
    msgCenter.on(NetworkEvent.kick, this, this.onKick);
    // the answers to what was sent before went down with the old socket
    msgCenter.on(EventId.NET_STATE_CHANGE, this, ({ param }) => param === WssState.OPEN && this.senders.clear());
    host.on('show', () => this.onShow());
    netLog.info('ErrorSystem 初始化完成');
  }

  /** A window registers while it is shown. */
  registerErrorHandler(code: number, handler: ErrorCodeHandler): void {
    const handlers = this.errorHandlers.get(code);
    if (handlers) handlers.push(handler);
    else this.errorHandlers.set(code, [handler]);
    netLog.info(`注册错误码 ${code} 的处理回调`);
  }

  /** The refusal of this request goes to its sender and is shown nowhere else. `sendRequest` calls it. */
  expectRefusal(requestId: number, onRefused: OnRefused): void {
    this.senders.set(requestId, onRefused);
  }

  /** Hands a refusal to the request's sender. False when nobody has dealt with it. */
  tellSender(requestId: number, refusal: Refusal): boolean {
    const onRefused = this.senders.get(requestId);
    // who asks too often isn't refused: the same login goes out again in a moment
    if (!onRefused || refusal.code === ErrorCode.LOGIN_FREQUENTLY) return false;
    this.senders.delete(requestId);
    try {
      onRefused(refusal);
    } catch (error) {
      console.error(`错误码 ${refusal.code} 的处理回调执行失败:`, error);
    }
    // whoever asked: the player has to be signed in again
    return refusal.code !== ErrorCode.LOGIN_INVALID;
  }

  /** For a request that had no connection. Whoever waits for its answer hears the same as of a server's refusal, in the next frame. */
  refuseUnsent(onRefused?: OnRefused): void {
    const id = --this.lastUnsentId;
    const ack = { '@type': '', code: ErrorCode.NotSent, message: LINE_LOST, detail: '' };
    const envelope: ErrorEnvelope = { err: false, type: MessageType.Response, id, route: '', data: { ack }, msgType: ApiMsgEnum.ErrorAck };
    sdkconst.timer.frameOnce(1, envelope, () => {
      // not earlier: a connection that opens until then drops all who wait for answers
      if (onRefused) this.expectRefusal(id, onRefused);
      sdkconst.msgCenter.notify(ApiMsgEnum.ErrorAck, envelope);
    });
  }

  /** The request has had its answer. */
  settle(requestId: number): void {
    this.senders.delete(requestId);
  }

  /** Without a handler, all of the code go. */
  unregisterErrorHandler(code: number, handler?: ErrorCodeHandler): void {
    const handlers = this.errorHandlers.get(code);
    if (!handlers) return;
    const at = handler ? handlers.indexOf(handler) : 0;
    // replaced and not changed, because it may be being asked just now
    const left = handler ? handlers.filter((_, i) => i !== at) : [];
    if (left.length > 0) this.errorHandlers.set(code, left);
    else this.errorHandlers.delete(code);
    netLog.info(`取消注册错误码 ${code} 的处理回调`);
  }

  get isNavigate(): boolean {
    return this.isNavigate_;
  }

  set isNavigate(isNavigate: boolean) {
    sdkconst.timer.clear(this, this.clearNavigateFlag);
    this.isNavigate_ = isNavigate;
    if (isNavigate) return;
    this.isKick_ = false;
    sdkconst.timer.clear(this, this.recoverFromNavigateKick);
  }

  private ErrorAck(envelope: ErrorEnvelope): void {
    const { code, message, detail } = envelope.data.ack;
    netLog.info(`收到错误: code=${code}, message=${message}, detail=${detail}`);
    const refusal = { code: Number(code), reason: String(message || code), detail: String(detail) };
    if (this.tellSender(envelope.id, refusal) || this.isHandled(envelope)) netLog.info(`错误码 ${code} 已被特定回调处理`);
    else this.react(Number(code), String(message), String(detail));
    sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.ErrorAck), envelope.data.ack);
  }

  private isHandled(envelope: ErrorEnvelope): boolean {
    const { code, message, detail } = envelope.data.ack;
    return (this.errorHandlers.get(Number(code)) ?? []).some(handler => {
      try {
        return handler(Number(code), message, detail, envelope) === true;
      } catch (error) {
        console.error(`错误码 ${code} 的处理回调执行失败:`, error);
        return false;
      }
    });
  }

  private react(code: number, message: string, detail: string): void {
    const { msgCenter, timer, uiManager } = sdkconst;
    if (code === ErrorCode.NotSent) {
      showToast(message);
    } else if (code === ErrorCode.LOGIN_INVALID) {
      msgCenter.notify('reLoginMsg');
    } else if (code === ErrorCode.ERROR_CODE_ACTIVITY) {
      // the activity's own window tells
    } else if (code === ErrorCode.LOGIN_FREQUENTLY) {
      netLog.warn('登录频繁，延迟1秒后重新登录');
      // another error of the kind doesn't put the next login off
      timer.once(FREQUENT_LOGIN_PAUSE, this, this.loginAgain, null, false);
    } else if (code === ErrorCode.PlayerBalanceHigh && uiManager.hasInView(MATCH_LIST)) {
      msgCenter.notify(EventId.PLAYER_BALANCE_HIGH_MSG);
    } else if (containsOne(message, LOGIN_LOST_MESSAGES) || containsOne(detail, LOGIN_LOST_DETAILS)) {
      netLog.warn(`检测到未登录错误，触发重新登录。错误码: ${code}, 错误消息: ${message}`);
      msgCenter.notify('forceReLogin');
      showTips({ tips: `登录已失效，正在重新登录...\n${message}\n${detail}` });
    } else {
      showTips({ tips: `${message}\n${detail}`, okBtnCallback: () => this.onTipsConfirmed(code) });
    }
  }

  /** Not where another login has been answered meanwhile. */
  private loginAgain(): void {
    const { msgCenter, networkMgr, sdkMgr } = sdkconst;
    if (networkMgr.isLoginMissing || !sdkMgr.channel.getLogin()?.hasPlayer) msgCenter.notify('reLoginMsg');
  }

  private onTipsConfirmed(code: number): void {
    if (code === ErrorCode.PlayerBalanceHigh) sdkconst.msgCenter.notify(EventId.PLAYER_BALANCE_HIGH_MSG);
    if (code === ErrorCode.InsufficientBalance) sdkconst.msgCenter.notify(EventId.INSUFFICIENT_BALANCE_MSG);
  }

  private NeedPayAck(envelope: MsgEnvelope<Answers['cproto.NeedPayAck']>): void {
    netLog.info('NeedPayAck:', envelope.data.ack.product_id);
    sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.NeedPayAck), envelope.data.ack);
  }

  private onKick(reason: string): void {
    netLog.info('onKick:', reason);
    if (this.isNavigate_) {
      this.isKick_ = true;
      if (!sdkconst.networkMgr.isInHide) this.recoverOnNextFrame();
      return;
    }
    const reloginBtnCallback = () => {
      sdkconst.networkMgr.setBeKick(false);
      sdkconst.networkMgr.onClose();
    };
    showTips({ tips: '您的账号已经在别处登录，请重新登录', reloginBtnCallback });
  }

  private onShow(): void {
    if (!this.isNavigate_) return;
    this.holdNavigateSuppress();
    if (this.isKick_) this.recoverOnNextFrame();
  }

  private recoverOnNextFrame(): void {
    sdkconst.timer.frameOnce(1, this, this.recoverFromNavigateKick);
  }

  private holdNavigateSuppress(): void {
    sdkconst.timer.once(NAVIGATE_SUPPRESS_MS, this, this.clearNavigateFlag);
  }

  private clearNavigateFlag(): void {
    if (sdkconst.networkMgr.isInHide) return;
    this.isNavigate_ = this.isKick_ = false;
  }

  /** Reconnects without a word: the other mini-game, not another device, took the session. */
  private recoverFromNavigateKick(): void {
    if (!this.isNavigate_) return;
    if (sdkconst.networkMgr.isInHide) {
      this.isKick_ = true;
      return;
    }
    this.isKick_ = false;
    this.holdNavigateSuppress();
    sdkconst.networkMgr.resumeAfterNavigateKick();
  }
}
