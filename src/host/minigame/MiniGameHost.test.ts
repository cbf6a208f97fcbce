import { expect, it, vi } from 'vitest';
import type { TextInputOptions } from '../Host';
import type { MiniGameApi, PlatformSocket } from './MiniGameApi';
import { MiniGameAudio } from './MiniGameAudio';
import { MiniGameHost } from './MiniGameHost';
import { MiniGameTextInput } from './MiniGameTextInput';
import { platformFiles } from './platformFiles';
import { openPlatformSocket } from './platformSocket';
import { platformTexts } from './platformTexts';

/** The part of a platform that a test needs. */
const platform = (parts: object) => parts as MiniGameApi;

it('tells a missing text from an empty one and bears a full storage', () => {
  const stored = new Map<string, unknown>([['empty', ''], ['old', { a: 1 }]]); // prettier-ignore
  const texts = platformTexts(
    platform({
      getStorageSync: (key: string) => stored.get(key) ?? '',
      getStorageInfoSync: () => ({ keys: [...stored.keys()] }),
      setStorageSync: () => {
        throw new Error('full');
      },
    }),
  );
  expect([texts.get('empty'), texts.get('missing'), texts.get('old')]).toEqual(['', null, '{"a":1}']);
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(() => texts.set('new', 'x')).not.toThrow();
  expect(warn).toHaveBeenCalledOnce();
  warn.mockRestore();
});

it.each([
  ['upright, on a phone on its side', { left: 0, top: 47, width: 390, height: 763 }, { x: 47, y: 0, width: 750, height: 390 }],
  ['as the game lies', { left: 44, top: 0, width: 756, height: 369 }, { x: 44, y: 0, width: 756, height: 369 }],
  ['not at all', undefined, { x: 0, y: 0, width: 844, height: 390 }],
])('keeps the screen free of notches that the platform tells %s', (_, safeArea, expected) => {
  const nothing = () => {};
  const events = Object.fromEntries(
    ['Show', 'Hide', 'TouchStart', 'TouchMove', 'TouchEnd', 'TouchCancel'].map(name => [`on${name}`, nothing]),
  );
  const getSystemInfoSync = () => ({ windowWidth: 844, windowHeight: 390, safeArea });
  const device = new MiniGameHost(
    platform({ ...events, getFileSystemManager: nothing, createCanvas: () => ({}), getSystemInfoSync }),
  ).device();
  expect(device.safeArea).toEqual(expected);
});

it('tells the end of a connection once, however the platform reports it', () => {
  const heard: string[] = [];
  const sent: ArrayBuffer[] = [];
  const on: Record<string, (event?: object) => void> = {};
  const socket = {
    send: ({ data }: { data: ArrayBuffer }) => sent.push(data),
    ...Object.fromEntries(['onOpen', 'onMessage', 'onClose', 'onError'].map(name => [name, (fn: () => void) => (on[name] = fn)])),
  } as unknown as PlatformSocket;
  const open = openPlatformSocket(platform({ connectSocket: () => socket }), 'wss://game/ws', {
    onOpen: () => heard.push('open'),
    onMessage: data => heard.push(`got ${data}`),
    onError: message => heard.push(message),
    onClose: code => heard.push(`closed ${code}`),
  });
  expect(open.send(new Uint8Array([1]))).toBe(false);
  on.onOpen();
  expect(open.send(new Uint8Array([9, 1, 2, 9]).subarray(1, 3))).toBe(true);
  expect([...new Uint8Array(sent[0])]).toEqual([1, 2]);
  on.onMessage({ data: new Uint8Array([3, 4]).buffer });
  on.onError({ errMsg: 'line lost' });
  on.onClose({ code: 1006 });
  expect([heard, open.state]).toEqual([['open', 'got 3,4', 'line lost', 'closed 1006'], 'closed']);
});

const field: TextInputOptions = {
  value: '',
  maxLength: 6,
  type: 'text',
  rect: { x: 0, y: 0, width: 1, height: 1 },
  fontSize: 20,
  color: '#000',
};

