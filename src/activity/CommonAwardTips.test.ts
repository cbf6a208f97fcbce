import { afterEach, beforeEach, expect, it, type Mock, vi } from 'vitest';
import { Label, type Node, Sprite } from '../engine';
import { installSpriteLoading } from '../framework/asset/spriteLoading';
import { sdkconst } from '../framework/sdkconst';
import { TestScreen } from '../framework/ui/testing/testScreen';
import commonAwardTips from './CommonAwardTips.prefab';
import { type CommonAwardTipsOpenData, toRewards } from './rewards';

let screen: TestScreen;
let playEffect: Mock;
const name = 'CommonAwardTips.prefab';
const open = async (data: CommonAwardTipsOpenData) => (await screen.open(name, { data }))!;
const settle = () => {
  for (let frame = 0; frame < 12; frame++) screen.tick();
};
const cells = (popup: Node) =>
  popup.findChild('holder')!.children.map(cell => [cell.x, cell.findChild('count')!.getComponent(Label)!.string]);
const pictures = (popup: Node) => popup.findChild('holder')!.children.map(cell => cell.findChild('icon')!.getComponent(Sprite)!.file);

beforeEach(() => {
  vi.useFakeTimers();
  installSpriteLoading();
  screen = new TestScreen();
  screen.add(commonAwardTips);
  Object.assign(sdkconst.assetManager, { has: () => true });
  playEffect = vi.fn();
  Object.assign(sdkconst, { audioMgr: { playEffect } });
});
afterEach(() => void vi.useRealTimers());

it('shows each reward once, in a row around the middle, and nothing of an earlier open', async () => {
  const popup = await open({ rewards: toRewards({ 1001: 10, 1000: 200, 3001: 1 }) });
  settle();
  expect(cells(popup)).toEqual([[-130, 'x200'], [0, 'x10'], [130, 'x1']]); // prettier-ignore
  expect([pictures(popup), playEffect.mock.calls]).toEqual([['1000.png', '1001.png', '3001.png'], [['reward.mp3']]]);
  await open({ rewards: toRewards({ 1000: 50 })[0]!, isDress: true, tips: '到背包里换上' });
  settle();
  expect(cells(popup)).toEqual([[0, 'x50']]);
  expect(popup.getComponentsInChildren(Label).map(({ string }) => string)).toEqual(expect.arrayContaining(['去装扮', '到背包里换上']));
});

it('tells its opener once, and stays for what the opener shows next', async () => {
  const cb = vi.fn();
  const next = { rewards: toRewards({ 1000: 50 }) };
  const popup = await open({ ...next, cb: () => void open({ ...next, cb }) });
  popup.findChild('btn')!.emit('click');
  settle();
  expect(sdkconst.uiManager.hasInView(name)).toBe(true);
  for (const part of ['mask', 'btn', 'mask']) popup.findChild(part)!.emit('click');
  settle();
  expect(cb).toHaveBeenCalledOnce();
  expect(sdkconst.uiManager.hasInView(name)).toBe(false);
});
