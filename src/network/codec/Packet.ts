export enum PacketType {
  Handshake = 1,
  HandshakeAck = 2,
  Heartbeat = 3,
  Data = 4,
  Kick = 5,
}

export interface DecodedPacket {
  /** May be one that a newer server knows. */
  type: PacketType;
  data: Uint8Array;
}

/** type, 1 byte, and body length, 3 bytes big-endian */
const HEADER = 4;
const MAX_BODY = 0xffffff;

/** The packet layer: one socket frame holds one or more packets back to back. */
export const Packet = {
  encode(type: PacketType, body: Uint8Array = new Uint8Array(0)): Uint8Array<ArrayBuffer> {
    if (body.length > MAX_BODY) throw new RangeError(`packet body of ${body.length} bytes is too long`);
    const bytes = new Uint8Array(HEADER + body.length);
    bytes.set([type, body.length >>> 16, body.length >>> 8, body.length]);
    bytes.set(body, HEADER);
    return bytes;
  },

  decode(frame: Uint8Array): DecodedPacket[] {
    const packets: DecodedPacket[] = [];
    let at = 0;
    while (at < frame.length) {
      if (at + HEADER > frame.length) throw new Error('packet header is cut off');
      const start = at + HEADER;
      const end = start + ((frame[at + 1] << 16) | (frame[at + 2] << 8) | frame[at + 3]);
      if (end > frame.length) throw new Error(`packet body is cut off: ${end - start} bytes announced, ${frame.length - start} there`);
      packets.push({ type: frame[at], data: frame.subarray(start, end) });
      at = end;
    }
    if (packets.length === 0) throw new Error('empty frame');
    return packets;
  },
};
