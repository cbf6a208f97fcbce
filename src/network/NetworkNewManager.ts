import { GameConfig } from '../framework/GameConfig';
import { sdkconst } from '../framework/sdkconst';
import { encodeMsg, Uint8ArrayToString } from '../framework/utils/StringUtil';
import { time as clock } from '../framework/timer/ZorvTime';
import { host, type HostSocket } from '../host';
import { Message, MessageType, type MessageRecord } from './codec/Message';
import { Packet, PacketType } from './codec/Packet';
import { inflate } from './codec/inflate';
import { HEARTBEAT_ROUTE } from './def/ApiMsgEnum';
import { EventId, WssState, type NetStateChange } from './def/EventDef';
import { logNetSend, netLog } from './NetMessageLog';
import { ProxyHeartbeat } from './ProxyHeartbeat';
import { publishMessage } from './publishMessage';
import { showErrorMessage } from './showErrorMessage';

export enum NetworkState {
  Disconnected = 0,
  Connecting = 1,
  /** Hands are shaken: a server closes the connection of whoever asks for something before. */
  Connected = 2,
  Reconnecting = 3,
}

/** What the session tells of itself on the event bus. */
export enum NetworkEvent {
  connect = 'connect',
  close = 'close',
  error = 'error',
  heartbeat = 'heartbeat',
  kick = 'kick',
  reconnect = 'reconnect',
}

declare module '../framework/event/payloads' {
  interface EventPayloads {
    [NetworkEvent.close]: unknown;
    [NetworkEvent.error]: unknown;
    [NetworkEvent.heartbeat]: unknown;
    /** What the server says of it. */
    [NetworkEvent.kick]: string;
  }
}

type Body = object;

interface PendingRequest {
  resolve(response: MessageRecord): void;
  reject(reason: Error): void;
}

/** Over the slowest line, there and back, in ms. What takes longer is a busy server, or a device whose clock was set meanwhile. */
const LONGEST_WAY = 4000;
/** How a body compressed with zlib begins, which no JSON does. */
const ZLIB = 0x78;

/**
 * The one socket to the game server and all that travels on it. When to connect and log in is decided by `NetworkManager`,
 * which hears the changes published here.
 */
export class NetworkNewManager {
  private static instance: NetworkNewManager | null = null;

  private socket: HostSocket | null = null;
  private state = NetworkState.Disconnected;
  private requestId = 1;
  private handshakeSentAt = 0;
  private readonly pendingRequests = new Map<number, PendingRequest>();
  /** Ids of what was sent and may still be answered. */
  private readonly unanswered = new Set<number>();
  private readonly heartbeat = new ProxyHeartbeat(
    () => this.sendAsyncMessage(HEARTBEAT_ROUTE, {}),
    () => this.onHeartbeatSilence(),
  );

  static getInstance(): NetworkNewManager {
    return (this.instance ??= new NetworkNewManager());
  }

  getState(): NetworkState {
    return this.state;
  }

  /** Whether the socket is open. */
  wssState(): boolean {
    return this.socket?.state === 'open';
  }

  connect(): void {
    const url = GameConfig.WebSocketUrl;
    netLog.info('connect to ', url);
    if (this.state !== NetworkState.Disconnected) {
      netLog.warn('已在连接中或已连接，无需重复连接');
      return;
    }
    this.setState(NetworkState.Connecting);
    try {
      this.socket = this.openSocket(url);
    } catch (error) {
      console.error('WebSocket初始化失败:', error);
      this.fail(error);
    }
  }

  /** Drops the connection without telling anyone that it closed. */
  close(): void {
    const socket = this.socket;
    if (socket) {
      netLog.info('close socket');
      // from here on the old socket's events are ignored
      this.socket = null;
      this.heartbeat.stop();
      socket.close();
    }
    this.setState(NetworkState.Disconnected);
    for (const { reject } of this.pendingRequests.values()) reject(new Error('the connection ended before the response'));
    this.pendingRequests.clear();
    this.unanswered.clear();
  }

  /** Ends the connection and reports it closed. */
  handleClose(event?: unknown): void {
    netLog.info('WebSocket连接关闭: 代码=', event);
    this.close();
    sdkconst.msgCenter.notify(NetworkEvent.close, event);
    this.notifyState({ param: WssState.CLOSE });
  }

  /** The app is in the foreground again: is the server still there? */
  onShow(): void {
    if (!this.wssState()) this.handleClose();
    else if (this.state === NetworkState.Connected) this.heartbeat.ask();
  }

