import { get } from 'node:http';
import { createServer } from 'node:net';
import { fail } from './setup.mjs';

export function chosenPort() {
  const text = process.env.PORT || '8080';
  const port = Number(text);
  if (!Number.isInteger(port) || port < 1 || port > 65535) fail(`PORT must be a number from 1 to 65535, not "${text}".`);
  return port;
}

export function isPortFree(port) {
  return new Promise(done => {
    const probe = createServer();
    probe.once('error', () => done(false));
    probe.listen(port, () => probe.close(() => done(true)));
  });
}

function answers(port, path, headers, isGood) {
  return new Promise(done => {
    const request = get({ host: 'localhost', port, path, headers, timeout: 2000 }, response => {
      response.resume();
      done(isGood(response.statusCode));
    });
    request.on('upgrade', (response, socket) => {
      socket.destroy();
      done(isGood(response.statusCode));
    });
    request.on('timeout', () => request.destroy());
    request.on('error', () => done(false));
  });
}

const UPGRADE = {
  Connection: 'Upgrade',
  Upgrade: 'websocket',
  'Sec-WebSocket-Version': '13',
  'Sec-WebSocket-Key': Buffer.from('is anyone there?').toString('base64'),
};

/** True once the page and the game socket both answer; false when they don't within the time. */
export async function waitForServer(port, seconds = 30) {
  for (let tries = seconds * 5; tries > 0; tries--) {
    const page = await answers(port, '/', {}, status => status === 200);
    if (page && (await answers(port, '/ws', UPGRADE, status => status === 101))) return true;
    await new Promise(next => setTimeout(next, 200));
  }
  return false;
}
