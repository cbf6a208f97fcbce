import { Mp3Encoder } from '@breezystack/lamejs';

/** Samples in -1..1 as one mono MP3. */
export function mp3(sound: Float32Array, rate: number, kilobits: number): Buffer {
  // with fewer bits a sample the encoder writes silence
  if (kilobits * 1000 < rate * 1.45) throw new Error(`${kilobits} kbit/s are too few for ${rate} samples a second`);
  const encoder = new Mp3Encoder(1, rate, kilobits);
  const samples = Int16Array.from(sound, value => Math.max(-1, Math.min(1, value)) * 32767);
  const parts: Uint8Array[] = [];
  const frame = 1152;
  for (let i = 0; i < samples.length; i += frame) parts.push(Uint8Array.from(encoder.encodeBuffer(samples.subarray(i, i + frame))));
  parts.push(Uint8Array.from(encoder.flush()));
  return Buffer.concat(parts);
}
