import { readdir } from 'node:fs/promises';
import { ClassicLevel } from 'classic-level';

/** ms until a batch that could not be written is tried again */
const RETRY_AFTER = 1000;
/** How the database complains of a file that is spoilt, lost or cut short. On Windows it does so in that machine's language. */
const DAMAGE = process.platform === 'win32' ? /Corruption|\.ldb/ : /Corruption|No such file|Invalid argument/;

/** Records of one kind by key. */
export interface Records<T> {
  all(): Promise<T[]>;
  /** Reads one that isn't kept in memory, as it is once all changes made so far are on disk; rejects when they can't be. */
  get(key: string): Promise<T | undefined>;
  changed(key: string, record: T): void;
  removed(key: string): void;
  /** Resolves once all changes made so far are on disk, those of other kinds too. */
  save(): Promise<void>;
}

/**
 * Records of several kinds, on disk and owned by one process at a time.
 *
 * Whoever changes a record says so with `changed`. `save` writes everything that has changed since the last save as one batch,
 * which is on disk whole or not at all, wherever the process is killed. The batch is put together once the running code comes to its
 * end or to an `await`: what is changed without an `await` in between stays together, whether `save` is called before or after.
 */
export class Database {
  private readonly level: ClassicLevel;
  /** Not yet on disk; `undefined` for records to be removed. */
  private changes = new Map<string, unknown>();
  /** Settles with the newest batch, and never rejects. */
  private written: Promise<void> = Promise.resolve();
  /** The batch that still takes changes. */
  private next?: Promise<void>;
  private hasFailed = false;
  private retry?: NodeJS.Timeout;
  private isClosed = false;

  private constructor(private readonly folder: string) {
    this.level = new ClassicLevel(folder);
  }

  /** Throws while somebody else has the folder open. */
  static async open(folder: string): Promise<Database> {
    const files = await readdir(folder).catch((): string[] => []);
    if (!files.includes('CURRENT') && files.some(file => /\.(ldb|log)$/.test(file))) throw damaged(folder, 'the file CURRENT is missing');
    const database = new Database(folder);
    await database.openLevel();
    return database;
  }

  /** The records of one kind. Only the players' stand without a name, under their uids. */
  records<T>(kind?: string): Records<T> {
    const prefix = kind ? `${kind}/` : '';
    // up to the next character after "/" and after "9"
    const range = kind ? { gt: prefix, lt: `${kind}0` } : { lt: ':' };
    return {
      all: async () => (await this.readAll(range)).map(text => JSON.parse(text) as T),
      get: async key => {
        await this.save();
        const text = await this.level.get(prefix + key);
        return text === undefined ? undefined : (JSON.parse(text) as T);
      },
      changed: (key, record) => void this.changes.set(prefix + key, record),
      removed: key => void this.changes.set(prefix + key, undefined),
      save: () => this.save(),
    };
  }

  /** Resolves once all changes made so far are on disk. When that can't be, it rejects, and they are tried again until they are. */
  save(): Promise<void> {
    if (!this.next) {
      this.next = this.written.then(() => this.write());
      this.written = this.next.catch(() => {});
    }
    return this.next;
  }

  /** Saves for the last time. */
  async close(): Promise<void> {
    try {
      await this.save();
    } finally {
      this.isClosed = true;
      clearTimeout(this.retry);
      await this.written;
      await this.level.close();
    }
  }

  private async write(): Promise<void> {
    this.next = undefined;
    const { changes } = this;
    if (changes.size === 0) return;
    if (this.isClosed) throw new Error(`${this.folder} is closed`);
    this.changes = new Map();
    const batch = [...changes].map(([key, record]) =>
      record === undefined ? ({ type: 'del', key } as const) : ({ type: 'put', key, value: JSON.stringify(record) } as const),
    );
    try {
      if (this.hasFailed) await this.reopen();
      await this.level.batch(batch, { sync: true });
    } catch (error) {
      this.hasFailed = true;
      this.changes = new Map([...changes, ...this.changes]);
      clearTimeout(this.retry);
      this.retry = setTimeout(() => void this.save().catch(() => {}), RETRY_AFTER);
      throw error;
    }
  }

  /** A batch that broke off, as on a full disk, spoils the log for all that follow it. Opening the database begins a new one. */
  private async reopen(): Promise<void> {
    await this.level.close();
    await this.openLevel();
    this.hasFailed = false;
  }

  private async openLevel(): Promise<void> {
    try {
      await this.level.open();
    } catch (error) {
      throw this.explained(error);
    }
  }

  private async readAll(range: object): Promise<string[]> {
    try {
      return await this.level.values(range).all();
    } catch (error) {
      throw this.explained(error);
    }
  }

  private explained(error: unknown): Error {
    const cause = ((error as Error).cause ?? error) as NodeJS.ErrnoException;
    if (cause.code === 'LEVEL_LOCKED')
      return new Error(`Another server uses ${this.folder}. Stop it, or choose another folder: DATA_DIR=...`, { cause });
    return DAMAGE.test(cause.message) ? damaged(this.folder, cause.message) : cause;
  }
}

const damaged = (folder: string, what: string) =>
  new Error(
    `${folder} is damaged: ${what}. Bring it back from a copy, or move the folder away to begin anew. ` +
      `To keep what can still be read, copy the folder and run: node -e "require('classic-level').ClassicLevel.repair(process.argv[1])" "${folder}"`,
  );
