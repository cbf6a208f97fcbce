import { defineConfig } from 'vite';
import { assetsPlugin } from './scripts/assetsPlugin.ts';
import { type CodeGroup, compileAhead, fetchEarly, inGroups, TARGET, transform } from './scripts/codeGroups.ts';
import { slimRenderer } from './scripts/slimRenderer.ts';

const gameServer = process.env.GAME_SERVER;

/** In the order in which a player meets them. */
const CODE: CodeGroup[] = [
  { name: 'core', from: ['app/browser.ts', 'app/mainScene.prefab.ts'] },
  {
    name: 'program',
    from: ['app/main.prefab.ts', 'hall/login/loginScene.prefab.ts', 'hall/login/agreementNotice1View.prefab.ts', 'framework/ui/windows'],
  },
  { name: 'skeletons', from: ['engine/skeleton/SkeletonAsset.ts', 'engine/pixi/SkeletonDrawing.ts'] },
  { name: 'hall', from: ['hall/hallScene.prefab.ts', 'app/openPayments.ts', 'services/cs/CustomerService.ts'] },
  { name: 'table', from: ['mahjong', 'results'] },
  { name: 'stores', from: ['channel/storeChannels.ts', 'hall/login'] },
];

export default defineConfig({
  // The page may lie in any folder of a site.
  base: './',
  plugins: [assetsPlugin(), slimRenderer(), fetchEarly('program'), compileAhead('table')],
  server: {
    proxy: gameServer ? { '/ws': { target: gameServer, ws: true } } : undefined,
    // Windows removes no folder that is being watched, and each build of the package begins with that
    watch: { ignored: '**/dist-minigame/**' },
  },
  build: {
    target: TARGET,
    assetsDir: 'code',
    chunkSizeWarningLimit: 1500,
    // Click records name their component's class, and messages name the one that failed.
    rolldownOptions: { transform, output: { keepNames: true, codeSplitting: inGroups(CODE, 'windows') } },
  },
});
