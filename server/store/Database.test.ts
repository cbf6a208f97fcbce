import { mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ClassicLevel } from 'classic-level';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Database, type Records } from './Database';

let folder: string;
let database: Database;
let records: Records<{ coins: number }>;

async function open(): Promise<void> {
  database = await Database.open(folder);
  records = database.records();
}

beforeEach(async () => {
  folder = await mkdtemp(join(tmpdir(), 'database-'));
  await open();
});
afterEach(async () => {
  vi.restoreAllMocks();
  await database.close();
  await rm(folder, { recursive: true });
});

it('writes in one batch what changes without an await in between, whenever it was asked to save', async () => {
  const batch = vi.spyOn(ClassicLevel.prototype, 'batch');
  const [giver, taker] = [{ coins: 10 }, { coins: 0 }];
  records.changed('1', giver);
  const saved = records.save();
  giver.coins -= 4;
  taker.coins += 4;
  records.changed('2', taker);
  await saved;
  await records.save();
  expect(batch).toHaveBeenCalledOnce();
  expect(await records.all()).toEqual([{ coins: 6 }, { coins: 4 }]);
});

it('saves with the next batch what a full disk refused, in a log that no broken entry spoils', async () => {
  const reopened = vi.spyOn(ClassicLevel.prototype, 'open');
  vi.spyOn(ClassicLevel.prototype, 'batch').mockRejectedValueOnce(new Error('disk full'));
  records.changed('1', { coins: 1 });
  await expect(records.save()).rejects.toThrow('disk full');
  records.changed('2', { coins: 2 });
  await records.save();
  expect(reopened).toHaveBeenCalledOnce();
  expect(await records.all()).toEqual([{ coins: 1 }, { coins: 2 }]);
});

it('tries again by itself what a full disk refused', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  vi.spyOn(ClassicLevel.prototype, 'batch').mockRejectedValueOnce(new Error('disk full')).mockRejectedValueOnce(new Error('still full'));
  records.changed('1', { coins: 1 });
  await expect(records.save()).rejects.toThrow('disk full');
  await vi.waitFor(async () => expect(await records.all()).toEqual([{ coins: 1 }]), { timeout: 5000 });
  vi.useRealTimers();
});

it('refuses to begin anew where the file that names the others is lost', async () => {
  records.changed('1', { coins: 1 });
  await database.close();
  const path = join(folder, 'CURRENT');
  const current = await readFile(path);
  await rm(path);
  await expect(Database.open(folder)).rejects.toThrow('CURRENT is missing. Bring it back');
  await writeFile(path, current);
  await open();
  expect(await records.all()).toEqual([{ coins: 1 }]);
});

it('says how to keep what can still be read where a file is damaged', async () => {
  for (let uid = 1; uid <= 500; uid++) records.changed(String(uid), { coins: Math.random() });
  await database.close();
  await open();
  await database.close();
  const table = join(
    folder,
    (await readdir(folder)).find(file => file.endsWith('.ldb'))!,
  );
  const whole = await readFile(table);
  const spoilt = Buffer.from(whole);
  spoilt.fill(0, 100, 200);
  for (const found of [spoilt, whole.subarray(0, 0), undefined]) {
    await (found ? writeFile(table, found) : rm(table));
    const opening = open().then(() => records.all());
    await expect(opening).rejects.toThrow(/is damaged: .*keep what can still be read/);
    await database.close();
  }
  // Windows doesn't let the repair move the spoilt file aside, so that it recovers nothing there
  if (process.platform === 'win32') return;
  await writeFile(table, spoilt);
  await ClassicLevel.repair(folder);
  await open();
  expect((await records.all()).length).toBeGreaterThan(100);
});

it('keeps the kinds of records apart, and saves them together', async () => {
  const batch = vi.spyOn(ClassicLevel.prototype, 'batch');
  const [gifts, rooms] = [database.records<string>('gift'), database.records<string>('room')];
  records.changed('9', { coins: 1 });
  gifts.changed('9', 'cake');
  rooms.changed('9', 'hall');
  expect(await gifts.get('9')).toBe('cake');
  expect(await gifts.get('8')).toBeUndefined();
  expect(batch).toHaveBeenCalledOnce();
  gifts.removed('9');
  await database.save();
  expect([await records.all(), await gifts.all(), await rooms.all()]).toEqual([[{ coins: 1 }], [], ['hall']]);
});
