import { expect, it } from 'vitest';
import { fromBase64, toBase64, Utf8Decoder, Utf8Encoder } from './textCoding';

it.each(['', 'abc', 'é', '胡了', '🀄👨‍👩‍👧', 'a\ud83d', '\udc04b', '\u0000\uffff'])('codes %j like a browser', text => {
  const bytes = new TextEncoder().encode(text);
  expect(new Utf8Encoder().encode(text)).toEqual(bytes);
  expect(new Utf8Decoder().decode(bytes)).toBe(new TextDecoder('utf-8', { ignoreBOM: true }).decode(bytes));
});

it.each([[[0xff, 0x41]], [[0xc0, 0x80]], [[0xe4, 0xb8]], [[0xed, 0xa0, 0x80]], [[0xf4, 0x90, 0x80, 0x80]]])(
  'reads broken bytes %j as characters that are no text',
  bytes => expect(new Utf8Decoder().decode(new Uint8Array(bytes))).toMatch(/^\ufffd+A?$/),
);

it('writes and reads Base64 like a browser', () => {
  const all = Array.from({ length: 256 }, (_, i) => String.fromCharCode(i)).join('');
  for (const binary of ['', 'a', 'ab', 'abc', all]) {
    expect(toBase64(binary)).toBe(btoa(binary));
    expect(fromBase64(btoa(binary))).toBe(binary);
  }
  expect(fromBase64('YQ')).toBe('a');
  for (const wrong of ['a', 'no base64!', 'YQ==YQ']) expect(() => fromBase64(wrong)).toThrow();
  expect(() => toBase64('胡')).toThrow();
});
