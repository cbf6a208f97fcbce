/**
 * Plays the scores of this folder (MIDI) on sampled instruments. The recordings are committed, so that only who changes a score
 * needs this:
 *
 *   apt-get install fluidsynth fluid-soundfont-gm ffmpeg
 *   npm run music               every score
 *   npm run music -- win        the scores with one of these words in their names
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { readdirSync, rmSync, statSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { MUSIC_OVERLAP } from '../../src/host/MusicDecks';

const INSTRUMENTS = '/usr/share/sounds/sf2/FluidR3_GM.sf2';
/** Background music repeats: its next round begins when the last bar is over, while that still rings. Bars of four beats. */
const BACKGROUND: Record<string, { bars: number; tempo: number }> = {
  bg_lobby: { bars: 44, tempo: 92 },
  bg_normal: { bars: 36, tempo: 66 },
};
/** LUFS; background music is made for long listening */
const LOUDNESS = { background: -20, short: -17 };
const ROOM = { 'room-size': 0.55, damp: 0.35, width: 0.8, level: 0.65 };

const folder = dirname(fileURLToPath(import.meta.url));

/** What ffmpeg says about a sound's loudness and peak, in dB. */
function measure(wav: string): { loudness: number; peak: number } {
  const { stderr } = spawnSync('ffmpeg', ['-hide_banner', '-i', wav, '-af', 'highpass=45,ebur128=peak=true', '-f', 'null', '-'], {
    encoding: 'utf8',
  });
  const last = (pattern: RegExp) => Number([...stderr.matchAll(pattern)].at(-1)?.[1]);
  return { loudness: last(/I:\s+(-?[\d.]+) LUFS/g), peak: last(/Peak:\s+(-?[\d.]+) dBFS/g) };
}

function record(name: string): void {
  const wav = join(folder, `${name}.wav`);
  const mp3 = join(folder, `${name}.mp3`);
  const room = Object.entries(ROOM).map(([key, value]) => `-osynth.reverb.${key}=${value}`);
  const score = join(folder, `${name}.mid`);
  execFileSync('fluidsynth', [
    ...['-ni', '-g', '0.5', '-r', '44100', '-o', 'synth.polyphony=512', ...room],
    ...['-T', 'wav', '-O', 'float', '-F', wav, INSTRUMENTS, score],
  ]);
  const piece = BACKGROUND[name];
  const { loudness, peak } = measure(wav);
  const gain = LOUDNESS[piece ? 'background' : 'short'] - loudness;
  const length = piece ? (piece.bars * 4 * 60) / piece.tempo + MUSIC_OVERLAP : 0;
  const ends = piece
    ? `apad,atrim=end=${length},afade=t=out:st=${length - 0.5}:d=0.5`
    : 'silenceremove=start_periods=1:start_threshold=-60dB,areverse,silenceremove=start_periods=1:start_threshold=-55dB,afade=d=0.25,areverse';
  const polish = `highpass=45,volume=${gain}dB,alimiter=limit=0.8:attack=2:release=60:level=0,${ends}`;
  const form = piece ? ['-b:a', '64k', '-joint_stereo', '1'] : ['-ac', '1', '-b:a', '56k'];
  execFileSync('ffmpeg', [
    ...['-y', '-v', 'error', '-i', wav, '-af', polish, '-ar', '32000', ...form],
    ...['-map_metadata', '-1', '-id3v2_version', '0', mp3],
  ]);
  rmSync(wav);
  console.log(`${name}: ${loudness} LUFS and ${peak} dB at most before levelling, ${statSync(mp3).size >> 10} KB`);
}

const words = process.argv.slice(2);
const scores = readdirSync(folder).filter(file => file.endsWith('.mid'));
for (const name of scores.map(file => file.slice(0, -'.mid'.length)))
  if (!words.length || words.some(word => name.includes(word))) record(name);
