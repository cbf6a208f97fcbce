// Mini-game platforms run scripts without a browser's text coding. Imported before everything else, this fills in what is missing.

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';
const REPLACEMENT = 0xfffd;

export class Utf8Encoder {
  readonly encoding = 'utf-8';

  encode(text = ''): Uint8Array<ArrayBuffer> {
    const bytes: number[] = [];
    for (const char of text) {
      const point = char.codePointAt(0)!;
      // half of a pair stands for no character
      const code = point >= 0xd800 && point <= 0xdfff ? REPLACEMENT : point;
      if (code < 0x80) bytes.push(code);
      else if (code < 0x800) bytes.push(0xc0 | (code >> 6), 0x80 | (code & 63));
      else if (code < 0x10000) bytes.push(0xe0 | (code >> 12), 0x80 | ((code >> 6) & 63), 0x80 | (code & 63));
      else bytes.push(0xf0 | (code >> 18), 0x80 | ((code >> 12) & 63), 0x80 | ((code >> 6) & 63), 0x80 | (code & 63));
    }
    return new Uint8Array(bytes);
  }
}

/** Lengths by the first byte's high bits, with the smallest code that needs that length. */
const SEQUENCES = [
  { mask: 0x80, lead: 0x00, length: 1, least: 0 },
  { mask: 0xe0, lead: 0xc0, length: 2, least: 0x80 },
  { mask: 0xf0, lead: 0xe0, length: 3, least: 0x800 },
  { mask: 0xf8, lead: 0xf0, length: 4, least: 0x10000 },
];

export class Utf8Decoder {
  readonly encoding = 'utf-8';

  decode(data: ArrayBuffer | ArrayBufferView = new ArrayBuffer(0)): string {
    const bytes = ArrayBuffer.isView(data) ? new Uint8Array(data.buffer, data.byteOffset, data.byteLength) : new Uint8Array(data);
    let text = '';
    for (let at = 0; at < bytes.length;) {
      const { code, length } = readCode(bytes, at);
      text += String.fromCodePoint(code);
      at += length;
    }
    return text;
  }
}

function readCode(bytes: Uint8Array, at: number): { code: number; length: number } {
  const first = bytes[at];
  const broken = { code: REPLACEMENT, length: 1 };
  const sequence = SEQUENCES.find(({ mask, lead }) => (first & mask) === lead);
  if (!sequence) return broken;
  let code = first & ~sequence.mask;
  for (let i = 1; i < sequence.length; i++) {
    const next = bytes[at + i];
    if (next === undefined || (next & 0xc0) !== 0x80) return broken;
    code = (code << 6) | (next & 63);
  }
  const isCharacter = code >= sequence.least && code <= 0x10ffff && (code < 0xd800 || code > 0xdfff);
  return isCharacter ? { code, length: sequence.length } : broken;
}

/** Like the browser's `btoa`: text whose characters are bytes. */
export function toBase64(binary: string): string {
  let text = '';
  for (let at = 0; at < binary.length; at += 3) {
    const [a, b, c] = [0, 1, 2].map(i => binary.charCodeAt(at + i));
    if (a > 255 || b > 255 || c > 255) throw new RangeError('Base64 takes bytes only');
    const bits = (a << 16) | ((b || 0) << 8) | (c || 0);
    const letters = [18, 12, 6, 0].map(shift => LETTERS[(bits >> shift) & 63]);
    text += letters.slice(0, Math.min(4, binary.length - at + 1)).join('');
  }
  return text.padEnd(Math.ceil(text.length / 4) * 4, '=');
}

/** Like the browser's `atob`. Throws for text that is no Base64. */
export function fromBase64(base64: string): string {
  const text = base64.replace(/\s/g, '').replace(/={1,2}$/, '');
  if (text.length % 4 === 1 || /[^A-Za-z0-9+/]/.test(text)) throw new Error('The text is no Base64');
  let binary = '';
  let bits = 0;
  for (let i = 0; i < text.length; i++) {
    bits = ((bits << 6) | LETTERS.indexOf(text[i])) & 0xffffff;
    if (i % 4 > 0) binary += String.fromCharCode((bits >> (6 - 2 * (i % 4))) & 255);
  }
  return binary;
}

const missing = { TextEncoder: Utf8Encoder, TextDecoder: Utf8Decoder, btoa: toBase64, atob: fromBase64 };
for (const [name, value] of Object.entries(missing)) if (!(name in globalThis)) Object.assign(globalThis, { [name]: value });
