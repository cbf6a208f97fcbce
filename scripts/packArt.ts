import { Transformer } from '@napi-rs/image';
import { type Zippable, zipSync } from 'fflate';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { basename, dirname, extname, join } from 'node:path';
import { type PackedFiles, stemOf, voiceOf } from '../src/engine/assets/packedFiles.ts';
import { listFiles } from './assetIndex.ts';

/** Pictures that were made smaller before, by the content they were drawn with. */
const KEPT = '.webp';
/** A picture loses colours nobody sees only where that saves a good part; letters and flat colours stay as they are. */
const WORTH_LOSSES = 0.8;
const QUALITY = 80;
const DATE = new Date(2000, 0, 1);

export const hashOf = (data: Uint8Array) => createHash('sha256').update(data).digest('base64url').slice(0, 8);

/** What an earlier build has put into this file, else what `make` gives. */
export async function keptIn(file: string, make: () => Promise<Uint8Array>): Promise<Uint8Array> {
  if (existsSync(file)) return readFileSync(file);
  const made = await make();
  // written aside and moved, since several builds may run at a time
  const aside = `${file}.${process.pid}`;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(aside, made);
  renameSync(aside, file);
  return made;
}

/**
 * What travels with a file: a sheet with its frames and a skeleton with its pictures, since neither is of use alone, and what the
 * same voice says.
 */
function companyOf(file: string): string {
  if (extname(file) === '.mp3') return voiceOf(file) ?? file;
  return extname(file) === '.ttf' ? file : stemOf(file);
}

const isWebp = (data: Uint8Array) => String.fromCharCode(...data.subarray(8, 12)) === 'WEBP';

/** The same picture in fewer bytes. */
async function smaller(data: Buffer): Promise<Uint8Array> {
  const close = await new Transformer(data).webp(QUALITY);
  // without losses it is never that small, and takes long to find out where there are many colours
  const exact = close.length < data.length / 2 ? data : await new Transformer(data).webpLossless();
  return [data, exact, ...(close.length < exact.length * WORTH_LOSSES ? [close] : [])].sort((a, b) => a.length - b.length)[0]!;
}

const isText = (file: string) => /\.(json|atlas|fnt)$/.test(file);

async function pack(art: string, company: string, files: string[]): Promise<{ key: string; place: string; data: Uint8Array }> {
  const read = async (file: string) => {
    const data = readFileSync(join(art, file));
    if (extname(file) !== '.png') return data;
    return keptIn(join(art, KEPT, `${hashOf(data)}-${QUALITY}-${WORTH_LOSSES}`), () => smaller(data));
  };
  const parts = await Promise.all(files.map(read));
  if (files.length === 1) {
    const [file, data] = [files[0]!, parts[0]!];
    return { key: file, place: `${hashOf(data)}${isWebp(data) ? '.webp' : extname(file)}`, data };
  }
  const entries = files.map((file, i) => [basename(file), [parts[i]!, { level: isText(file) ? 9 : 0, mtime: DATE }]] as const);
  const data = zipSync(Object.fromEntries(entries) as Zippable);
  return { key: company, place: `${hashOf(data)}.zip`, data };
}

export interface PackedArt {
  /** Where the page finds what. */
  places: PackedFiles;
  /** By their paths. */
  files: Map<string, Uint8Array>;
}

/** Makes the drawn art ready for its way over a line: small pictures, few files, and names that may be kept for ever. */
export async function packArt(art: string): Promise<PackedArt> {
  const companies = new Map<string, string[]>();
  for (const file of listFiles(art).filter(name => !name.startsWith('.'))) {
    const company = companyOf(file);
    companies.set(company, [...(companies.get(company) ?? []), file]);
  }
  const packed = await Promise.all([...companies].map(([company, files]) => pack(art, company, files)));
  const places = Object.fromEntries(packed.map(({ key, place }) => [key, place]));
  return { places, files: new Map(packed.map(({ key, place, data }) => [`${stemOf(key)}-${place}`, data])) };
}
