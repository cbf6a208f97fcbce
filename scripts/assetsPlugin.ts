import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join, resolve } from 'node:path';
import type { Plugin } from 'vite';
import { staticFiles } from '../server/http/staticFiles.ts';
import { artFolder, listPrefabPictures, writeAssetIndex } from './assets.ts';
import { LICENCE_FILE, licenceTexts } from './licences.ts';
import { type PackedArt, packArt } from './packArt.ts';

/** Where the bundles' files lie below the page. */
export const RESOURCE_FOLDER = 'res';

/** Keeps the asset index fresh, serves the drawn art while developing, and puts it and the licences beside the built page. */
export function assetsPlugin(): Plugin {
  let outDir = 'dist';
  let art: PackedArt = { places: {}, files: new Map() };
  return {
    name: 'assets',
    async config(_config, { command }) {
      if (command !== 'build') return { define: { PACKED_FILES: '{}', PREFAB_PICTURES: '{}' } };
      writeAssetIndex();
      const [packed, pictures] = await Promise.all([packArt(artFolder), listPrefabPictures()]);
      art = packed;
      return { define: { PACKED_FILES: JSON.stringify(art.places), PREFAB_PICTURES: pictures } };
    },
    configResolved(config) {
      outDir = resolve(config.root, config.build.outDir);
      writeAssetIndex();
    },
    configureServer(server) {
      /** A file wasn't right, as while one is written or a branch is changed: the next one may have mended it. */
      let isStale = false;
      server.watcher.on('all', (event, file) => {
        const isOtherPrefab = event !== 'change' && file.endsWith('.prefab.ts');
        if (!isOtherPrefab && !(isStale && file.endsWith('.ts'))) return;
        try {
          writeAssetIndex();
          isStale = false;
        } catch (error) {
          isStale = true;
          server.config.logger.error((error as Error).message, { timestamp: true });
        }
      });
      server.middlewares.use(
        `/${RESOURCE_FOLDER}/`,
        staticFiles(artFolder, (_area, text) => console.error(text)),
      );
    },
    generateBundle() {
      this.emitFile({ type: 'asset', fileName: LICENCE_FILE, source: licenceTexts() });
    },
    writeBundle() {
      for (const [name, data] of art.files) {
        const file = join(outDir, RESOURCE_FOLDER, name);
        mkdirSync(dirname(file), { recursive: true });
        writeFileSync(file, data);
      }
    },
  };
}
