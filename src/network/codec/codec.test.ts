import { deflateSync, gzipSync } from 'node:zlib';
import { describe, expect, it } from 'vitest';
import { Message, MessageType, type MessageRecord } from './Message';
import { Packet, PacketType } from './Packet';

const utf8 = (text: string) => new TextEncoder().encode(text);
const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex');
const fromHex = (text: string) => new Uint8Array(Buffer.from(text.replaceAll(' ', ''), 'hex'));

const record = (fields: Partial<MessageRecord>): MessageRecord => ({
  type: MessageType.Request,
  id: 0,
  route: '',
  data: new Uint8Array(0),
  compressed: false,
  err: false,
  ...fields,
});

describe('Packet', () => {
  it('writes a heartbeat request byte for byte', () => {
    const message = Message.encode(record({ id: 5, route: 'proxy.player.heartbeat', data: utf8('{}') }));
    const packet = Packet.encode(PacketType.Data, message);
    expect(hex(packet)).toBe('0400001b' + '000516' + hex(utf8('proxy.player.heartbeat')) + '7b7d');
    expect(packet).toHaveLength(31);
  });

  it('reads several packets of a frame in order', () => {
    const packets = Packet.decode(fromHex('03 000000 04 000002 0400 09 000001 61 05 000001 78'));
    expect(packets.map(({ type, data }) => [type, hex(data)])).toEqual([
      [PacketType.Heartbeat, ''],
      [PacketType.Data, '0400'],
      [9, '61'],
      [PacketType.Kick, '78'],
    ]);
  });

  it.each([
    ['nothing', ''],
    ['a cut header', '04 0000'],
    ['a cut body', '04 000003 0400'],
    ['a good packet and half of another', '03 000000 04 0000'],
    ['a web page', hex(utf8('<!doctype html>'))],
  ])('refuses %s', (_, frame) => expect(() => Packet.decode(fromHex(frame))).toThrow());

  it('refuses to write a body that its length field has no room for', () => {
    expect(() => Packet.encode(PacketType.Data, new Uint8Array(0x1000000))).toThrow(RangeError);
  });
});

describe('Message', () => {
  const route = hex(utf8('a.b'));
  it.each([
    ['request', record({ id: 300, route: 'a.b' }), `00 ac02 03${route}`],
    ['notify', record({ type: MessageType.Notify, route: 'a.b' }), `02 03${route}`],
    ['response', record({ type: MessageType.Response, id: 127 }), '04 7f'],
    ['push', record({ type: MessageType.Push, route: 'a.b' }), `06 03${route}`],
    ['error response', record({ type: MessageType.Response, id: 1, err: true }), '24 01'],
    ['largest id', record({ type: MessageType.Response, id: 0xffffffff }), '04 ffffffff0f'],
  ])('writes and reads a %s', (_, message, bytes) => {
    expect(hex(Message.encode(message))).toBe(bytes.replaceAll(' ', ''));
    expect(Message.decode(fromHex(bytes))).toEqual(message);
  });

  it('knows a route code once a handshake has told it', () => {
    const coded = fromHex('07 1234 7b7d');
    expect(() => Message.decode(coded)).toThrow(Message.ErrRouteInfoNotFound);
    Message.registerRoute('room.player.push', 0x1234);
    expect(Message.decode(coded)).toMatchObject({ route: 'room.player.push', compressed: true });
    expect(hex(Message.encode(record({ type: MessageType.Push, route: 'room.player.push', compressed: true })))).toBe('071234');
  });

  it.each([
    ['zlib', deflateSync],
    ['gzip', gzipSync],
  ])('inflates a body compressed with %s', (_, compress) => {
    const text = '{"name":"胡了🀄"}'.repeat(2000);
    const message = new Uint8Array([0x14, 0x01, ...compress(text)]);
    expect(new TextDecoder().decode(Message.decode(message).data)).toBe(text);
  });

  it('refuses a body that inflates without end or breaks off', () => {
    const bomb = deflateSync(Buffer.alloc(0x1000001));
    expect(() => Message.decode(new Uint8Array([0x14, 0x01, ...bomb]))).toThrow('too long');
    expect(() => Message.decode(new Uint8Array([0x14, 0x01, ...bomb.subarray(0, 900)]))).toThrow();
  });

  it.each([
    ['nothing', ''],
    ['an unknown kind', '0e'],
    ['an id without end', '00 ffffffffffffffffffff'],
    ['an id of 33 bits', '04 ffffffff1f'],
    ['a cut id', '00 ac'],
    ['a cut route', '02 05 6162'],
    ['a cut route code', '03 12'],
  ])('refuses %s', (_, bytes) => expect(() => Message.decode(fromHex(bytes))).toThrow());

  it('refuses a route of more than 255 bytes', () => {
    expect(() => Message.encode(record({ route: '路'.repeat(86) }))).toThrow(RangeError);
  });
});
