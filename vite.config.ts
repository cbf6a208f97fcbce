import { defineConfig } from 'vite';
import { assetsPlugin } from './scripts/assetsPlugin.ts';
import { slimRenderer } from './scripts/slimRenderer.ts';

const gameServer = process.env.GAME_SERVER;

export default defineConfig({
  // The page may lie in any folder of a site.
  base: './',
  plugins: [assetsPlugin(), slimRenderer()],
  server: gameServer ? { proxy: { '/ws': { target: gameServer, ws: true } } } : {},
  build: {
    target: 'es2022',
    assetsDir: 'code',
    chunkSizeWarningLimit: 1500,
    // Click records name their component's class, and messages name the one that failed.
    rolldownOptions: { output: { keepNames: true } },
  },
});
