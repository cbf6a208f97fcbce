import { EventEmitter } from 'node:events';
import { beforeEach, expect, it } from 'vitest';
import type { WebSocket } from 'ws';
import { Packet, PacketType } from '../../src/network/codec/Packet';
import { ManualClock } from '../testing/ManualClock';
import { Connection } from './Connection';
import { Faults } from './Faults';

/** A socket whose other end a test plays. */
class FakeSocket extends EventEmitter {
  readonly OPEN = 1;
  readyState = 1;
  bufferedAmount = 0;
  readonly sent: PacketType[] = [];
  /** Whether the other end takes what it is sent. */
  reads = true;

  send(frame: Uint8Array, onTaken: () => void): void {
    this.sent.push(frame[0]!);
    if (this.reads) onTaken();
  }

  pause(): void {}
  resume(): void {}

  terminate(): void {
    this.readyState = 3;
  }

  /** In one frame. */
  says(...types: PacketType[]): void {
    this.emit('message', Buffer.concat(types.map(type => Packet.encode(type))));
  }
}

let socket: FakeSocket;
let connection: Connection;

beforeEach(() => {
  socket = new FakeSocket();
  const events = { request: () => {}, closed: () => {} };
  connection = new Connection(socket as unknown as WebSocket, events, new ManualClock(), new Faults(), () => {});
});

const beat = (times: number) => {
  for (let i = 0; i < times; i++) connection.beat();
};

it('cuts a line on which nobody shakes hands', () => {
  beat(1);
  socket.says(PacketType.Heartbeat);
  expect(connection.isOpen).toBe(true);
  beat(1);
  expect(connection.isOpen).toBe(false);
});

it('keeps a client that answers its beats, and cuts one that stops', async () => {
  socket.says(PacketType.Handshake);
  for (let i = 0; i < 10; i++) {
    await new Promise(setImmediate);
    beat(3);
    socket.says(PacketType.Heartbeat);
  }
  expect(socket.sent.filter(type => type === PacketType.Heartbeat)).toHaveLength(30);
  expect(connection.isOpen).toBe(true);
  beat(4);
  expect(connection.isOpen).toBe(false);
});

it('takes one packet a turn, so that a client who sends many at once keeps nobody waiting', async () => {
  socket.says(PacketType.Handshake, PacketType.Handshake);
  socket.says(PacketType.Handshake);
  for (let answered = 1; answered <= 3; answered++) {
    expect(socket.sent).toHaveLength(answered);
    await new Promise(setImmediate);
  }
  socket.says(PacketType.Handshake);
  expect(socket.sent).toHaveLength(4);
});

it('cuts a client that doesn’t read', async () => {
  connection.send('cproto.ItemsAck', {});
  await new Promise(setImmediate);
  expect(connection.isOpen).toBe(true);
  socket.bufferedAmount = 5_000_000;
  connection.send('cproto.ItemsAck', {});
  await new Promise(setImmediate);
  expect(connection.isOpen).toBe(false);
});

it('cuts a client that leaves many frames unread, however small they are', async () => {
  const send = async (frames: number) => {
    for (let i = 0; i < frames; i++) {
      connection.send('cproto.ItemsAck', {});
      await new Promise(setImmediate);
    }
  };
  await send(3000);
  expect(connection.isOpen).toBe(true);
  socket.reads = false;
  await send(3000);
  expect(connection.isOpen).toBe(false);
  expect(socket.sent.length).toBeLessThan(6000);
});

it('cuts a client for which too much is held back', () => {
  connection.holdUntil(new Promise(() => {}));
  for (let i = 0; i < 39; i++) connection.send('cproto.ItemsAck', { text: 'x'.repeat(100_000) });
  expect(connection.isOpen).toBe(true);
  for (let i = 0; i < 4; i++) connection.send('cproto.ItemsAck', { text: 'x'.repeat(100_000) });
  expect(connection.isOpen).toBe(false);
});

it('tells nothing before what it rests on is saved, even if it is saved later or not at all', async () => {
  connection.send('cproto.ItemsAck', {});
  connection.holdUntil(Promise.resolve());
  let fail = () => {};
  connection.holdUntil(new Promise((_, reject) => (fail = () => reject(new Error('disk full')))));
  await new Promise(setImmediate);
  expect(socket.sent).toEqual([]);
  fail();
  await new Promise(setImmediate);
  expect(socket.sent).toEqual([PacketType.Data]);
});
