import { fork } from 'node:child_process';
import { once } from 'node:events';
import { fileURLToPath } from 'node:url';
import { serverEnv } from '../../scripts/setup.mjs';

export interface ServerProcess {
  port: number;
  /** Ends it, and tells what it has used. */
  stop(): Promise<{ mostMemory: number; cpuSeconds: number }>;
}

/** The game server in a process of its own, with so many accounts that nobody asks for. */
export async function startServerProcess(accounts = 0): Promise<ServerProcess> {
  const script = fileURLToPath(new URL('lobby.server.ts', import.meta.url));
  const server = fork(script, [String(accounts)], { execArgv: ['--import', 'tsx'], env: { ...process.env, ...serverEnv } });
  const [{ port }] = (await once(server, 'message')) as [{ port: number }];
  const stop = async () => {
    server.send('stop');
    const [used] = (await once(server, 'message')) as [{ mostMemory: number; cpuSeconds: number }];
    return used;
  };
  return { port, stop };
}
