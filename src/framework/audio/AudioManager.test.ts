import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { HeadlessHost, host as previous, type HostSound, setHost } from '../../host';
import { AssetManager } from '../asset/AssetManager';
import { sdkconst } from '../sdkconst';
import { Timer } from '../timer/Timer';
import { AudioManager } from './AudioManager';
import { LineRank } from './Speech';

const SECONDS = 0.7;
const { Tile, Announcement, Call } = LineRank;

let host: HeadlessHost;
let audio: AudioManager;
/** Files that sound now, and all that have begun to. */
let sounding: string[];
let begun: string[];
/** Until a file is there that the table hasn't fetched ahead, in ms. */
let late: number;

beforeEach(() => {
  vi.useFakeTimers();
  [sounding, begun, late] = [[], [], 0];
  host = new HeadlessHost();
  setHost(host);
  const sound = (file: string): HostSound => ({
    duration: SECONDS,
    bytes: 0,
    release() {},
    play({ volume, onEnd }) {
      begun.push(file);
      sounding.push(file);
      const stop = () => {
        clearTimeout(timer);
        sounding = sounding.filter(other => other !== file);
      };
      const timer = setTimeout(() => (stop(), onEnd?.()), SECONDS * 1000);
      return { volume, pause() {}, resume() {}, stop };
    },
  });
  sdkconst.assetManager = Object.assign(Object.create(AssetManager.instance) as AssetManager, {
    load: (file: string, _type: unknown, _progress: unknown, done: (error: Error | null, asset: unknown) => void) => {
      if (file === 'missing.mp3') done(new Error('not there'), null);
      else if (late && file === 'g_zimo_01.mp3') setTimeout(() => done(null, { sound: sound(file) }), late);
      else done(null, { sound: sound(file) });
    },
  });
  sdkconst.timer = new Timer();
  audio = new AudioManager();
});
afterEach(() => {
  vi.useRealTimers();
  setHost(previous);
});

it('names the newest of several tiles that are discarded within a second', () => {
  for (const tile of ['wan1', 'tong2', 'tiao3']) {
    audio.playVoice(tile, Tile);
    audio.playEffect('m_DaPai.mp3');
    vi.advanceTimersByTime(300);
    expect(sounding.filter(file => file !== 'm_DaPai.mp3')).toHaveLength(1);
  }
  vi.advanceTimersByTime(5000);
  expect(begun).toEqual(['wan1', 'm_DaPai.mp3', 'm_DaPai.mp3', 'm_DaPai.mp3', 'tiao3']);
});

it('speaks a call at its moment, over a tile that is being named', () => {
  audio.playVoice('wan1', Tile);
  vi.advanceTimersByTime(100);
  audio.playVoice('peng', Call);
  expect(sounding).toEqual(['peng']);
});

it.each([
  [0, ['g_zimo_01.mp3', 'zimo', 'zimo']],
  [400, ['zimo', 'zimo']],
  [900, ['zimo', 'zimo']],
])("says a win once: in the player's own voice, not in the announcer's too, whose file takes %i ms", (ms, heard) => {
  late = ms;
  const moves = [() => audio.playEffect('g_zimo_01.mp3'), () => audio.playVoice('zimo', Call)];
  for (const order of [moves, moves.toReversed()]) {
    for (const play of order) play();
    expect(sounding).toEqual(['zimo']);
    vi.advanceTimersByTime(5000);
  }
  expect(begun).toEqual(heard);
});

it('says a win once that has to wait until another call is over', () => {
  audio.playVoice('peng', Call);
  vi.advanceTimersByTime(300);
  audio.playVoice('zimo', Call);
  audio.playEffect('g_zimo_01.mp3');
  vi.advanceTimersByTime(5000);
  expect(begun).toEqual(['peng', 'zimo']);
});

it('says nothing old after a stall, and every callback comes once', () => {
  const ended = vi.fn();
  for (let i = 0; i < 20; i++) audio.playVoice(`wan${i}`, Tile, ended);
  for (let i = 0; i < 20; i++) audio.playVoice(`call${i}`, i % 2 ? Call : Announcement, ended);
  for (let i = 0; i < 20; i++) audio.playEffect(`effect${i}`, false, ended);
  vi.advanceTimersByTime(3000);
  expect(begun.length).toBeLessThan(12);
  expect(sounding).toEqual([]);
  expect(ended).toHaveBeenCalledTimes(60);
});

it.each([
  ['the switch is turned off in mid-line', () => (audio.isEffectPause = true)],
  ['the app goes to the background', () => host.emit('hide')],
  ['a table clears up', () => audio.clearPool()],
])('ends everything with its callbacks when %s', (_, happen) => {
  const ended = vi.fn();
  audio.playVoice('wan1', Tile, ended);
  audio.playVoice('wan2', Tile, ended);
  audio.playEffect('coins', true, ended);
  happen();
  expect(sounding).toEqual([]);
  vi.advanceTimersByTime(5000);
  expect(ended).toHaveBeenCalledTimes(3);
});

it('calls back for a file that is missing', () => {
  const ended = vi.fn();
  audio.playEffect('missing.mp3', false, ended);
  audio.playVoice('missing.mp3', Call, ended);
  expect(ended).toHaveBeenCalledTimes(2);
});

it('obeys the music switch, and plays what was asked for meanwhile when it is on again', async () => {
  const { music } = host.audio;
  const heard = async (piece: string) => vi.waitFor(() => expect(music.heard.split('/').at(-1)).toBe(piece));
  audio.playMusic('bg_lobby.mp3');
  await heard('bg_lobby.mp3');
  audio.isMusicPause = true;
  expect(music.heard).toBe('');
  audio.playMusic('bg_normal.mp3');
  await vi.advanceTimersByTimeAsync(100);
  expect(music.heard).toBe('');
  audio.isMusicPause = false;
  await heard('bg_normal.mp3');
  audio.pauseMusic();
  expect(music.heard).toBe('');
  audio.resumeMusic();
  expect(music.heard).not.toBe('');
});

it.each([
  ['isMusicPause', true],
  ['isEffectPause', true],
  ['isFangyanPause', true],
  ['isDuanyuPause', true],
  ['sex', 2],
])('obeys %s at once, and remembers it for the next start', (name, value) => {
  Reflect.set(audio, name, value);
  expect([audio, new AudioManager()].map(manager => Reflect.get(manager, name))).toEqual([value, value]);
});

it('plays one of several sounds', () => {
  const ended = vi.fn();
  audio.playEffectRandom(['cheers'], false, ended);
  vi.advanceTimersByTime(1000);
  expect([begun, ended.mock.calls.length]).toEqual([['cheers'], 1]);
});

it('ends one sound, and leaves the others', () => {
  for (const file of ['welcome', 'cheers']) audio.playEffect(file);
  audio.stopEffect('welcome');
  expect(sounding).toEqual(['cheers']);
});

it('asks again for music that did not come', () => {
  vi.spyOn(sdkconst.assetManager, 'locate')
    .mockImplementationOnce((_file, done) => done(null))
    .mockImplementation((file, done) => done(file));
  audio.playMusic('bg_lobby.mp3');
  expect(host.audio.music.heard).toBe('');
  vi.advanceTimersByTime(5000);
  sdkconst.timer.tick();
  expect(host.audio.music.heard).toBe('bg_lobby.mp3');
});

it('goes on sounding when the clock is set back', () => {
  audio.playEffect('m_DaPai.mp3');
  vi.setSystemTime(Date.now() - 3_600_000);
  audio.playEffect('m_DaPai.mp3');
  expect(begun).toEqual(['m_DaPai.mp3', 'm_DaPai.mp3']);
});
