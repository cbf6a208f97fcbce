import { cpSync, createReadStream, existsSync, statSync } from 'node:fs';
import { extname, join, resolve, sep } from 'node:path';
import type { Plugin } from 'vite';
import { artFolder, writeAssetIndex } from './assets.ts';
import { LICENCE_FILE, licenceTexts } from './licences.ts';

/** Where the bundles' files lie below the page. */
export const RESOURCE_FOLDER = 'res';

const TYPES: Record<string, string> = {
  '.json': 'application/json',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.jpg': 'image/jpeg',
  '.mp3': 'audio/mpeg',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
};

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
      server.middlewares.use(`/${RESOURCE_FOLDER}/`, (request, response, next) => {
        const file = resolve(artFolder, '.' + decodeURIComponent(new URL(request.url ?? '/', 'http://page').pathname));
        if (!file.startsWith(artFolder + sep) || !existsSync(file) || !statSync(file).isFile()) return next();
        response.setHeader('Content-Type', TYPES[extname(file)] ?? 'application/octet-stream');
        createReadStream(file).pipe(response);
      });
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
