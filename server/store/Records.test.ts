import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ClassicLevel } from 'classic-level';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Records } from './Records';

let folder: string;
let records: Records<{ coins: number }>;

beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'records-'));
  records = await Records.open(folder);
});
afterEach(async () => {
  vi.restoreAllMocks();
  await records.close();
  await rm(folder, { recursive: true });
});

it('writes in one batch what changes without an await in between, whenever it was asked to save', async () => {
  const batch = vi.spyOn(ClassicLevel.prototype, 'batch');
  const [giver, taker] = [{ coins: 10 }, { coins: 0 }];
  records.changed('giver', giver);
  const saved = records.save();
  giver.coins -= 4;
  taker.coins += 4;
  records.changed('taker', taker);
  await saved;
  await records.save();
  expect(batch).toHaveBeenCalledOnce();
  expect(await records.all()).toEqual([{ coins: 6 }, { coins: 4 }]);
});

it('saves with the next batch what a full disk refused, in a log that no broken entry spoils', async () => {
  const reopened = vi.spyOn(ClassicLevel.prototype, 'open');
  vi.spyOn(ClassicLevel.prototype, 'batch').mockRejectedValueOnce(new Error('disk full'));
  records.changed('a', { coins: 1 });
  await expect(records.save()).rejects.toThrow('disk full');
  records.changed('b', { coins: 2 });
  await records.save();
  expect(reopened).toHaveBeenCalledOnce();
  expect(await records.all()).toEqual([{ coins: 1 }, { coins: 2 }]);
});

it('refuses to begin anew where the file that names the others is lost', async () => {
  records.changed('a', { coins: 1 });
  await records.close();
  const path = join(folder, 'CURRENT');
  const current = await readFile(path);
  await rm(path);
  await expect(Records.open(folder)).rejects.toThrow('CURRENT is missing. Bring it back');
  await writeFile(path, current);
  records = await Records.open(folder);
  expect(await records.all()).toEqual([{ coins: 1 }]);
});
