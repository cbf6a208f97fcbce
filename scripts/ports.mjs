import { createServer } from 'node:net';
import { fail } from './setup.mjs';

export function chosenPort() {
  const text = process.env.PORT || '8080';
  const port = Number(text);
  if (!Number.isInteger(port) || port < 1 || port > 65535) fail(`PORT must be a number from 1 to 65535, not "${text}".`);
  return port;
}

/** Ends the program unless all these ports are free. */
export async function needPorts(ports) {
  for (const port of ports)
    if (!(await isPortFree(port))) fail(`Port ${port} is taken, or closed to this program. Set PORT to another one, such as 3000.`);
}

function isPortFree(port) {
  return new Promise(done => {
    const probe = createServer();
    probe.once('error', () => done(false));
    probe.listen(port, () => probe.close(() => done(true)));
  });
}
