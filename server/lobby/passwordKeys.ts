import { scrypt } from 'node:crypto';
import { availableParallelism } from 'node:os';
import { promisify } from 'node:util';

const derive = promisify(scrypt) as (password: string, salt: Buffer, length: number) => Promise<Buffer>;

/** Keys and files share Node's threads. One stays free, so that no save waits for passwords, and so does a core for the tables. */
const THREADS = Number(process.env.UV_THREADPOOL_SIZE) || 4;
const KEYS_AT_ONCE = Math.max(1, Math.min(THREADS, availableParallelism()) - 1);
const KEY_BYTES = 32;
const waiting: (() => void)[] = [];
let atWork = 0;

/** The key of a password. Takes a processor core for a moment, so all others wait in line. */
export async function deriveKey(password: string, salt: Buffer): Promise<Buffer> {
  if (atWork === KEYS_AT_ONCE) await new Promise<void>(resolve => waiting.push(resolve));
  else atWork++;
  try {
    return await derive(password, salt, KEY_BYTES);
  } finally {
    // whoever is next takes the place over
    const next = waiting.shift();
    if (next) next();
    else atWork--;
  }
}
