import { afterEach, expect, it, vi } from 'vitest';
import { fetchFile } from './http';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** A body that ends, or one whose line dies after the first part. */
const bodyOf = (text: string, signal: AbortSignal, ends: boolean) =>
  new ReadableStream({
    start(body) {
      body.enqueue(new TextEncoder().encode(text));
      if (ends) body.close();
      else signal.addEventListener('abort', () => body.error(signal.reason));
    },
  });

it('asks again for a file whose line has died in silence, before its first part or after it', async () => {
  vi.useFakeTimers();
  const lines = [
    (signal: AbortSignal) => new Promise((_, fail) => signal.addEventListener('abort', () => fail(signal.reason))),
    async (signal: AbortSignal) => new Response(bodyOf('ha', signal, false)),
    async (signal: AbortSignal) => new Response(bodyOf('half', signal, true)),
  ];
  vi.stubGlobal('fetch', (_url: string, { signal }: { signal: AbortSignal }) => lines.shift()!(signal));
  const file = fetchFile('tile.png').then(answer => answer.text());
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await file).toBe('half');
});

it('asks again for a file when the net was gone for a moment, but not for one that the server lacks or a foreign site keeps to itself', async () => {
  vi.useFakeTimers();
  const fetched = vi.fn(async (url: string) => new Response(url, { status: url === 'tile.png' ? 200 : 404 }));
  fetched.mockRejectedValueOnce(new TypeError('Failed to fetch')).mockRejectedValueOnce(new TypeError('Failed to fetch'));
  vi.stubGlobal('fetch', fetched);
  const file = fetchFile('tile.png').then(answer => answer.text());
  await vi.advanceTimersByTimeAsync(6000);
  expect(await file).toBe('tile.png');
  await expect(fetchFile('none.png')).rejects.toThrow('404');
  fetched.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await expect(fetchFile('https://heads.example/7')).rejects.toThrow('Failed');
  expect(fetched).toHaveBeenCalledTimes(5);
});

it('lets a file wait for its turn as long as others come', async () => {
  vi.useFakeTimers();
  const asked: string[] = [];
  vi.stubGlobal('fetch', async (url: string, { signal }: { signal: AbortSignal }) => {
    asked.push(url);
    const wait = url === 'large.png' ? 8000 : 16_000;
    await new Promise((go, fail) => {
      setTimeout(go, wait);
      signal.addEventListener('abort', () => fail(signal.reason));
    });
    return new Response(bodyOf(url, signal, true));
  });
  const files = Promise.all(['large.png', 'next.png'].map(url => fetchFile(url).then(answer => answer.text())));
  await vi.advanceTimersByTimeAsync(30_000);
  expect([await files, asked]).toEqual([
    ['large.png', 'next.png'],
    ['large.png', 'next.png'],
  ]);
});
