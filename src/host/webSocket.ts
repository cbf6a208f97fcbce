import type { HostSocket, SocketHandlers } from './Host';

/** The part of the standard WebSocket that the game uses; libraries for Node.js offer the same. */
export interface WebSocketLike {
  binaryType: string;
  readonly readyState: number;
  onopen: ((event: any) => void) | null;
  onmessage: ((event: any) => void) | null;
  onerror: ((event: any) => void) | null;
  onclose: ((event: any) => void) | null;
  send(data: Uint8Array): void;
  close(code?: number, reason?: string): void;
}

export type WebSocketType = new (url: string) => WebSocketLike;

const STATES = ['connecting', 'open', 'closing', 'closed'] as const;
const encoder = new TextEncoder();

export function openWebSocket(Type: WebSocketType, url: string, handlers: SocketHandlers): HostSocket {
  let socket: WebSocketLike;
  try {
    socket = new Type(url);
  } catch (error) {
    return refusedSocket(handlers, `${url}: ${error instanceof Error ? error.message : String(error)}`);
  }
  socket.binaryType = 'arraybuffer';
  socket.onopen = () => handlers.onOpen();
  socket.onmessage = event => handlers.onMessage(toBytes(event.data));
  socket.onerror = event => handlers.onError(event?.message || `connection to ${url} failed`);
  socket.onclose = event => handlers.onClose(event.code ?? 1006, event.reason ?? '');
  return {
    get state() {
      return STATES[socket.readyState] ?? 'closed';
    },
    send(data) {
      if (socket.readyState !== 1) return false;
      socket.send(data);
      return true;
    },
    close(code, reason) {
      socket.close(code, reason);
    },
  };
}

/** For an address that can't even be tried: tells its failure like any other, after the caller has the socket. */
export function refusedSocket(handlers: SocketHandlers, message: string): HostSocket {
  queueMicrotask(() => {
    handlers.onError(message);
    handlers.onClose(1006, message);
  });
  return { state: 'closed', send: () => false, close: () => {} };
}

export function toBytes(data: ArrayBuffer | ArrayBufferView | string): Uint8Array {
  if (typeof data === 'string') return encoder.encode(data);
  if (ArrayBuffer.isView(data)) return new Uint8Array(data.buffer, data.byteOffset, data.byteLength);
  return new Uint8Array(data);
}
