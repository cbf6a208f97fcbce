/**
 * Speaks the lines of `lines.ts` into this folder. The files are committed, so this runs only when a line changes:
 *
 *   apt-get install espeak-ng sox
 *   npx tsx art/voices/make.ts            every line
 *   npx tsx art/voices/make.ts peng hu    the files with these words in their names
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { levelled } from '../sounds/loudness';
import { mp3 } from '../sounds/mp3';
import { lines, type Line, type Speaker } from './lines';

const folder = dirname(fileURLToPath(import.meta.url));
const RATE = 22050;

/** `young` raises voice and timbre together; the synthesiser speaks slower by as much. */
const speakers: Record<Speaker, { voice: string; pitch: number; young: number }> = {
  girl: { voice: 'cmn-latn-pinyin+f2', pitch: 74, young: 1.12 },
  boy: { voice: 'cmn-latn-pinyin+m3', pitch: 66, young: 1.08 },
};
const wordsAMinute = { call: 150, say: 165 };

function speak({ pinyin, speaker, manner }: Line): Float32Array {
  const { voice, pitch, young } = speakers[speaker];
  const text = `<speak><prosody range="100">${pinyin}</prosody></speak>`;
  const speed = Math.round(wordsAMinute[manner] / young);
  const wav = execFileSync('espeak-ng', ['-v', voice, '-m', '-p', String(pitch), '-s', String(speed), '--stdout', text]);
  const trim = ['silence', '1', '0.01', '1%'];
  const effects = [
    ['gain', '-10'],
    ['speed', String(young)],
    ['rate', '-h', String(RATE)],
    // less of the synthesiser's buzz, more of a chest
    ['highpass', '130'],
    ['equalizer', '480', '1.2q', '2'],
    ['equalizer', '2800', '1.4q', '-4'],
    ['equalizer', '4600', '1.2q', '-5'],
    ['lowpass', '8200'],
    [...trim, 'reverse', ...trim, 'fade', 't', '0.05', 'reverse', 'fade', 't', '0.004'],
    ['pad', '0', '0.12'],
    ['reverb', '14', '60', '30', '100', '4'],
    ['reverse', 'fade', 't', '0.08', 'reverse'],
  ].flat();
  const raw = execFileSync('sox', ['-V1', '-t', 'wav', '-', '-t', 'f32', '-c', '1', '-', ...effects], { input: wav, maxBuffer: 1 << 26 });
  return new Float32Array(raw.buffer.slice(raw.byteOffset, raw.byteOffset + raw.length));
}

const wanted = process.argv.slice(2);
let size = 0;
for (const line of lines.filter(({ file }) => !wanted.length || wanted.some(word => file.includes(word)))) {
  const data = mp3(levelled(speak(line), RATE, -17), RATE, 32);
  const file = join(folder, line.file);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, data);
  size += data.length;
}
console.log(`${(size / 1024).toFixed(0)} KB written`);
