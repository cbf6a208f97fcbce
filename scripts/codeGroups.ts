import { existsSync, readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { normalizePath, type Plugin, type Rolldown } from 'vite';
import { root } from './assets.ts';

/** Phones keep the engine that they came with, where their store has no newer one. */
export const TARGET = 'es2018';
/** Such an engine knows no fields of classes. Plain assignments in their place are several times as fast as definitions. */
export const transform = { assumptions: { setPublicClassFields: true } };

/** A few files of code in place of hundreds. Each holds all that its sources import and no file before it has. */
export interface CodeGroup {
  name: string;
  /** Below `src/`: a module, or a folder with all its prefabs. */
  from: string[];
}

/** The bundler writes paths with `/`, on Windows too. */
function modulesOf(path: string): string[] {
  const place = normalizePath(join(root, 'src', path));
  if (!existsSync(place)) throw new Error(`scripts/codeGroups.ts: there is no src/${path}`);
  if (statSync(place).isFile()) return [place];
  const files = readdirSync(place, { recursive: true, encoding: 'utf8' });
  return files.filter(file => file.endsWith('.prefab.ts')).map(file => normalizePath(join(place, file)));
}

/** Spreads the modules over the groups, in their order, so that no file imports one that comes later. The rest is the last file's. */
export function inGroups(groups: CodeGroup[], rest: string) {
  let names: Map<string, string> | undefined;
  const spread = (context: Rolldown.ChunkingContext) => {
    names = new Map();
    for (const { name, from } of groups) {
      const found = new Set(from.flatMap(modulesOf).filter(id => !names!.has(id)));
      for (const id of found) {
        names.set(id, name);
        for (const imported of context.getModuleInfo(id)?.importedIds ?? []) if (!names.has(imported)) found.add(imported);
      }
    }
    return names;
  };
  // the page itself, and what the bundler adds
  const isFirst = (id: string, context: Rolldown.ChunkingContext) => id.startsWith('\0') || context.getModuleInfo(id)?.isEntry;
  const name = (id: string, context: Rolldown.ChunkingContext) =>
    (names ?? spread(context)).get(id) ?? (isFirst(id, context) ? groups[0]!.name : rest);
  // the groups are complete as they are
  return { includeDependenciesRecursively: false, groups: [{ debugName: 'groups', name }] };
}

/** Lets the page ask for a group's file together with the first one, not only when that runs. */
export function fetchEarly(group: string): Plugin {
  return {
    name: 'fetch-early',
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle }) {
        const chunk = Object.values(bundle ?? {}).find(file => file.type === 'chunk' && file.name === group);
        return chunk && [{ tag: 'link', attrs: { rel: 'modulepreload', crossorigin: true, href: `./${chunk.fileName}` } }];
      },
    },
  };
}

/** Has the browser compile all of a group's functions while it loads, beside the page's own work, not each one when it first runs. */
export function compileAhead(group: string): Plugin {
  return {
    name: 'compile-ahead',
    enforce: 'post',
    generateBundle(_options, bundle) {
      for (const file of Object.values(bundle))
        if (file.type === 'chunk' && file.name === group) file.code = `//# allFunctionsCalledOnLoad\n${file.code}`;
    },
  };
}
