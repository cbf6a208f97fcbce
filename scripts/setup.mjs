// What every command needs before it can begin. Only Node.js built-ins: it runs before anything is installed.
import { spawn, spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync, readFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { delimiter, dirname, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = resolve(dirname(fileURLToPath(import.meta.url)), '..');

/** What the game server starts with: Node's own four threads are few for the passwords of a crowd. */
export const serverEnv = { UV_THREADPOOL_SIZE: String(Math.max(4, availableParallelism())) };

/** Ends the program with one message for the person who started it. */
export function fail(message) {
  console.error(`\n${message}`);
  process.exit(1);
}

/** Runs a command in the project's folder with its output shown; resolves with its exit code. */
export function run(command, args, env = {}) {
  return new Promise((done, failed) => {
    const child = spawn(command, args, { cwd: root, stdio: 'inherit', env: { ...process.env, ...env } });
    // Stopping this script stops what it runs; the child ends first and says how.
    const pass = signal => {
      // a Windows console has told the child already, and there a signal ends it at once
      if (process.platform !== 'win32') child.kill(signal);
    };
    for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, pass);
    child.on('error', failed);
    child.on('exit', (code, signal) => {
      for (const name of ['SIGINT', 'SIGTERM']) process.off(name, pass);
      done(signal ? 1 : (code ?? 1));
    });
  });
}

/** Runs one of the installed packages' tools (`vite`, `typescript`, ...) with the Node.js that runs this script. */
export function tool(name, args, env) {
  const folder = join(root, 'node_modules', ...name.split('/'));
  const { bin } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));
  const file = typeof bin === 'string' ? bin : Object.values(bin)[0];
  return run(process.execPath, [join(folder, file), ...args], env);
}

/** True when every package that the lock file names is there in that version. */
function isInstalled() {
  const installed = join(root, 'node_modules/.package-lock.json');
  if (!existsSync(installed)) return false;
  const wanted = JSON.parse(readFileSync(join(root, 'package-lock.json'), 'utf8')).packages;
  const present = JSON.parse(readFileSync(installed, 'utf8')).packages;
  return Object.entries(wanted).every(
    ([path, entry]) => path === '' || (present[path] ? present[path].version === entry.version : entry.optional || entry.peer),
  );
}

export async function ensurePackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) fail(`Node.js 20.19 or newer is needed, this is ${process.version}.`);
  if (isInstalled()) return;
  console.log('Installing packages ...');
  const args = ['ci', '--no-audit', '--no-fund'];
  // Windows starts npm only in a shell
  const code = await (process.platform === 'win32' ? run('cmd', ['/c', 'npm', ...args]) : run('npm', args));
  if (code !== 0) fail('npm ci failed; its messages stand above.');
}

function isExecutable(path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** Path of a Chromium or Chrome: the setting CHROMIUM, else the first one found; empty when there is none. */
export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe'];
  const folders = (process.env.PATH ?? '').split(delimiter);
  const places = [
    ...folders.flatMap(folder => names.map(name => join(folder, name))),
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    '/Applications/Chromium.app/Contents/MacOS/Chromium',
    'C:/Program Files/Google/Chrome/Application/chrome.exe',
  ];
  return places.find(isExecutable) ?? '';
}

function hasChineseFont() {
  const list = spawnSync('fc-list', [':lang=zh', 'family'], { encoding: 'utf8' });
  return list.status === 0 && list.stdout.trim() !== '';
}

/** The browser tests need Chromium, and a Chinese font for texts that are looked at. */
export async function ensureChromium() {
  const missing = [];
  if (!findChromium()) missing.push('chromium');
  if (process.platform === 'linux' && !hasChineseFont()) missing.push('fonts-noto-cjk');
  if (missing.length > 0 && existsSync('/etc/debian_version') && process.getuid?.() === 0) {
    console.log(`Installing ${missing.join(' and ')} ...`);
    const quiet = { DEBIAN_FRONTEND: 'noninteractive' };
    await run('apt-get', ['update', '-qq'], quiet);
    const code = await run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', 'fontconfig', ...missing], quiet);
    if (code !== 0) fail(`apt-get could not install ${missing.join(' and ')}; its messages stand above.`);
  }
  const path = findChromium();
  if (!path)
    fail('The browser tests need Chromium: install it (Debian: apt-get install chromium fonts-noto-cjk) or set CHROMIUM to its path.');
  process.env.CHROMIUM = path;
}

/** Draws the art that is missing or whose sources changed, then writes the asset index. */
export async function ensureAssets() {
  if ((await tool('tsx', ['art/build.ts'])) !== 0) fail('The art could not be drawn; the messages stand above.');
  if ((await tool('tsx', ['scripts/assets.ts'])) !== 0) fail('The asset index could not be written; the messages stand above.');
}
