import { type ChildProcess, spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { gameRoute, Route } from '../src/services/def/GameDef';
import { EnumItem } from '../src/services/def/ItemDef';
import { ShopType } from '../src/services/def/ShopDef';
import type { Player } from './lobby/Player';
import { COIN_GOODS } from './shop/catalogue';
import { RawClient } from './testing/RawClient';

const KILLS = 3;
/** The dearest one: it has no upper bound, and a purse like this one lasts. */
const ROOM = { matchid: 206, serverid: 'island-mjhzxl' };
const START = { [EnumItem.COIN]: 5_000_000_000, [EnumItem.SYCEE]: 1_000_000 };
const [GOODS] = COIN_GOODS;

let dataDir: string;
let program: ChildProcess | undefined;

beforeEach(async () => {
  dataDir = await mkdtemp(join(tmpdir(), 'killed-'));
  const players = ['shopper', 'gambler'].map((account, index): Player => {
    const tokens = [createHash('sha256').update(account).digest('hex')];
    const password = { salt: '', key: '' };
    const uid = String(100001 + index);
    return { uid, account, password, tokens, nickname: account, avatar: '1', mainGame: 'mjhzxl', items: { ...START }, equipped: {} };
  });
  await writeFile(join(dataDir, 'accounts.json'), JSON.stringify({ players }));
});
afterEach(async () => {
  await kill();
  await rm(dataDir, { recursive: true });
});

/** Starts the program as it is started for players, and answers its port. */
async function start(): Promise<number> {
  const env = { ...process.env, PORT: '0', DATA_DIR: dataDir };
  const args = ['--import', 'tsx', join(import.meta.dirname, 'main.ts')];
  program = spawn(process.execPath, args, { env, stdio: ['ignore', 'pipe', 'inherit'] });
  const [line] = (await once(createInterface(program.stdout!), 'line')) as [string];
  return Number(/^Ready: .*:(\d+)\/$/.exec(line)![1]);
}

async function kill(): Promise<void> {
  if (program?.kill('SIGKILL')) await once(program, 'exit');
  program = undefined;
}

type Items = Record<number, number>;

async function signIn(port: number, account: string): Promise<[client: RawClient, items: Items]> {
  const client = await RawClient.connect(port);
  const { ack } = await client.ask(Route.account, 'cproto.TokenLoginReq', { token: account });
  return [client, (ack.player_info as { items: Items }).items];
}

/** Buys on and on until the line breaks. Answers how often he was told that he had. */
async function shop(client: RawClient): Promise<number> {
  let bought = 0;
  try {
    for (;;) {
      const { name } = await client.ask(Route.account, 'cproto.PurchaseReq', { shop_type: ShopType.Coin, id: GOODS!.id });
      if (name === 'cproto.PurchaseAck') bought++;
    }
  } catch {
    return bought;
  }
}

/** Begins a hand, leaves it to the server, and answers what he owns as soon as he is told. */
async function gamble(client: RawClient): Promise<Items> {
  await client.ask(Route.island, 'cproto.SignupReq', {}, ROOM);
  const { ack } = await client.heard(({ name }) => name === 'cproto.StartClientAck');
  client.request(gameRoute('mjhzxl'), 'cproto.EnterGameReq', {}, { ...ROOM, tableid: ack.table_id });
  await client.heard(({ name }) => name === 'cproto.GameBeginAck');
  client.answers.length = 0;
  client.request(Route.island, 'cproto.ExitMatchReq', {}, ROOM);
  const totals = () => client.answers.filter(({ name }) => name === 'cproto.ItemsAck');
  // one when he leaves, one when the hand is over
  await client.heard(() => totals().length === 2);
  return totals()[1]!.ack.items as Items;
}

it('loses and makes no coin when it is killed, and keeps what it has told', async () => {
  let spent = 0;
  let gamblersItems: Items = START;
  for (let kills = 0; ; kills++) {
    const port = await start();
    const [shopper, goods] = await signIn(port, 'shopper');
    const sycee = START[EnumItem.SYCEE] - goods[EnumItem.SYCEE]!;
    expect(sycee).toBeGreaterThanOrEqual(spent);
    expect(goods[EnumItem.COIN]).toBe(START[EnumItem.COIN] + (sycee / GOODS!.sycee) * GOODS!.coins);
    const [gambler, items] = await signIn(port, 'gambler');
    expect(items).toEqual(gamblersItems);
    if (kills === KILLS) return;

    const shopping = shop(shopper);
    gamblersItems = await gamble(gambler);
    await kill();
    spent = sycee + (await shopping) * GOODS!.sycee;
  }
});
