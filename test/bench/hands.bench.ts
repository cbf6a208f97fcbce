import { fork } from 'node:child_process';
import { once } from 'node:events';
import { fileURLToPath } from 'node:url';
import type { Bench } from './Bench';

const HANDS = 1000;

const bench: Bench = {
  name: `${HANDS} hands of a client without a screen at the real server`,
  async run() {
    const client = fork(fileURLToPath(new URL('hands.client.ts', import.meta.url)), [String(HANDS)], { execArgv: ['--import', 'tsx'] });
    const [figures] = (await once(client, 'message')) as [Record<string, string>];
    return figures;
  },
};
export default bench;
