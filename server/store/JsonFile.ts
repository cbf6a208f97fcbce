import { mkdir, open, readFile, rename } from 'node:fs/promises';
import { dirname } from 'node:path';

/**
 * One JSON document on disk. A write goes to a second file that then takes the first one's place,
 * so that a crash leaves either the old or the new document, never half of one.
 */
export class JsonFile<T> {
  private writing: Promise<void> | null = null;
  private next: Promise<void> | null = null;

  constructor(
    private readonly path: string,
    private readonly snapshot: () => T,
  ) {}

  async read(): Promise<T | null> {
    let text: string;
    try {
      text = await readFile(this.path, 'utf8');
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'ENOENT') return null;
      throw error;
    }
    try {
      return JSON.parse(text) as T;
    } catch {
      throw new Error(`${this.path} is no valid JSON. Repair it, or move it away to start with no accounts.`);
    }
  }

  /** Resolves once a write that began after this call is on disk; calls that come meanwhile share one write. */
  save(): Promise<void> {
    if (!this.writing) return (this.writing = this.write().finally(() => (this.writing = null)));
    return (this.next ??= this.writing
      .catch(() => {})
      .then(() => {
        this.next = null;
        return this.save();
      }));
  }

  private async write(): Promise<void> {
    await mkdir(dirname(this.path), { recursive: true });
    const draft = `${this.path}.new`;
    const file = await open(draft, 'w');
    try {
      await file.writeFile(JSON.stringify(this.snapshot()));
      await file.sync();
    } finally {
      await file.close();
    }
    await rename(draft, this.path);
  }
}
