import { setTimeout as pause } from 'node:timers/promises';
import { RawClient } from '../../server/testing/RawClient';
import { Message, MessageType } from '../../src/network/codec/Message';
import { Packet, PacketType } from '../../src/network/codec/Packet';
import { HEARTBEAT_ROUTE } from '../../src/network/def/ApiMsgEnum';
import { gameRoute, Route } from '../../src/services/def/GameDef';
import type { Bench } from './Bench';
import { startServerProcess } from './serverProcess';

const ACCOUNTS = 20_000;
const SAVES = 200;
const REGISTRATIONS = 500;
const GUESSERS = 300;
const DEAF = 12;
/** For attacks that would go on for ever, in ms. */
const ATTACK_MS = 5000;
const ROOM = { matchid: 202, serverid: 'island-mjhzxl' };

const account = (client: RawClient, name: string, fields: object) => client.ask(Route.account, `cproto.${name}Req`, fields);
const connect = (port: number, count: number) => Promise.all(Array.from({ length: count }, () => RawClient.connect(port)));

async function msOf(task: Promise<unknown>): Promise<number> {
  const start = performance.now();
  await task;
  return performance.now() - start;
}

/** Sits down at a table, and answers how long it then takes to hear how that stands. */
async function sitDown(port: number): Promise<() => Promise<number>> {
  const client = await RawClient.connect(port);
  await account(client, 'Register', { account: 'seated', password: 'bench-1', avatar: '1' });
  await client.ask(Route.island, 'cproto.SignupReq', {}, ROOM);
  const { ack } = await client.heard(({ name }) => name === 'cproto.StartClientAck');
  const table = { ...ROOM, tableid: ack.table_id };
  return () => {
    client.answers.length = 0;
    client.request(gameRoute('mjhzxl'), 'cproto.EnterGameReq', {}, table);
    return msOf(client.heard(({ name }) => name === 'cproto.EnterGameAck'));
  };
}

/** The longest that the player at the table waits while something goes on. */
async function slowest(wait: () => Promise<number>, attack: Promise<unknown>): Promise<number> {
  let isOver = false;
  void attack.finally(() => (isOver = true));
  let longest = 0;
  while (!isOver) {
    longest = Math.max(longest, await wait());
    await pause(10);
  }
  return longest;
}

/** Everybody tries one password after the other, each at another name. */
async function guessPasswords(clients: RawClient[]): Promise<void> {
  const until = performance.now() + ATTACK_MS;
  const guess = async (client: RawClient, index: number) => {
    for (let i = 0; performance.now() < until; i++) await account(client, 'Login', { account: `u${index}-${i}`, password: 'guess' });
  };
  await Promise.all(clients.map(guess));
}

/** How long a player waits to be signed in while others from his address have been guessing for a while. */
async function signInBeside(port: number, guessing: Promise<unknown>): Promise<number> {
  const [client] = await connect(port, 1);
  await pause(ATTACK_MS / 2);
  const time = await msOf(account(client!, 'Login', { account: 'writer', password: 'bench-1' }));
  await guessing;
  return time;
}

/** Frames as long as the server takes them, full of one request. */
function sendFull(client: RawClient, frames: number, route: string, body = ''): void {
  const data = new TextEncoder().encode(body);
  const message = Message.encode({ type: MessageType.Request, id: 1, route, data, compressed: false, err: false });
  const packet = Packet.encode(PacketType.Data, message);
  const frame = Buffer.concat(Array.from({ length: Math.floor(250_000 / packet.length) }, () => packet));
  for (let i = 0; i < frames; i++) client.sendFrame(frame);
}

async function sendRefused(client: RawClient): Promise<void> {
  sendFull(client, 10, Route.account, '{"req":{"@type":"/cproto.NoSuchReq"}}');
  await pause(ATTACK_MS);
  client.close();
}

/** What a server needs, in MB, for clients that ask on and on and read no answer. */
async function memoryForDeaf(): Promise<number> {
  const server = await startServerProcess();
  const clients = await connect(server.port, DEAF);
  for (const client of clients) {
    client.stopReading();
    sendFull(client, 40, HEARTBEAT_ROUTE);
  }
  await pause(3 * ATTACK_MS);
  const { mostMemory } = await server.stop();
  for (const client of clients) client.close();
  return mostMemory / 2 ** 20;
}

const bench: Bench = {
  name: `What others make a player wait, with ${ACCOUNTS} accounts`,
  async run() {
    const server = await startServerProcess(ACCOUNTS);
    const { port } = server;
    const [writer] = await connect(port, 1);
    await account(writer!, 'Register', { account: 'writer', password: 'bench-1', avatar: '1' });
    const saves: number[] = [];
    for (let i = 0; i < SAVES; i++) saves.push(await msOf(account(writer!, 'UpdateAccount', { nickname: `w${i}`, avatar: '1' })));
    saves.sort((a, b) => a - b);

    const wait = await sitDown(port);
    const newcomers = await connect(port, REGISTRATIONS);
    const registrations = newcomers.map((client, index) =>
      msOf(account(client, 'Register', { account: `new${index}`, password: 'bench-1', avatar: '1' })),
    );
    const besideRegistrations = await slowest(wait, Promise.all(registrations));
    const besideGuessing = await slowest(wait, guessPasswords(newcomers.slice(0, GUESSERS)));
    const signIn = await signInBeside(port, guessPasswords(newcomers.slice(0, GUESSERS)));
    const besideRefusals = await slowest(wait, sendRefused(newcomers[0]!));
    for (const client of newcomers) client.close();
    await server.stop();
    const ms = (value: number) => `${value.toFixed(1)} ms`;
    return {
      'save of one account, half of them within': ms(saves[SAVES / 2]!),
      'slowest save': ms(saves.at(-1)!),
      [`slowest of ${REGISTRATIONS} registrations at once`]: ms(Math.max(...(await Promise.all(registrations)))),
      'longest wait at a table meanwhile': ms(besideRegistrations),
      [`… while ${GUESSERS} connections guess passwords`]: ms(besideGuessing),
      '… while one sends full frames of refused requests': ms(besideRefusals),
      [`sign-in while ${GUESSERS} guess from the same address`]: ms(signIn),
      [`most memory with ${DEAF} clients that never read`]: `${(await memoryForDeaf()).toFixed(0)} MB`,
    };
  },
};
export default bench;
