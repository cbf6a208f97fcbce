import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { type RunningServer, startServer } from '../server/server';
import { ManualClock } from '../server/testing/ManualClock';
import { init } from '../src/app/init';
import { openPayments } from '../src/app/openPayments';
import { director, type Node } from '../src/engine';
import { assets } from '../src/engine/assets/Assets';
import { touch } from '../src/engine/testing';
import { installSpriteLoading } from '../src/framework/asset/spriteLoading';
import { GameConfig } from '../src/framework/GameConfig';
import { gameUpdate, sdkconst } from '../src/framework/sdkconst';
import { ZORV_COMMON_UI } from '../src/framework/ui/UIEnum';
import { host } from '../src/host';
import { networkNewMgr } from '../src/network/NetworkNewManager';
import { EnumItem } from '../src/services/def/ItemDef';
import { seenPopups } from './support/play';

/** Of the page's clock, in ms. */
const FRAME = 20;
/** How long a finger stays down. */
const HELD = 60;
/** Long enough for the player to look at what has come. */
const REST = 1500;
/** Of the coins that he buys, in sycee. */
const PRICE = 30;

const BACK = 'closeBtn';
/** What he taps from the hall on, and what then lies on top. */
const WAY = [
  ['BtnMiddle1', 'matchview'],
  ['btnAddGold', 'MallView'],
  ['tabs/coin', 'MallView'],
  ['BtnGoods', 'tipWindow'],
  ['okBtn', 'MallView'],
  [BACK, 'matchview'],
  [BACK, 'hallScene'],
  ['HeadNode', 'PersonInfoView'],
  [BACK, 'hallScene'],
  ['BtnFD', 'createroomview'],
  ['joinBtn', 'joinroomview'],
  [BACK, 'createroomview'],
  [BACK, 'hallScene'],
] as const;

let clock: ManualClock;
let server: RunningServer;
let dataDir: string;

/** The page goes on frame by frame, and the server answers meanwhile. */
async function pass(ms: number): Promise<void> {
  for (let left = ms; left > 0; left -= FRAME) {
    vi.setSystemTime(Date.now() + FRAME);
    clock.advance(FRAME);
    director.tick(FRAME / 1000);
    gameUpdate();
    // the server tells nothing before it is on disk
    await server.lobby.accounts.save();
    do await new Promise(setImmediate);
    while (assets['awaited'] > 0);
  }
}

const top = (): Node => director.canvas.children.filter(({ active, name }) => active && name !== 'toastView').at(-1)!;
const sycee = () => server.lobby.accounts.find(String(sdkconst.userinfo.userId))!.items[EnumItem.SYCEE]!;

/** The first of that name. */
const find = (name: string, node: Node): Node | undefined =>
  node.name === name ? node : node.children.map(child => find(name, child)).find(Boolean);

/** `button` is a name, or several from the outside in. */
async function tap(button: string, pause: number, taps = 1): Promise<void> {
  const place = button
    .split('/')
    .reduce((node, name) => find(name, node)!, top())
    .convertToWorldSpaceAR();
  for (let i = 0; i < taps; i++) {
    touch('start', place);
    await pass(HELD);
    touch('end', place);
    await pass(pause - HELD);
  }
}

beforeAll(async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  clock = new ManualClock(Date.now());
  dataDir = await mkdtemp(join(tmpdir(), 'taps-'));
  server = await startServer({ port: 0, dataDir, clock, log: () => {} });
  GameConfig.WS_PROD = `ws://127.0.0.1:${server.port}/ws`;
  GameConfig.OpenLog = false;
  installSpriteLoading();
  openPayments();
  init();
  for (const [name, day] of seenPopups()) host.storage.set(name, day);
  sdkconst.networkMgr.connect();
  sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_LoginScene);
  while (top()?.name !== 'loginScene') await pass(FRAME);
  await pass(REST);
  await tap('btnGuest', REST);
  while (top().name !== 'hallScene') await pass(FRAME);
  await pass(REST);
});

afterAll(async () => {
  networkNewMgr.close();
  await server.close();
  await rm(dataDir, { recursive: true });
});

it.each([
  ['taps once', 1, REST],
  ['taps everything twice, quickly', 2, 200],
  ['taps everything twice', 2, 300],
  ['taps everything twice and takes his time', 2, 400],
  ['taps everything twice, slowly', 2, 550],
])('leads a player who %s through the hall, and sells him once what he buys', async (_who, taps, pause) => {
  const before = sycee();
  const came: string[] = [];
  for (const [button] of WAY) {
    await tap(button, pause, taps);
    await pass(REST);
    came.push(top().name);
  }
  expect(came).toEqual(WAY.map(([, view]) => view));
  expect(before - sycee()).toBe(PRICE);
});

it('leads a quick player from the shop over the matches to the hall', async () => {
  for (const [button] of WAY.slice(0, 2)) await tap(button, REST);
  await tap(BACK, 400, 2);
  await pass(REST);
  expect(top().name).toBe('hallScene');
});
