import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { init } from '../src/app/init';
import { openPayments } from '../src/app/openPayments';
import { debugMgr } from '../src/debug/DebugMgr';
import { Button, director, type Node, RichText, Label } from '../src/engine';
import { resetScene, tap } from '../src/engine/testing';
import { installSpriteLoading } from '../src/framework/asset/spriteLoading';
import { MsgCenter } from '../src/framework/event/MsgCenter';
import { convertMsg2ViewMsg, sdkconst } from '../src/framework/sdkconst';
import { Timer } from '../src/framework/timer/Timer';
import type { Sample } from '../src/framework/ui/Sample';
import { prefabs } from '../src/generated/prefabs';
import { ApiMsgEnum } from '../src/network/def/ApiMsgEnum';
import { networkNewMgr, NetworkState } from '../src/network/NetworkNewManager';

const samples = import.meta.glob<{ default: Sample }>('../src/**/*.sample.ts', { eager: true });
const sampleOf = (name: string): Sample =>
  Object.entries(samples).find(([file]) => file.endsWith(`/${name.replace('.prefab', '.sample.ts')}`))?.[1].default ?? {};

/** What runs the program itself and shows nothing. */
const isView = (name: string): boolean => !/^(main|mainScene|startGameCodeNode_\w+)\.prefab$/.test(name);

const failures: string[] = [];

/** On a phone the canvas is drawn at about half its size; letters below this can't be read there. */
const SMALLEST_TEXT = 19;

/** What stands in letters that are too small, with their size. */
function tinyTexts(node: Node, scale = 1): string[] {
  if (!node.active) return [];
  const here = scale * node.scaleY;
  const label = node.getComponent(Label) ?? node.getComponent(RichText);
  const size = Math.min(...(label?.getPicture().runs ?? []).map(run => run.fontSize)) * here;
  const own = size < SMALLEST_TEXT ? [`${node.name} "${label!.string}": ${size.toFixed(1)}`] : [];
  return [...own, ...node.children.flatMap(child => tinyTexts(child, here))];
}

beforeAll(() => {
  // so that a tap comes after the player has seen what it hits
  vi.useFakeTimers({ toFake: ['Date'] });
  for (const level of ['log', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation((...words) => void failures.push(words.map(String).join(' ')));
  vi.spyOn(networkNewMgr, 'getState').mockReturnValue(NetworkState.Connected);
  vi.spyOn(networkNewMgr, 'sendAsyncMessage').mockReturnValue(1);
  vi.spyOn(networkNewMgr, 'sendNotify').mockImplementation(() => {});
  vi.spyOn(networkNewMgr, 'connect').mockImplementation(() => {});
  installSpriteLoading();
});
afterAll(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});
/** Each view is seen by a player who has just signed in, whatever the samples of others have left. */
beforeEach(() => {
  resetScene();
  sdkconst.msgCenter = new MsgCenter();
  sdkconst.timer = new Timer();
  openPayments();
  init();
  sdkconst.uiManager.isBackModel = true;
  Object.assign(sdkconst.userinfo, { userId: '100482', nickName: '阿榕', figureId: 12, coin: 128_400, sycee: 360, vip: 3000, exp: 5200 });
  sdkconst.msgCenter.notify(convertMsg2ViewMsg(ApiMsgEnum.PlayerInfoAck));
  debugMgr['lines'].splice(0);
  failures.splice(0);
});

const views = Object.keys(prefabs).filter(isView);

/** Opens a view as the program does, with its sample data. */
async function open(name: string): Promise<Node> {
  const { data } = sampleOf(name);
  const failure = await new Promise(finishCb =>
    sdkconst.uiManager.showInRootAsync({ name, data: typeof data === 'function' ? data() : data, notUseLoading: true, finishCb }),
  );
  expect(failure).toBeNull();
  return sdkconst.uiManager.getUIDataByName(name)!.node!;
}

function frames(): void {
  for (let frame = 0; frame < 30; frame++) {
    vi.setSystemTime(Date.now() + 50);
    sdkconst.timer.tick();
    director.tick(0.05);
  }
}

it.each(views)('%s opens by its name alone, again when it is open, and after a close', async name => {
  const { prepare, play } = sampleOf(name);
  prepare?.();
  for (let round = 0; round < 2; round++) {
    const view = await open(name);
    play?.(view);
    frames();
    await open(name);
    frames();
    expect(director.canvas.children.flatMap(child => tinyTexts(child))).toEqual([]);
    sdkconst.uiManager.hideByName(name);
  }
  expect(failures).toEqual([]);
});

it.each(views)('%s bears a tap on each of its buttons', async name => {
  const { prepare, play } = sampleOf(name);
  for (let next = 0, count = 1; next < count; next++) {
    prepare?.();
    const view = await open(name);
    play?.(view);
    frames();
    const buttons = view.getComponentsInChildren(Button).filter(({ node }) => node.activeInHierarchy);
    count = buttons.length;
    if (next < count) tap(buttons[next]!.node);
    await new Promise(setImmediate);
    frames();
    sdkconst.uiManager.closeOtherWindow();
    sdkconst.uiManager.hideByName(name);
  }
  expect(failures).toEqual([]);
});

/** Requests since the last look, by name. The samples' own answers give way to them. */
function takeRequests(): Set<string> {
  const { accountSystem, activitySystem, matchSystem, gameSystem } = sdkconst;
  for (const system of [accountSystem, activitySystem, matchSystem, gameSystem] as object[])
    for (const name of Object.keys(system)) if (name in Object.getPrototypeOf(system)) Reflect.deleteProperty(system, name);
  const { calls } = vi.mocked(networkNewMgr.sendAsyncMessage).mock;
  return new Set(calls.splice(0).map(([, body]) => (body as { req: { '@type': string } }).req['@type'].split('/')[1]!));
}

it.each(views)('%s asks again after a new sign-in, because what was asked over a lost line has no answer', async name => {
  const { prepare, play } = sampleOf(name);
  prepare?.();
  takeRequests();
  const view = await open(name);
  play?.(view);
  frames();
  const asked = takeRequests();
  // once a day
  asked.delete(ApiMsgEnum.LoginNoticeReq);
  for (const answer of [ApiMsgEnum.LoginAck, ApiMsgEnum.PlayerInfoAck]) sdkconst.msgCenter.notify(convertMsg2ViewMsg(answer));
  frames();
  const askedAgain = takeRequests();
  expect([...asked].filter(request => !askedAgain.has(request))).toEqual([]);
  sdkconst.uiManager.closeOtherWindow();
  sdkconst.uiManager.hideByName(name);
});

it('gives up closed windows when memory is short', async () => {
  const view = await open('matchview.prefab');
  sdkconst.uiManager.hideByName('matchview.prefab');
  sdkconst.memoryManager._strategy4ReleaseAll();
  frames();
  expect(view.isValid).toBe(false);
});
