import { setImmediate as nextTurn } from 'node:timers/promises';
import type { WebSocket } from 'ws';
import { Message, MessageType } from '../../src/network/codec/Message';
import { Packet, PacketType } from '../../src/network/codec/Packet';
import { AnyTypeUrlPrefix, HEARTBEAT_ROUTE, messageNameOf } from '../../src/network/def/ApiMsgEnum';
import type { Clock } from '../clock';
import type { Log } from '../log';
import type { Faults } from './Faults';

export type Fields = Record<string, unknown>;

export interface ClientRequest {
  /** Full message name, such as "cproto.LoginReq". */
  name: string;
  fields: Fields;
  route: string;
  matchid?: number;
  serverid?: string;
  tableid?: number;
  /** Request id to answer with a response; 0 for a notify. */
  id: number;
}

export interface ConnectionEvents {
  request(connection: Connection, request: ClientRequest): void;
  closed(connection: Connection): void;
}

const PUSH_ROUTE = 'proxy.player.push';
/** How much a client may leave unread before its line is cut, in bytes. */
const MAX_UNREAD = 4 * 2 ** 20;
/** The same in frames: one that waits takes far more memory than its bytes. */
const MAX_UNREAD_FRAMES = 2000;
/** Open requests whose ids are kept. */
const MOST_UNANSWERED = 1000;
/** How many beats a client may stay silent. */
const SILENT_BEATS = 3;
const encoder = new TextEncoder();
const decoder = new TextDecoder('utf-8', { fatal: true });

/** Message names end in the server's log, so they are taken only in their plain form. */
const MESSAGE_NAME = /^[\w.]{1,64}$/;

const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value);

/** One client's socket: handshake, heartbeats, and messages in both directions. It knows nothing of players. */
export class Connection {
  /** Set by the lobby once the client has signed in. */
  uid = '';
  private handshaken = false;
  private silentBeats = 0;
  /** Saves that have to be on disk before the client hears any more. */
  private pendingSaves = 0;
  /** Packets that are still to be sent. They leave in one frame. */
  private unsent: Uint8Array[] = [];
  private unsentBytes = 0;
  private unreadFrames = 0;
  private readonly unanswered = new Set<number>();
  /** What the client has sent and nobody has looked at, the one at work included. */
  private frames: Buffer[] = [];

  constructor(
    private readonly socket: WebSocket,
    private readonly events: ConnectionEvents,
    private readonly clock: Clock,
    private readonly faults: Faults,
    private readonly log: Log,
    /** Where the client comes from. */
    readonly address = '',
  ) {
    socket.on('message', data => this.receive(data as Buffer));
    socket.on('close', () => this.events.closed(this));
    socket.on('error', error => this.log('socket', error.message));
  }

  /**
   * Sends an answer. With the id of an open request it goes as that request's response, else as a push.
   * It leaves when the running code has come to its end: whatever that saves, before or after this call, is on disk first.
   */
  send(name: string, fields: Fields, beside: Fields = {}, requestId = 0): void {
    if (this.faults.drop.has(name) || this.faults.drop.has('*')) return;
    const body = JSON.stringify({ ack: { '@type': AnyTypeUrlPrefix + name, ...fields }, ...beside });
    const packet = this.unanswered.delete(requestId) ? encode(MessageType.Response, requestId, body) : encode(MessageType.Push, 0, body);
    if (this.unsent.push(packet) === 1) queueMicrotask(() => this.flush());
    this.unsentBytes += packet.length;
    if (this.unsentBytes > MAX_UNREAD) this.cutOff();
  }

  /** Keeps all answers back until `saved` has settled, so that a crash can't take back what the client was told. */
  holdUntil(saved: Promise<unknown>): void {
    this.pendingSaves++;
    const release = () => {
      this.pendingSaves--;
      this.flush();
    };
    saved.then(release, release);
  }

  /** Called regularly: asks for a sign of life, and cuts the line of a client that gives none or never shook hands. */
  beat(): void {
    if (++this.silentBeats > (this.handshaken ? SILENT_BEATS : 1)) this.cut();
    else if (this.handshaken) this.write(Packet.encode(PacketType.Heartbeat));
  }

  get isOpen(): boolean {
    return this.socket.readyState === this.socket.OPEN;
  }

  kick(reason: string): void {
    this.write(Packet.encode(PacketType.Kick, encoder.encode(reason)));
    this.close();
  }

  close(): void {
    this.socket.close();
  }

  /** Cuts the line without a closing handshake, as a lost network does. */
  cut(): void {
    this.socket.terminate();
  }

