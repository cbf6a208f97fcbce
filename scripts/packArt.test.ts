import { createCanvas } from '@napi-rs/canvas';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { placeOf } from '../src/engine/assets/packedFiles';
import { fetchFile } from '../src/host/http';
import { packArt } from './packArt';

let folder: string;
const write = (path: string, data: string | Buffer) => {
  mkdirSync(dirname(join(folder, path)), { recursive: true });
  writeFileSync(join(folder, path), data);
};
beforeEach(() => void (folder = mkdtempSync(join(tmpdir(), 'art-'))));
afterEach(() => {
  rmSync(folder, { recursive: true });
  vi.unstubAllGlobals();
});

it('packs what belongs together, and the page reads every file out of it', async () => {
  const drawn: Record<string, string | Buffer> = {
    'hall/ui.png': createCanvas(40, 40).encodeSync('png'),
    'hall/ui.plist.json': '{"frames":{}}',
    'hall/ui.mp3': 'a click of the same name',
    'hall/hero.json': '{"bones":[]}',
    'hall/hero.atlas': 'hero.png',
    'table/voices/girl/one.mp3': 'one',
    'table/voices/girl/two.mp3': 'two',
    'table/voices/he_one.mp3': 'he',
    'table/voices/he_two.mp3': 'he',
    'table/voices/gong.mp3': 'gong',
    'table/letters.ttf': 'letters',
  };
  for (const [path, data] of Object.entries(drawn)) write(path, data);
  const { places, files } = await packArt(folder);
  expect(files.size).toBe(7);
  const asked = vi.fn(async (url: string) => new Response(files.get(url) as BodyInit | undefined, { status: files.has(url) ? 200 : 404 }));
  vi.stubGlobal('fetch', asked);
  const read = (path: string) => fetchFile(placeOf(places, path)!).then(answer => answer.text());
  const texts = Object.keys(drawn).filter(path => !path.endsWith('.png'));
  expect(await Promise.all(texts.map(read))).toEqual(texts.map(path => drawn[path]));
  expect((await read('hall/ui.png')).slice(8, 12)).toBe('WEBP');
  expect(asked).toHaveBeenCalledTimes(7);
  expect(placeOf(places, 'hall/none.png')).toBeNull();

  write('table/voices/girl/two.mp3', 'new');
  const next = await packArt(folder);
  const changed = [...next.files.keys()].filter(path => !files.has(path));
  expect(changed).toEqual([expect.stringMatching(/^table\/voices\/girl-[\w-]{8}\.zip$/)]);
});
