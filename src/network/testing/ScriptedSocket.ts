import { HeadlessHost, setHost, type HostSocket, type SocketHandlers } from '../../host';
import { Message, MessageType, type MessageRecord } from '../codec/Message';
import { Packet, PacketType, type DecodedPacket } from '../codec/Packet';
import { AnyTypeUrlPrefix, HEARTBEAT_ROUTE } from '../def/ApiMsgEnum';

type Fields = Record<string, unknown>;

const bytes = (value: unknown) => new TextEncoder().encode(typeof value === 'string' ? value : JSON.stringify(value));
const json = (data: Uint8Array) => JSON.parse(new TextDecoder().decode(data));

/** A socket whose other end is played by the test. */
export class ScriptedSocket implements HostSocket {
  state: HostSocket['state'] = 'connecting';
  readonly packets: DecodedPacket[] = [];
  /** The server is there, whatever else it does. */
  answersHeartbeats = false;

  constructor(
    readonly url: string,
    private readonly handlers: SocketHandlers,
  ) {}

  // what the client calls

  send(data: Uint8Array): boolean {
    if (this.state !== 'open') return false;
    this.packets.push(...Packet.decode(data));
    const last = this.messages.at(-1);
    if (this.answersHeartbeats && last?.route === HEARTBEAT_ROUTE) {
      setTimeout(() => this.receiveMessage({}, { type: MessageType.Response, id: last.id }));
    }
    return true;
  }

  close(): void {
    this.drop();
  }

  // what the server and the network do

  open(): void {
    this.state = 'open';
    this.handlers.onOpen();
  }

  drop(code = 1006): void {
    if (this.state === 'closed') return;
    this.state = 'closed';
    this.handlers.onClose(code, '');
  }

  fail(): void {
    this.handlers.onError('connection failed');
    this.drop();
  }

  receive(frame: Uint8Array): void {
    this.handlers.onMessage(frame);
  }

  receivePacket(type: PacketType, body: unknown = ''): void {
    this.receive(Packet.encode(type, body === '' ? undefined : bytes(body)));
  }

  receiveMessage(body: unknown, message: Partial<MessageRecord> = {}): void {
    const base = { type: MessageType.Push, id: 0, route: 'proxy.player.push', compressed: false, err: false };
    this.receive(Packet.encode(PacketType.Data, Message.encode({ ...base, data: bytes(body), ...message })));
  }

  receiveAnswer(name: string, fields: Fields = {}): void {
    this.receiveMessage({ ack: { '@type': AnyTypeUrlPrefix + name, ...fields } });
  }

  /** Opens and completes the handshake. */
  welcome(routes: Fields = {}): void {
    this.open();
    this.receivePacket(PacketType.Handshake, { routes });
  }

  /** What the client has asked so far: route and body of each message. */
  get messages(): { type: MessageType; id: number; route: string; body: Fields }[] {
    return this.packets
      .filter(packet => packet.type === PacketType.Data)
      .map(packet => Message.decode(packet.data))
      .map(({ type, id, route, data }) => ({ type, id, route, body: json(data) }));
  }

  /** Names of the requests, without heartbeats. */
  get requests(): string[] {
    return this.messages.flatMap(({ body }) => {
      const req = body.req as Fields | undefined;
      return req ? [String(req['@type']).replace(AnyTypeUrlPrefix, '')] : [];
    });
  }
}

/** A device whose sockets are scripted. Installs itself. */
export class ScriptedHost extends HeadlessHost {
  readonly sockets: ScriptedSocket[] = [];

  constructor() {
    super();
    setHost(this);
  }

  get socket(): ScriptedSocket {
    return this.sockets.at(-1)!;
  }

  override openSocket(url: string, handlers: SocketHandlers): ScriptedSocket {
    const socket = new ScriptedSocket(url, handlers);
    this.sockets.push(socket);
    return socket;
  }
}