  pauseHeartbeat(): void {
    this.heartbeat.pause();
  }

  resumeHeartbeat(): void {
    if (this.heartbeat.resume() && this.state === NetworkState.Connected) this.heartbeat.start();
  }

  registerRoute(route: string, code: number): void {
    Message.registerRoute(route, code);
  }

  /** Sends a message whose answer arrives on the event bus. Dropped while not connected. Returns the request's id, 0 without one. */
  sendAsyncMessage(route: string, body: Body, type = MessageType.Request): number {
    if (this.state !== NetworkState.Connected || !this.wssState()) {
      netLog.warn('未连接到服务器，无法发送异步消息');
      return 0;
    }
    const id = type === MessageType.Request ? this.requestId++ : 0;
    if (id) this.unanswered.add(id);
    netLog.info('===>SendMessage:', route, MessageType[type]);
    logNetSend('===>SendMessage body:', body);
    try {
      this.write(type, id, route, body);
    } catch (error) {
      console.error(`发送异步消息 [${route}] 失败:`, error);
      sdkconst.msgCenter.notify(NetworkEvent.error, error);
    }
    return id;
  }

  /** The answer to this request is still to come. */
  isAwaited(id: number): boolean {
    return this.unanswered.has(id);
  }

  /** Resolves with the response to this very request, which nobody else hears. Rejects when the connection ends before. */
  sendRequest(route: string, body: Body): Promise<MessageRecord> {
    return new Promise((resolve, reject) => {
      if (this.state !== NetworkState.Connected) throw new Error('未连接到服务器');
      logNetSend('sendRequest:', body);
      const id = this.requestId++;
      this.write(MessageType.Request, id, route, body);
      this.pendingRequests.set(id, { resolve, reject });
    });
  }

  sendNotify(route: string, body: Body): void {
    this.sendBaseMessage(MessageType.Notify, 0, route, body);
  }

  sendPush(route: string, body: Body): void {
    this.sendBaseMessage(MessageType.Push, 0, route, body);
  }

  /** Answers a request of the server. */
  sendResponse(id: number, route: string, body: Body, err = false): void {
    if (this.state !== NetworkState.Connected) return;
    logNetSend('sendResponse:', body);
    try {
      this.write(MessageType.Response, id, route, body, err);
    } catch (error) {
      console.error('发送响应消息失败:', error);
    }
  }

  sendBaseMessage(type: MessageType, id: number, route: string, body: Body): void {
    if (this.state !== NetworkState.Connected || !this.wssState()) {
      netLog.warn('未连接到服务器，无法发送消息');
      return;
    }
    logNetSend('sendBaseMessage:', body);
    try {
      this.write(type, id, route, body);
    } catch (error) {
      console.error('发送消息失败:', error);
    }
  }

  private openSocket(url: string): HostSocket {
    let socket: HostSocket | null = null;
    const isCurrent = () => socket !== null && this.socket === socket;
    socket = host.openSocket(url, {
      onOpen: () => isCurrent() && this.handleOpen(),
      onMessage: data => isCurrent() && this.handleMessage(data),
      onError: message => isCurrent() && this.handleError(message),
      onClose: (code, reason) => isCurrent() && this.handleClose({ code, reason }),
    });
    return socket;
  }

  private handleOpen(): void {
    netLog.info('WebSocket连接已打开');
    if (this.sendHandshake()) this.notifyState({ param: WssState.OPEN });
  }

  private handleError(message: string): void {
    // no error: it happens to every phone, and to all of them at once while the server is down
    netLog.warn('WebSocket错误:', message);
    this.fail(message);
    this.notifyState({ param: WssState.ERROR, data: message });
  }

  private sendHandshake(): boolean {
    const sys = { platform: JSON.stringify(GameConfig.platform), libVersion: '0.3.5-release', buildNumber: '20', version: '1.0.0' };
    const handshake = { sys, user: { client: 'web-client' } };
    logNetSend('handshake:', handshake);
    try {
      this.handshakeSentAt = Date.now();
      this.writePacket(PacketType.Handshake, encodeMsg(handshake));
      return true;
    } catch (error) {
      console.error('发送握手请求失败:', error);
      this.failHandshake(error);
      return false;
    }
  }

  private handleMessage(frame: Uint8Array): void {
    try {
      for (const { type, data } of Packet.decode(frame)) this.handlePacket(type, data);
    } catch (error) {
      console.error('消息解析失败:', error);
      sdkconst.msgCenter.notify(NetworkEvent.error, error);
    }
  }

