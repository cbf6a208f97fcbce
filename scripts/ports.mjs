import { createServer } from 'node:net';
import { fail } from './setup.mjs';

export function chosenPort() {
  const text = process.env.PORT || '8080';
  const port = Number(text);
  if (!Number.isInteger(port) || port < 1 || port > 65535) fail(`PORT must be a number from 1 to 65535, not "${text}".`);
  return port;
}

/** Ends the program unless all these ports are free; `command` is what the person has to run again. */
export async function needPorts(ports, command) {
  for (const port of ports) {
    const fault = await faultOf(port);
    if (!fault) continue;
    if (fault === 'EACCES') fail(`Port ${port} is for administrators only. Choose another port: PORT=8080 ${command}`);
    const other = Math.max(...ports) + 1;
    fail(`Port ${port} is taken by another program. Stop that one, or choose another port: PORT=${other} ${command}`);
  }
}

/** Why nothing can listen there; empty for a free port. */
function faultOf(port) {
  return new Promise(done => {
    const probe = createServer();
    probe.once('error', ({ code }) => done(code));
    probe.listen(port, () => probe.close(() => done('')));
  });
}
