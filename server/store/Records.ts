import { readdir } from 'node:fs/promises';
import { ClassicLevel } from 'classic-level';

/**
 * Records by key, in an embedded database that belongs to one process at a time.
 *
 * Whoever changes a record says so with `changed`. `save` writes everything that has changed since the last save as one batch,
 * which is on disk whole or not at all, wherever the process is killed. The batch is put together once the running code comes to its
 * end or to an `await`: what is changed without an `await` in between stays together, whether `save` is called before or after.
 */
export class Records<T> {
  private readonly database: ClassicLevel;
  /** Not yet on disk; `undefined` for records to be removed. */
  private changes = new Map<string, T | undefined>();
  /** Settles with the newest batch, and never rejects. */
  private written: Promise<void> = Promise.resolve();
  /** The batch that still takes changes. */
  private next?: Promise<void>;
  private hasFailed = false;
  private isClosed = false;

  private constructor(private readonly folder: string) {
    this.database = new ClassicLevel(folder);
  }

  /** Throws while somebody else has the folder open. */
  static async open<T>(folder: string): Promise<Records<T>> {
    const files = await readdir(folder).catch((): string[] => []);
    if (!files.includes('CURRENT') && files.some(file => /\.(ldb|log)$/.test(file)))
      throw new Error(
        `${folder} is damaged: the file CURRENT is missing. Bring it back from a copy, or move the folder away to begin anew.`,
      );
    const records = new Records<T>(folder);
    await records.openDatabase();
    return records;
  }

  async all(): Promise<T[]> {
    const texts = await this.database.values().all();
    return texts.map(text => JSON.parse(text) as T);
  }

  changed(key: string, record: T): void {
    this.changes.set(key, record);
  }

  removed(key: string): void {
    this.changes.set(key, undefined);
  }

  /** Resolves once all changes made so far are on disk. When that can't be, it rejects, and the next save tries them again. */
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
      await this.written;
      await this.database.close();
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
      await this.database.batch(batch, { sync: true });
    } catch (error) {
      this.hasFailed = true;
      this.changes = new Map([...changes, ...this.changes]);
      throw error;
    }
  }

  /** A batch that broke off, as on a full disk, spoils the log for all that follow it. Opening the database begins a new one. */
  private async reopen(): Promise<void> {
    await this.database.close();
    await this.openDatabase();
    this.hasFailed = false;
  }

  private async openDatabase(): Promise<void> {
    try {
      await this.database.open();
    } catch (error) {
      const cause = ((error as Error).cause ?? error) as NodeJS.ErrnoException;
      if (cause.code !== 'LEVEL_LOCKED') throw cause;
      throw new Error(`Another server uses ${this.folder}. Stop it, or choose another folder: DATA_DIR=...`, { cause });
    }
  }
}