  private handlePacket(type: PacketType, data: Uint8Array): void {
    switch (type) {
      case PacketType.Heartbeat:
        return this.handleHeartbeat(data);
      case PacketType.Data:
        return this.handleData(data);
      case PacketType.Handshake:
        return this.handleHandshake(data);
      case PacketType.Kick:
        return this.handleKick(Uint8ArrayToString(data));
      case PacketType.HandshakeAck:
        return netLog.info('收到握手确认包');
      default:
        netLog.warn('收到未知类型的数据包: ', type);
    }
  }

  private handleHeartbeat(data: Uint8Array): void {
    sdkconst.msgCenter.notify(NetworkEvent.heartbeat, data);
    this.tryWritePacket(PacketType.Heartbeat, '发送心跳包失败:');
  }

  private handleHandshake(data: Uint8Array): void {
    try {
      const took = Date.now() - this.handshakeSentAt;
      // one with many routes comes compressed, and nothing but its first byte tells it
      const text = Uint8ArrayToString(data[0] === ZLIB ? inflate(data) : data);
      const { routes, time } = JSON.parse(text) as { routes?: Record<string, unknown> | null; time?: unknown };
      // the answer has been on its way for half of that
      if (typeof time === 'number' && Number.isFinite(time)) clock.setServerTime(time + Math.min(Math.abs(took), LONGEST_WAY) / 2000);
      for (const [route, code] of Object.entries(routes ?? {})) this.registerRoute(route, Number(code));
      netLog.info('已注册路由字典:', routes);
      this.tryWritePacket(PacketType.HandshakeAck, '发送握手确认失败:');
      this.setState(NetworkState.Connected);
      this.heartbeat.measure(took);
      this.heartbeat.start();
      sdkconst.msgCenter.notify(EventId.HANDSHAKE_SUCCESS);
    } catch (error) {
      console.error('处理握手响应失败:', error);
      this.failHandshake(error);
    }
  }

  private handleKick(reason: string): void {
    netLog.warn('被服务器踢下线: ', reason);
    sdkconst.msgCenter.notify(NetworkEvent.kick, reason);
    this.close();
  }

  private handleData(data: Uint8Array): void {
    try {
      const message = Message.decode(data);
      // one that names no request may be anybody's
      if (message.id) this.unanswered.delete(message.id);
      else this.unanswered.clear();
      const pending = message.type === MessageType.Response ? this.pendingRequests.get(message.id) : undefined;
      if (pending) {
        this.pendingRequests.delete(message.id);
        pending.resolve(message);
      } else if (message.err) {
        this.heartbeat.replied();
        showErrorMessage(message);
      } else if (!publishMessage(message)) {
        this.heartbeat.replied();
      }
      if (message.id) sdkconst.errorSystem.settle(message.id);
    } catch (error) {
      if (error === Message.ErrRouteInfoNotFound) netLog.warn('路由信息未找到，可能需要更新路由字典:', error);
      else console.error('处理数据包包失败:', error);
    }
  }

  /** Reported at once: over a dead line the socket's own close event can take half a minute. */
  private onHeartbeatSilence(): void {
    netLog.warn('heartbeat timeout');
    this.handleClose();
  }

  private fail(error: unknown): void {
    this.close();
    sdkconst.msgCenter.notify(NetworkEvent.error, error);
  }

  /** Without a handshake the connection is of no use; reported closed, so that another attempt is made. */
  private failHandshake(error: unknown): void {
    this.fail(error);
    this.notifyState({ param: WssState.CLOSE });
  }

  private write(type: MessageType, id: number, route: string, body: Body, err = false): void {
    this.writePacket(PacketType.Data, Message.encode({ type, id, route, data: encodeMsg(body), compressed: false, err }));
  }

  private writePacket(type: PacketType, body?: Uint8Array): void {
    if (!this.socket?.send(Packet.encode(type, body))) throw new Error('socket is not open');
  }

  private tryWritePacket(type: PacketType, failure: string): void {
    try {
      this.writePacket(type);
    } catch (error) {
      console.error(failure, error);
    }
  }

  private setState(state: NetworkState): void {
    if (this.state === state) return;
    this.state = state;
    netLog.info('网络状态变更: ', NetworkState[state]);
  }

  private notifyState(change: NetStateChange): void {
    sdkconst.msgCenter.notify(EventId.NET_STATE_CHANGE, change);
  }
}

export const networkNewMgr = NetworkNewManager.getInstance();
