import { scrypt } from 'node:crypto';
import { availableParallelism } from 'node:os';
import { promisify } from 'node:util';
import { Refusal, RefusalCode } from './Refusal';
import { type Asker, Turns } from './Turns';

const derive = promisify(scrypt) as (password: string, salt: Buffer, length: number) => Promise<Buffer>;

/** Keys and files share Node's threads. One stays free, so that no save waits for passwords, and so does a core for the tables. */
const THREADS = Number(process.env.UV_THREADPOOL_SIZE) || 4;
const KEYS_AT_ONCE = Math.max(1, Math.min(THREADS, availableParallelism()) - 1);
const KEY_BYTES = 32;

const turns = new Turns(KEYS_AT_ONCE);

/** The key of a password. Takes a processor core for a moment, so everybody waits for his turn. */
export async function deriveKey(password: string, salt: Buffer, asker: Asker): Promise<Buffer> {
  const key = await turns.take(asker, () => derive(password, salt, KEY_BYTES));
  if (!key) throw new Refusal(RefusalCode.tooManyTries, '连接已断开');
  return key;
}
