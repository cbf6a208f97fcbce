/** No sample gets louder. MP3 adds to sharp peaks, so it lies well below full scale. */
const CEILING = 0.68;
/** above it peaks are bent back softly instead of being cut */
const KNEE = 0.45;

/** Loudness as an ear judges it, in LUFS: highs count more, lows less, and quiet stretches don't count. */
export function loudness(sound: Float32Array, rate: number): number {
  const shelf = biquad(rate, 'shelf');
  const weighted = biquad(rate, 'high')(shelf(sound));
  const block = Math.min(weighted.length, Math.round(rate * 0.4));
  const powers: number[] = [];
  for (let start = 0; start + block <= weighted.length; start += Math.max(1, block >> 2)) {
    let sum = 0;
    for (let i = start; i < start + block; i++) sum += weighted[i] ** 2;
    powers.push(sum / block);
  }
  const mean = (list: number[]) => list.reduce((sum, power) => sum + power, 0) / Math.max(1, list.length);
  const level = (power: number) => -0.691 + 10 * Math.log10(power + 1e-12);
  const heard = powers.filter(power => level(power) > -70);
  const gate = level(mean(heard)) - 10;
  return level(mean(heard.filter(power => level(power) > gate)));
}

/** Brings a sound to a loudness; very short ones stay below it, since their peaks reach the ceiling first. */
export function levelled(sound: Float32Array, rate: number, target: number): Float32Array {
  let peak = 0;
  for (const value of sound) peak = Math.max(peak, Math.abs(value));
  // 6 dB over the ceiling are bent back by the knee without being heard
  const gain = Math.min(10 ** ((target - loudness(sound, rate)) / 20), (CEILING * 2) / (peak || 1));
  return sound.map(value => {
    const loud = Math.abs(value * gain);
    const bent = loud <= KNEE ? loud : KNEE + (CEILING - KNEE) * Math.tanh((loud - KNEE) / (CEILING - KNEE));
    return Math.sign(value) * bent;
  });
}

/** The two filters of the ITU-R BS.1770 ear model. */
function biquad(rate: number, kind: 'shelf' | 'high') {
  const [hertz, gain, q] = kind === 'shelf' ? [1681.97, 3.99984, 0.70718] : [38.1355, 0, 0.50033];
  const k = Math.tan((Math.PI * hertz) / rate);
  const a0 = 1 + k / q + k * k;
  const a1 = (2 * (k * k - 1)) / a0;
  const a2 = (1 - k / q + k * k) / a0;
  const high = 10 ** (gain / 20);
  const band = high ** 0.499666774;
  const [b0, b1, b2] =
    kind === 'shelf' ? [(high + (band * k) / q + k * k) / a0, (2 * (k * k - high)) / a0, (high - (band * k) / q + k * k) / a0] : [1, -2, 1];
  return (sound: Float32Array) => {
    const out = new Float32Array(sound.length);
    let [x1, x2, y1, y2] = [0, 0, 0, 0];
    for (let i = 0; i < sound.length; i++) {
      const x = sound[i];
      const y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
      [x2, x1, y2, y1] = [x1, x, y1, y];
      out[i] = y;
    }
    return out;
  };
}
