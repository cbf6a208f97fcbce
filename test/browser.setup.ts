import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import type { TestProject } from 'vitest/node';

declare module 'vitest' {
  export interface ProvidedContext {
    /** The client as it was built for this run. */
    pageFolder: string;
  }
}

/** Builds the client once for all browser tests. */
export default async function setup(project: TestProject): Promise<() => void> {
  const folder = mkdtempSync(join(tmpdir(), 'client-'));
  await build({ mode: 'test', logLevel: 'warn', build: { outDir: folder, emptyOutDir: true } });
  project.provide('pageFolder', folder);
  return () => rmSync(folder, { recursive: true, force: true });
}
