// npm run dev: the page with live reload on PORT (8080), and the local game server on the port after it.
import { spawn } from 'node:child_process';
import { chosenPort, needPorts } from './ports.mjs';
import { ensureAssets, ensurePackages, root, serverEnv, tool } from './setup.mjs';

const port = chosenPort();
await needPorts([port, port + 1]);
await ensurePackages();
await ensureAssets();

const env = { GAME_SERVER: `http://localhost:${port + 1}` };
const server = spawn(process.execPath, ['--watch', '--import', 'tsx', 'server/main.ts'], {
  cwd: root,
  stdio: 'inherit',
  env: {
    ...process.env,
    ...serverEnv,
    // accounts of its own, so that it can run beside `npm start`
    DATA_DIR: process.env.DATA_DIR || 'data/dev',
    PORT: String(port + 1),
    LIVE_PAGE: `http://localhost:${port}/`,
  },
});
process.on('exit', () => server.kill());
process.exitCode = await tool('vite', ['--port', String(port), '--strictPort'], env);
process.exit();
