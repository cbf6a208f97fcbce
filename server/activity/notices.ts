import { readFile } from 'node:fs/promises';
import { join } from 'node:path';

/** What every player reads once a day after signing in. */
export interface Notice {
  id: number;
  text: string;
  /** Address of a picture. */
  image: string;
}

const isNotice = (value: unknown): value is Partial<Notice> => typeof value === 'object' && value !== null;

/** The notices in `notices.json` of the data folder: a list of `{"text", "image"}`. None without the file. */
export async function readNotices(dataDir: string): Promise<Notice[]> {
  const path = join(dataDir, 'notices.json');
  let document: string;
  try {
    document = await readFile(path, 'utf8');
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return [];
    throw error;
  }
  try {
    const list = JSON.parse(document) as unknown[];
    return list.filter(isNotice).map(({ text = '', image = '' }, index) => ({ id: index + 1, text: String(text), image: String(image) }));
  } catch {
    throw new Error(`${path} is no list of notices. Write it as [{"text": "..."}], or remove it.`);
  }
}
