import { setTimeout as pause } from 'node:timers/promises';
import { RawClient } from '../../server/testing/RawClient';
import { GAME_TEXTS, Route } from '../../src/services/def/GameDef';
import type { Bench } from './Bench';
import { startServerProcess } from './serverProcess';

const CLIENTS = 500;
const SECONDS = 60;
/** As often as the client's own heartbeat. */
const HEARTBEAT_MS = 6000;

const signIns: number[] = [];
const answers: number[] = [];
let failed = 0;

async function timed(times: number[], asked: Promise<{ name: string }>): Promise<void> {
  const start = performance.now();
  try {
    const { name } = await asked;
    if (name === 'cproto.ErrorAck') failed++;
    else times.push(performance.now() - start);
  } catch {
    failed++;
  }
}

/** Signs in, then asks for lists every second and for a heartbeat every six until the minute is over. */
async function play(client: RawClient, index: number, until: number): Promise<void> {
  const account = `load${index}`;
  await timed(signIns, client.ask(Route.account, 'cproto.RegisterReq', { account, password: 'load-test', avatar: '1' }));
  let nextBeat = 0;
  for (let round = index; performance.now() < until; round++) {
    client.answers.length = 0;
    const game_type = GAME_TEXTS[round % GAME_TEXTS.length];
    await timed(answers, client.ask(Route.tourney, 'cproto.TouneyListReq', { game_type, zone: '' }));
    await timed(answers, client.ask(Route.sign, 'cproto.SignListReq', { game_type }));
    if (performance.now() >= nextBeat) {
      nextBeat = performance.now() + HEARTBEAT_MS;
      await timed(answers, client.ask('proxy.player.heartbeat', ''));
    }
    await pause(1000);
  }
}

const bench: Bench = {
  name: `${CLIENTS} clients in the lobby of one server process for ${SECONDS} seconds`,
  async run() {
    const server = await startServerProcess();
    const clients = await Promise.all(Array.from({ length: CLIENTS }, () => RawClient.connect(server.port)));
    const until = performance.now() + SECONDS * 1000;
    await Promise.all(clients.map((client, index) => play(client, index, until)));
    const dropped = clients.filter(client => client.closed).length;
    const { mostMemory, cpuSeconds } = await server.stop();
    for (const client of clients) client.close();

    const within = (times: number[], share: number) => {
      times.sort((a, b) => a - b);
      return `${times[Math.min(times.length - 1, Math.floor(times.length * share))]?.toFixed(1)} ms`;
    };
    return {
      'answers a second': Math.round(answers.length / SECONDS),
      'half of the answers within': within(answers, 0.5),
      '99 of 100 within': within(answers, 0.99),
      'slowest answer': within(answers, 1),
      'slowest of the registrations, all at once': within(signIns, 1),
      'refused or lost': failed,
      'connections dropped': dropped,
      'server memory': `${Math.round(mostMemory / 2 ** 20)} MB`,
      'server processor time': `${cpuSeconds.toFixed(1)} s`,
    };
  },
};
export default bench;
