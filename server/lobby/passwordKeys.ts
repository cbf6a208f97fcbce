import { scrypt } from 'node:crypto';
import { promisify } from 'node:util';

const derive = promisify(scrypt) as (password: string, salt: Buffer, length: number) => Promise<Buffer>;

/** Node has four threads for keys and files: one stays free, so that no save waits for passwords. */
const KEYS_AT_ONCE = 3;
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