  private flush(): void {
    if (this.pendingSaves > 0 || this.unsent.length === 0) return;
    const frame = Buffer.concat(this.unsent);
    this.unsent = [];
    this.unsentBytes = 0;
    this.answer(frame);
  }

  private answer(frame: Uint8Array): void {
    if (this.faults.delay > 0) this.clock.after(this.faults.delay, () => this.write(frame));
    else this.write(frame);
  }

  private write(frame: Uint8Array): void {
    if (!this.isOpen) return;
    this.unreadFrames++;
    this.socket.send(frame, () => this.unreadFrames--);
    if (this.socket.bufferedAmount > MAX_UNREAD || this.unreadFrames > MAX_UNREAD_FRAMES) this.cutOff();
  }

  private cutOff(): void {
    if (!this.isOpen) return;
    this.log('socket', 'cut off a client that asks for more than it reads');
    this.cut();
  }

  private receive(frame: Buffer): void {
    if (!this.isOpen) return;
    this.frames.push(frame);
    if (this.frames.length === 1) void this.work();
    else this.socket.pause();
  }

  /** Takes one packet a turn, so that whoever sends many at once keeps nobody else waiting. */
  private async work(): Promise<void> {
    try {
      // more may arrive meanwhile
      for (const frame of this.frames) {
        for (const { type, data } of Packet.decode(new Uint8Array(frame))) {
          // a kicked client may go on sending until the line is down
          if (!this.isOpen) return;
          this.handlePacket(type, data);
          if (this.handshaken) this.silentBeats = 0;
          await nextTurn();
        }
      }
    } catch (error) {
      this.log('socket', `closed a connection that sent an unreadable frame: ${(error as Error).message}`);
      this.socket.close(1002);
    } finally {
      this.frames = [];
      this.socket.resume();
    }
  }

  private handlePacket(type: PacketType, data: Uint8Array): void {
    switch (type) {
      case PacketType.Handshake:
        this.handshaken = true;
        this.write(Packet.encode(type, encoder.encode(JSON.stringify({ code: 200, routes: {}, time: this.clock.now() / 1000 }))));
        return;
      case PacketType.Data:
        if (!this.handshaken) throw new Error('data before the handshake');
        this.handleMessage(data);
        return;
      case PacketType.HandshakeAck:
      case PacketType.Heartbeat:
        return;
      default:
        throw new Error(`packet type ${type}`);
    }
  }

  /** Most requests at a table are never answered by name, so the oldest are forgotten. */
  private expectAnswer(id: number): void {
    this.unanswered.add(id);
    if (this.unanswered.size > MOST_UNANSWERED) this.unanswered.delete(this.unanswered.values().next().value!);
  }

  private handleMessage(data: Uint8Array): void {
    const { type, id, route, data: body } = Message.decode(data, refuseCompressed);
    if (type !== MessageType.Request && type !== MessageType.Notify) throw new Error(`message type ${type} from a client`);
    if (type === MessageType.Request) this.expectAnswer(id);
    if (route === HEARTBEAT_ROUTE) {
      this.unanswered.delete(id);
      this.answer(encode(MessageType.Response, id, '{}'));
      return;
    }
    const envelope = parse(body);
    if (!isRecord(envelope) || !isRecord(envelope.req)) throw new Error('a message without a request in it');
    const { '@type': typeUrl, ...fields } = envelope.req;
    const name = messageNameOf(typeUrl);
    if (!MESSAGE_NAME.test(name)) throw new Error('a request without a proper name');
    this.events.request(this, {
      name,
      fields,
      route,
      matchid: typeof envelope.matchid === 'number' ? envelope.matchid : undefined,
      serverid: typeof envelope.serverid === 'string' ? envelope.serverid : undefined,
      tableid: typeof envelope.tableid === 'number' ? envelope.tableid : undefined,
      id,
    });
  }
}

/** A message in its packet. */
function encode(type: MessageType, id: number, body: string): Uint8Array {
  const route = type === MessageType.Push ? PUSH_ROUTE : '';
  const message = Message.encode({ type, id, route, data: encoder.encode(body), compressed: false, err: false });
  return Packet.encode(PacketType.Data, message);
}

/** No client compresses what it sends, and a small body can unpack to one that keeps the server busy for minutes. */
function refuseCompressed(): never {
  throw new Error('a compressed message from a client');
}

function parse(body: Uint8Array): unknown {
  try {
    return JSON.parse(decoder.decode(body));
  } catch {
    // the parser's own error quotes the body, which may hold a password, and this one ends in the log
    throw new Error(`a message of ${body.length} bytes that is no JSON`);
  }
}
