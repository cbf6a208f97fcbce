import { cpSync, existsSync } from 'node:fs';
import { join, resolve, sep } from 'node:path';
import type { Plugin } from 'vite';
import { staticFiles } from '../server/http/staticFiles.ts';
import { artFolder, writeAssetIndex } from './assets.ts';
import { LICENCE_FILE, licenceTexts } from './licences.ts';

/** Where the bundles' files lie below the page. */
export const RESOURCE_FOLDER = 'res';

/** Keeps the asset index fresh, serves the drawn art while developing, and puts it and the licences beside the built page. */
export function assetsPlugin(): Plugin {
  let outDir = 'dist';
  return {
    name: 'assets',
    configResolved(config) {
      outDir = resolve(config.root, config.build.outDir);
      writeAssetIndex();
    },
    configureServer(server) {
      const refresh = (file: string) => {
        if (file.endsWith('.prefab.ts')) writeAssetIndex();
      };
      server.watcher.on('add', refresh).on('unlink', refresh);
      server.middlewares.use(
        `/${RESOURCE_FOLDER}/`,
        staticFiles(artFolder, (_area, text) => console.error(text)),
      );
    },
    generateBundle() {
      this.emitFile({ type: 'asset', fileName: LICENCE_FILE, source: licenceTexts() });
    },
    writeBundle() {
      const isAsset = (source: string) => !source.slice(artFolder.length).includes(`${sep}.`);
      if (existsSync(artFolder)) cpSync(artFolder, join(outDir, RESOURCE_FOLDER), { recursive: true, filter: isAsset });
    },
  };
}
