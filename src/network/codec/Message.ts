import { inflate } from './inflate';

export enum MessageType {
  Request = 0,
  Notify = 1,
  Response = 2,
  Push = 3,
}

export interface MessageRecord {
  type: MessageType;
  /** request id; 0 for a kind that carries none */
  id: number;
  /** empty for a response */
  route: string;
  data: Uint8Array;
  /** the route travels as its code from the route dictionary */
  compressed: boolean;
  /** the body describes an error instead of an answer */
  err: boolean;
}

const ROUTE_COMPRESSED = 0x01;
const TYPE_MASK = 0x07;
const BODY_COMPRESSED = 0x10;
const ERROR = 0x20;
const MAX_ID = 0xffffffff;
const MAX_ROUTE = 0xff;
const MAX_CODE = 0xffff;

const hasId = (type: MessageType) => type === MessageType.Request || type === MessageType.Response;
const hasRoute = (type: MessageType) => type !== MessageType.Response;

const codeOfRoute = new Map<string, number>();
const routeOfCode = new Map<number, string>();

const ErrRouteInfoNotFound = new Error('route info not found in dictionary');

/** Reads a message from front to back; anything beyond the end is an error. */
class Reader {
  private at = 0;

  constructor(private readonly bytes: Uint8Array) {}

  byte(): number {
    if (this.at >= this.bytes.length) throw new Error('message is cut off');
    return this.bytes[this.at++];
  }

  take(length: number): Uint8Array {
    if (this.at + length > this.bytes.length) throw new Error('message is cut off');
    return this.bytes.subarray(this.at, (this.at += length));
  }

  rest(): Uint8Array {
    return this.bytes.subarray(this.at);
  }

  /** base-128, lowest seven bits first */
  id(): number {
    let id = 0;
    for (let scale = 1; ; scale *= 128) {
      const byte = this.byte();
      id += (byte & 0x7f) * scale;
      if (id > MAX_ID) throw new Error('message id is too large');
      if (byte < 0x80) return id;
      if (scale > MAX_ID) throw new Error('message id is too long');
    }
  }
}

function encodeId(id: number): number[] {
  if (!Number.isInteger(id) || id < 0 || id > MAX_ID) throw new RangeError(`bad message id ${id}`);
  const bytes: number[] = [];
  for (let left = id; ; left = Math.floor(left / 128)) {
    if (left < 128) return [...bytes, left];
    bytes.push((left % 128) | 0x80);
  }
}

function encodeRoute(route: string, compressed: boolean): ArrayLike<number> {
  if (compressed) {
    const code = codeOfRoute.get(route);
    if (code === undefined) throw ErrRouteInfoNotFound;
    return [code >>> 8, code & 0xff];
  }
  const name = new TextEncoder().encode(route);
  if (name.length > MAX_ROUTE) throw new RangeError(`route of ${name.length} bytes is too long`);
  return [name.length, ...name];
}

function decodeRoute(reader: Reader, compressed: boolean): string {
  if (!compressed) return new TextDecoder().decode(reader.take(reader.byte()));
  const route = routeOfCode.get((reader.byte() << 8) | reader.byte());
  if (route === undefined) throw ErrRouteInfoNotFound;
  return route;
}

/** The message layer inside data packets, with the route dictionary that the handshakes fill. */
export const Message = {
  /** `decode` throws this very value for a route code that no handshake has told. */
  ErrRouteInfoNotFound,

  /** Passes over a code that a newer server writes in another way: what comes under it is lost, not the connection. */
  registerRoute(route: string, code: number): void {
    if (!Number.isInteger(code) || code < 0 || code > MAX_CODE) return console.error(`bad code ${code} for route ${route}`);
    codeOfRoute.set(route, code);
    routeOfCode.set(code, route);
  },

  encode(message: MessageRecord): Uint8Array<ArrayBuffer> {
    const { type, data } = message;
    const compressed = message.compressed && hasRoute(type);
    const flag = (type << 1) | (compressed ? ROUTE_COMPRESSED : 0) | (message.err ? ERROR : 0);
    const id = hasId(type) ? encodeId(message.id) : [];
    const route = hasRoute(type) ? encodeRoute(message.route, compressed) : [];
    const bytes = new Uint8Array(1 + id.length + route.length + data.length);
    bytes[0] = flag;
    bytes.set(id, 1);
    bytes.set(route, 1 + id.length);
    bytes.set(data, 1 + id.length + route.length);
    return bytes;
  },

  /** `unpack` reads a compressed body. */
  decode(bytes: Uint8Array, unpack = inflate): MessageRecord {
    const reader = new Reader(bytes);
    const flag = reader.byte();
    const type: MessageType = (flag >>> 1) & TYPE_MASK;
    if (MessageType[type] === undefined) throw new Error(`unknown message type ${type}`);
    const compressed = (flag & ROUTE_COMPRESSED) !== 0;
    const id = hasId(type) ? reader.id() : 0;
    const route = hasRoute(type) ? decodeRoute(reader, compressed) : '';
    const body = reader.rest();
    const data = (flag & BODY_COMPRESSED) !== 0 ? unpack(body) : body;
    return { type, id, route, data, compressed, err: (flag & ERROR) !== 0 };
  },
};
