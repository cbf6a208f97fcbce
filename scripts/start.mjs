// npm start: installs what is missing, draws the art, builds the client and serves it with the local game server.
// PORT sets the port (8080).
import { spawn } from 'node:child_process';
import { ensureAssets, ensurePackages, fail, root, tool } from './setup.mjs';
import { chosenPort, isPortFree, waitForServer } from './ports.mjs';

const port = chosenPort();
if (!(await isPortFree(port))) {
  fail(`Port ${port} is taken by another program. Stop it, or choose another port: PORT=${port + 1} npm start`);
}

await ensurePackages();
await ensureAssets();
if ((await tool('vite', ['build', '--logLevel', 'warn'])) !== 0) fail('The client could not be built; the messages stand above.');

const server = spawn(process.execPath, ['--import', 'tsx', 'server/main.ts'], {
  cwd: root,
  stdio: 'inherit',
  env: { ...process.env, PORT: String(port) },
});
server.on('exit', code => process.exit(code ?? 1));
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => server.kill(signal));

if (await waitForServer(port)) {
  console.log(`\nThe game is ready: http://localhost:${port}/   (Ctrl+C stops it)`);
} else {
  server.kill();
  fail('The game server started but did not answer within 30 seconds.');
}
