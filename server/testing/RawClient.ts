import { WebSocket } from 'ws';
import { Message, MessageType } from '../../src/network/codec/Message';
import { Packet, PacketType } from '../../src/network/codec/Packet';
import { AnyTypeUrlPrefix } from '../../src/network/def/ApiMsgEnum';

export interface Answer {
  name: string;
  /** Id of the request that this answers; 0 for a push. */
  id: number;
  ack: Record<string, unknown>;
}

const encoder = new TextEncoder();
const decoder = new TextDecoder();

/** Speaks the protocol without any of the client's services, to show the server what a client shouldn't send, and to load it. */
export class RawClient {
  readonly answers: Answer[] = [];
  closed = false;
  kickReason = '';
  private waiting: (() => void)[] = [];
  private nextId = 1;

  private constructor(private readonly socket: WebSocket) {
    socket.on('message', data => this.receive(data as Buffer));
    socket.on('close', () => {
      this.closed = true;
      this.wake();
    });
    socket.on('error', () => {});
  }

  static async connect(port: number, headers: Record<string, string> = {}): Promise<RawClient> {
    const socket = new WebSocket(`ws://127.0.0.1:${port}/ws`, { headers });
    const client = new RawClient(socket);
    await new Promise((resolve, reject) => socket.once('open', resolve).once('error', reject));
    client.sendFrame(Packet.encode(PacketType.Handshake, encoder.encode('{}')));
    client.sendFrame(Packet.encode(PacketType.HandshakeAck, new Uint8Array()));
    return client;
  }

  sendFrame(frame: Uint8Array | string): void {
    this.socket.send(frame);
  }

  request(route: string, name: string, fields: object = {}, beside: object = {}): number {
    return this.requestBody(route, JSON.stringify({ req: { '@type': AnyTypeUrlPrefix + name, ...fields }, ...beside }));
  }

  requestBody(route: string, body: string): number {
    const id = this.nextId++;
    const message = Message.encode({ type: MessageType.Request, id, route, data: encoder.encode(body), compressed: false, err: false });
    this.sendFrame(Packet.encode(PacketType.Data, message));
    return id;
  }

  /** Asks and waits for the response of that very request. */
  async ask(route: string, name: string, fields: object = {}, beside: object = {}): Promise<Answer> {
    const id = this.request(route, name, fields, beside);
    return this.heard(answer => answer.id === id);
  }

  async heard(matches: (answer: Answer) => boolean): Promise<Answer> {
    for (;;) {
      const found = this.answers.find(matches);
      if (found) return found;
      if (this.closed) throw new Error('the server closed the connection');
      await new Promise<void>(resolve => this.waiting.push(resolve));
    }
  }

  async closing(): Promise<void> {
    while (!this.closed) await new Promise<void>(resolve => this.waiting.push(resolve));
  }

  stopReading(): void {
    this.socket.pause();
  }

  close(): void {
    this.socket.close();
  }

  private receive(frame: Buffer): void {
    for (const { type, data } of Packet.decode(new Uint8Array(frame))) {
      if (type === PacketType.Kick) this.kickReason = decoder.decode(data);
      if (type !== PacketType.Data) continue;
      const { id, data: body } = Message.decode(data);
      const { ack = {} } = JSON.parse(decoder.decode(body)) as { ack?: Record<string, unknown> };
      this.answers.push({ name: String(ack['@type'] ?? '').replace(AnyTypeUrlPrefix, ''), id, ack });
    }
    this.wake();
  }

  private wake(): void {
    const waiting = this.waiting;
    this.waiting = [];
    for (const resolve of waiting) resolve();
  }
}
