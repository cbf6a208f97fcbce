import { scrypt } from 'node:crypto';
import { availableParallelism } from 'node:os';
import { promisify } from 'node:util';
import { Refusal, RefusalCode } from './Refusal';

const derive = promisify(scrypt) as (password: string, salt: Buffer, length: number) => Promise<Buffer>;

/** Keys and files share Node's threads. One stays free, so that no save waits for passwords, and so does a core for the tables. */
const THREADS = Number(process.env.UV_THREADPOOL_SIZE) || 4;
const KEYS_AT_ONCE = Math.max(1, Math.min(THREADS, availableParallelism()) - 1);
const KEY_BYTES = 32;

/** Who waits for a key. */
export interface Asker {
  address: string;
  isOpen: boolean;
}

/** By address, the one whose turn is next at the front. */
const lines = new Map<string, { asker: Asker; go(isThere: boolean): void }[]>();
let atWork = 0;

/** The key of a password. Takes a processor core for a moment, so all wait in line: one address after the other, and only who is still there. */
export async function deriveKey(password: string, salt: Buffer, asker: Asker): Promise<Buffer> {
  if (atWork === KEYS_AT_ONCE) {
    const isThere = await new Promise<boolean>(go => {
      const line = lines.get(asker.address);
      if (line) line.push({ asker, go });
      else lines.set(asker.address, [{ asker, go }]);
    });
    if (!isThere) throw new Refusal(RefusalCode.tooManyTries, '连接已断开');
  } else atWork++;
  try {
    return await derive(password, salt, KEY_BYTES);
  } finally {
    passOn();
  }
}

function passOn(): void {
  for (const [address, line] of lines) {
    lines.delete(address);
    const gone = line.findIndex(({ asker }) => asker.isOpen);
    for (const { go } of line.splice(0, gone < 0 ? line.length : gone)) go(false);
    const next = line.shift();
    if (!next) continue;
    if (line.length > 0) lines.set(address, line);
    return next.go(true);
  }
  atWork--;
}