it('takes text from the keyboard and reports its end once', () => {
  const on: Record<string, ((result: { value: string }) => void) | null> = {};
  const calls = ['Input', 'Confirm', 'Complete'].flatMap(name => [
    [`onKeyboard${name}`, (fn: () => void) => (on[name] = fn)],
    [`offKeyboard${name}`, () => (on[name] = null)],
  ]);
  const input = new MiniGameTextInput(
    platform({ ...Object.fromEntries(calls), showKeyboard() {}, hideKeyboard: () => on.Complete?.({ value: 'late' }) }),
  );
  const heard: string[] = [];
  const open = () =>
    input.open(field, {
      onChange: text => heard.push(text),
      onReturn: () => heard.push('return'),
      onEnd: text => heard.push(`end ${text}`),
    });
  const first = open();
  on.Input!({ value: '麻将' });
  on.Confirm!({ value: '麻将' });
  open().close();
  expect([heard, first.isOpen]).toEqual([['麻将', 'return', 'end 麻将', 'end '], false]);
});

it('keeps the texts of two fields apart, though the first one’s keyboard goes only when the second is asked for', () => {
  const listeners = new Set<(result: { value: string }) => void>();
  const shown: string[] = [];
  const nothing = () => {};
  const input = new MiniGameTextInput(
    platform({
      ...{ onKeyboardInput: nothing, offKeyboardInput: nothing, onKeyboardConfirm: nothing, offKeyboardConfirm: nothing },
      onKeyboardComplete: (listener: () => void) => listeners.add(listener),
      offKeyboardComplete: (listener: () => void) => listeners.delete(listener),
      showKeyboard: ({ defaultValue }: { defaultValue: string }) => shown.push(defaultValue),
      hideKeyboard: nothing,
    }),
  );
  const open = (value: string) => input.open({ ...field, value }, { onChange: nothing, onEnd: nothing });
  open('name');
  const second = open('address');
  expect(shown).toEqual(['name']);
  for (const listener of [...listeners]) listener({ value: 'name' });
  expect([shown, second.isOpen]).toEqual([['name', 'address'], true]);
});

it('removes files and whole folders, and reads what the package holds', async () => {
  const removed: string[] = [];
  const refuse = ({ fail }: { fail(error: object): void }) => fail({ errMsg: 'is a folder' });
  const files = platformFiles(
    platform({
      getFileSystemManager: () => ({
        unlink: refuse,
        rmdir: ({ dirPath, success }: { dirPath: string; success(): void }) => (removed.push(dirPath), success()),
        readdir: refuse,
        readFile: ({ filePath, success }: { filePath: string; success(result: object): void }) => success({ data: `text of ${filePath}` }),
      }),
    }),
  );
  await files.remove('cache');
  expect([removed, await files.list('gone'), await files.readText('res/a.json')]).toEqual([['cache'], [], 'text of res/a.json']);
});

/** A platform's players, which a call silences until its end. */
function phone() {
  const players: { src: string; volume: number; isPlaying: boolean }[] = [];
  let hangUp = () => {};
  const createInnerAudioContext = () => {
    const player = {
      ...{ src: '', volume: 1, isPlaying: false, duration: 0, currentTime: 0, onError() {} },
      play: () => (player.isPlaying = true),
      pause: () => (player.isPlaying = false),
      stop: () => (player.isPlaying = false),
    };
    players.push(player);
    return player;
  };
  const call = () => {
    for (const player of players) player.isPlaying = false;
    hangUp();
  };
  const onAudioInterruptionEnd = (listener: () => void) => void (hangUp = listener);
  return { players, call, audio: new MiniGameAudio(platform({ createInnerAudioContext, onAudioInterruptionEnd })) };
}

it('goes on with the music after a call, but not in the background', () => {
  const { players, call, audio } = phone();
  const isHeard = () => players.some(({ isPlaying }) => isPlaying);
  audio.music.play('hall.mp3', 0.4);
  call();
  expect(isHeard()).toBe(true);
  audio.suspend();
  call();
  expect(isHeard()).toBe(false);
  audio.resume();
  expect(isHeard()).toBe(true);
  audio.music.stop();
});

it('fades music in and out, and takes no player before there is music', () => {
  vi.useFakeTimers();
  const { players, audio } = phone();
  const { music } = audio;
  music.pause();
  expect(players).toEqual([]);
  music.play('hall.mp3', 0.4);
  vi.advanceTimersByTime(1000);
  music.play('table.mp3', 0.4);
  vi.advanceTimersByTime(300);
  const old = players.find(({ src }) => src === 'hall.mp3')!;
  expect(old.volume).toBeGreaterThan(0);
  expect(old.volume).toBeLessThan(0.4);
  vi.advanceTimersByTime(1000);
  expect(players.filter(player => player.isPlaying)).toMatchObject([{ src: 'table.mp3', volume: 0.4 }]);
  vi.useRealTimers();
});
