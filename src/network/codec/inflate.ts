import { Decompress } from 'fflate';

/** As much as one packet may carry uncompressed; a few sent bytes must not grow without end. */
const MAX_INFLATED = 0xffffff;

/** Unpacks a body compressed with zlib, gzip or bare deflate. */
export function inflate(bytes: Uint8Array): Uint8Array {
  const chunks: Uint8Array[] = [];
  let length = 0;
  let ended = false;
  const stream = new Decompress((chunk, final) => {
    length += chunk.length;
    if (length > MAX_INFLATED) throw new Error('compressed body is too long');
    chunks.push(chunk);
    ended ||= final;
  });
  // in slices, so that the limit holds before everything is unpacked
  for (let at = 0; at < bytes.length; at += SLICE) stream.push(bytes.subarray(at, at + SLICE), at + SLICE >= bytes.length);
  if (!ended) throw new Error('compressed body is cut off');
  const inflated = new Uint8Array(length);
  let at = 0;
  for (const chunk of chunks) {
    inflated.set(chunk, at);
    at += chunk.length;
  }
  return inflated;
}

const SLICE = 4096;
