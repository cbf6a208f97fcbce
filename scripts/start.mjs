// npm start: installs what is missing, draws the art, builds the client and serves it with the local game server.
// PORT sets the port (8080). The server prints the address once page and socket answer.
import { chosenPort, needPorts } from './ports.mjs';
import { ensureAssets, ensurePackages, fail, run, serverEnv, tool } from './setup.mjs';

const port = chosenPort();
await needPorts([port]);

await ensurePackages();
await ensureAssets();
console.log('Building the client ...');
if ((await tool('vite', ['build', '--logLevel', 'warn'])) !== 0) fail('The client could not be built; the messages stand above.');

process.exitCode = await run(process.execPath, ['--import', 'tsx', 'server/main.ts'], { ...serverEnv, PORT: String(port) });
