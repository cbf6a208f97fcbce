import { mkdir, readFile, rm, stat, utimes, writeFile } from 'node:fs/promises';
import { join } from 'node:path';

/** The file that says who uses a folder: his process id. He touches it as long as he lives, for after a crash the id may be somebody else's. */
const FILE = 'server.lock';
const TOUCH_MS = 2000;
const STALE_MS = 10_000;

/** Takes a data folder for this server alone, and answers what gives it back. Throws while another one has it. */
export async function lockFolder(folder: string): Promise<() => Promise<void>> {
  await mkdir(folder, { recursive: true });
  const path = join(folder, FILE);
  const owner = await liveOwner(path);
  if (owner) throw new Error(`Another server (process ${owner}) uses ${folder}. Stop it, or choose another folder: DATA_DIR=...`);
  await rm(path, { force: true });
  // fails if another one has been quicker
  await writeFile(path, String(process.pid), { flag: 'wx' });
  const touching = setInterval(() => void utimes(path, new Date(), new Date()).catch(() => {}), TOUCH_MS).unref();
  return async () => {
    clearInterval(touching);
    await rm(path, { force: true });
  };
}

async function liveOwner(path: string): Promise<number | undefined> {
  const text = await readFile(path, 'utf8').catch(() => '');
  const pid = Number(text);
  const touched = await stat(path).then(
    info => info.mtimeMs,
    () => 0,
  );
  return pid > 0 && Date.now() - touched < STALE_MS && isAlive(pid) ? pid : undefined;
}

function isAlive(pid: number): boolean {
  try {
    process.kill(pid, 0);
    return true;
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM';
  }
}
