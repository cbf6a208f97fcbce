import { createHash, type Hash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';

const importPattern = /(?:from\s+|import\s*\(\s*|import\s+)['"](\.{1,2}\/[^'"]+)['"]/g;

/** A number over the contents of all inputs. TypeScript files are followed through their relative imports. */
export function fingerprint(root: string, inputs: string[], salt: string): string {
  const files = new Set<string>();
  for (const input of inputs) collect(join(root, input), files);
  const hash = createHash('sha256').update(salt);
  for (const file of [...files].sort()) addFile(hash, relative(root, file), contents(file));
  return hash.digest('hex').slice(0, 24);
}

const cache = new Map<string, Buffer>();
function contents(file: string): Buffer {
  let data = cache.get(file);
  if (!data) cache.set(file, (data = readFileSync(file)));
  return data;
}

function addFile(hash: Hash, name: string, data: Buffer) {
  hash.update(`\0${name}\0${data.length}\0`).update(data);
}

function collect(path: string, files: Set<string>) {
  if (files.has(path)) return;
  if (!existsSync(path)) throw new Error(`the art build reads ${path}, which does not exist`);
  if (statSync(path).isDirectory()) {
    for (const name of readdirSync(path)) collect(join(path, name), files);
    return;
  }
  files.add(path);
  if (path.endsWith('.ts')) for (const next of importedFiles(path)) collect(next, files);
}

function importedFiles(path: string): string[] {
  const found: string[] = [];
  for (const [, name] of contents(path).toString('utf8').matchAll(importPattern)) {
    const base = join(dirname(path), name);
    const file = [base, `${base}.ts`, join(base, 'index.ts')].find(f => existsSync(f) && statSync(f).isFile());
    if (file) found.push(file);
  }
  return found;
}
